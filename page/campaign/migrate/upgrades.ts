import { isRecord } from "../../basics/data";
import { num, numberOrNull, round } from "../../basics/numbers";
import { countedUses, growPools } from "../figures/counted-uses";
import type { CampaignState, Feature } from "../record";
import { mendFirstCampaign } from "./first-campaign";
import { rowsIn } from "./stored";
import { textfix } from "./textfix";

/** A change that a save goes through once in its life. */
export interface Upgrade {
  /** The rules version the save has reached afterwards. */
  version: number;
  apply(state: CampaignState): void;
}

/** In the order of their versions. A new one goes at the end; none is ever changed. */
export const UPGRADES: readonly Upgrade[] = [
  { version: 1, apply: rewordRules },
  { version: 2, apply: sortRules },
  { version: 3, apply: mendFirstCampaign },
  { version: 4, apply: (state) => void textfix.repair(state) },
  { version: 5, apply: addVentures },
  { version: 6, apply: carryGold },
  { version: 7, apply: countUses },
];

/** The rules version of a campaign of today. */
export const RULES_VERSION = UPGRADES.at(-1)!.version;

/** Runs the upgrades that this save has not had yet. */
export function upgrade(state: CampaignState): void {
  const { settings } = state;
  const reached = num(settings.rulesVersion) || (settings.appRules ? 1 : 0);
  for (const { version, apply } of UPGRADES) if (reached < version) apply(state);
  settings.rulesVersion = RULES_VERSION;
  delete settings.appRules;
}

const REWORDED = new Map([
  [
    "Inventory authority",
    "Inventory totals are calculated from the material log. Change quantities with item events (+/−), never by overwriting totals.",
  ],
  [
    "Update checkpoint",
    "After a hunt, commission, major purchase or session, apply the tolve-update and save a checkpoint.",
  ],
  ["Capacity", "No row limits — the app grows with the campaign."],
  [
    "Save timing",
    "The app autosaves every change. Chat progress only counts once its tolve-update block is applied.",
  ],
]);

function rewordRules({ rules }: CampaignState): void {
  for (const rule of rules) rule.v = REWORDED.get(rule.k) ?? rule.v;
}

const HISTORY = ["Campaign premise", "Character mechanics"];
const FROM_JOURNAL = [
  "Death rule",
  "Respawn",
  "Retained gear",
  "Dropped possessions",
  "Recovery",
  "Time rule",
  "Story separation",
  "World / continuity",
];

/** History is marked as such, and house rules written in the journal become rules. */
function sortRules(state: CampaignState): void {
  state.rules = state.rules.filter((rule) => rule.k !== "Rule / workflow");
  for (const rule of state.rules) {
    if (HISTORY.includes(rule.k) && !rule.v.startsWith("At campaign start")) {
      rule.v = `At campaign start (history, not current stats): ${rule.v}`;
    }
  }
  for (const title of FROM_JOURNAL) {
    const entry = state.journal.find(({ k }) => k === title);
    const known = state.rules.some(({ k }) => k === title);
    if (entry && !known) state.rules.push({ k: title, v: entry.v });
  }
}

function addVentures({ campaign }: CampaignState): void {
  if (!campaign.modules.includes("ventures")) campaign.modules.push("ventures");
}

/** Without a business there is no strongbox: gold that nobody carries would lie nowhere. */
function carryGold({ campaign, meta, ledger }: CampaignState): void {
  const kept = campaign.modules.includes("business") || meta.goldCarried > 0;
  if (kept || ledger.some((entry) => entry.purse === "carried")) return;
  const gold = ledger.reduce((sum, entry) => sum + entry.change, meta.openingGold);
  meta.goldCarried = Math.max(0, round(gold));
}

/** Nobody has written anything into the row since the level brought it. */
const isBare = ({ effect, notes }: Feature): boolean =>
  /^(?:\w+ level \d+)?$/.test(effect) && /^Gained at level \d+$/.test(notes);

/**
 * What was learned before uses were counted gets them as it would today. Once only: a player who
 * empties the uses by hand wants the feature without limit.
 */
function countUses(state: CampaignState): void {
  const rows = state.party?.heroes ?? [];
  const parked = rows.flatMap(({ bundle }) => (isRecord(bundle) ? [bundle] : []));
  for (const bundle of parked) rowsIn(bundle, "features", ["name", "effect", "recovery", "notes"]);
  for (const hero of [state, ...parked]) {
    hero.features = hero.features.filter((feature) => {
      if (numberOrNull(feature.usesMax) !== null) return true;
      const { recovery } = feature;
      const uses = countedUses(hero, feature.name);
      Object.assign(feature, uses, /^(?:permanent)?$/i.test(recovery) ? {} : { recovery });
      return uses !== null || !isBare(feature);
    });
    growPools(hero.features, num(hero.character?.level));
  }
}
