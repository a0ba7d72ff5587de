import type {
  Ability,
  Attack,
  CampaignState,
  Guild,
  HeroView,
  Holdings,
  Item,
  Spellcasting,
} from "../record";

/* What is asked of the subjects of the rules that may not be there yet. */

/** An equipped slot whose item can't be there. */
export interface Misfit {
  slot: string;
  id: string;
  item?: Item;
  reason: string;
}

/** An attack of the sheet with what the gear makes of it now. */
export interface ListedAttack {
  a: Attack;
  /** Its place on the sheet. */
  i: number;
  /** Whether it can be made now. */
  here: boolean;
  /** Where its weapon is; empty for an attack that needs none. */
  where: string;
  inHand: boolean;
}

export interface Equipment {
  migrate(state: HeroView): HeroView;
  gearAC(state: HeroView): { ac: number; parts: string[] };
  saveBonusFromGear(state: HeroView): number;
  suggest(item: Item): string | null | undefined;
  /** Without an item, it empties the slot. */
  equip(state: HeroView, slot: string, itemId?: string | null): string;
  syncAC(state: HeroView, before: number | undefined): void;
  invalid(state: HeroView): Misfit[];
  /** What is worn and what can be attacked with, for the Game Master. */
  brief(state: HeroView): string;
  briefAttacks(state: HeroView): string;
  /** The attack that belongs to the item on the sheet. */
  attackFor(state: HeroView, item: Item): Attack | null;
  /** The attack that the item's own properties make. */
  attackFromItem(state: HeroView, item: Item): Attack | null;
  /** The item behind an attack. */
  attackItem(state: HeroView, attack: Attack): Item | null;
  /** Whether the hero has at hand what the attack needs. */
  attackHere(state: HeroView, attack: Attack): boolean;
  unarmed(state: HeroView): Attack;
  /** The attack with what is in hand. */
  wielded(state: HeroView): Attack | null;
  /** The attack with the ammunition that it will spend. */
  resolveAttack<Known extends Attack>(
    state: HeroView,
    attack: Known,
  ): Known & { ammoRequired: boolean };
  /** The hero's attacks: those in hand first, then those that can be made now. */
  attackList(state: HeroView): ListedAttack[];
  /** Why the attack can't be made now; empty when it can. */
  attackResourceIssue(state: HeroView, attack: Attack): string;
}

export interface Items {
  enrich(item: Item): boolean;
  /** The carried row that a new item joins, when there is one of the same kind. */
  stackFor(state: HeroView, item: object): Item | null;
  migrate(state: CampaignState): CampaignState;
  /** Pounds of one unit. */
  weightOf(item: Item): number;
  /** Items on hand without stats or a description. */
  missing(state: HeroView): Pick<Item, "id" | "name">[];
}

export interface ListedSpell {
  name: string;
  /** 0 is a cantrip. */
  level: number;
  /** The letters of the classes that have it. */
  cls: string;
  kind: "attack" | "save" | "heal" | "utility";
  /** What the target of a "save" spell saves with. */
  save?: Ability;
  /** The roll at the spell's own level. */
  dice?: string;
  /** What a higher slot adds: once for so many levels, or for each. */
  up?: string;
  upEvery?: number;
  /** The caster's modifier is added to the roll. */
  addMod?: true;
  /** A cantrip that gains beams instead of dice. */
  beams?: true;
  /** The kind of damage. */
  type?: string;
  /** What it does, in one sentence. */
  text: string;
}

export interface CastingFigures {
  ability: string;
  /** The ability's modifier. */
  mod: number;
  /** What a target must reach to save itself. */
  dc: number;
  attack: number;
  /** All slots and those spent, by their level. */
  slots: Readonly<Record<string, number>>;
  used: Readonly<Record<string, number>>;
}

export interface Spells {
  /** The hero's record, made for a caster who has none. */
  ensure(state: HeroView, className?: string): Spellcasting | undefined;
  migrate<Hero extends HeroView>(state: Hero): Hero;
  /** Gives back the spell slots that a rest restores. */
  rest(state: HeroView, kind: "short" | "long"): void;
  /** A line for the Game Master; empty for who casts no spells. */
  brief(state: HeroView): string;
  /** Nothing for who casts no spells. */
  stats(state: HeroView): CastingFigures | null;
  /** The entry of the spell list. */
  find(name: string): ListedSpell | undefined;
  /** The dice of a spell cast with that slot; empty when it has none. */
  diceFor(state: HeroView, spell: ListedSpell | undefined, slot: number): string;
  /** The slot with which the spell was last cast. */
  slotFor(state: HeroView, name: string, level: number): number;
  /** Casts a spell of the hero at the keyboard, and asks for the slot where several would do. */
  castDialog?(name: string, then?: (name: string, slot: number) => unknown): unknown;
}

/** A starting item of the player's own. */
export interface CustomGear {
  key: string;
  name: string;
  category: string;
  qty: number;
  /** Its effects by the rules of the game. */
  props: string;
}

/** The kit of a hero and what was chosen for each of its places: an item's key, or "none". */
export interface Loadout {
  kit: string;
  weapon?: string;
  armor?: string;
  offhand?: string;
  pack?: string;
  custom?: CustomGear[];
}

/** The era and starting kit of a hero being made; the starting gear fills in what is missing. */
export interface KitChoice {
  era?: string;
  loadout?: Loadout;
}

export interface StartingGear {
  apply(state: CampaignState, hero: KitChoice): void;
}

/** The making of campaigns and heroes. */
export interface Campaigns {
  newHoldings(type: string, name?: string): Holdings;
  newGuild(name?: string): Guild;
  /** Opens the dialog that makes a new campaign. */
  wizard?(): unknown;
  /** Draws the campaign tabs. */
  renderTabs?(): void;
  /** Opens the dialog that moves, renames, copies and deletes campaigns. */
  manage?(): unknown;
  /** Asks, and deletes the campaign on a yes. */
  confirmDelete?(id: string): Promise<void>;
}

export interface Ventures {
  migrate(state: CampaignState): CampaignState;
  brief(state: HeroView): string[];
}

export interface FreshName {
  /** The culture it is from, in words. */
  culture: string;
  g: "m" | "f";
  name: string;
}

/** The names that the Game Master may give to new people. */
export interface Names {
  forPrompt(state: HeroView): string;
}

export interface HoldingsFigures {
  tierName: string;
  stats: Pick<Holdings["stats"], "prosperity" | "safety" | "morale">;
}

/** Puts back the spaces that the earliest saves lost; gives the number of texts it changed. */
export interface Textfix {
  repair(state: CampaignState): number;
}

export interface Survival {
  advance(state: HeroView, minutes: number): void;
}
