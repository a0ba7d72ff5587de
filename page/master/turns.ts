import { turnCount } from "../campaign/chapters/count";
import { get } from "../campaign/live/open";
import type {
  CampaignState,
  GameMasterTurn,
  HeroView,
  PlayerTurn,
  Saga,
  Turn,
} from "../campaign/record";
import type { ChatResult } from "./service/chat";

export { turnCount };

/** What every new turn begins with. Several made in one step are appended one by one. */
export function moment(state: CampaignState): Pick<Turn, "id" | "at" | "day" | "time"> {
  const at = Date.now();
  const { day, time } = state.meta;
  return { id: `T${turnCount(state) + 1}-${at.toString(36)}`, at, day, time };
}

/** A move of the players': what the app itself asks in their place is none. */
export const isMove = (turn: Turn): turn is PlayerTurn => turn.role === "player" && !turn.system;

/** "[START] Open the campaign": words for the Game Master, in which nothing happens. */
export const isAppsOwn = (turn: Turn): boolean => turn.role === "player" && !!turn.system;

/** The Game Master's reply of that id, as it stands now. */
export function replyOf(turnId: string, { saga }: HeroView = get()): GameMasterTurn | undefined {
  return saga.turns.find(
    (turn): turn is GameMasterTurn => turn.role === "gm" && turn.id === turnId,
  );
}

/** The hero whose reply it is: its changes, rolls and fixes are theirs, whoever plays by now. */
export function ownerOf({ saga }: HeroView, turn: Turn | null | undefined): string | null {
  if (turn?.role !== "gm" && turn?.role !== "player") return null;
  if (turn.heroId || turn.role === "player") return turn.heroId || null;
  const place = saga.turns.findIndex(({ id }) => id === turn.id);
  const earlier = place < 0 ? saga.turns : saga.turns.slice(0, place);
  return earlier.findLast(isMove)?.heroId || null;
}

/**
 * The turns without what the practice Game Master answered, and the moves that it answered: a
 * real one would go on with a tale that nobody told.
 */
export function played(turns: readonly Turn[]): Turn[] {
  let since = 0;
  return turns.flatMap((turn, place) => {
    const isLast = place === turns.length - 1;
    if (turn.role !== "gm" && !isLast) return [];
    const part = turns.slice(since, place + 1);
    since = place + 1;
    return turn.role === "gm" && turn.practice ? [] : part;
  });
}

/** Counts one request to the Game Master and its tokens. */
export function countTokens({ tokens }: Saga, usage: ChatResult["usage"]): void {
  tokens.in += usage.in;
  tokens.out += usage.out;
  tokens.calls += 1;
}

const SPEAKERS = new Map([
  ["gm", "GM"],
  ["roll", "DICE"],
]);

/** A turn as those read it who keep the story: summary and world memory. */
export function lineOf({ role, text }: Turn): string {
  return `${SPEAKERS.get(role) ?? "PLAYER"}: ${text}`;
}
