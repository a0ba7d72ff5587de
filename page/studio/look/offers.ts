import { own } from "../../basics/data";
import { catalogue } from "../catalogue";
import type { Body, Catalogue, Era, Item, Scene, Skin } from "../catalogue/types";

/** What a look chooses for its body. */
export type Choice = Exclude<keyof Catalogue, "body" | "colors">;
export type Offer = Item | Scene | Skin;

const CHOICES: readonly Choice[] = [
  ...(["skin", "hair", "beard", "clothing", "head", "accessories", "background"] as const),
];
export const isChoice = (key: unknown): key is Choice => CHOICES.includes(key as Choice);

function isOffered(body: Body, key: Choice, id: string, record: Offer): boolean {
  if (key === "skin") {
    const { color, custom } = record as Skin;
    const isPainted = id === "default" || Object.hasOwn(body.complexions ?? {}, id);
    return isPainted || Boolean(body.skinMask && (color || custom));
  }
  const places = key === "background" ? undefined : body.layers[key];
  return places ? Object.hasOwn(places, id) : id === "none" || "file" in record;
}

/** Worked out once: every choice of every hero on every screen asks. */
const known = new Map<string, ReadonlyMap<string, Offer>>();
const NOTHING: ReadonlyMap<string, Offer> = new Map();

/** What a body can wear of one table, in the table's order. */
export function offers(key: Choice, bodyId: string): ReadonlyMap<string, Offer> {
  const name = `${key} ${bodyId}`;
  const before = known.get(name);
  if (before) return before;
  const body = own(catalogue.body, bodyId);
  if (!body) return NOTHING;
  const records = Object.entries<Offer>(catalogue[key]);
  const found = new Map(records.filter(([id, record]) => isOffered(body, key, id, record)));
  known.set(name, found);
  return found;
}

const BODIES = Object.entries(catalogue.body).filter(([, { hidden }]) => !hidden);

/** The offered choices, each with its record; for `body` the bodies themselves. */
export function available(key: "body"): [string, Body][];
export function available(key: Choice, bodyId: string): [string, Offer][];
export function available(key: Choice | "body", bodyId = ""): [string, Offer | Body][] {
  if (key === "body") return [...BODIES];
  return isChoice(key) ? [...offers(key, bodyId)] : [];
}

/** Which of the two sets an item belongs to; nothing or "all" for what goes with both. */
export function itemEra(key: Choice, id: string): Era | undefined {
  const record = own<Offer>(catalogue[key], id);
  if (record && "era" in record && record.era) return record.era;
  const isOld = key === "clothing" || `${key} ${id}` === "head helm" || id === "amulet";
  return isOld ? "fantasy" : undefined;
}
