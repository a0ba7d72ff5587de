import { has, isRecord, listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { assertDataKeys } from "../../campaign/migrate/key-guard";
import type { GameMasterTurn, RollRequest } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { view } from "../../rules/heroes/model";
import { nameKeys } from "../../rules/keys/other-names";
import { byName } from "../../rules/party/names";
import { parseUpdate } from "../../rules/update/parse";
import { nets } from "../nets";
import { weaponAttack } from "../rolls/weapon";
import { nameActing } from "./acting";
import type { Draft } from "./draft";
import { nameGifts } from "./gifts";
import { giveToHealed } from "./healed";
import { giveToOwners } from "./owners";
import { optionsIn, rollsIn } from "./requests";
import { mendShapes } from "./shapes";
import { GARBLED } from "./unrepaired";

const MOST_KEPT = 6000;
/** Records around a waiting update, those of a backup file included. */
const DEPTH_IN_SAVE = 10;
const BLANK_PLACE = "The proposed location is blank; this update cannot be applied.";

const RECORDS = ["meta", "combat", "character", "heroes"];
const FIGHT_LISTS = ["damage", "heal", "foes", "actions"];
/** What stays with the turn, or is of no use any more: it never reaches the sheet. */
const NOT_FOR_THE_SHEET = ["rolls", "options", "updateId", "scene", "mood", "heroDamage"];

/** Words in the wrong shape cost themselves, not the reply they came with. */
function dropMisshapen({ update }: Draft): void {
  for (const key of RECORDS) {
    if (has(update, key) && update[key] !== null && !isRecord(update[key])) delete update[key];
  }
  const { combat } = update;
  if (!isRecord(combat)) return;
  for (const key of FIGHT_LISTS) {
    if (!has(combat, key)) continue;
    combat[key] = listOf(combat[key]).filter((entry) => isRecord(entry) || Array.isArray(entry));
  }
}

/** What a reply may write beside the other keys; the engine takes it as records. */
const RECORD_KEYS = {
  contracts: "contracts",
  crafting: "crafting",
  projects: "crafting",
  recipes: "recipes",
} as const;

/** The brief speaks of a key "contracts", and of crafting under headings of its own. */
function moveRecords({ update }: Draft): void {
  for (const [key, collection] of Object.entries(RECORD_KEYS)) {
    if (!has(update, key)) continue;
    const upsert = isRecord(update.upsert) ? update.upsert : {};
    const records = [...listOf(upsert[collection]), ...listOf(update[key])];
    update.upsert = { ...upsert, [collection]: records };
    delete update[key];
  }
}

/** A ship's gun is on no sheet: it is rolled with the dice that came with it. */
function withOwnDice(request: RollRequest, { heroId = "" }: GameMasterTurn): RollRequest {
  const { attack, expr, label = attack, hero, ...rest } = request;
  const state = get();
  const shooter = (hero && byName(state, hero)?.view) || view(state, heroId);
  if (!attack || !expr || weaponAttack(shooter, attack)) return request;
  return { ...rest, ...(hero && { hero }), label, expr };
}

/** What a repaired block leaves out stays as the reply had it, and so does what was rolled since. */
function takeRequests({ turn, update }: Draft): void {
  const options = optionsIn(update);
  const rolls = rollsIn(update).map((request) => withOwnDice(request, turn));
  if (options.length) turn.options = options;
  if (rolls.length && !turn.rolls.some(({ done }) => done)) turn.rolls = rolls;
}

function takeChanges(draft: Draft): void {
  const { turn, update } = draft;
  turn.updateId = textOf(update.updateId) || `GM-${turn.id}`;
  const changes = Object.entries(update).filter(([key]) => !NOT_FOR_THE_SHEET.includes(key));
  draft.changes = Object.fromEntries(changes);
}

function warnOfBlankPlace({ turn, update: { meta } }: Draft): void {
  if (!isRecord(meta) || !has(meta, "location") || textOf(meta.location).trim()) return;
  turn.warnings.push(BLANK_PLACE);
}

function heedSuggestions({ turn }: Draft): void {
  if (prefs.get().ai.suggestions === false) turn.options = [];
}

const STEPS: readonly ((draft: Draft) => void)[] = [
  dropMisshapen,
  moveRecords,
  nameActing,
  giveToOwners,
  nameGifts,
  takeRequests,
  giveToHealed,
  takeChanges,
  warnOfBlankPlace,
  ...nets,
  heedSuggestions,
];

/** Reads a reply's update block into its draft, the first time and after a repair. */
export function readBlock(draft: Draft, block: string | null): void {
  const { turn } = draft;
  try {
    const update = block ? parseUpdate(block) : {};
    // Changes that wait are part of the save, which would refuse to open with such a key.
    assertDataKeys(update, DEPTH_IN_SAVE);
    nameKeys(update);
    mendShapes(update);
    draft.update = update;
  } catch {
    turn.badBlock = block!.slice(0, MOST_KEPT);
    turn.warnings.push(GARBLED);
  }
  for (const step of STEPS) step(draft);
}
