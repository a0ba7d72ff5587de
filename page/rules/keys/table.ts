import type { Loose } from "../../basics/data";
import type { Markup } from "../../basics/markup";
import type { Change, HeroView } from "../../campaign/record";

/** What a line tells at a glance; the line itself has the full words. */
export type Glance = Omit<Change, "words">;

/** One line of what an update did; a warning tells what it could not do. */
export interface LogLine {
  text: Markup;
  warn?: true;
  glance?: Glance;
}

/** Takes the lines that an update writes while it is applied. */
export interface UpdateLog {
  /** The glance is for what the player looks for first: whoever knows the figure gives it. */
  op(line: Markup, glance?: Glance): void;
  warn(line: Markup): void;
}

/**
 * Every key of the Game Master's update block, in the order in which they take effect,
 * whatever their order in the block.
 */
export const UPDATE_ORDER = [
  // Read with the reply itself: these never reach the sheet.
  "rolls",
  "options",
  "updateId",
  "scene",
  "mood",
  // The clock has moved before anything else happens.
  "time",
  "advanceMinutes",
  "meta",
  "remember",
  "rebuildClass",
  "character",
  // The app's own, for a blow that only the story tells.
  "heroDamage",
  "features",
  "newItems",
  "items",
  // What some models call either of the two.
  "inventory",
  "materials",
  "reserve",
  "hold",
  "gold",
  "moveGold",
  "plan",
  "tracks",
  "xp",
  "quests",
  "upsert",
  // Records that models write beside "upsert".
  "contracts",
  "crafting",
  "projects",
  "recipes",
  "remove",
  "defeat",
  "recoverCache",
  "move",
  "companions",
  "survival",
  "rest",
  "settleCombat",
  "combat",
  "ventures",
  "equip",
  "spells",
  "give",
  "heroes",
  "journal",
  "summary",
  "revision",
] as const;

export type UpdateName = (typeof UPDATE_ORDER)[number];

/**
 * One key of the update block. The engine, the reply reader and the standing instructions
 * read the same table, so a key that is taught is a key that is known.
 */
export interface UpdateKey {
  key: UpdateName;
  /** The shape as the Game Master learns it; absent for a key it is never taught. */
  taught?: string;
  /** Refuses a bad value, which may be null too, by throwing before anything has changed. */
  check?(value: unknown): void;
  /**
   * Changes the state; what it throws refuses the whole update. It is not called for a value
   * that says nothing, such as null, false or 0, and gets the whole block as well.
   */
  apply?(state: HeroView, value: unknown, log: UpdateLog, block: Readonly<Loose>): void;
}

const rows = new Map<UpdateName, UpdateKey>();

/** A subject registers its keys while it loads; a key whose subject isn't there has no effect. */
export function registerKeys(...keys: readonly UpdateKey[]): void {
  for (const row of keys) rows.set(row.key, row);
}

/** Every key that is there, in the order in which they take effect. */
export function updateKeys(): UpdateKey[] {
  return UPDATE_ORDER.flatMap((key) => rows.get(key) ?? []);
}
