/*
 * Applies the "character" and "features" keys to a hero. A sheet change is first read and checked
 * as a whole, then folded in with armor and ability scores kept in step, then brought into range.
 * Last, the hit points before and after decide whether the hero falls or wakes. Features take a
 * simpler path: each entry updates the one of that name or adds a new one.
 */
import { has, isRecord, type Loose } from "../../basics/data";
import { html } from "../../basics/markup";
import { clamp, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { coerce, textOf } from "../../campaign/figures/collections";
import { endConditions, isDead } from "../../campaign/figures/conditions";
import type { Feature, HeroView } from "../../campaign/record";
import { revive } from "../actions/life";
import { keepingArmor, setAC } from "../gear/armor-class";
import { withNewScores } from "../gear/new-scores";
import { entriesOf } from "../keys/entries";
import { EXAMPLES } from "../keys/examples";
import type { UpdateKey, UpdateLog } from "../keys/table";
import { migrate as migrateSpells } from "../spells/record";
import { deepMerge, misshapen, readSheet, unread } from "./sheet-change";

const MOST_EXHAUSTED = 6;

function changeSheet(state: HeroView, said: unknown, log: UpdateLog): void {
  if (!isRecord(said)) return;
  const { character } = state;
  // Throws on what it can't read, before the sheet is touched or a warning is logged.
  const change = readSheet(character, said);
  if (said.survival) {
    log.warn(
      html`Survival reserves are calculated by the app; use the survival controls to consume supplies.`,
    );
  }
  // A null is dropped without a word, so {"equipped": null} gives no warning while {"equipped":
  // "longsword"} does.
  for (const key of misshapen(said).filter((one) => said[one] !== null)) {
    log.warn(html`Character ${key} could not be read and stays as it was.`);
  }
  for (const key of unread(said, character)) {
    log.warn(
      html`Nothing was recorded of "character.${key}". It is written as ${EXAMPLES.character}.`,
    );
  }
  // Both must be read before the fold, which overwrites the hit points and conditions they look
  // at.
  const wasDown = character.hp.cur <= 0;
  const wasDead = isDead(state);
  // Kept as a function, so that keepingArmor can run it between its own steps.
  const fold = (): void => withNewScores(state, () => deepMerge(character, change));
  // A figure that the Game Master sends stands; else the armor follows what was worn or changed.
  if (has(change, "ac")) {
    // The new scores go in first, then the armor class that was sent is set, so it has the last
    // word.
    fold();
    setAC(state, character.ac);
  } else keepingArmor(state, fold);
  // A spell list that can't be read would refuse the whole campaign the next time it is loaded.
  if (has(change, "spellcasting")) migrateSpells(state);
  // Limited only after the fold, since a new maximum may come in the same change. A maximum sent
  // alone isn't met by lowering cur: with 9 hit points, {"max": 5} is left out of range here.
  if (isRecord(change.hp) && has(change.hp, "cur")) {
    character.hp.cur = clamp(character.hp.cur, 0, character.hp.max);
  }
  if (has(change, "exhaustion")) {
    // Rounded to a whole level first, so 7 becomes 6 and -1 becomes 0.
    character.exhaustion = clamp(round(character.exhaustion, 0), 0, MOST_EXHAUSTED);
  }
  // A change that itself lists "Dead" keeps the hero dead, even with hit points above 0. A hero
  // who was already down and stays at 0 goes through neither branch, so nothing is added twice.
  if (character.hp.cur > 0) wakeUp(state, wasDown, wasDead && !staysDead(change), log);
  else if (!wasDown) fallDown(state);
  const keys = Object.keys(change);
  if (keys.length) log.op(html`Character: ${keys.join(", ")}`);
}

const staysDead = ({ conditions }: Loose): boolean =>
  Array.isArray(conditions) && conditions.includes("Dead");

/** A figure of 0 strikes a hero down as a blow does. */
function fallDown(state: HeroView): void {
  const { conditions } = state.character;
  // Added to the conditions just sent: 0 hit points with ["Prone"] ends as ["Prone",
  // "Unconscious"]. The dead stay simply dead.
  if (!isDead(state) && !conditions.includes("Unconscious")) conditions.push("Unconscious");
}

function wakeUp(state: HeroView, wasDown: boolean, wasDead: boolean, log: UpdateLog): void {
  // The two checks are independent: a hero who was dead at 0 hit points gets both lines, while one
  // who was merely down gets the second.
  if (wasDead) {
    endConditions(state.character, /^Dead$/);
    log.op(html`Back from the dead`);
  }
  if (wasDown) {
    revive(state);
    log.op(html`Conscious again — Unconscious cleared, death saves reset`);
  }
}

const newFeature = (name: string): Feature => ({
  name,
  type: "",
  effect: "",
  recovery: "",
  notes: "",
  usesMax: null,
  usesLeft: null,
  status: "Unlocked",
});

function changeFeatures({ features }: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of entriesOf("features", value)) {
    const name = textOf(entry.name).trim();
    if (!name) {
      log.warn(html`A feature needs a name`);
      continue;
    }
    // Works on a copy, so the entry in the block stays as it was sent.
    const fields = coerce("features", { ...entry });
    // An exact name wins over one with a count. Only the stored name loses its " (1 use)" or " (2
    // uses)", and only at the end.
    const known =
      features.find((feature) => sameName(feature.name, name)) ??
      // "Action Surge (1 use)" is called without its count.
      features.find((feature) => sameName(feature.name.replace(/ \(\d+ uses?\)$/, ""), name));
    // The name is written last, so "action surge" updates "Action Surge (1 use)" without renaming
    // it, and a new feature gets the trimmed name.
    if (known) Object.assign(known, fields, { name: known.name });
    else features.push(Object.assign(newFeature(name), fields, { name }));
    log.op(known ? html`Feature <b>${known.name}</b> updated` : html`New feature <b>${name}</b>`);
  }
}

export const sheetKeys: readonly UpdateKey[] = [
  {
    key: "character",
    taught:
      '{"hp": {"cur": n}, "conditions": [names], "tempHp", "exhaustion", "inspiration": true}',
    check: (value) => {
      // Null or a list is refused here with a message; changeSheet by itself would skip it
      // silently.
      if (!isRecord(value)) throw new Refusal("Character changes must be an object.");
    },
    apply: changeSheet,
  },
  { key: "features", taught: 'list of {"name", "usesLeft"}', apply: changeFeatures },
];
