import { isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { textOf } from "../../campaign/figures/collections";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState } from "../../campaign/record";
import { known } from "../actions/given";
import type { PartyEntry } from "../heroes/list";
import { activeId, withHero } from "../heroes/model";
import { addChanges, entriesOf } from "../keys/entries";
import { exampleFor } from "../keys/examples";
import type { UpdateLog } from "../keys/table";
import { applyUpdate as applyKeys } from "../update/apply";
import { itemMeant } from "../update/item-keys";
import { transfer } from "./gifts";
import { byName } from "./names";
import { withoutRepeats } from "./said-twice";
import { HERO_UPDATE_KEYS } from "./update-keys";

const SUPPORTED: readonly string[] = [...HERO_UPDATE_KEYS, "upsert", "remove", "journal"];
/** The record collections that are a hero's own; the others belong to the campaign. */
const OWN_COLLECTIONS = ["items", "features", "attacks"];
const MOST_TITLE = 120;
const MOST_TEXT = 900;

/** The fields of these names that hold something. */
function picked(record: unknown, names: readonly string[]): Loose {
  const fields = Object.entries(known(isRecord(record) ? record : {}));
  return Object.fromEntries(fields.filter(([name]) => names.includes(name)));
}

/** The hero's part of an entry, as an update block of its own. */
function changesOf(entry: Loose): Loose {
  const changes = picked(entry, HERO_UPDATE_KEYS);
  for (const key of ["upsert", "remove"]) {
    const collections = picked(entry[key], OWN_COLLECTIONS);
    if (Object.keys(collections).length) changes[key] = collections;
  }
  return changes;
}

/** Writes what the entry tells into the journal that all share, under the hero's name. */
function tell(st: CampaignState, name: string, told: unknown, log: UpdateLog): void {
  for (const element of listOf(told)) {
    const { k, title, v, text } = isRecord(element) ? element : { v: element };
    const heading = textOf(k) || textOf(title);
    const words = textOf(v) || textOf(text);
    if (!heading && !words) continue;
    const entry = journal(st, (heading || name).slice(0, MOST_TITLE), words.slice(0, MOST_TEXT));
    log.op(html`Journal: ${entry.k}`);
  }
}

function applyTo(
  st: CampaignState,
  { id, name }: PartyEntry,
  changes: Loose,
  log: UpdateLog,
): void {
  const lines = withHero(st, id, (view) => applyKeys(view, changes));
  for (const { text, warn, glance } of lines) {
    // "Ash drank" says already who it was.
    const isNamed = text.text.startsWith(html`${name} `.text);
    const line = isNamed ? text : html`${name}: ${text}`;
    if (warn) log.warn(line);
    else
      log.op(line, glance && { ...glance, text: [name, glance.text].filter(Boolean).join(": ") });
  }
}

/** "Tobb" and "Tobb Reed" are one hero, who can only wield what the other entry brings. */
function oneEach(st: CampaignState, value: Loose): [name: string, entry: unknown][] {
  const known = new Map<string, Loose>();
  return Object.entries(value).flatMap(([name, entry]): [string, unknown][] => {
    const id = byName(st, name)?.id;
    if (!id || !isRecord(entry)) return [[name, entry]];
    const first = known.get(id);
    if (first) {
      addChanges(first, entry);
      return [];
    }
    const own = { ...entry };
    known.set(id, own);
    return [[name, own]];
  });
}

/** The update key "heroes": each named hero's own changes, applied to that hero alone. */
export function applyUpdate(
  st: CampaignState,
  value: unknown,
  log: UpdateLog,
  block: Readonly<Loose> = {},
): void {
  if (!isRecord(value)) return;
  for (const [name, entry] of oneEach(st, value)) {
    const found = byName(st, name);
    if (!found) {
      log.warn(html`No hero named "${name}" in this party`);
      continue;
    }
    if (!isRecord(entry)) {
      log.warn(html`The changes of ${name} must be an object; they were not applied.`);
      continue;
    }
    tell(st, found.name, entry.journal, log);
    for (const key of Object.keys(entry).filter((key) => !SUPPORTED.includes(key))) {
      const example = exampleFor(entry[key]);
      log.warn(
        html`Unsupported hero update field "${key}" for ${name}; it was not applied.${example && ` It is written as ${example}.`}`,
      );
    }
    const beside = found.id === activeId(st) ? block : {};
    const changes = withoutRepeats(found.view, changesOf(entry), beside);
    if (Object.keys(changes).length) applyTo(st, found, changes, log);
  }
}

/** The update key "give": one hero hands another an item. */
export function applyGifts(st: CampaignState, value: unknown, log: UpdateLog): void {
  for (const gift of entriesOf("give", value)) {
    const [giver, receiver] = [gift.from, gift.to].map((name) => byName(st, textOf(name)));
    if (!giver || !receiver || giver.id === receiver.id) {
      log.warn(html`Transfer needs two exact, distinct hero names`);
      continue;
    }
    const itemId = itemMeant(giver.view, gift)?.id ?? "";
    const line = transfer(st, giver.id, receiver.id, { itemId, qty: gift.qty });
    if (line) log.op(html`${line}`);
    else log.warn(html`Transfer refused: unknown item or insufficient unreserved stock`);
  }
}
