/*
 * Holds the starting setups for a campaign, each with its format, its modules and, where needed,
 * its own labels, skill track and holdings type. The keys of rows give PresetId, and PRESETS hands
 * out the same object under a wider, read-only type. The order of the keys counts too, since the
 * table test pins it and names the first row as a reader's fallback.
 */
import type { CampaignFormat } from "../../campaign/record";
import type { HoldingsType } from "./holdings";
import type { ModuleId } from "./modules";

export interface Preset {
  label: string;
  format: CampaignFormat;
  desc: string;
  modules: readonly ModuleId[];
  /**
   * Both words come together or not at all. The presets that set them also set track and list the
   * business and progression modules.
   */
  labels?: { business: string; track: string };
  /** A built-in skill track with levels 1 to 20. */
  track?: boolean;
  holdings?: HoldingsType;
}

/**
 * Using satisfies checks each row yet keeps the literal keys; an annotation as Record<string,
 * Preset> would widen PresetId to string.
 */
const rows = {
  standard: {
    label: "Classic fantasy adventure",
    format: "standard",
    desc: "Classic adventuring: build a hero, quest, fight, level up.",
    modules: ["character", "combat", "inventory", "gold", "progression", "contracts", "world"],
  },
  forge: {
    label: "Lanternfall style",
    format: "custom",
    desc: "A hero who runs a trade: character + workshop + contracts + town.",
    modules: [
      "character",
      "combat",
      "inventory",
      "gold",
      "progression",
      "business",
      "contracts",
      "ventures",
      "world",
    ],
    labels: { business: "Forge", track: "Smithing" },
    track: true,
  },
  guild: {
    label: "Guild master",
    format: "custom",
    desc: "Found a guild: recruit members, build a base with an armory, run missions under your own charter.",
    modules: [
      "guild",
      "holdings",
      "ventures",
      "inventory",
      "gold",
      "contracts",
      "combat",
      "character",
      "world",
    ],
    holdings: "base",
  },
  town: {
    label: "Town builder",
    format: "custom",
    desc: "Grow a settlement: buildings, resources, population, prosperity and threats.",
    modules: ["holdings", "ventures", "gold", "inventory", "contracts", "world", "character"],
    holdings: "town",
  },
  business: {
    label: "Merchant / profession",
    format: "custom",
    desc: "Run a business: recipes, orders, a profession skill track.",
    modules: [
      "business",
      "ventures",
      "gold",
      "inventory",
      "contracts",
      "progression",
      "world",
      "character",
    ],
    labels: { business: "Workshop", track: "Trade" },
    track: true,
  },
  blank: {
    label: "Build your own",
    format: "custom",
    desc: "Pick exactly the modules you want.",
    modules: ["character", "gold", "inventory", "world"],
  },
} satisfies Record<string, Preset>;

export type PresetId = keyof typeof rows;

/**
 * Typed as Preset, a row can be asked for labels, track or holdings even where it has none, and
 * answers undefined.
 */
export const PRESETS: Readonly<Record<PresetId, Preset>> = rows;
