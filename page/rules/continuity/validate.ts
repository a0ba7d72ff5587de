/*
 * Compares the campaign as an update would leave it with the one before, and throws a Refusal at
 * the first rule that is broken. validate looks at the names, then at each hero's numbers, money,
 * items, gear and condition, and last at combat, clock and place. Several checks measure against
 * the earlier record, so an old fault that has not grown worse doesn't block later updates;
 * others, such as hit points, hold regardless of what was there.
 */
import { isRecord } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { parseTime } from "../../campaign/figures/clock";
import { textOf } from "../../campaign/figures/collections";
import { derive, type Figures, type StockedItem } from "../../campaign/figures/derive";
import type { Misfit } from "../../campaign/neighbours";
import type { CampaignState, HeroSheet } from "../../campaign/record";
import { invalid as misplaced } from "../gear/placing";
import { list, type PartyEntry } from "../heroes/list";
import { activeId } from "../heroes/model";

function demand(holds: boolean, sentence: string): void {
  if (!holds) throw new Refusal(sentence);
}

/**
 * Number.isFinite converts nothing: a numeric string, null, NaN and Infinity are all turned down.
 */
const isFiniteNumber = (value: unknown): boolean => Number.isFinite(value);

/** A figure below 0 may stay as it was: what was wrong before is no reason to refuse. */
const noLower = (now: number, before = 0): boolean => now >= Math.min(0, before);

/** Refuses a campaign that an update would leave broken or against its own records. */
export function validate(before: CampaignState, next: CampaignState): true {
  const heroes = list(next);
  const known = list(before);
  checkNames(heroes, known);
  const ids = new Set<string>();
  for (const hero of heroes) {
    demand(!ids.has(hero.id), "Duplicate hero ID.");
    ids.add(hero.id);
    // The earlier entry is found by id, so a renamed hero is still measured against their own
    // past. A newcomer has none and gets no allowance for old faults.
    checkHero(
      hero,
      known.find(({ id }) => id === hero.id),
    );
  }
  checkScene(next, heroes, before);
  return true;
}

/**
 * Sorting makes the result independent of party order, so two parties can be compared as plain
 * strings. The Set counts an id once even if two entries carry it.
 */
function namesakes(heroes: readonly PartyEntry[], name: string): string {
  const same = heroes.filter((hero) => sameName(hero.name, name));
  return [...new Set(same.map((hero) => hero.id))].sort().join();
}

function checkNames(heroes: readonly PartyEntry[], known: readonly PartyEntry[]): void {
  for (const [index, { name }] of heroes.entries()) {
    demand(name.trim() !== "", "Every hero needs a name.");
    const alone = !heroes.slice(0, index).some((other) => sameName(other.name, name));
    // Namesakes from before may stay: "H-001,H-002" equals "H-001,H-002". A third hero of that
    // name makes the lists differ and is refused.
    demand(
      alone || namesakes(heroes, name) === namesakes(known, name),
      "Party hero names must be distinct so updates reach the right person.",
    );
  }
}

function checkHero({ name, view }: PartyEntry, known: PartyEntry | undefined): void {
  const { character } = view;
  const figures = derive(view);
  const before = known && derive(known.view);
  // Comes before the money check, since NaN would fail that comparison too and be reported as
  // overspending.
  checkNumbers(name, character, figures);
  // With 10 gold before, 0 passes and -1 is refused. With -5 before, -5 and -3 pass and -6 is
  // refused.
  demand(
    noLower(figures.gold, before?.gold) &&
      noLower(figures.purse.carried, before?.purse.carried) &&
      noLower(figures.purse.forge, before?.purse.forge),
    `${name}: spending exceeds available money.`,
  );
  checkItems(name, figures.items, before?.items ?? []);
  const misfits = misplaced(view);
  checkGear(name, misfits, known ? misplaced(known.view) : []);
  checkCondition(name, character);
}

function checkNumbers(name: string, character: HeroSheet, figures: Figures): void {
  // The default covers only a missing exhaustion; null stays null and is refused below.
  const { hp, ac, exhaustion = 0 } = character;
  // Goes through whatever fields hp holds, not just the two compared below.
  for (const [field, value] of Object.entries(hp)) {
    demand(isFiniteNumber(value), `${name}: invalid HP ${field}`);
  }
  demand(hp.max >= 1 && hp.cur >= 0 && hp.cur <= hp.max, `${name}: HP outside valid range.`);
  const numbers = {
    "armor class": ac,
    gold: figures.gold,
    XP: figures.charXP,
    exhaustion,
  };
  for (const [label, value] of Object.entries(numbers)) {
    demand(isFiniteNumber(value), `${name}: invalid ${label}`);
  }
}

function checkItems(
  name: string,
  items: readonly StockedItem[],
  before: readonly StockedItem[],
): void {
  const stock = new Map(before.map((item) => [item.id, item]));
  const ids = new Set<string>();
  for (const { id, name: itemName, onHand, available } of items) {
    demand(!ids.has(id), `${name}: duplicate item ID.`);
    ids.add(id);
    demand(isFiniteNumber(onHand), `${name}: invalid item quantity`);
    const old = stock.get(id);
    // Both figures must hold: 2 on hand with -1 available is refused, unless available was already
    // that low.
    demand(
      noLower(onHand, old?.onHand) && noLower(available, old?.available),
      `${name}: insufficient unreserved ${itemName}`,
    );
  }
}

function checkGear(name: string, misfits: readonly Misfit[], before: readonly Misfit[]): void {
  for (const { slot, id, item, reason } of misfits) {
    // An old misfit is forgiven only with the same slot, item and reason; moving it to another
    // wrong slot counts as new.
    demand(
      before.some((old) => old.slot === slot && old.id === id && old.reason === reason),
      `${name}: ${item?.name ?? id} has invalid equipment placement (${reason}).`,
    );
  }
}

function checkCondition(name: string, { conditions, survival, spellcasting }: HeroSheet): void {
  demand(Array.isArray(conditions), `${name}: invalid conditions.`);
  if (isRecord(survival)) {
    for (const need of ["food", "water"] as const) {
      const reserve = survival[need];
      demand(isFiniteNumber(reserve), `${name}: invalid ${need}`);
      demand(reserve >= 0 && reserve <= 100, `${name}: survival reserve outside 0–100.`);
    }
  }
  for (const used of Object.values(spellcasting?.used ?? {})) {
    demand(isFiniteNumber(used), `${name}: invalid spell slots`);
    demand(Number.isInteger(used) && used >= 0, `${name}: invalid used spell slots.`);
  }
}

function checkScene(
  next: CampaignState,
  heroes: readonly PartyEntry[],
  before: CampaignState,
): void {
  const { meta, combat } = next;
  for (const row of combat.list) {
    // A row marked pc stands for whoever is active in the new state, so its own hero field isn't
    // consulted.
    const id = row.pc ? activeId(next) : row.hero;
    const hero = heroes.find((one) => one.id === id);
    // A row that matches no hero, such as a foe's, passes. The sentence is built before demand
    // runs, hence the question marks even where no hero was found.
    demand(
      !hero || hero.present,
      `${hero?.name} is at ${textOf(hero?.location)} and cannot join combat in this scene.`,
    );
  }
  demand(
    parseTime(meta.time) !== null && Number.isInteger(meta.day) && meta.day >= 1,
    "Invalid saved clock.",
  );
  const isPlace = (location: unknown): boolean => textOf(location).trim() !== "";
  // Refuses only the loss of a place: a campaign that had none before may go on without one.
  demand(
    isPlace(meta.location) || !isPlace(before.meta.location),
    "A current location is required.",
  );
}
