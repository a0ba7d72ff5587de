/*
 * Turns the end of a fight into a stored receipt and pays out its XP in steps. `close` builds the
 * receipt from the combat state, adds it to `state.encounters` and, unless XP is off or a
 * participant is gone, settles it at once without changes. `settle` can be called again later with
 * corrections: it works out the share from the foes now defeated, or from an override, and hands
 * only what exceeds `credited` to `award`, which gives it to each participant. Corrections are
 * made on copies, so a refused one leaves the stored foes as they were.
 */
import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import { CR_XP, foeXP } from "../../campaign/figures/foes";
import { seqId } from "../../campaign/figures/ids";
import type {
  CampaignState,
  Combat,
  EncounterReceipt,
  HeroView,
  ReceiptFoe,
} from "../../campaign/record";
import { xp } from "../actions/experience";
import { list } from "../heroes/list";
import { withHero } from "../heroes/model";
import { recordParticipants } from "./heroes";

const MOST_RECEIPTS = 100;
/**
 * Caps the XP of a single corrected foe; an override total isn't held to it.
 */
const MOST_XP = CR_XP["30"];
const OUTCOMES = ["defeated", "escaped", "unresolved"] as const satisfies ReceiptFoe["status"][];

/** A whole number from 0 on, be it written as text; nothing for any other value. */
function wholeOf(value: unknown, most = Number.MAX_SAFE_INTEGER): number | undefined {
  // Text that isn't numeric becomes -1 and so fails the same range test that turns down -3; 2.5
  // fails as no integer.
  const number = isNumeric(value) ? Number(value) : -1;
  return Number.isInteger(number) && number >= 0 && number <= most ? number : undefined;
}

function foesOf({ list: rows, gone = [] }: Combat, retreat: boolean): ReceiptFoe[] {
  // Unresolved foes keep a receipt pending in `settle`, escaped ones don't: after a retreat nobody
  // is left to decide on.
  const standing = retreat ? "escaped" : "unresolved";
  const listed = rows.filter(isFoe).map((foe): ReceiptFoe => {
    const { id, name, hp, maxHp, cr } = foe;
    // Worth what the player was shown as the fight ended, its rating counted too.
    const worth = foeXP(foe);
    const status = isDefeated(foe) ? "defeated" : standing;
    return { id, name, hp: num(hp), maxHp, cr, xp: worth, status };
  });
  const left = gone.map((foe, index): ReceiptFoe => {
    // Foes in `gone` get an id from their place there, so `corrected` can still tell two of the
    // same name apart.
    return { id: `gone-${index}`, name: foe.name, hp: 0, xp: foe.xp, status: "defeated" };
  });
  return [...listed, ...left];
}

function missingHero(state: HeroView, { participants }: EncounterReceipt): boolean {
  const heroes = list(state);
  return participants.some(({ id }) => !heroes.some((hero) => hero.id === id));
}

/** Keeps what a fight leaves to settle, and awards its XP as far as that is known. */
export function close(state: CampaignState, ending: Loose): EncounterReceipt | null {
  const { combat, meta, settings, saga } = state;
  if (!combat.active) return null;
  const participants = recordParticipants(state).map((hero) => ({ ...hero }));
  const receipts = state.encounters ?? [];
  // Older states may have no list yet, so it is stored before the push.
  state.encounters = receipts;
  const receipt: EncounterReceipt = {
    id: seqId(
      receipts.map(({ id }) => id),
      "ENC",
    ),
    day: meta.day,
    time: meta.time,
    location: meta.location,
    foes: foesOf(combat, ending.outcome === "retreat"),
    participants,
    mode: settings.combatXPMode === "full" ? "full" : "split",
    credited: 0,
    revision: 0,
    overrideTotal: wholeOf(ending.totalXP) ?? null,
    xpDisabled: ending.xp === false,
    pending: false,
    after: saga.turns.at(-1)?.id ?? "",
  };
  // This must come before `settle`, which looks the receipt up by id in `state.encounters`. The
  // 101st pushes out the oldest, which can't be settled after that.
  receipts.push(receipt);
  if (receipts.length > MOST_RECEIPTS) receipts.shift();
  if (receipt.xpDisabled) return receipt;
  // Checked here first because `settle` would throw when there is XP to award; this way the fight
  // can still close, with the receipt left pending.
  if (missingHero(state, receipt)) {
    receipt.pending = true;
    receipt.reason =
      "An original participant has left the party. Review this receipt before awarding XP.";
  } else {
    settle(state, { id: receipt.id, foes: [] });
  }
  return receipt;
}

function corrected(foes: ReceiptFoe[], changes: unknown): ReceiptFoe[] {
  const copies = foes.map((foe) => ({ ...foe }));
  for (const change of listOf(changes)) {
    const { id, status, xp: worth } = isRecord(change) ? change : {};
    const called = copies.filter((one) => sameName(one.name, id));
    // An id wins over a name, and a name counts only if a single foe bears it: with two called
    // "Wolf", "Wolf" is refused.
    const foe = copies.find((one) => one.id === id) ?? (called[1] ? undefined : called[0]);
    if (!foe) throw new Refusal("Unknown foe on encounter receipt.");
    // Each change needs a status, even one that is only meant to alter the XP.
    const outcome = OUTCOMES.find((one) => one === status);
    if (!outcome) throw new Refusal("Choose a valid encounter outcome.");
    foe.status = outcome;
    if (worth === undefined || worth === null || worth === "") continue;
    const whole = wholeOf(worth, MOST_XP);
    if (whole === undefined) throw new Refusal("Invalid foe XP.");
    foe.xp = whole;
  }
  return copies;
}

function overrideOf(receipt: EncounterReceipt, settlement: Loose): number | null {
  // A missing `totalXP` keeps the stored override, null drops it so that the foes' sum counts
  // again, and a whole number replaces it.
  if (!has(settlement, "totalXP")) return receipt.overrideTotal;
  if (settlement.totalXP === null) return null;
  const total = wholeOf(settlement.totalXP);
  if (total === undefined) throw new Refusal("Invalid encounter XP override.");
  return total;
}

export interface Settled {
  total: number;
  /** What each participant has from this fight. */
  share: number;
  /** What each got just now. */
  delta: number;
  pending: boolean;
}

/**
 * Corrects a receipt and awards what wasn't credited yet: the same correction twice gives
 * nothing the second time, and what was awarded is never taken back.
 */
export function settle(state: CampaignState, settlement: unknown): Settled {
  const given = isRecord(settlement) ? settlement : {};
  const receipt = state.encounters?.find(({ id }) => id === given.id);
  if (!receipt) throw new Refusal("Encounter receipt not found.");
  const foes = corrected(receipt.foes, given.foes);
  const overrideTotal = overrideOf(receipt, given);
  const beaten = foes.filter(({ status }) => status === "defeated");
  const total = overrideTotal ?? beaten.reduce((sum, foe) => sum + num(foe.xp), 0);
  const { participants, credited, mode } = receipt;
  const among = mode === "full" ? 1 : participants.length;
  // Rounded down: 100 XP among three gives 33 each and 1 is lost, while "full" gives each of them
  // 100. Without participants the share is 0.
  const share = participants.length ? Math.floor(total / among) : 0;
  // With 33 credited, a correction that brings the total down to 60 makes a share of 20 and is
  // refused.
  if (share < credited) {
    throw new Refusal("This would reverse XP already awarded. Review the XP log instead.");
  }
  const delta = receipt.xpDisabled ? 0 : share - credited;
  // A missing hero matters only when there is XP to give; other corrections still go through.
  if (delta) {
    if (missingHero(state, receipt)) {
      throw new Refusal(
        "An original participant is missing; restore or review that hero before awarding XP.",
      );
    }
    award(state, receipt, delta);
  }
  delete receipt.reason;
  const pending = foes.some(
    ({ status, xp: worth }) => status === "unresolved" || (status === "defeated" && worth == null),
  );
  Object.assign(receipt, { foes, overrideTotal, pending });
  return { total, share, delta, pending };
}

function award(state: CampaignState, receipt: EncounterReceipt, charXP: number): void {
  // Raised first, so that each payment's log entry has an id of its own, such as ENC-001-R2
  // followed by the hero's id.
  receipt.revision++;
  receipt.credited += charXP;
  for (const { id } of receipt.participants) {
    withHero(state, id, (hero) =>
      xp(hero, {
        id: `${receipt.id}-R${receipt.revision}-${id}`,
        activity: `Encounter ${receipt.id}`,
        relatedId: receipt.id,
        charXP,
        notes:
          receipt.mode === "full"
            ? "Full encounter XP per participant (house rule)"
            : "Encounter XP split among recorded participants",
      }),
    );
  }
}
