import { isRecord, type Loose } from "../../basics/data";
import { report } from "../../basics/report";
import { get } from "../../campaign/live/open";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { view } from "../../rules/heroes/model";
import type { Draft } from "../recording/draft";
import { ownerOf } from "../turns";
import { booksCheck } from "./books-told";
import { splitOptions } from "./choices";
import { claimsChange } from "./claims";
import { countCheck, movesItems } from "./counts-told";
import { missingDamage, unrecordedDamage } from "./forgotten-damage";
import { unrecordedGoldMove } from "./gold-moved";
import { heroDamage } from "./hero-damage";
import { itemCheck } from "./items-parted";
import { propose } from "./propose";
import { detectRolls } from "./rolls-told";
import { dropShotAmmo } from "./spent-shots";
import { dropCastSlots } from "./spent-slots";
import { restsTill } from "./till-morning";

/** The hero whose reply it is, with the story that the reply answers. */
function heroOf(turn: GameMasterTurn): HeroView {
  const state = get();
  const { saga } = state;
  const place = saga.turns.findIndex(({ id }) => id === turn.id);
  // A reply that is read again after its repair stands in the story by now.
  const turns = place < 0 ? saga.turns : saga.turns.slice(0, place);
  const before = place < 0 ? state : { ...state, saga: { ...saga, turns } };
  return view(before, ownerOf(state, turn) ?? "");
}

function choices({ turn }: Draft): void {
  const { text, options } = splitOptions(turn.text);
  if (!options.length) return;
  turn.text = text || turn.text;
  if (!turn.options.length) turn.options = options;
}

function rolls({ turn, update }: Draft): void {
  if (turn.rolls.length) return;
  const hero = heroOf(turn);
  const asked = detectRolls(hero, turn.text);
  const missing = asked.length ? [] : missingDamage(hero, update, turn.text);
  turn.rolls = [
    ...asked.map((one) => ({ ...one, spotted: true })),
    ...missing.map((one) => ({ ...one, spotted: true, appAdded: true })),
  ];
}

function shots({ turn, changes }: Draft): void {
  turn.warnings.push(...dropShotAmmo(heroOf(turn), changes, turn.rolls));
}

function slots({ turn, changes }: Draft): void {
  dropCastSlots(heroOf(turn), changes);
}

function foeDamage({ turn, update, changes }: Draft): void {
  const found = turn.badBlock ? undefined : unrecordedDamage(heroOf(turn), update, turn.text);
  if (!found) return;
  const fight: Loose = isRecord(changes.combat) ? changes.combat : {};
  changes.combat = { ...fight, damage: [found] };
  changes.summary ||= `App recorded ${found.by} damage to ${found.name}`;
  turn.appDamage = found;
}

function goldMove({ turn, update, changes }: Draft): void {
  const found = turn.badBlock ? undefined : unrecordedGoldMove(heroOf(turn), update, turn.text);
  if (!found) return;
  const { gp, name } = found;
  changes.moveGold = { gp, to: "carried" };
  changes.summary ||= `App moved ${name}'s gold into the pocket`;
  turn.appGoldMove = found;
  const amount = gp === "all" ? "Stored gold" : `${gp} gp`;
  turn.warnings.push(`${amount} → ${name}'s pocket (from the story). Undo takes it back.`);
}

function night({ turn, update, changes }: Draft): void {
  const end = turn.badBlock ? undefined : restsTill(get(), update, turn.text);
  if (end) changes.time = end;
}

/** Questions for the player; what the app has recorded by itself is not asked again. */
function questions({ turn, update }: Draft): void {
  if (turn.badBlock) return;
  const hero = heroOf(turn);
  const books = booksCheck(hero, update, turn.text).filter(({ kind }) =>
    kind === "gold" ? !turn.appGoldMove : kind === "heal" || !turn.appHeroDamage,
  );
  const items = turn.rolls.length ? [] : itemCheck(hero, update);
  propose(turn, "booksCheck", books);
  propose(turn, "itemCheck", items);
}

function counts({ turn, update }: Draft): void {
  if (turn.badBlock || movesItems(update)) return;
  propose(turn, "countCheck", countCheck(heroOf(turn), turn.text));
}

const CLAIMED =
  "The Game Master says it changed something, but nothing reached your sheet. Ask it to send the change again, or make the change yourself.";

function claims({ turn, changes }: Draft): void {
  const isEmpty = !turn.badBlock && !Object.keys(changes).length;
  if (isEmpty && claimsChange(turn.text)) turn.warnings.push(CLAIMED);
}

/**
 * Nets catch what a reply tells and its update forgot. Each looks at the draft and adds to its
 * turn or its changes; a later one sees what the earlier ones have mended.
 */
const NETS: readonly ((draft: Draft) => void)[] = [
  choices,
  rolls,
  shots,
  slots,
  foeDamage,
  heroDamage,
  goldMove,
  night,
  questions,
  counts,
  claims,
];

/** A net that fails has found nothing: it must not cost the player the reply. */
export const nets = NETS.map((net) => (draft: Draft): void => {
  try {
    net(draft);
  } catch (error) {
    report(error);
  }
});
