import { has } from "../../basics/data";
import type { KitChoice, Loadout } from "../../campaign/neighbours";
import { ERAS, era, FIRST_ERA } from "./eras";
import type { KitItem, KitLetter, KitList } from "./rows";

export interface Kit {
  id: string;
  label: string;
  /** Without a letter the kit offers everything. */
  letter?: KitLetter;
}

export const KITS: readonly Kit[] = [
  { id: "class", label: "Class starting gear" },
  { id: "warrior", label: "Warrior", letter: "w" },
  { id: "mage", label: "Mage / caster", letter: "m" },
  { id: "scout", label: "Scout / hunter", letter: "s" },
  { id: "traveller", label: "Traveller / support", letter: "t" },
  { id: "empty", label: "No starting gear" },
];

export type Place = "weapon" | "armor" | "offhand" | "pack";

/** Where each place of a loadout takes its items from, and where on the body they go. */
export const FIELDS = {
  weapon: { list: "weapons", letter: "w", slot: "mainHand" },
  armor: { list: "armor", letter: "a", slot: "body" },
  offhand: { list: "offhand", letter: "o", slot: "offHand" },
  pack: { list: "packs", letter: "p", slot: undefined },
} as const satisfies Record<Place, { list: KitList; letter: string; slot?: string }>;

export const PLACES = Object.keys(FIELDS) as Place[];
const PLACE_OF = Object.fromEntries(PLACES.map((place) => [FIELDS[place].list, place])) as Record<
  KitList,
  Place
>;

export const NONE = "none";

/** A kit's old name. */
const today = (kitId: string): string => (kitId === "survivor" || !kitId ? "warrior" : kitId);

const letterOf = (kitId: string): KitLetter | undefined =>
  KITS.find(({ id }) => id === today(kitId))?.letter;

/** What a kit offers of one list of the era, each item under its key. */
export function options(eraId: string, kitId: string, list: KitList): [string, KitItem][] {
  const { letter } = FIELDS[PLACE_OF[list]];
  const kitLetter = letterOf(kitId);
  return era(eraId)
    [list].map((item, index): [string, KitItem] => [letter + index, item])
    .filter(([, { k }]) => !kitLetter || k.includes(kitLetter));
}

function usual(eraId: string, kitId: string, place: Place): string {
  const offered = options(eraId, kitId, FIELDS[place].list);
  // What no other kit offers suits this one best; of the weapons the first is the usual one.
  const special = offered.find(([, { k }]) => place !== "weapon" && k === letterOf(kitId));
  return (special ?? offered[0])?.[0] ?? NONE;
}

/** A fresh loadout of the kit, with its usual items. */
export function kit(eraId: string, kitId: string): Loadout {
  const loadout: Loadout = { kit: today(kitId), custom: [] };
  if (!letterOf(kitId)) return loadout;
  for (const place of PLACES) loadout[place] = usual(eraId, kitId, place);
  return loadout;
}

/** What an era begins with: only the medieval one has the classes' own gear. */
export const firstLoadout = (eraId: string): Loadout =>
  kit(eraId, eraId === FIRST_ERA ? "class" : "warrior");

/** Makes the era and loadout of a hero being made valid; gives the loadout. */
export function ensure(hero: KitChoice): Loadout {
  const eraId = hero.era && has(ERAS, hero.era) ? hero.era : FIRST_ERA;
  hero.era = eraId;
  hero.loadout ??= firstLoadout(eraId);
  hero.loadout.kit = today(hero.loadout.kit);
  return hero.loadout;
}
