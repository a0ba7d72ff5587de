/*
 * Turns a finished draft into the full record of a new campaign. The draft has already settled the
 * preset, hero, modules, gold and town, so the helpers here only arrange them into campaign info,
 * opening scene, rules and story. The sheet and the features come from the hero, and the logs and
 * lists start empty. Whatever gear the hero gets is put in afterwards, on the returned state.
 */
import { clone } from "../../basics/data";
import { noCombat } from "../../campaign/figures/combatants";
import { DEFAULT_PRESETS } from "../../campaign/figures/foes";
import { GUIDE_MAX } from "../../campaign/figures/guide";
import { RULES_VERSION } from "../../campaign/migrate/upgrades";
import type {
  CampaignInfo,
  CampaignMeta,
  CampaignState,
  Story,
  TitledText,
} from "../../campaign/record";
import type { Draft } from "./draft";
import { startingFeatures } from "./features";
import { characterLevels } from "./levels";
import { OTHER } from "./own-rulebook";
import { startingSheet } from "./sheet";

/**
 * Shared by the scene and the first journal entry, so that the two agree on when the story starts.
 */
const FIRST_MORNING = { day: 1, time: "8:00 a.m." };

/** The record of a campaign whose hero stands there with a sheet and nothing in the bag. */
export function newCampaign(draft: Draft): CampaignState {
  const { answers, hero } = draft;
  // Stands in for a missing opening both in the scene and in the journal; the scene adds a
  // sentence to it.
  const arrival = `${hero.answers.name || "Our hero"} arrives in ${draft.town}.`;
  // The items, their names and the material log start empty together, as giveItem adds to all
  // three at once. The enemy presets are cloned so that a change in one campaign does not reach
  // the shared defaults.
  return {
    schema: "talewright/1",
    campaign: infoOf(draft),
    meta: sceneOf(draft, answers.opening || `${arrival} The story is about to begin.`),
    character: startingSheet(hero),
    features: startingFeatures(hero),
    items: [],
    itemNames: {},
    caches: [],
    materialLog: [],
    ledger: [],
    xpLog: [],
    forge: [],
    crafting: [],
    contracts: [],
    recipes: [],
    supplies: [],
    repairs: [],
    craftRules: [],
    rules: rulesOf(draft),
    revisions: [],
    journal: [{ k: "Day 1 — the beginning", v: answers.opening || arrival, ...FIRST_MORNING }],
    progression: { charLevels: characterLevels(), smithLevels: [], notes: [], tracks: [] },
    story: storyOf(draft),
    settings: {
      embers: true,
      resources: { iron: "", charcoal: "", food: "", handles: "" },
      rulesVersion: RULES_VERSION,
    },
    combat: noCombat(),
    rolls: [],
    enemyPresets: clone([...DEFAULT_PRESETS]),
    saga: { turns: [], summary: "", summarizedUpTo: 0, tokens: { in: 0, out: 0, calls: 0 } },
  };
}

function infoOf({ answers, preset, hero, modules, town, trackName }: Draft): CampaignInfo {
  // Later label spreads win: general words, then the preset's, then the answers', and last a typed
  // track name. An empty track name is left out, since spreading it would blank the label. The
  // hero's era goes before the campaign's, and the guide is trimmed before it is cut, so that
  // outer spaces do not use up its length.
  return {
    // Whoever adds the campaign to the library gives it these three.
    id: "",
    uid: "",
    created: "",
    name: answers.name || "New campaign",
    format: preset.format === "standard" ? "standard" : (answers.format ?? "custom"),
    preset: answers.preset || "blank",
    modules,
    labels: {
      business: "Workshop",
      track: "Skill",
      ...preset.labels,
      ...answers.labels,
      ...(trackName && { track: trackName }),
    },
    setting: {
      era: hero.answers.era || answers.era || "medieval",
      world: answers.world ?? "",
      town,
      tone: answers.tone || "Heroic adventure",
    },
    color: answers.color ?? "",
    guide: (answers.guide ?? "").trim().slice(0, GUIDE_MAX),
  };
}

/**
 * With the business module, 15 starting gold gives an openingGold of 15 and a goldCarried of 0;
 * without it both are 15.
 */
function sceneOf({ answers, modules, gold, town }: Draft, situation: string): CampaignMeta {
  return {
    campaign: answers.name || "New campaign",
    revision: "Campaign created",
    stage: "Session 1",
    ...FIRST_MORNING,
    location: town,
    situation,
    nextAction: "Decide what to do first.",
    pending: "",
    threats: "",
    npcs: "",
    companions: "",
    unresolved: "",
    lastSession: "",
    headline: "",
    openingGold: gold,
    // A business keeps the coin in its strongbox.
    goldCarried: modules.includes("business") ? 0 : gold,
    appliedUpdates: [],
  };
}

function rulesOf({ preset, hero }: Draft): TitledText[] {
  // The preset decides the wording, not the format in the answers.
  const classic = preset.format === "standard";
  const rules = [
    {
      k: "Rules",
      v: classic
        ? "Classic tabletop rules: abilities, skills, classes, levels and d20 rolls."
        : "Custom campaign: these house rules override the core rules where they differ.",
    },
    {
      k: "Time",
      v: "Elapsed time is tracked; actions advance the clock by their duration.",
    },
    {
      k: "Death",
      v: classic
        ? "Classic death saving throws."
        : "Decide with your Game Master what happens on defeat.",
    },
  ];
  const { species, cls } = hero;
  // Only species and classes entered by the player count here. A mixed heritage has a key of its
  // own and is made from built-in tables, so it is not named. False entries are filtered out, and
  // the rule is added only if a name remains.
  const books = [
    species.key === OTHER && `Species "${species.name}"`,
    cls.key === OTHER && `class "${cls.name}"`,
  ].filter(Boolean);
  if (books.length > 0) {
    rules.push({
      k: "From the player's own books",
      v: `${books.join(" and ")} come from a rulebook the player owns. Use that book's official rules for its features and level-ups; the sheet holds the basics the player entered.`,
    });
  }
  return rules;
}

function storyOf({ answers, hero, town }: Draft): Story {
  const told = hero.answers;
  // These titles appear in the profile just as written here, and in this order.
  const persona = {
    Personality: told.trait,
    Ideal: told.ideal,
    Bond: told.bond,
    Flaw: told.flaw,
    Alignment: told.alignment,
    Age: told.age,
    Height: told.height,
    Faith: told.faith,
    Homeland: told.homeland,
  };
  // Appearance and Background are always present, if need be as empty texts, unlike the persona
  // lines.
  const profile: Record<string, string> = {
    Appearance: told.look ?? "",
    Background: told.bio ?? "",
  };
  for (const [title, text] of Object.entries(persona)) {
    // Text of nothing but spaces counts as unanswered and gets no line; other text is stored as
    // typed.
    if (text?.trim()) profile[title] = text;
  }
  // The trailing space parts this sentence from the town's; without a world it vanishes
  // altogether.
  const world = answers.world ? `World: ${answers.world}. ` : "";
  return {
    profile,
    contacts: [],
    sellerStock: [],
    layout: [],
    setting: [`${world}Starting town: ${town}.`],
  };
}
