import type { Attack, CampaignState, Guild, HeroView, Holdings, Item } from "../record";

/* What is asked of the subjects of the rules that may not be there yet. */

/** An equipped slot whose item can't be there. */
export interface Misfit {
  slot: string;
  id: string;
  item?: Item;
  reason: string;
}

export interface Equipment {
  migrate(state: HeroView): HeroView;
  gearAC(state: HeroView): { ac: number; parts: string[] };
  saveBonusFromGear(state: HeroView): number;
  suggest(item: Item): string | null | undefined;
  equip(state: HeroView, slot: string, itemId: string): string;
  syncAC(state: HeroView, before: number): void;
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
  resolveAttack<Known extends Attack>(state: HeroView, attack: Known): Known;
  /** The hero's attacks, those in hand first, and whether each can be made now. */
  attackList(state: HeroView): readonly { a: Attack; here: boolean }[];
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
  kind: "attack" | "save" | "heal" | "utility";
}

export interface Spells {
  ensure(state: HeroView, className: string): unknown;
  migrate(state: HeroView): HeroView;
  /** Gives back the spell slots that a rest restores. */
  rest(state: HeroView, kind: "short" | "long"): void;
  /** A line for the Game Master; empty for who casts no spells. */
  brief(state: HeroView): string;
  /** Nothing for who casts no spells. */
  stats(state: HeroView): { attack: number } | null;
  /** The entry of the spell list. */
  find(name: string): ListedSpell | undefined;
  /** The dice of a spell cast with that slot; empty when it has none. */
  diceFor(state: HeroView, spell: ListedSpell, slot: number): string;
  /** The slot with which the spell was last cast. */
  slotFor(state: HeroView, name: string, level: number): number;
}

/** The era and starting kit of a hero being made; the starting gear fills in what is missing. */
export interface KitChoice {
  era?: string;
  loadout?: Record<string, unknown>;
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
