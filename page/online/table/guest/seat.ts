import type { Loose } from "../../../basics/data";
import type { Clock } from "../clock";
import type { Line } from "../line";
import type { FROM_GUEST, HostMessage } from "../messages";
import type { Kept, Requests } from "./requests";
import type { GuestScreen, Making } from "./screen";

/** How this player stands at the table. */
export interface Seat {
  readonly code: string;
  readonly name: string;
  /** The hero whom the player has at the table; none until the host has let them in with one. */
  heroId: string | undefined;
  heroName: string | undefined;
  /** The host's campaign. */
  campaign: string | undefined;
  hostPeer: string | undefined;
  /** The host asks for a hero. */
  making: Making | undefined;
  /** What was last sent as one. */
  lastHero: Loose | undefined;
  lastHeard: number;
  hostLost: boolean;
  /** Own lines that wait for the Game Master, or for the host to come back. */
  waiting: readonly string[];
}

/** What a guest comes back with after a reload. */
export interface Return {
  /** The host's account. */
  host: string;
  kept: readonly Kept[];
}

export interface GuestOptions {
  code: string;
  name: string;
  line: Line;
  clock: Clock;
  screen: GuestScreen;
  back?: Partial<Return> | undefined;
  changed(): void;
  status(words: string): void;
  /** The seat is to be found again after a reload. */
  remember(back: Return): void;
  /** The table is over for this player. */
  stop(): void;
}

/** What the parts of a guest's app share. */
export interface AtTable extends GuestOptions {
  readonly seat: Seat;
  readonly requests: Requests;
  send(t: keyof typeof FROM_GUEST, fields?: object): void;
  /** Shows a line as waiting. */
  wait(text: string): void;
  /** Says who this is: the host answers with the newest copy, or asks for a hero. */
  hello(): void;
}

export type Told<Type extends HostMessage["t"]> = Extract<HostMessage, { t: Type }>;

export const LONG_MS = 7000;
