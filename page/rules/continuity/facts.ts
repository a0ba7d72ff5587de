import { derive } from "../../campaign/figures/derive";
import type { CampaignState, HeroView } from "../../campaign/record";
import { withYou } from "../actions/with-you";
import { list, type PartyEntry } from "../party/list";
import { hasNeeds, needs } from "../survival/needs";
import { unverified, view } from "./unconfirmed";

const LATEST_FIGHTS = 3;
const IN_HANDS = /^with\s+/i;
const UNCONFIRMED =
  "Old companion creator supplied this class kit without a story acquisition. Do not use until players review it.";

function heroFacts({ view: seen, ...entry }: PartyEntry) {
  const { id, name, away, present, location, assignment, companion } = entry;
  const { lastLongRestEnd, hp, ac, conditions, exhaustion, spellcasting: spells } = seen.character;
  const { purse, charXP: xp } = derive(seen);
  return {
    ...{ id, name, away, present, location, assignment, lastLongRestEnd, companion },
    ...{ hp, ac, conditions, exhaustion, spells, gold: purse, xp },
    ...(hasNeeds(seen) && { survival: needs(seen) }),
  };
}

function itemFacts({ id: heroId, name: owner, view: seen }: PartyEntry) {
  const worn = new Set(Object.values(seen.character.equipped));
  return derive(seen)
    .items.filter(({ onHand }) => onHand > 0)
    .map((item) => ({
      ...{ owner, heroId, id: item.id, name: item.name, quantity: item.onHand },
      location: item.location || "Unspecified",
      equipped: worn.has(item.id),
      available: withYou(item),
      props: item.props || "",
      reserved: item.reserved || 0,
      unreservedQuantity: item.available,
    }));
}

function houseRules({ campaign, settings }: HeroView) {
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
  const items = heroes.flatMap(itemFacts);
  return {
    ...{ restRule, recentEncounters: latestFights(state), combatXPMode },
    ...{ location, day, time, situation },
    era: (setting ? setting.era : "") || "unspecified",
    heroes: heroes.map(heroFacts),
    items,
    physicalHolders: items
      .filter((item) => IN_HANDS.test(item.location))
      .map((item) => ({
        ...{ item: item.name, recordedOwner: item.owner, itemId: item.id },
        holder: item.location.replace(IN_HANDS, ""),
      })),
    unverified: list(state).flatMap((entry) =>
      unverified(state, entry).map(({ name: item }) => ({
        ...{ hero: entry.name, item, reason: UNCONFIRMED },
      })),
    ),
  };
}

type Fact = ReturnType<typeof itemFacts>[number];

/** The columns of an inventory: written once, they take half the room. */
const COLUMNS = {
  id: "id",
  name: "name",
  quantity: "quantity",
  location: "location",
  equipped: "equipped",
  availableToOwner: "available",
  properties: "props",
  reserved: "reserved",
  unreservedQuantity: "unreservedQuantity",
} as const satisfies Record<string, keyof Fact>;

/** The same for a request, with every inventory as a table. */
export function requestSnapshot(state: CampaignState) {
  const { items, ...facts } = snapshot(state);
  const owners = new Map(items.map(({ heroId, owner }) => [heroId, owner]));
  const columns = Object.values(COLUMNS);
  const inventories = [...owners].map(([heroId, owner]) => ({
    heroId,
    owner,
    rows: items
      .filter((item) => item.heroId === heroId)
      .map((item) => columns.map((column) => item[column])),
  }));
  return { ...facts, inventoryColumns: Object.keys(COLUMNS), inventories };
}
