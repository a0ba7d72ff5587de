/*
 * Keeps the owners' numbers for the screen and asks the server for them. The state is in two
 * places: `held`, which the drawing modules read, and `asking`, the account whose question is
 * under way. `load` ties each answer to the account that asked, and drops it if another one, or
 * nobody, is signed in by then.
 */
import { isRecord } from "../../basics/data";
import { wordsOf } from "../../basics/report";
import { cloud } from "../../online/cloud";

interface Replies {
  replies: number;
  /** In dollars. */
  cost: number;
}

interface Played {
  /** Minutes. */
  m: number;
  players: number;
}

export interface Player {
  username?: string;
  email: string;
  badge?: string;
  lastSeen?: number;
  minutes?: number;
  minutesWeek?: number;
  /** Messages to the Game Master. */
  said?: number;
  replies?: number;
}

export interface Member extends Player {
  joined?: number;
  guestMinutes?: number;
  campaigns?: number;
  devices?: string[];
}

export interface Report {
  id: number;
  name?: string;
  unread?: boolean;
  summary?: string;
  at: number;
  kind?: string;
  importance?: number;
  version?: string;
}

export interface Statistics {
  /**
   * Milliseconds, since the screen's clock gives it to `Date`. It comes with the answer, unlike
   * `loadedAt`, which is this device's time.
   */
  at: number;
  players: Record<
    | "total"
    | "playingNow"
    | "activeToday"
    | "activeWeek"
    | "activeMonth"
    | "newToday"
    | "newWeek"
    | "newMonth",
    number
  >;
  gm: {
    today: Replies & { players: number };
    week: Replies;
    month: Replies;
    all: Replies;
    models: { model: string; replies: number }[];
  };
  /** Absent while nobody counts it. */
  playTime?: { today: Played; week: Played; month: Played; all: { m: number } };
  top: Player[];
  /**
   * Oldest day first: the chart takes the last entry for today.
   */
  signups: { day: string; n: number }[];
  devices: { device: string; n: number }[];
  saves: { campaigns: number; players: number; mb: number };
  reports: { unread: number; total: number; latest: Report[] };
  roster: Member[];
}

/**
 * Both the age at which numbers count as old and the beat of the screen's timer.
 */
export const EVERY = 15 * 60_000;

interface Held {
  statistics?: Statistics | undefined;
  error: string;
  search: string;
  /** So many of the found accounts are listed. */
  shown: number;
  loadedAt: number;
}

const PAGE = 100;
/**
 * Names each key, `statistics` too: `Object.assign` leaves a key that isn't named alone, and a
 * reset would keep the old numbers.
 */
const nothing = (): Held => ({
  statistics: undefined,
  error: "",
  search: "",
  shown: PAGE,
  loadedAt: 0,
});

/**
 * Other modules import this very object, so it is changed in place and never replaced.
 */
export const held: Held = nothing();

export function reset(): void {
  Object.assign(held, nothing());
}

export function searchFor(text: string): void {
  // A new search starts at the first page again: 300 listed accounts go back to 100.
  Object.assign(held, { search: text, shown: PAGE });
}

export const showMore = (): void => {
  held.shown += PAGE;
};

/** The signed-in owner's account; empty for everybody else. */
export const owner = (): string =>
  cloud.signedIn() && cloud.badge() === "creator" ? String(cloud.user?.id) : "";

export const isCreator = (): boolean => owner() !== "";

/** Whose question is under way. */
let asking = "";

/**
 * A question of the account before doesn't count, so a new owner needn't wait for its answer.
 */
export const isLoading = (): boolean => asking !== "" && asking === owner();

/**
 * Looks at the outer shape only. An answer without players, GM figures or a roster becomes an
 * error in `load`.
 */
const isStatistics = (value: unknown): value is Statistics =>
  isRecord(value) && isRecord(value.players) && isRecord(value.gm) && Array.isArray(value.roster);

/** Asks the server, and then `show`s what came; a failure leaves the numbers that are there. */
export async function load(show: () => void): Promise<void> {
  const account = owner();
  if (!account || isLoading()) return;
  // Set before the `await`, so that a second call in the meantime turns back above.
  asking = account;
  held.error = "";
  let found: Partial<Held>;
  try {
    const answer = await cloud.call("GET", "/api/creator/stats");
    found = isStatistics(answer)
      ? { statistics: answer, loadedAt: Date.now() }
      : { error: "The server did not answer." };
  } catch (error) {
    // `loadedAt` isn't touched here, so after a failure the numbers keep their true age.
    found = { error: wordsOf(error) || "The server did not answer." };
  }
  // If A asks, then B signs in and asks, A's answer finds B's mark here and must leave it. The
  // next check then drops A's numbers.
  if (asking === account) asking = "";
  // Numbers that another account asked for are nobody else's.
  if (account !== owner()) return;
  Object.assign(held, found);
  show();
}
