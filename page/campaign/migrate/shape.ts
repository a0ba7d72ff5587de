/*
 * Turns whatever was stored into the shape the campaign's types promise, changing the record in
 * place. Missing records and lists are made, fields of the wrong kind are converted, and rows that
 * are no records are dropped. The campaign is shaped before the optional parts, since its module
 * list decides which of them are made anew. An optional record that can't be used is deleted,
 * while an optional list that was never stored stays absent.
 */
import { isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { TW } from "../../tw";
import { parseTime } from "../figures/clock";
import { coerce } from "../figures/collections";
import { seqId } from "../figures/ids";
import { normTrack } from "../figures/tracks";
import { shapeFights } from "./fights";
import { FIRST_LABELS, FIRST_RESOURCES, firstCampaign } from "./first-campaign";
import { normalizeBelongings, normalizeHero } from "./hero";
import { fillIn, recordIn, rowsIfAny, rowsIn, textsOf, toNumbers, toTexts } from "./stored";

/** Makes a stored record what the campaign's types promise; runs on every way in. */
export function shape(save: Loose): void {
  save.schema = "talewright/1";
  shapeCampaign(recordIn(save, "campaign"));
  shapeScene(recordIn(save, "meta"));
  normalizeHero(save);
  normalizeBelongings(save);
  shapeWork(save);
  shapeOptions(save);
  shapeWorld(save);
  shapeProgression(recordIn(save, "progression"));
  shapeFights(save);
  shapeSettings(recordIn(save, "settings"));
  shapeSaga(recordIn(save, "saga"));
}

function shapeCampaign(campaign: Loose): void {
  // A stored null is not filled in here; the steps below turn it into a text or a list.
  fillIn(campaign, firstCampaign());
  toTexts(campaign, ["name", "color", "guide"]);
  // An empty list is a valid choice and stays; only a value that is no list gets these modules.
  if (!Array.isArray(campaign.modules)) {
    campaign.modules = ["character", "gold", "inventory", "world"];
  }
  const { setting } = campaign;
  if (isRecord(setting)) toTexts(setting, Object.keys(setting));
  else if (typeof setting !== "string") campaign.setting = "";
  const labels = fillIn(recordIn(campaign, "labels"), FIRST_LABELS);
  toTexts(labels, Object.keys(labels));
}

const SCENE_TEXTS = [
  "campaign",
  "revision",
  "stage",
  "time",
  "location",
  "situation",
  "nextAction",
  "pending",
  "threats",
  "npcs",
  "companions",
  "unresolved",
  "lastSession",
  "headline",
];

function shapeScene(meta: Loose): void {
  toTexts(meta, SCENE_TEXTS);
  // No step goes on from a clock that nobody can read.
  if (parseTime(meta.time) === null) meta.time = "8:00 a.m.";
  // Days are whole and start at 1: a stored 4.7 becomes 4, and 0 or -3 becomes 1.
  meta.day = Math.max(1, Math.floor(num(meta.day)));
  // Opening gold may be below zero, gold carried may not: -5 stays here but becomes 0 in the next
  // line.
  meta.openingGold = num(meta.openingGold);
  meta.goldCarried = Math.max(0, num(meta.goldCarried));
  rowsIn(meta, "appliedUpdates");
}

/**
 * Each key is both the name of a list in the save and the name that coerce is given for its rows,
 * so the two must agree.
 */
const WORK_TEXTS = {
  forge: ["id", "name"],
  crafting: ["id", "name", "status"],
  contracts: ["id", "client", "status", "objective"],
  recipes: ["id", "name"],
};

/** The workshop and the job board. */
function shapeWork(save: Loose): void {
  for (const [name, texts] of Object.entries(WORK_TEXTS)) {
    for (const record of rowsIn(save, name, texts)) coerce(name, record);
  }
  for (const contract of rowsIn(save, "contracts")) rowsIfAny(contract, "log", ["t"]);
  for (const supply of rowsIn(save, "supplies", ["name", "unit"])) toNumbers(supply, ["price"]);
  for (const repair of rowsIn(save, "repairs", ["name"])) {
    toNumbers(repair, ["hoursMin", "hoursMax", "priceMin", "priceMax"]);
  }
  save.craftRules = textsOf(save.craftRules);
}

/** The lists inside the records that only some campaigns have. */
const OPTIONS = {
  holdings: ["resources", "buildings", "projects", "log"],
  guild: ["members", "missions", "charter"],
  party: ["heroes"],
};

function shapeOptions(save: Loose): void {
  const { modules } = recordIn(save, "campaign");
  const lacks = (name: string): boolean =>
    Array.isArray(modules) && modules.includes(name) && !isRecord(save[name]);
  const { campaigns } = TW;
  // New records come before the loop, which adds the lists they lack and deletes an option that is
  // still no record. With the guild module on, a null guild is replaced by a new one; without
  // TW.campaigns the field is removed instead. A missing party is not made here.
  if (campaigns && lacks("holdings")) save.holdings = campaigns.newHoldings("town");
  if (campaigns && lacks("guild")) save.guild = campaigns.newGuild();
  for (const [name, lists] of Object.entries(OPTIONS)) {
    const record = save[name];
    if (isRecord(record)) for (const list of lists) rowsIn(record, list);
    else delete save[name];
  }
  if (isRecord(save.party)) seatLiveHero(save.party);
  rowsIfAny(save, "ventures");
  const { retiredRecordIds: retired } = save;
  if (isRecord(retired)) for (const name in retired) retired[name] = textsOf(retired[name]);
}

/** Two heroes of one id would change as one: the second gets an id of their own. */
function withoutDoubles(heroes: Loose[]): Loose[] {
  const ids = new Set<unknown>();
  return heroes.filter((row) => {
    // A row without an id never counts as a double.
    const isDouble = row.id && ids.has(row.id);
    if (isDouble && !row.bundle) return false;
    // The new id has to differ from those of later rows too: with H-001, H-001 and H-002, a second
    // hero renamed H-002 would make the third a double.
    if (isDouble) row.id = seqId([...ids, ...heroes.map(({ id }) => id)], "H");
    ids.add(row.id);
    return true;
  });
}

/**
 * The hero at the keyboard has a row without data: it stands in the save itself. With that
 * row lost, a parked hero would be taken for them and lose their own data at the next switch.
 */
function seatLiveHero(party: Loose): void {
  const heroes = rowsIn(party, "heroes").filter((row) => row.id || row.bundle);
  // After the filter, a row without a bundle is taken for the live hero's even when its id isn't
  // the active one.
  const seated = heroes.some((row) => row.id === party.active || !row.bundle);
  // With H-001 active and only a bundled H-002 stored, the list becomes H-001, H-002. An empty
  // party gets no row.
  if (heroes.length && party.active && !seated) heroes.unshift({ id: party.active });
  party.heroes = withoutDoubles(heroes);
}

/** What has been told and found out. */
function shapeWorld(save: Loose): void {
  rowsIn(save, "rules", ["k", "v"]);
  rowsIn(save, "journal", ["k", "v"]);
  rowsIn(save, "revisions", ["rev", "session", "changes", "open"]);
  const story = recordIn(save, "story");
  const profile = recordIn(story, "profile");
  toTexts(profile, Object.keys(profile));
  for (const contact of rowsIn(story, "contacts", ["id", "name", "role", "status"])) {
    rowsIn(contact, "facts", ["t"]);
  }
  for (const line of rowsIn(story, "sellerStock", ["seller", "item", "unit", "notes"])) {
    coerce("sellerStock", line);
  }
  rowsIn(story, "layout", ["area"]);
  // This setting is a list of texts, unlike the campaign's own.
  story.setting = textsOf(story.setting);
}

function shapeProgression(progression: Loose): void {
  for (const row of rowsIn(progression, "smithLevels", ["unlock"])) {
    toNumbers(row, ["level", "xp", "bonus"]);
  }
  for (const row of rowsIn(progression, "charLevels")) toNumbers(row, ["level", "xp"]);
  rowsIn(progression, "notes", ["k", "v"]);
  // The filter makes a new list while rowsIn has stored the one with nameless tracks, so the
  // result must be written back.
  progression.tracks = rowsIn(progression, "tracks")
    .filter((track) => track.name)
    .map(normTrack);
}

function shapeSettings(settings: Loose): void {
  fillIn(settings, { embers: true });
  fillIn(recordIn(settings, "resources"), FIRST_RESOURCES);
}

/** What a reply asked for, changed and left open. */
const REPLY_ROWS = ["rolls", "itemCheck", "booksCheck", "countCheck", "appHeroDamage"];
const REPLY_TEXTS = ["options", "changes", "warnings"];

const ROLL_TEXTS = [
  "label",
  "skill",
  "save",
  "ability",
  "attack",
  "spell",
  "expr",
  "hero",
  "mode",
  "line",
  "rollerId",
  "attackKey",
];

function shapeTurn(turn: Loose): void {
  for (const list of REPLY_ROWS) rowsIfAny(turn, list);
  // A roll has only some of these fields. Without the filter, toTexts would put a text into each
  // missing one, and a plain roll would seem to have a spell or an attack.
  for (const roll of rowsIfAny(turn, "rolls")) {
    toTexts(
      roll,
      ROLL_TEXTS.filter((key) => roll[key] !== undefined && roll[key] !== null),
    );
  }
  rowsIfAny(turn, "glances", ["kind", "figure", "text", "tone"]);
  // An absent list stays absent, but a stored null becomes an empty list.
  for (const list of REPLY_TEXTS) if (turn[list] !== undefined) turn[list] = textsOf(turn[list]);
}

function shapeArchive(archive: Loose): void {
  const chapters = rowsIn(archive, "list", ["name", "first", "last"]);
  for (const chapter of chapters) toNumbers(chapter, ["turns", "from", "fromDay", "toDay"]);
  toNumbers(archive, ["count"]);
}

function shapeSaga(saga: Loose): void {
  // Taken before rowsIn drops the broken turns below, or they could no longer be counted.
  const stored = Array.isArray(saga.turns) ? saga.turns : [];
  const upTo = num(saga.summarizedUpTo);
  // The boundary counts turns: one that is left out before it moves it.
  const broken = stored.slice(0, upTo).filter((turn) => !isRecord(turn)).length;
  // With turns A, null, B, C and a boundary of 3, one broken turn lies before it, so it becomes 2
  // and still ends after B.
  saga.summarizedUpTo = upTo - broken;
  for (const turn of rowsIn(saga, "turns", ["id", "text"])) shapeTurn(turn);
  toTexts(saga, ["summary"]);
  if (isRecord(saga.archive)) shapeArchive(saga.archive);
  else delete saga.archive;
  fillIn(recordIn(saga, "tokens"), { in: 0, out: 0, calls: 0 });
}
