import type { Loose } from "../../basics/data";
import type { Markup } from "../../basics/markup";
import type { RollListener, RollOptions, RollResult } from "../figures/rolls";
import type { CampaignState, Contact, GameMasterPlan, HeroView } from "../record";

/* What is asked of the services: the Game Master, the dice, friends, voices. */

export interface GameMaster {
  /** True from the moment a reply is asked for until it is recorded or has failed. */
  readonly busy: boolean;
  cleanSaved(state: CampaignState): CampaignState;
  stripReceipts(text: string): string;
  /** Whether the player's words report a roll that the program's dice never made. */
  claimsRoll(text: string): boolean;
  /** Settle what a reply told and the sheet doesn't show. */
  fixItem(turnId: string, itemId: string, answer: string): void;
  fixBooks(turnId: string, index: number, apply: boolean, amount?: number): void;
  fixCount(turnId: string, itemId: string, answer: string): void;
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
  ensure(state: HeroView): GameMasterPlan;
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
  /** Asks the server how it is, and whether it has a Game Master by now. */
  health(milliseconds?: number): Promise<Loose | null>;
  /** The server no longer knows this token: whoever still holds it is signed out. */
  refused(token: string): void;
  /** Brings the campaign's missing chapters from the account. */
  fetchChapters?(id: string): Promise<void>;
  /** Looks for the game's server once more, unless one is known. */
  probe(): Promise<void>;
}

/** A narrator to choose. */
export interface VoicePack {
  id: string;
  name: string;
  desc: string;
  /** Of the system's voices; 1 is as they are. */
  pitch: number;
  rate: number;
}

/** Reading aloud. */
export interface Voice {
  /** False where the device can't speak. */
  readonly ok: boolean;
  readonly packs: readonly VoicePack[];
  /** The chosen one. */
  pack(): VoicePack;
  /** The voices that are installed on this device. */
  voices(): readonly { name: string }[];
  speak(text: string, pack?: string | null, onDone?: () => void): void;
  stop(): void;
  /** Begins to read, or stops the reading. */
  toggle(text: string): void;
}

/** How each voice pack sounds, and what the chosen one is doing. */
export interface VoicePacks {
  /** The recordings that this build has, by the pack's id. */
  readonly files: Readonly<Record<string, string>>;
  readonly message: string;
  /** Says it wherever `data-voice-status` stands. */
  status(message: string): void;
  /** Without a pack, the chosen one. */
  preview(pack?: string): void;
}

/** Voices that are made on this device. */
export interface NeuralVoice {
  available(): boolean;
  /** What makes them; empty until they are loaded. */
  readonly device?: string;
  reset(): void;
  load(): Promise<unknown>;
}

/** Playing by voice alone. */
export interface VoiceMode {
  /** Whether the device can listen. */
  available(): boolean;
  /** It understands by itself: no word is sent away. */
  isLocal(): boolean;
  button(): Markup;
  status(): Markup;
}

/** The story's oldest turns, which have left the save. */
export interface Chapters {
  /** Opens the window in which they can be read. */
  browse(): unknown;
}

/** What the server asks the players. */
export interface Polls {
  unanswered(): number;
}

/** The speakers that the player chose. */
export interface AudioOut {
  /** Sends whatever sounds there. */
  track<Sounding extends object | undefined>(sounding: Sounding): Sounding;
}

/** The sounds of the place where the story is. */
export interface Ambience {
  sync(): void;
}

/** "heal" is a sound itself; the others are with what came of the spell: "fire:miss". */
export type SpellSound = "heal" | "fire" | "lightning" | "cold" | "radiant" | "necrotic" | "arcane";

/** The sounds of blows and spells. */
export interface SoundEffects {
  /** Gives the seconds that it lasts: 0 for a name that it doesn't know. `force` plays it anyway. */
  play(name: string, force?: boolean): number;
  spellElement(spell: string, damageType?: string): SpellSound;
}
