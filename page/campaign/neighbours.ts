import type { Markup } from "../basics/markup";
import type { ChangeReason } from "./events";
import type {
  Attack,
  CampaignState,
  Contact,
  Guild,
  HeroSheet,
  HeroView,
  Holdings,
  Item,
} from "./record";
import type { DiceOutcome, RollListener, RollOptions, RollResult } from "./rolls";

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
  /** Whether the player's words report a roll that the program's dice never made. */
  claimsRoll?(text: string): boolean;
  /** Settle what a reply told and the sheet doesn't show. */
  fixItem?(turnId: string, itemId: string, answer: string): void;
  fixBooks?(turnId: string, index: number, apply: boolean, amount?: number): void;
  fixCount?(turnId: string, itemId: string, answer: string): void;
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
  /** Nothing for who casts no spells. */
  stats(state: HeroView): { attack: number } | null;
  /** The entry of the spell list. */
  find(name: string): ListedSpell | undefined;
  /** The dice of a spell cast with that slot; empty when it has none. */
  diceFor(state: HeroView, spell: ListedSpell, slot: number): string;
  /** The slot with which the spell was last cast. */
  slotFor(state: HeroView, name: string, level: number): number;
}

export interface ListedSpell {
  name: string;
  /** 0 is a cantrip. */
  level: number;
  kind: "attack" | "save" | "heal" | "utility";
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

/** What the screens give the party. */
export interface PartyMarkup {
  /** A chip for each hero, to hand the keyboard over. */
  chips?(state: CampaignState): Markup;
  turnBanner?(state: CampaignState): Markup;
  /** The heroes side by side; who plays alone is invited to bring friends. */
  panel?(state: CampaignState): Markup;
  /** Opens the dialog that adds a hero; a click on `data-party-add` does the same. */
  addDialog?(): unknown;
}

/** The looks of the heroes; it answers the clicks on `data-portrait-edit` itself. */
export interface Portrait {
  /** The hero's round picture, so many pixels wide. */
  badge(hero: HeroSheet, size: number): Markup;
  /** The same look as a square picture. */
  svg(hero: HeroSheet, size: number): Markup;
}

/** Reading aloud. */
export interface Voice {
  /** False where the device can't speak. */
  readonly ok: boolean;
  /** Begins to read, or stops the reading. */
  toggle(text: string): void;
}

/** Playing by voice alone. */
export interface VoiceMode {
  button(): Markup;
  status(): Markup;
}

/** The story's oldest turns, which have left the save. */
export interface Chapters {
  /** Opens the window in which they can be read. */
  browse(): unknown;
}

export interface Survival {
  advance(state: HeroView, minutes: number): void;
}

export interface Coop {
  readonly role: null | "host" | "guest";
  readonly heroId?: string;
  /** The host's guests, by their link. */
  readonly guests: ReadonlyMap<string, { heroId?: string }>;
  /** The name of the host's campaign, once a guest knows it. */
  readonly campaign?: string;
  /** The hero that a guest plays. */
  readonly heroName?: string;
  /** A guest hears nothing from the host's app. */
  readonly hostLost?: boolean;
  /** A guest's own lines that wait for the reply being written. */
  readonly waiting?: readonly string[];
  /** The others who are typing. */
  typingNow?(): readonly string[];
  /** Tells the table what stands in this player's typing box, and that nothing does. */
  noteTyping?(text: string): void;
  doneTyping?(): void;
  /** Writes onto the page what the others are typing. */
  showTyping?(): void;
  /** Opens the window of the friends. */
  panel?(): unknown;
  /** A guest's own words, for the host's story. */
  say(text: string): void;
  /** Presses a button of the host's app; it acts for the guest's own hero only. */
  act(button: string, details?: object): void;
  /** Asks the host's app to roll what the Game Master asked of the guest's hero. */
  roll(turnId: string, index: number): void;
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
  longRest(): unknown;
  /** Spends (-1) or restores (1) a use of the feature at that place in the hero's list. */
  featureUse(feature: number, step: 1 | -1): unknown;
  gold(): unknown;
  itemEvent(): unknown;
  xp(): unknown;
  journal(): unknown;
  levelUp(): unknown;
  recoverCache(id: string): unknown;
  /** Writes a rolled death save onto the hero's sheet. */
  recordDeathSave(roll: Pick<DiceOutcome, "total" | "natural">, heroId: string): void;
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
    /** The address of a picture for the current scene; empty when there is none. */
    sceneArt(state: CampaignState): string;
    polls: Polls;
    ambience: Ambience;
    portrait: Portrait;
    voice: Voice;
    voiceMode: VoiceMode;
    /** What the chosen voice is doing. */
    voicePacks: { readonly message: string };
    chapters: Chapters;
    /** Opens the form of the player's own instructions to the Game Master. */
    editGuide(): unknown;
    /** Opens the form of a new skill track. */
    trackForm(state: CampaignState): unknown;
    /** Every hero the player plays; it answers the clicks on `data-myheroes` itself. */
    heroes: object;
    /** Shows how the page gets onto a phone's home screen. */
    homeScreenGuide(force?: boolean): unknown;
    /** True when the page runs from there. */
    homeScreenInstalled(): boolean;
    /** Tells a player who looks elsewhere that a reply has come. */
    attention(): void;
    /** The page's title says that one came. */
    unseenReply: boolean;
    /** Redraws the whole page. */
    render(): void;
    /** One day of the holdings and the guild, run for each midnight the clock passes. */
    dayTick(state: HeroView): string[];
  }
}
