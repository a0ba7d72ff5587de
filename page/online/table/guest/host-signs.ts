import { type AtTable, LONG_MS } from "./seat";

export const BEAT_MS = 10_000;
export const LOST_MS = 35_000;
const WARNED_MS = 3.4 * LOST_MS;
const HELLO_MS = 2000;
const MOST_HELLOS = 30;

const NO_ANSWER = "The host didn't answer. Check the code and that the host is online.";
const LONG_GONE =
  "The host has been gone for 2 minutes. Keep waiting, or open Friends and press Leave to go back to your own campaign.";

/** Knocks until the host answers, and notices when they have gone. */
export function hostSigns(at: AtTable) {
  const { seat, clock, screen, changed } = at;
  let hellos = 0;
  let isWarned = false;
  let offKnock: (() => void) | undefined;
  let offBeat: (() => void) | undefined;

  const lose = (): void => {
    seat.hostLost = true;
    // What was said since the line broke is on its way, and in sight nowhere else.
    for (const { t, text } of at.requests.all()) if (t === "say") at.wait(text);
    changed();
  };

  function knock(): void {
    if (seat.heroId || seat.making) return;
    hellos += 1;
    if (hellos > MOST_HELLOS) {
      at.stop();
      screen.tell(NO_ANSWER, "bad", LONG_MS);
      return;
    }
    at.hello();
    offKnock = clock.after(HELLO_MS, knock);
  }

  function beat(): void {
    offBeat = clock.after(BEAT_MS, beat);
    if (!seat.heroId) {
      // The new hero is on its way: it may have been lost, or the answer to it.
      if (seat.lastHero) at.hello();
      return;
    }
    at.send("ping");
    const quiet = clock.now() - seat.lastHeard;
    if (quiet > LOST_MS && !seat.hostLost) lose();
    if (seat.hostLost) at.hello();
    if (quiet > WARNED_MS && !isWarned) {
      isWarned = true;
      screen.tell(LONG_GONE, "bad", 12_000);
    }
    if (quiet < LOST_MS) isWarned = false;
    at.requests.beat();
  }

  knock();
  offBeat = clock.after(BEAT_MS, beat);
  return {
    heard(): void {
      seat.lastHeard = clock.now();
      if (!seat.hostLost) return;
      seat.hostLost = false;
      changed();
    },
    /** The host's app has the question, and only the host's answer is missing. */
    atTheDoor(): void {
      hellos = 0;
    },
    /** The host's app is starting anew. */
    restarting(): void {
      seat.lastHeard = clock.now();
      lose();
      const words = "The host is restarting their app. You will be back at the table in a moment.";
      screen.tell(words, "good", LONG_MS);
    },
    stop(): void {
      offKnock?.();
      offBeat?.();
    },
  };
}
