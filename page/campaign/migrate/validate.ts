import { copied, isRecord, type Loose } from "../../basics/data";
import { wordsOf } from "../../basics/report";
import { TW } from "../../tw";
import { derive } from "../figures/derive";
import { open } from "../live/open";
import { assertDataKeys } from "./key-guard";
import { bringUpToDate } from "./migrate";

const LISTS = ["ledger", "materialLog", "items", "xpLog"];

/** What keeps a stored or imported record from being a campaign; nothing when it may be one. */
export function validateSave(save: unknown): string[] {
  return check(save, copied);
}

/** The same without a copy: a record that may be a campaign is brought up to date by it. */
export function admit(save: unknown): string[] {
  return check(save, (record) => record);
}

function check(save: unknown, toTry: (save: Loose) => Loose): string[] {
  try {
    assertDataKeys(save);
  } catch (error) {
    return [wordsOf(error)];
  }
  if (!isRecord(save)) return ["it is not a Lanternfall save object"];
  const problems = missingParts(save);
  if (problems.length) return problems;
  try {
    tryOut(toTry(save));
  } catch (error) {
    problems.push(`it fails to load (${wordsOf(error)})`);
  }
  return problems;
}

function missingParts(save: Loose): string[] {
  const { character, progression } = save;
  const problems: string[] = [];
  if (!isRecord(save.meta)) problems.push("campaign info (meta) is missing");
  if (!isRecord(character)) problems.push("the character is missing");
  else {
    if (!character.name) problems.push("the character has no name");
    if (!isRecord(character.hp)) problems.push("the character has no hit points");
    if (!isRecord(character.abilities)) problems.push("the character has no ability scores");
  }
  for (const list of LISTS) {
    if (!Array.isArray(save[list])) problems.push(`the ${list} list is missing`);
  }
  const { charLevels, smithLevels } = isRecord(progression) ? progression : {};
  if (!Array.isArray(charLevels) || !Array.isArray(smithLevels)) {
    problems.push("the level tables are missing");
  }
  return problems;
}

/** Migrates the record and reads it as the game would, in the place of the open campaign. */
function tryOut(save: Loose): void {
  const { state, changing } = open;
  open.changing = true;
  try {
    // Set without `setState`: the open campaign keeps its text and figures for afterwards.
    open.state = bringUpToDate(save);
    derive(open.state);
    TW.core?.brief?.();
  } finally {
    open.state = state;
    open.changing = changing;
  }
}
