/*
 * Describes the navigation's places as one constant table: fixed words and numbers, plus small
 * functions for what depends on the campaign, the preferences or the `TW` object. Those functions
 * read their sources at each call, so an answer can change while the table stays as it is. Each
 * key repeats the `id` of its entry. `as const satisfies` checks the entries against `Place` and
 * still keeps their literal types.
 */
import { jobWord } from "../campaign/figures/defaults";
import type { CampaignState } from "../campaign/record";
import { prefs } from "../campaign/saves/preferences";
import { TW } from "../tw";
import type { Place } from "./views";

/**
 * What the navigation tells of every screen. It stands apart from the screens, because most of
 * them come after the first paint and no tab may appear late.
 */
export const PLACES = {
  home: { id: "home", label: "Hub", icon: "home", order: 1 },
  story: { id: "story", label: "Story", icon: "book", order: 1.5 },
  character: { id: "character", label: "Character", icon: "user", order: 2, module: "character" },
  equipment: {
    id: "equipment",
    label: "Equipment",
    icon: "shield",
    order: 2.1,
    module: "character",
  },
  combat: { id: "combat", label: "Combat", icon: "swords", order: 3, module: "combat" },
  inventory: { id: "inventory", label: "Inventory", icon: "bag", order: 4, module: "inventory" },
  guild: { id: "guild", label: "Guild", icon: "shield", order: 5.4, module: "guild" },
  holdings: {
    id: "holdings",
    label: "Town",
    // A state without holdings also gives "Town"; only the type "base" changes the word.
    labelFor: ({ holdings }) => (holdings?.type === "base" ? "Base" : "Town"),
    icon: "home",
    order: 5.5,
    module: "holdings",
  },
  forge: {
    id: "forge",
    label: "Forge",
    // With `||`, an empty label falls back to "Workshop" too, not just a missing one.
    labelFor: ({ campaign }: CampaignState) => campaign.labels.business || "Workshop",
    icon: "anvil",
    order: 5,
    module: "business",
  },
  contracts: {
    id: "contracts",
    label: "Contracts",
    labelFor: (state: CampaignState) => jobWord(state).many,
    icon: "scroll",
    order: 6,
    module: "contracts",
  },
  ledger: { id: "ledger", label: "Gold", icon: "coins", order: 7, module: "gold" },
  ventures: { id: "ventures", label: "Ventures", icon: "coins", order: 7.5, module: "ventures" },
  progression: {
    id: "progression",
    label: "Progression",
    icon: "trophy",
    order: 8,
    module: "progression",
  },
  map: {
    id: "map",
    label: "Map",
    icon: "map",
    order: 8.6,
    // Only a stored `false` turns the map off: a preference that was never set counts as on.
    // `TW.memory` has to be there as well.
    enabled: () => prefs.get().worldMap !== false && !!TW.memory,
  },
  world: { id: "world", label: "World", icon: "globe", order: 9, module: "world" },
  chronicle: { id: "chronicle", label: "Chronicle", icon: "feather", order: 10 },
  creator: {
    id: "creator",
    label: "Creator",
    icon: "star",
    order: 98,
    navHidden: true,
    // Without a cloud the chain gives undefined, which `!!` makes a plain false. The badge is
    // asked for only once someone is signed in, and a missing `badge` method counts as not being a
    // creator.
    enabled: () => !!TW.cloud?.signedIn() && TW.cloud.badge?.() === "creator",
  },
  settings: { id: "settings", label: "Settings", icon: "gear", order: 99 },
} as const satisfies Record<string, Place>;
