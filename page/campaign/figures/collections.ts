import { has, isRecord, type Loose, own } from "../../basics/data";
import { numberOrNull } from "../../basics/numbers";
import type { HeroView } from "../record";

export interface Collection {
  /** The live list, to be changed in place: a hero view would keep a new one to itself. */
  list(state: HeroView): object[];
  /** The field that names a record. */
  key: string;
  /** Fields that must be numbers, which also keeps markup out of them. */
  numbers: readonly string[];
  /** Fields that must be plain words, so that none ever shows as "[object Object]". */
  texts?: readonly string[];
}

/** The lists of keyed records that updates and forms add to, change and remove from. */
const COLLECTIONS = {
  contracts: {
    list: (state) => state.contracts,
    key: "id",
    numbers: ["pay", "acceptedDay", "dueDay"],
    texts: ["reward", "project", "notes", "summary"],
  },
  crafting: {
    list: (state) => state.crafting,
    key: "id",
    numbers: ["hoursReq", "hoursDone"],
    texts: ["kind", "reqs", "output", "contract"],
  },
  forge: {
    list: (state) => state.forge,
    key: "id",
    numbers: ["cost", "upkeep"],
    texts: ["type", "status", "quality", "effect", "notes"],
  },
  items: {
    list: (state) => state.items,
    key: "id",
    numbers: ["reserved"],
    texts: ["props", "desc", "notes", "source", "unit", "category", "location"],
  },
  features: {
    list: (state) => state.features,
    key: "name",
    numbers: ["usesMax", "usesLeft"],
    texts: ["type", "effect", "recovery", "status", "notes"],
  },
  contacts: { list: (state) => state.story.contacts, key: "id", numbers: [] },
  recipes: {
    list: (state) => state.recipes,
    key: "id",
    numbers: ["iron", "charcoal", "handles", "hours", "price", "xp"],
  },
  sellerStock: {
    list: (state) => state.story.sellerStock,
    key: "item",
    numbers: ["qty", "price"],
  },
  layout: { list: (state) => state.story.layout, key: "area", numbers: [] },
  attacks: { list: (state) => state.character.attacks, key: "name", numbers: ["bonus"] },
  enemyPresets: {
    list: (state) => state.enemyPresets,
    key: "name",
    numbers: ["hp", "ac", "init"],
  },
} as const satisfies Record<string, Collection>;

export type CollectionName = keyof typeof COLLECTIONS;

/** The collection of that name, which may be the model's invention. */
export function collectionOf(name: string): Collection | undefined {
  return own<Collection>(COLLECTIONS, name);
}

/** The Game Master has words of its own for these fields of a contract. */
const CONTRACT_WORDS: Readonly<Record<string, readonly string[]>> = {
  objective: ["title", "name", "desc", "description", "summary"],
  client: ["giver", "from", "patron", "npc"],
  dueDay: ["due", "deadline"],
};

/** Makes the fields of a collection's record right, in place. */
export function coerce<Row extends object>(name: string, row: Row): Row {
  if (!isRecord(row)) return row;
  const { numbers = [], texts = [] } = collectionOf(name) ?? {};
  if (name === "contracts") takeContractWords(row);
  toNumbers(row, numbers);
  toTexts(row, texts);
  return row;
}

/** "Day 12" is the twelfth; "soon" is no day at all, and not day 0. */
function dayIn(value: unknown): unknown {
  return typeof value === "string" ? /^\s*(?:day\s+)?(\d+)\s*$/i.exec(value)?.[1] : value;
}

function toNumbers(row: Loose, fields: readonly string[]): void {
  for (const field of fields) {
    if (!has(row, field)) continue;
    const value = field.endsWith("Day") ? dayIn(row[field]) : row[field];
    row[field] = numberOrNull(ungrouped(value));
  }
}

/** A text without the commas between its thousands: a reward of "1,200" is no reward of 1. */
export function ungrouped(value: unknown): unknown {
  return typeof value === "string" ? value.replace(/(?<=\d),(?=\d{3}(?!\d))/g, "") : value;
}

function takeContractWords(contract: Loose): void {
  for (const [field, words] of Object.entries(CONTRACT_WORDS)) {
    if (textOf(contract[field])) continue;
    const text = words.map((word) => textOf(contract[word])).find(Boolean);
    if (text) contract[field] = text;
  }
}

/** Any value as plain words: a list's joined by " · ", a record's each after its key. */
export function textOf(value: unknown): string {
  if (typeof value === "string") return value;
  if (typeof value === "number" || typeof value === "boolean") return String(value);
  if (Array.isArray(value)) return value.map(textOf).filter(Boolean).join(" · ");
  if (!isRecord(value)) return "";
  return Object.entries(value)
    .map(([key, inner]) => [key, textOf(inner)] as const)
    .filter(([, text]) => text)
    .map(([key, text]) => `${key} ${text}`)
    .join(" · ");
}

/** Makes an item's texts plain, in place. */
export function itemText<Item extends object>(item: Item): Item {
  if (isRecord(item)) toTexts(item, COLLECTIONS.items.texts);
  return item;
}

function toTexts(row: Loose, fields: readonly string[]): void {
  for (const field of fields) {
    if (has(row, field)) row[field] = textOf(row[field]);
  }
}
