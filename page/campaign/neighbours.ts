import type { ChangeReason } from "./events";
import type { CampaignState, Contact, Guild, HeroView, Holdings, Item } from "./record";
import type { RollListener, RollOptions, RollResult } from "./rolls";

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

export interface Dice {
  /** Rolls before the player's eyes; null when the expression can't be read. */
  roll(options: RollOptions): RollResult | null;
  /** Hears of every roll once the player has seen it. */
  onRoll(listener: RollListener): void;
  valid(expression: unknown): boolean;
  /** Whether the hero may throw a natural 1 again. */
  hasLucky(hero: HeroView): boolean;
}

export interface Plan {
  ensure(state: CampaignState): unknown;
  /** The secret part of the Game Master's brief: no other reader ever gets it. */
  brief(state: HeroView): string[];
  /** How much is planned, without a word of what. */
  summary(state: HeroView): string;
}

export interface Memory {
  tidy(state: HeroView): void;
  /** Records the current location as visited; the place, when it is a new one. */
  noteLocation(state: HeroView): Contact | undefined;
  brief(state: HeroView): string[];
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
}

/** An equipped slot whose item can't be there. */
export interface Misfit {
  slot: string;
  id: string;
  item?: Item;
  reason: string;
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

export interface Spells {
  ensure(state: HeroView, className: string): unknown;
  migrate(state: HeroView): HeroView;
  /** Gives back the spell slots that a rest restores. */
  rest(state: HeroView, kind: "short" | "long"): void;
  /** A line for the Game Master; empty for who casts no spells. */
  brief(state: HeroView): string;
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

export interface Coop {
  readonly role: null | "host" | "guest";
  readonly heroId?: string;
  /** The host's guests, by their link. */
  readonly guests: ReadonlyMap<string, { heroId?: string }>;
  /** A guest's own words, for the host's story. */
  say(text: string): void;
  /** Presses a button of the host's app; it acts for the guest's own hero only. */
  act(button: string, details?: object): void;
}

/** The player's account on the game's server. */
export interface Cloud {
  /** The server's address without a slash at its end; empty when none is known. */
  server(): string;
  signedIn(): boolean;
  /** The bearer token: it goes into requests to the server and nowhere else. */
  authToken(): string;
  /** False once the server has said that no Game Master stands behind it. */
  hasMaster(): boolean;
}

/** The dialogs through which the player drives the actions of play. */
export interface Flows {
  hp(kind: "damage" | "heal" | "temp"): unknown;
  deathSave(): unknown;
  defeat(): unknown;
  raise(): unknown;
  secondWind(): unknown;
  shortRest(): unknown;
  levelUp(): unknown;
  recoverCache(id: string): unknown;
}

/** What the server asks the players. */
export interface Polls {
  unanswered(): number;
}

/** The sounds of the place where the story is. */
export interface Ambience {
  sync(): void;
}

export interface CommitOptions {
  /** Folded into the step before: undoing that one takes this one back too. */
  noUndo?: boolean;
  /** No notice. */
  silent?: boolean;
  /** The change reason to tell instead of "commit". */
  why?: ChangeReason;
}

export type Mutator<Result> = (state: CampaignState) => Result;

export interface BriefOptions {
  /** The world memory. */
  contacts?: boolean;
  recipes?: boolean;
  /** The workshop's records. */
  forge?: boolean;
  /** So many of the latest journal entries. */
  history?: number;
  /** The Game Master's secret plan in full: for the model's own request alone. */
  plan?: boolean;
}

/** Members that other modules add to `core` while they load. */
export interface CoreAdditions {
  /** The open campaign as the Game Master reads it. */
  brief?(options?: BriefOptions): string;
  /** What the logs gained since the session began. */
  recap?(): string;
  /** Takes every step while a friend's campaign is on screen. */
  guestCommit?<Result>(
    label: string,
    mutator: Mutator<Result>,
    options: CommitOptions,
  ): Result | undefined;
  /** Turns in the save and in its chapters. */
  turnCount?(state?: CampaignState): number;
}

declare module "../tw" {
  interface Modules {
    ui: Interface;
    gm: GameMaster;
    dice: Dice;
    plan: Plan;
    memory: Memory;
    equipment: Equipment;
    items: Items;
    spells: Spells;
    startingGear: StartingGear;
    campaigns: Campaigns;
    ventures: Ventures;
    names: Names;
    /** The figures of a campaign with holdings. */
    holdingsInfo(state: HeroView): HoldingsFigures;
    textfix: Textfix;
    survival: Survival;
    coop: Coop;
    cloud: Cloud;
    flows: Flows;
    polls: Polls;
    ambience: Ambience;
    /** Every hero the player plays; it answers the clicks on `data-myheroes` itself. */
    heroes: object;
    /** Shows how the page gets onto a phone's home screen. */
    homeScreenGuide(force?: boolean): unknown;
    /** True when the page runs from there. */
    homeScreenInstalled(): boolean;
    /** A reply came while the player looked elsewhere: the page's title says so. */
    unseenReply: boolean;
    /** Redraws the whole page. */
    render(): void;
    /** One day of the holdings and the guild, run for each midnight the clock passes. */
    dayTick(state: HeroView): string[];
  }
}
