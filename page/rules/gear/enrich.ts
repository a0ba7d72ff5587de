import { isNumeric } from "../../basics/numbers";
import { folded } from "../../basics/texts";
import { derive, type StockedItem } from "../../campaign/figures/derive";
import type { HeroView, Item } from "../../campaign/record";
import { type Known, lookup } from "./catalogue/lookup";
import { guessWeight } from "./weights";

/** What a magic bonus of 0 to 3 makes of a thing. */
const MAGIC = [
  { rarity: "common", value: 0 },
  { rarity: "uncommon", value: 500 },
  { rarity: "rare", value: 5000 },
  { rarity: "very rare", value: 20_000 },
] as const;

const FILLED = ["category", "props", "desc", "rarity", "value", "weight"] as const;

const isBlank = (value: unknown): boolean => !folded(value);

function statsLine({ base: { name, props }, plus }: Known): string {
  if (!plus) return props;
  if (name === "Shield") return `+${2 + plus} AC · magic +${plus}`;
  const armor = /^AC (\d+)(.*)/.exec(props);
  if (armor) return `AC ${Number(armor[1]) + plus}${armor[2]} · magic +${plus}`;
  return `${props} · +${plus} to attack and damage rolls (magic)`;
}

function description({ base: { name, desc }, guessed }: Known): string {
  if (!guessed) return desc;
  return `${desc} (Standard ${name.toLowerCase()} stats — it looks like one. Edit them if your Game Master says otherwise.)`;
}

/** A smoked pike is no weapon, whatever its name says. */
const isOther = ({ base }: Known, category: string): boolean =>
  (base.category === "Weapon" || base.category === "Armor") &&
  /ammunition|consumable|food|material|metal/i.test(category);

function fillFrom(item: Item, known: Known): void {
  const { base, plus, guessed } = known;
  // A shock baton that has statistics of its own is no club.
  const isOwn = guessed && !isBlank(item.props);
  if (isBlank(item.category) || folded(item.category) === "other") item.category = base.category;
  if (isBlank(item.props)) item.props = statsLine(known);
  if (isBlank(item.desc) && !isOwn) item.desc = description(known);
  if (!item.rarity) item.rarity = MAGIC[plus]!.rarity;
  if (isBlank(item.value)) item.value = base.value + MAGIC[plus]!.value;
  if (isBlank(item.weight)) item.weight = base.weight;
  const isGuess = item.statsFrom === "guess" || (!item.statsFrom && guessed);
  item.statsFrom = isGuess ? "guess" : "rules";
}

/** Less than nothing is no weight and no value: the load and the worth of a bag are sums of them. */
export function withoutDebts(item: { weight?: unknown; value?: unknown }): void {
  for (const field of ["weight", "value"] as const) {
    if (Number(item[field]) < 0) delete item[field];
  }
}

/** Fills in what an item is missing, and changes nothing that is there; true when it did. */
export function enrich(item: Item): boolean {
  if (!item.name) return false;
  const before = FILLED.map((field) => item[field]);
  withoutDebts(item);
  const known = lookup(item.name);
  if (known && !isOther(known, item.category)) fillFrom(item, known);
  if (!isNumeric(item.weight)) {
    item.weight = guessWeight(item);
    item.weightGuess = true;
  }
  return FILLED.some((field, index) => item[field] !== before[index]);
}

const MOST_MISSING = 10;
const WITH_FIGURES = /^(?:weapon|armor|ammunition)$/i;
const FIGURES = /\bAC\b|(?<!\d)\d+d\d|\+\d+\s*AC|ammunition/i;

const lacks = ({ category, props, desc }: Item): boolean =>
  (WITH_FIGURES.test(category) && !FIGURES.test(props)) || isBlank(desc);

/** What the Game Master is asked to complete. */
export function missing(state: HeroView): StockedItem[] {
  const items = derive(state).items.filter((item) => item.onHand > 0 && lacks(item));
  return items.slice(0, MOST_MISSING);
}
