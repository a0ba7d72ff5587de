import { get } from "../campaign/live/open";
import type { CampaignState, Turn } from "../campaign/record";
import { TW } from "../tw";
import { absence } from "./absence";
import { isGuest } from "./guest";
import { type Failure, live, show } from "./live";
import { ready } from "./service/chosen";
import { NO_ANSWER } from "./service/no-answer";
import { MADE, RESULTS } from "./tags";

/** What the player has to do before the Game Master can be asked; empty when nothing. */
export const obstacle = (): string => live.pause || absence(get()) || ready().why;

const isBlocked = (): boolean => !isGuest() && obstacle() !== "";

/** Tells a failure in the campaign in which it happened, and in no other. */
export function fail(
  text: string,
  { camp = get().campaign.id, replaces }: Partial<Failure> = {},
): void {
  show({ failure: { text, camp, isBlocked: isBlocked(), replaces } });
}

/** Tells why a move can't be answered; a server that was unknown may be there by the next try. */
export function refuse(why: string): void {
  fail(why);
  if (!isGuest() && ready().isOffline) void TW.cloud?.probe();
}

/** What the Game Master only gets to know asks nothing of it. */
const isSaid = ({ role, text }: Turn): boolean => role !== "note" && !text.startsWith(MADE);

/** Why the story waits for an answer that nobody is writing; nothing when it doesn't. */
export function owedAnswer({ saga }: CampaignState = get()): string | undefined {
  const last = saga.turns.findLast(isSaid);
  if (last?.role === "gm") return last.partial ? NO_ANSWER.unfinished : undefined;
  const isAsked = last?.role === "player" || !!last?.text.startsWith(RESULTS);
  return isAsked ? NO_ANSWER.unanswered : undefined;
}

/** What is shown under the story with Try again; also when the page was closed too early. */
export function failure(): string | null {
  const told = live.failure;
  const isTold = told?.camp === get().campaign.id && (!told.isBlocked || isBlocked());
  if (isTold) return told.text;
  const owed = !live.busy && !isGuest() && owedAnswer();
  return owed ? ready().why || owed : null;
}
