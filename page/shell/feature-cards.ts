import type { IconName } from "../kit/icons";

/** What a new minor version brings, shown once on each device. */
export interface FeatureCard {
  icon: IconName;
  title: string;
  /** What it is and where to find it, in one to three sentences. */
  text: string;
  /** The screen that "Show me" opens. */
  screen?: string;
}

/** By minor version. A card is written when its feature is built, never before. */
export const WHATS_NEW: Readonly<Record<string, readonly FeatureCard[]>> = {
  "2.6": [
    {
      icon: "mic",
      title: "A voice for every character",
      text: "The story is read aloud, and whoever speaks in it has a voice of their own. Choose the narrator under Settings → Voice & sound.",
      screen: "settings",
    },
    {
      icon: "play",
      title: "Talk to the Game Master",
      text: "Press Talk beside the typing box of the Story and say what your hero does. The answer is read to you, and then it's your turn again.",
      screen: "story",
    },
  ],
};
