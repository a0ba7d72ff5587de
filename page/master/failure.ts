import { get } from "../campaign/live/open";
import { isGuest } from "./guest";
import { live, show } from "./live";

const UNANSWERED = "The Game Master has not answered yet. Press Try again.";

/** Tells a failure in the campaign in which it happened, and in no other. */
export function fail(text: string, camp: string = get().campaign.id): void {
  show({ failure: { text, camp } });
}

/** What is shown under the story with Try again; also when the page was closed too early. */
export function failure(): string | null {
  const { campaign, saga } = get();
  if (live.failure?.camp === campaign.id) return live.failure.text;
  const isUnanswered = !live.busy && !isGuest() && saga.turns.at(-1)?.role === "player";
  return isUnanswered ? UNANSWERED : null;
}
