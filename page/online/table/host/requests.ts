import { toldOf } from "../../../basics/refusal";
import { queueLine } from "../../../campaign/figures/queued-lines";
import { commit } from "../../../campaign/live/commit";
import { get } from "../../../campaign/live/open";
import type { GameMaster } from "../../../campaign/neighbours";
import type { CampaignState } from "../../../campaign/record";
import { hero, on } from "../../../rules/heroes/model";
import { byName } from "../../../rules/party/names";
import { TW } from "../../../tw";
import { type GuestMessage, SAY_LENGTH } from "../messages";
import { press } from "./buttons";
import { heroName } from "./heroes";
import { sendAs } from "./keyboard";
import { type Guest, type HostTable, refuse, tell } from "./table";

/* What a guest with a hero asks of the host's app. */

type Asked<Type extends GuestMessage["t"]> = Extract<GuestMessage, { t: Type }>;

const SAY_MS = 3500;
const PRESS_MS = 700;
const DICE_MS = 3000;

const isAway = (heroId: string): boolean => {
  const state = get();
  const row = hero(state, heroId);
  return on(state) && (!row || !!row.away);
};

/** While the Game Master writes, or somebody else owes dice, a line waits for its turn. */
const mustWait = (gm: GameMaster, heroId: string): boolean =>
  gm.busy || (gm.queue.length > 0 && !!gm.openRequest()) || gm.owesDice((id) => id !== heroId);

const TOO_SOON = "Slow down a moment: one message every few seconds.";

/** Why the line was not taken; empty when it stands in the story or waits for it. */
function take(table: HostTable, guest: Guest, words: string): string {
  const gm = TW.gm!;
  const heroId = guest.heroId!;
  const now = table.clock.now();
  if (now - guest.lastSay < SAY_MS) return TOO_SOON;
  if (isAway(heroId)) return "Your hero is away from the table right now.";
  guest.lastSay = now;
  if (mustWait(gm, heroId)) {
    if (!gm.queueUp(words, heroId, guest.name)) {
      return "A few messages are already waiting. Give the Game Master a moment.";
    }
    tell(table, guest.id, "queued", { text: words });
    return "";
  }
  const answer = sendAs(heroId, words);
  return answer ? "" : "The host's Game Master can't answer right now. Try again in a moment.";
}

/** A line of the story; false when it came too soon and is to come again. */
export function say(table: HostTable, guest: Guest, { text, mark }: Asked<"say">): boolean {
  const words = TW.gm?.movesOnly(text).slice(0, SAY_LENGTH);
  const refusal = words && take(table, guest, words);
  const again = refusal === TOO_SOON;
  if (refusal) refuse(table, guest, refusal, { mark, again });
  return !again;
}

/** Rolls what the Game Master asked of the guest's hero, with the guest's own dice. */
export function roll(table: HostTable, guest: Guest, { turnId, i }: Asked<"roll">): void {
  const gm = TW.gm!;
  const state = get();
  const turn = state.saga.turns.find(({ id }) => id === turnId);
  const request = turn?.role === "gm" ? turn.rolls?.[i] : undefined;
  if (!turn || !request || request.done) {
    refuse(table, guest, "That roll was already made or is no longer open.");
    return;
  }
  const { hero: named } = gm.reqFor(state, turn, request);
  const owner = named ? byName(state, named)?.id : gm.ownerOf(state, turn);
  const isOnlyHero = !on(state) && !owner;
  if (owner !== guest.heroId && !isOnlyHero) {
    refuse(table, guest, "That roll belongs to another hero.");
    return;
  }
  lendDice(table, guest);
  void gm.roll(turnId, i);
}

function lendDice({ clock }: HostTable, { diceStyle }: Guest): void {
  if (!TW.dice) return;
  TW.dice.nextStyle = diceStyle ? { style: diceStyle, until: clock.now() + DICE_MS } : null;
}

/** A button of the Game Master's. */
export function act(table: HostTable, guest: Guest, { what, d }: Asked<"act">): void {
  const now = table.clock.now();
  if (now - guest.lastAct < PRESS_MS) return;
  guest.lastAct = now;
  const failed = (error: unknown): void =>
    refuse(table, guest, toldOf(error, "That did not work."));
  try {
    if (what === "manual-roll" || what === "dice") lendDice(table, guest);
    const { refused, done } = press(TW.gm!, guest, what, d);
    if (refused) refuse(table, guest, refused);
    Promise.resolve(done).catch(failed);
  } catch (error) {
    failed(error);
  }
}

const CAST = /^Cast /;

/** The guest's own change to their hero; false when it was refused. */
export function changeHero(
  table: HostTable,
  guest: Guest,
  { label, change, mark }: Asked<"hero-change">,
): boolean {
  const heroId = guest.heroId!;
  try {
    const told = `${heroName(heroId)}: ${label || "hero updated"}`;
    const apply = (state: CampaignState): void => {
      TW.party!.applyHeroChange!(state, heroId, change);
      // What waits for the Game Master is the host's: a spell's slot would go without its spell.
      if (CAST.test(label) && state.saga.turns.length) queueLine(state, told);
    };
    commit(told, apply, { why: "guest" });
    return true;
  } catch (error) {
    const reason = toldOf(error, "unknown problem");
    refuse(table, guest, `That change didn't work: ${reason}`, { mark });
    return false;
  }
}
