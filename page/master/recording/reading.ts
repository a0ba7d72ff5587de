import { has, isRecord } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { assertDataKeys } from "../../campaign/migrate/key-guard";
import { prefs } from "../../campaign/saves/preferences";
import { nameKeys } from "../../rules/keys/other-names";
import { parseUpdate } from "../../rules/update/parse";
import { nets } from "../nets";
import type { Draft } from "./draft";
import { giveToHealed } from "./healed";
import { giveToOwners } from "./owners";
import { takeRequests } from "./requests";
import { mendShapes } from "./shapes";
import { GARBLED } from "./unrepaired";

const MOST_KEPT = 6000;
/** Records around a waiting update, those of a backup file included. */
const DEPTH_IN_SAVE = 10;
const BLANK_PLACE = "The proposed location is blank; this update cannot be applied.";

function parse(draft: Draft, block: string): void {
  const { turn } = draft;
  try {
    const update = parseUpdate(block);
    // Changes that wait are part of the save, which would refuse to open with such a key.
    assertDataKeys(update, DEPTH_IN_SAVE);
    nameKeys(update);
    mendShapes(update);
    draft.update = update;
  } catch {
    turn.badBlock = block.slice(0, MOST_KEPT);
    turn.warnings.push(GARBLED);
  }
}

/** What stays with the turn, or is of no use any more: it never reaches the sheet. */
const NOT_FOR_THE_SHEET = ["rolls", "options", "updateId", "scene", "mood", "heroDamage"];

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
  // Whose each change is.
  giveToOwners,
  giveToHealed,
  // What stays with the turn, and what is for the sheet.
  takeRequests,
  takeChanges,
  warnOfBlankPlace,
  // What the story tells besides.
  ...nets,
  heedSuggestions,
];

/** Reads a reply's update block into its draft, the first time and after a repair. */
export function readBlock(draft: Draft, block: string | null): void {
  if (block) parse(draft, block);
  for (const step of STEPS) step(draft);
}
