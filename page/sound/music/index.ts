import { isKeyOf } from "../../basics/data";
import { get } from "../../campaign/live/open";
import { TW } from "../../tw";
import { backdrop, type End } from "../backdrop";
import type { Bus } from "../graph/mixer";
import { play } from "../graph/player";
import { soundtrack } from "../soundtrack";
import { type Beat, stepsDue } from "./beat";
import { moodFor } from "./mood-for";
import { MOODS, type MoodKey, stepSeconds } from "./moods";
import { stepOf } from "./patterns";

const TICK_MS = 90;
const FIRST_STEP = 0.1;

/** Hands over the steps of a mood in time, until it is ended. */
function perform(mood: MoodKey, bus: Bus): End {
  const { context } = bus.dry;
  const length = stepSeconds(MOODS[mood]);
  const beat: Beat = { due: context.currentTime + FIRST_STEP, count: 0, length };
  // While the graph sleeps its clock stands, and with it the music.
  const timer = setInterval(() => {
    for (const { at, count } of stepsDue(beat, context.currentTime)) {
      play(stepOf(mood, count), bus, at);
    }
  }, TICK_MS);
  return () => clearInterval(timer);
}

const played = backdrop({
  outlet: soundtrack,
  preference: "music",
  volume: "musicVolume",
  most: 0.9,
  ducked: 0.3,
  follows: 0.3,
  fades: { in: 2.5, out: 2, off: 1 },
  choose: () => moodFor(get()),
  start: (key, bus) => perform(isKeyOf(MOODS, key) ? key : "calm", bus),
});

/** The soundtrack, composed while it plays. */
export const music = {
  MOODS,
  /** False where the device has no sound. */
  get available(): boolean {
    return soundtrack.available;
  },
  /** The key of the mood that plays; empty when none does. */
  get mood(): MoodKey | "" {
    const key = played.now();
    return isKeyOf(MOODS, key) ? key : "";
  },
  sync: played.sync,
  duck: played.duck,
};

declare module "../../tw" {
  interface Modules {
    music: typeof music;
  }
}

TW.music = music;
