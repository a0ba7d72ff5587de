import type { CampaignState, HeroView, Item } from "./record";

/**
 * What the low floors ask of modules beside and above them, through `TW` at call time.
 * Each interface holds just that; the module itself extends it with its other members:
 *
 *     declare module "../campaign/neighbours" {
 *       interface Interface { modal(options: ModalOptions): Dialog }
 *     }
 */

export type Tone = "good" | "bad" | "";

export interface NoticeOptions {
  /** Adds an Undo button while a step can be undone. */
  undo?: boolean;
  ms?: number;
}

export interface Interface {
  toast(message: string, tone?: Tone, options?: NoticeOptions): void;
}

export interface GameMaster {
  /** True from the moment a reply is asked for until it is recorded or has failed. */
  readonly busy: boolean;
  cleanSaved(state: CampaignState): CampaignState;
  stripReceipts(text: string): string;
}

export interface Plan {
  ensure(state: CampaignState): unknown;
}

export interface Memory {
  tidy(state: CampaignState): void;
}

export interface Equipment {
  migrate(state: HeroView): HeroView;
  gearAC(state: HeroView): { ac: number; parts: string[] };
  saveBonusFromGear(state: HeroView): number;
  suggest(item: Item): string | null | undefined;
  equip(state: HeroView, slot: string, itemId: string): string;
  syncAC(state: HeroView, before: number): void;
}

export interface Items {
  enrich(item: Item): boolean;
  migrate(state: CampaignState): CampaignState;
}

export interface Spells {
  ensure(state: HeroView, className: string): unknown;
  migrate(state: HeroView): HeroView;
}

export interface StartingGear {
  apply(state: CampaignState, hero: Record<string, unknown>): void;
}

export interface Ventures {
  migrate(state: CampaignState): CampaignState;
}

export interface Survival {
  advance(state: HeroView, minutes: number): void;
}

export interface Coop {
  readonly role: null | "host" | "guest";
  readonly heroId?: string;
}

declare module "../tw" {
  interface Modules {
    ui: Interface;
    gm: GameMaster;
    plan: Plan;
    memory: Memory;
    equipment: Equipment;
    items: Items;
    spells: Spells;
    startingGear: StartingGear;
    ventures: Ventures;
    survival: Survival;
    coop: Coop;
    /** One day of the holdings and the guild, run for each midnight the clock passes. */
    dayTick(state: HeroView): string[];
  }
}
