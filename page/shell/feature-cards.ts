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
export const WHATS_NEW: Readonly<Record<string, readonly FeatureCard[]>> = {};
