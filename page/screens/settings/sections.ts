import { accountSection } from "../account/section";
import { pollsSection } from "../polls/section";
import { savesSection } from "../saves/section";
import { survivalSection } from "../survival/section";
import { about } from "./about";
import { diceSection } from "./dice";
import { display } from "./display";
import { playStyle } from "./play-style";
import type { Section } from "./section";
import { soundSection } from "./sound";
import { combatExperience, resting, thisCampaign } from "./this-campaign";

/** The sections in the order in which the screen draws them. */
export const SECTIONS: readonly Section[] = [
  accountSection,
  pollsSection,
  survivalSection,
  resting,
  combatExperience,
  thisCampaign,
  playStyle,
  display,
  diceSection,
  soundSection,
  savesSection,
  about,
];
