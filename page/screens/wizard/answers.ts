import { library } from "../../campaign/library/library";
import type { Ability } from "../../campaign/record";
import type { CampaignAnswers, HeroAnswers } from "../../rules/creation/answers";
import type { MixedHeritage } from "../../rules/creation/mixed-heritage";
import type { CustomClass, CustomSpecies } from "../../rules/creation/own-rulebook";
import { PRESETS, type PresetId } from "../../rules/creation/presets";
import { STANDARD_ARRAY } from "../../rules/creation/scores";

export const TONES = [
  "Heroic adventure",
  "Cozy town, dangerous wilds",
  "Grim & gritty",
  "Lighthearted",
  "Political intrigue",
  "Horror",
] as const;

export type Method = "standard" | "point" | "roll" | "manual";

/** Empty until the player designs a look, or sees the gear step. */
type Later = "portrait" | "era" | "loadout";
type Given = Required<Omit<HeroAnswers, Later | "title" | "noStartingGear">>;

/** What the hero steps ask. */
export interface HeroForm extends Given, Pick<HeroAnswers, Later> {
  method: Method;
  scores: Record<Ability, number>;
  /** The six numbers of the standard array or of the last roll. */
  pool: readonly number[];
  customSpecies: Required<CustomSpecies>;
  customClass: Required<CustomClass>;
  mixed: Required<MixedHeritage>;
}

/** An ability that took a number, and what the one that had it got for it. */
export interface Swap {
  a: Ability;
  b: Ability;
  va: number;
  vb: number;
}

/** All that is asked while the wizard is open; nothing of it outlives the dialog. */
export interface Answers extends CampaignAnswers {
  step: number;
  preset: PresetId;
  modules: readonly string[];
  name: string;
  world: string;
  town: string;
  tone: string;
  startGold: number | string;
  trackName: string;
  guide: string;
  guildName: string;
  holdingsName: string;
  hero: HeroForm;
  swap?: Swap;
  /** While a page is opened: what lies out of sight comes a frame later. */
  isTurning?: boolean;
  /** On a phone: all of the ready-made heroes. */
  showsAll?: boolean;
  /** A new player's quick start: the first scene begins by itself. */
  autoBegin: boolean;
}

function newHeroForm(): HeroForm {
  return {
    look: "",
    bio: "",
    trait: "",
    ideal: "",
    bond: "",
    flaw: "",
    alignment: "",
    age: "",
    height: "",
    faith: "",
    homeland: "",
    goal: "",
    name: "",
    species: "Human",
    cls: "Fighter",
    background: "Folk Hero",
    method: "standard",
    scores: { STR: 15, DEX: 14, CON: 13, INT: 12, WIS: 10, CHA: 8 },
    pool: STANDARD_ARRAY,
    skills: [],
    applySpecies: true,
    lineage: true,
    dragon: "Red",
    flex: [],
    extraSkills: [],
    choice: {},
    expertise: [],
    drawbacks: false,
    customSpecies: {
      name: "",
      plus2: "STR",
      plus1: "CON",
      speed: 30,
      darkvision: false,
      traits: "",
    },
    mixed: { a: "Human", b: "Elf", name: "", speedFrom: "a", giftsA: [], giftsB: [] },
    customClass: {
      name: "",
      die: 8,
      main: "STR",
      save1: "STR",
      save2: "CON",
      skills: 2,
      armor: "leather",
      weapon: "Longsword",
      caster: "",
      notes: "",
    },
  };
}

export function newAnswers(): Answers {
  return {
    step: 0,
    preset: "standard",
    modules: PRESETS.standard.modules,
    name: "",
    world: "",
    town: "",
    tone: TONES[0],
    startGold: 15,
    trackName: "",
    guide: "",
    guildName: "",
    holdingsName: "",
    hero: newHeroForm(),
    autoBegin: false,
  };
}

/** The player has not made a campaign yet. */
export function isFreshLibrary(): boolean {
  return library().campaigns.every(({ placeholder }) => placeholder);
}

export const hasHero = ({ modules }: Answers): boolean => modules.includes("character");
