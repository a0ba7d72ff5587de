/*
 * Gathers the campaign's records into plain facts for the Game Master, without changing the state.
 * `snapshot` lists the heroes from `view(state)`, turns each into hero facts and item facts, and
 * adds house rules and the latest fights; only the unverified items are looked up from the plain
 * state. `requestSnapshot` starts from that result and cuts it down, so a change to a fact in
 * `snapshot` can reach both.
 */
import { round } from "../../basics/numbers";
import { fmtTime } from "../../campaign/figures/clock";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState, HeroView } from "../../campaign/record";
import { withYou } from "../actions/with-you";
import { list, type PartyEntry } from "../heroes/list";
import { hasNeeds, needs } from "../survival/needs";
import { unverified, view } from "./unconfirmed";

const DAY = 1440;
const LATEST_FIGHTS = 3;
/**
 * Marks an item as held by someone: "with Birch" matches, and cutting the match off leaves the
 * holder "Birch". The required space keeps "within" from matching. There is no `g` flag, so
 * repeated `test` calls carry no position over.
 */
const IN_HANDS = /^with\s+/i;
const UNCONFIRMED =
  "Old companion creator supplied this class kit without a story acquisition. Do not use until players review it.";

function heroFacts({ view: seen, ...entry }: PartyEntry) {
  const { id, name, away, present, location, assignment, companion } = entry;
  const { lastLongRestEnd, hp, ac, conditions, exhaustion, spellcasting: spells } = seen.character;
  const { purse, charXP: xp } = derive(seen);
  return {
    id,
    name,
    away,
    present,
    location,
    assignment,
    lastLongRestEnd,
    companion,
    hp,
    ac,
    conditions,
    exhaustion,
    spells,
    gold: purse,
    xp,
    ...(hasNeeds(seen) && { survival: needs(seen) }),
  };
}

/**
 * Three fields are easily confused: `quantity` is what is on hand, `unreservedQuantity` is the
 * derived `available`, and the fact called `available` tells whether `withYou` accepts the item.
 * Items with none on hand are left out.
 */
function itemFacts({ id: heroId, name: owner, view: seen }: PartyEntry) {
  const worn = new Set(Object.values(seen.character.equipped));
  return derive(seen)
    .items.filter(({ onHand }) => onHand > 0)
    .map((item) => ({
      owner,
      heroId,
      id: item.id,
      name: item.name,
      quantity: item.onHand,
      location: item.location || "Unspecified",
      equipped: worn.has(item.id),
      available: withYou(item),
      props: item.props || "",
      reserved: item.reserved || 0,
      unreservedQuantity: item.available,
    }));
}

function houseRules({ campaign, settings }: HeroView) {
  // Both conditions are needed: any other format, or the relaxed setting in a standard campaign,
  // gives the relaxed rule.
  const isStrict = campaign.format === "standard" && !settings.relaxedRests;
  return {
    restRule: isStrict
      ? "Start long rest above 0 HP; at least 24 game hours between long-rest benefits"
      : "Relaxed resting house rule; never revives a dead hero",
    combatXPMode:
      settings.combatXPMode === "full"
        ? "Full encounter XP to each participant (house rule)"
        : "Split encounter XP among participants",
  };
}

function latestFights({ encounters = [] }: HeroView) {
  // Takes the end of the list in its stored order: of five receipts, the third to the fifth. A
  // campaign without encounters gives an empty list.
  return encounters.slice(-LATEST_FIGHTS).map((receipt) => {
    const { id, mode, participants, credited: creditedPerHero, pending, foes } = receipt;
    return { id, mode, participants, creditedPerHero, pending, foes };
  });
}

/** The records as they stand, for the Game Master to check its words against. */
export function snapshot(state: CampaignState) {
  const { restRule, combatXPMode } = houseRules(state);
  const { location, day, time, situation } = state.meta;
  const { setting } = state.campaign;
  const heroes = list(view(state));
  // Flattened once, as the holders below are picked from the same items, which also keeps items
  // with none on hand out of them.
  const items = heroes.flatMap(itemFacts);
  return {
    restRule,
    recentEncounters: latestFights(state),
    combatXPMode,
    location,
    day,
    time,
    situation,
    era: (setting ? setting.era : "") || "unspecified",
    heroes: heroes.map(heroFacts),
    items,
    physicalHolders: items
      .filter((item) => IN_HANDS.test(item.location))
      .map((item) => ({
        item: item.name,
        recordedOwner: item.owner,
        itemId: item.id,
        holder: item.location.replace(IN_HANDS, ""),
      })),
    unverified: list(state).flatMap((entry) =>
      unverified(state, entry).map(({ name: item }) => ({
        hero: entry.name,
        item,
        reason: UNCONFIRMED,
      })),
    ),
  };
}

/** "Day 3, 6:00 a.m." says more than a count of minutes. */
const momentOf = (minutes: number): string =>
  `Day ${Math.floor(minutes / DAY)}, ${fmtTime(minutes)}`;

/** A settled fight is only to be known as over; one that isn't needs its foes by their ids. */
function fightFacts(fight: ReturnType<typeof latestFights>[number]) {
  const { id, creditedPerHero, pending, foes } = fight;
  return pending ? fight : { id, creditedPerHero, foes: foes.map(({ name }) => name) };
}

/**
 * The same for a request: only what its other sections don't tell. Sent twice, the inventories
 * of a long campaign would be half of every request.
 */
export function requestSnapshot(state: CampaignState) {
  // `others` also holds the place, day, time, situation and full item list. They are left out of
  // the request simply by not being copied into `told`, so a new fact in `snapshot` stays out
  // until it is named there.
  const { restRule, combatXPMode, era, recentEncounters, heroes, ...others } = snapshot(state);
  const rested = heroes
    .filter(({ lastLongRestEnd, survival }) => lastLongRestEnd !== undefined || survival)
    .map(({ name, lastLongRestEnd: end, survival }) => ({
      name,
      ...(end !== undefined && { lastLongRest: momentOf(end) }),
      ...(survival && { food: round(survival.food, 0), water: round(survival.water, 0) }),
    }));
  const told = {
    restRule,
    combatXPMode,
    era,
    recentEncounters: recentEncounters.map(fightFacts),
    heroes: rested,
    physicalHolders: others.physicalHolders,
    unverified: others.unverified,
  };
  // Works for texts and lists alike, since both have a `length`; a number among these facts would
  // not. Empty lists, such as no recent fights, disappear from the request together with their
  // key.
  return Object.fromEntries(Object.entries(told).filter(([, fact]) => fact.length > 0));
}
