import type { KitChoice } from "../../campaign/neighbours";
import type { Ability, CampaignFormat, CampaignInfo, HeroLook } from "../../campaign/record";
import type { MixedHeritage } from "./mixed-heritage";
import type { CustomClass, CustomSpecies } from "./own-rulebook";

/** What a hero is made from; a name that its table lacks gives the table's usual row. */
export interface HeroAnswers extends KitChoice {
  name?: string;
  title?: string;
  species?: string;
  customSpecies?: CustomSpecies;
  mixed?: MixedHeritage;
  cls?: string;
  customClass?: CustomClass;
  background?: string;
  scores?: Partial<Record<Ability, number>>;
  /** false: the scores already hold what the species adds. */
  applySpecies?: boolean;
  lineage?: boolean;
  /** A Half-Elf's two abilities with +1, and two extra skills. */
  flex?: readonly string[];
  extraSkills?: readonly string[];
  skills?: readonly string[];
  choice?: { main?: string; second?: string };
  expertise?: readonly string[];
  dragon?: string;
  goal?: string;
  alignment?: string;
  portrait?: HeroLook;
  noStartingGear?: boolean;
  drawbacks?: boolean;
  look?: string;
  bio?: string;
  trait?: string;
  ideal?: string;
  bond?: string;
  flaw?: string;
  age?: string;
  height?: string;
  faith?: string;
  homeland?: string;
}

/** What a campaign is made from. */
export interface CampaignAnswers {
  name?: string;
  preset?: string;
  /** Counts where the preset doesn't fix the format. */
  format?: CampaignFormat;
  /** An empty list means the preset's own. */
  modules?: readonly string[];
  labels?: Partial<CampaignInfo["labels"]>;
  trackName?: string;
  /** Asks for the built-in skill track's level table. */
  track?: boolean;
  world?: string;
  town?: string;
  tone?: string;
  era?: string;
  /** Gold pieces, or what a form holds of them. */
  startGold?: number | string | null;
  guide?: string;
  opening?: string;
  color?: string;
  holdingsType?: string;
  holdingsName?: string;
  guildName?: string;
  hero?: HeroAnswers;
}
