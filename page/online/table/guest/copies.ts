import type { Loose } from "../../../basics/data";
import type { CampaignState } from "../../../campaign/record";
import { activeId, hero } from "../../../rules/heroes/model";
import { ground, type OwnChange } from "./own-hero";
import { type AtTable, LONG_MS, type Told } from "./seat";

const RECENT = 20;

const sameWords = ({ saga }: CampaignState, text: string) =>
  saga.turns.filter((turn) => turn.role === "player" && turn.text === text);

/** The host's campaign on this screen, and what of the player's own has reached it. */
export function copies(at: AtTable) {
  const { seat, screen, requests } = at;
  /** The count of the newest copy that was shown. */
  let seen = 0;

  /** False when it can't be shown, which ends the visit. */
  function show(state: Loose, count: number, isFirst = false): boolean {
    const problem = screen.show(state, seat.heroId!, isFirst);
    if (problem) {
      at.stop();
      screen.tell(`The host's campaign can't be shown here: ${problem}.`, "bad", LONG_MS);
      return false;
    }
    seen = count;
    const shown = screen.shown();
    const recent = shown.saga.turns
      .slice(-RECENT)
      .map((turn) => turn.role === "player" && turn.text);
    const waiting = seat.waiting.filter((text) => !recent.includes(text));
    const isTold = waiting.length < seat.waiting.length;
    seat.waiting = waiting;
    if (isTold) at.changed();
    requests.settle(
      ({ t, text, known }) =>
        t === "say" && sameWords(shown, text).some(({ id }) => !known.includes(id)),
    );
    return true;
  }

  /** What the player changed can't go again once the host's hero has changed there too. */
  function dropOutdated(): void {
    let isLost = false;
    requests.settle((request) => {
      if (request.t !== "hero-change") return false;
      const { change } = request.fields as { change: OwnChange };
      const isOutdated = ground(screen.shown(), seat.heroId!, change) !== request.ground;
      isLost ||= isOutdated;
      return isOutdated;
    });
    const words = "Your last change to your hero didn't reach the host. Make it again.";
    if (isLost) screen.tell(words, "bad");
  }

  return {
    /** The turns that say the same already: the next one with these words is the new line. */
    known: (text: string) => sameWords(screen.shown(), text).map(({ id }) => id),
    isBehind: (count: number) => count > seen,
    /** False once the host has taken back the step that brought the hero. */
    hasHero: () => !!hero(screen.shown(), seat.heroId!) || activeId(screen.shown()) === seat.heroId,
    state({ state, count }: Told<"state">): void {
      // Of two copies the older may come last.
      if (count >= seen) show(state, count);
    },
    /** The first copy, or the first after a break; false when there is nothing to play on. */
    welcome({ state, count }: Told<"welcome">, isNewApp: boolean): boolean {
      if (!isNewApp && count < seen) return true;
      if (!show(state, count, true)) return false;
      dropOutdated();
      // A host who counts the copies also answers requests.
      requests.again(isNewApp, count > 0);
      return true;
    },
  };
}
