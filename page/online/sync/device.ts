import type { CampaignState } from "../../campaign/record";

/* What the sync asks of its surroundings: all of it is handed in. */

export interface Entry {
  id: string;
  name: string;
  /** The starter of a fresh device. */
  isStarter: boolean;
}

/** The campaigns of this device. */
export interface Device {
  /** Takes over what other windows of this device wrote meanwhile. */
  ready(): Promise<unknown>;
  campaigns(): Entry[];
  text(id: string): string | null;
  record(id: string): unknown;
  setRecord(id: string, record: object | null): void;
  /** A friend's campaign is on screen: nothing here is to change. */
  isVisiting(): boolean;
  isBusy(id: string): boolean;
  problems(state: unknown): string[];
  /**
   * Replaces only the text that was expected. Gives the text that took its place; nothing when
   * somebody has written since.
   */
  replace(id: string, state: CampaignState, expected: string): Promise<string | undefined>;
  /** Adds a campaign without opening it; gives its id here. */
  add(state: CampaignState, suffix: string): string;
  newUid(): string;
  /** Keeps what another version is about to replace; gives its place, or nothing without room. */
  keepCopy(id: string, text: string): Promise<string | undefined>;
  /** Keeps the text that this device and the account agree on; false when there was no room. */
  keepAgreed(id: string, text: string): Promise<boolean>;
  agreedText(id: string): Promise<string | undefined>;
  /** How the player knows this device from the others. */
  deviceName(): string;
  chapter(id: string, name: string): Promise<string | null>;
  keepChapter(id: string, name: string, text: string): Promise<void>;
  /** A fresh device opens what the account brought. */
  openArrived(id: string): boolean;
}

/** The account's campaigns, on the game's server. */
export interface Link {
  list(): Promise<{ id: string; rev: number }[]>;
  /** Nothing when the account has deleted it meanwhile. */
  download(uid: string): Promise<string | undefined>;
  /** Gives the new revision; fails when `base` is no longer the newest one. */
  upload(uid: string, text: string, base: number): Promise<number>;
  /** null while the account hasn't got it. */
  chapter(uid: string, name: string): Promise<string | null>;
  sendChapter(uid: string, name: string, text: string): Promise<void>;
}

export interface Clock {
  now(): number;
}

/** What a failed request says of itself. */
export interface Failure {
  message?: string;
  status?: number;
  offline?: boolean;
}

/** What the player is asked, or told. */
export interface Voice {
  gone(id: string): void;
  /** The account lacks most of what this device had in it. */
  allGone(ids: readonly string[]): void;
  arrived(count: number): void;
}
