/*
 * Turns the choices a friend sends for a new hero into the answers that hero creation takes,
 * reading them as untyped data that may hold anything. `guestHero` is the way in: it insists on a
 * name, settles class, species and background, then derives skills, scores and gear from those.
 * The helpers swap a bad value for a default or drop it. The campaign's era, not the friend,
 * decides which kits and numbered gear are on offer.
 */
import { isKeyOf, isRecord, type Loose, own } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import type { CustomGear, Loadout } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";
import type { HeroAnswers } from "../creation/answers";
import { BACKGROUNDS } from "../creation/backgrounds";
import { CLASS_CHOICES } from "../creation/class-choices";
import { CLASSES, type ClassName } from "../creation/classes";
import { STANDARD_ARRAY } from "../creation/scores";
import { SPECIES } from "../creation/species";
import { trainedSkills } from "../creation/trained-skills";
import { CATEGORIES } from "../gear-kits/custom";
import { era as eraOf, FIRST_ERA } from "../gear-kits/eras";
import { FIELDS, KITS, NONE, PLACES, type Place } from "../gear-kits/loadouts";
import { eraIn } from "../names/pick";
import { firstSkills } from "../party/first-skills";
import { orderFor, placed, rolled, validOrder } from "../party/scores";
import { heroName } from "./names";

/*
 * A friend only chooses: scores, skills and gear are made here, at the host's, and a choice that
 * the tables don't have is the usual one.
 */

/** The value when the table knows it by that name, else the usual one. */
function known<Table extends object>(table: Table, value: unknown, usual: keyof Table) {
  return typeof value === "string" && isKeyOf(table, value) ? value : usual;
}

function classChoice(cls: ClassName, given: unknown): HeroAnswers["choice"] {
  const row = own(CLASS_CHOICES, cls);
  if (!row) return undefined;
  const { main, second } = isRecord(given) ? given : ({} as Loose);
  const [first = ""] = Object.keys(row.options);
  const choice = { main: String(known(row.options, main, first)) };
  const { options2 } = row;
  if (!options2) return choice;
  return { ...choice, second: options2.find((one) => one === second) ?? options2[0]! };
}

/** Two different skills that the hero has; else the first two. */
function expertise(given: unknown, skills: readonly string[]): string[] {
  // Repeats collapse in the set: Stealth, Stealth, Perception counts as two and stands if the hero
  // has both. Three different names fail on `wanted.size`, even when only two of them fit.
  const wanted = new Set(Array.isArray(given) ? given : []);
  const fitting = [...wanted].filter((skill) => skills.includes(skill as string)) as string[];
  return fitting.length === 2 && wanted.size === 2 ? fitting : skills.slice(0, 2);
}

const MOST_CUSTOM = 10;
const ITEM_NAME = 100;
const PROPERTIES = 1000;
const MOST_OF_ONE = 1000;

const textIn = (value: unknown, most: number): string =>
  typeof value === "string" ? value.trim().slice(0, most) : "";

/**
 * The key comes from the item's position, not from the friend. A quantity is cut to a whole number
 * and held between 1 and 1000, so 5000 becomes 1000 and 0 becomes 1.
 */
function customItem(given: unknown, index: number): CustomGear {
  const { name, category, qty, props } = isRecord(given) ? given : ({} as Loose);
  return {
    key: `c${index}`,
    name: textIn(name, ITEM_NAME),
    category: CATEGORIES.find((one) => one === category) ?? CATEGORIES[0],
    qty: clamp(Math.trunc(num(qty)), 1, MOST_OF_ONE),
    props: textIn(props, PROPERTIES),
  };
}

function loadoutOf(given: unknown, eraId: string): Loadout | undefined {
  if (!isRecord(given)) return undefined;
  // The "class" kit is offered in the first era only; elsewhere a request for it falls to the
  // first kit left.
  const kits = KITS.map(({ id }) => id).filter((id) => id !== "class" || eraId === FIRST_ERA);
  const wanted = given.kit === "survivor" ? "warrior" : given.kit;
  const sent: unknown[] = Array.isArray(given.custom) ? given.custom.slice(0, MOST_CUSTOM) : [];
  const custom = sent.map(customItem);
  // Maps the friend's key to the new one, so a slot that says "mine" can find "c0". Entries
  // without a key are filed under false or undefined, which no string in a slot can match.
  const keys = new Map(sent.map((item, index) => [isRecord(item) && item.key, `c${index}`]));
  const chosen = (place: Place): string | undefined => {
    const value = given[place];
    if (typeof value !== "string") return undefined;
    const ownItem = keys.get(value);
    if (ownItem)
      return custom.some(({ key, name }) => key === ownItem && name) ? ownItem : undefined;
    // What is left must be the field's letter and an index below the length of the era's list:
    // with 12 entries, 11 passes and 12 doesn't.
    const { letter, list } = FIELDS[place];
    const [, number] = new RegExp(`^${letter}(\\d{1,2})$`).exec(value) ?? [];
    const isOffered = number !== undefined && Number(number) < eraOf(eraId)[list].length;
    return value === NONE || isOffered ? value : undefined;
  };
  // Nameless items are dropped only now, after numbering, so a gap may remain: c0 and c2 keep the
  // keys that the slots refer to.
  const loadout: Loadout = {
    kit: kits.find((id) => id === wanted) ?? kits[0]!,
    custom: custom.filter(({ name }) => name),
  };
  for (const place of PLACES) {
    const value = chosen(place);
    if (value !== undefined) loadout[place] = value;
  }
  return loadout;
}

/** What a friend's hero is made from, by the rules of the host's campaign. */
export function guestHero(state: CampaignState, given: unknown): HeroAnswers {
  const choices = isRecord(given) ? given : {};
  const name = heroName(choices.name);
  if (!name) throw new Refusal("Give your hero a name.");
  const era = eraIn(state);
  const cls = known(CLASSES, choices.cls, "Fighter");
  const species = known(SPECIES, choices.species, "Human");
  const [firstBackground] = Object.keys(BACKGROUNDS) as (keyof typeof BACKGROUNDS)[];
  const background = known(BACKGROUNDS, choices.background, firstBackground!);
  // Dice are rolled here; the friend sends only the order in which the values are placed.
  const values = choices.method === "roll" ? Object.values(rolled()) : STANDARD_ARRAY;
  const skills = firstSkills(cls, background, species);
  // `skills` stands first in the set, so a Rogue without two valid picks gets expertise in the
  // first two of those.
  const trained = [...new Set([...skills, ...trainedSkills(background, species)])];
  const choice = classChoice(cls, choices.choice);
  const loadout = loadoutOf(choices.loadout, era);
  return {
    era,
    name,
    species,
    cls,
    background,
    skills,
    scores: placed(validOrder(choices.order) ?? orderFor(cls), values),
    applySpecies: true,
    drawbacks: !!choices.drawbacks,
    ...(choice && { choice }),
    ...(cls === "Rogue" && { expertise: expertise(choices.expertise, trained) }),
    ...(loadout && { loadout }),
  };
}
