/*
 * Applies the parts of an update that concern records: quests, entries of the collections,
 * removals, the journal and the checkpoint. Entries without an id are first matched by name or
 * given a new id, then handed to upsert. Quests, upserts and removals run entry by entry through
 * orWarn, so one refusal becomes a warning and its neighbours still count. The shorthand keys such
 * as "contracts" wrap their value and take the same path as "upsert".
 */
import { isRecord, type Loose, listOf, own } from "../../basics/data";
import { html } from "../../basics/markup";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { coerce, collectionOf, textOf } from "../../campaign/figures/collections";
import { nextRecordId } from "../../campaign/figures/ids";
import { journal } from "../../campaign/figures/journal";
import { isActive } from "../../campaign/figures/tones";
import type { HeroView } from "../../campaign/record";
import { isGiven } from "../actions/given";
import { campaignOf } from "../heroes/model";
import { recordOf } from "../keys/entries";
import type { Glance, UpdateKey, UpdateLog } from "../keys/table";
import { addFact } from "../world/facts";
import { quest } from "./quests";
import { remove, upsert } from "./records";

/** A record that is refused costs itself alone: the update goes on. */
export function orWarn(log: UpdateLog, change: () => void): void {
  // Anything but a Refusal is thrown on. Nothing is rolled back here: what the change had done
  // before it was refused stays done.
  try {
    change();
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    log.warn(html`${error.message}`);
  }
}

/** A quest that merely goes on is a note. */
const QUESTS: Partial<Record<string, Pick<Glance, "figure" | "tone">>> = {
  started: { figure: "New quest", tone: "plain" },
  completed: { figure: "Quest completed", tone: "great" },
  failed: { figure: "Quest failed", tone: "bad" },
};

function changeQuests(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of listOf(value)) {
    orWarn(log, () => {
      const changed = quest(state, entry);
      if (!changed) return;
      const { x, how, note } = changed;
      // "updated" has no entry in QUESTS, so such a change is logged as a sentence without a
      // glance.
      const glance = QUESTS[how];
      log.op(
        html`Quest ${how}: <b>${x.objective}</b>${note && ` — ${note}`}`,
        glance && { kind: "quest", text: x.objective, ...glance },
      );
    });
  }
}

/** Every entry of a record of lists, with the collection it is under. */
function eachOf(key: string, value: unknown): [collection: string, entry: unknown][] {
  // {"contracts": [a, b], "items": [c]} becomes three pairs: contracts with a, contracts with b,
  // items with c.
  return Object.entries(recordOf(`"${key}"`, value)).flatMap(([collection, entries]) =>
    listOf(entries).map((entry): [string, unknown] => [collection, entry]),
  );
}

function nameOf(record: unknown): string {
  const { id, name, item, area } = isRecord(record) ? record : {};
  // The first field that says something wins, so a record kept by its name instead of an id still
  // has something to be called by.
  return [id, name, item, area].map(textOf).find(Boolean) ?? "";
}

/**
 * What the Game Master tells of a contact joins what is on record: a list of its own would
 * take the place of the player's facts, and free the ids of merged contacts.
 */
function upsertContact(state: HeroView, given: unknown): "added" | "updated" {
  // upsert writes the fields it gets over the stored ones, so facts and mergedIds must be taken
  // out before the row reaches it.
  const { facts, mergedIds: _, ...row } = isRecord(given) ? given : {};
  const how = upsert(state, "contacts", row);
  const contact = state.story.contacts.find(({ id }) => id === row.id);
  for (const fact of contact ? listOf(facts) : []) {
    // A fact may come as plain text or as a record with its text in "t".
    addFact(state, contact!, isRecord(fact) ? fact.t : fact);
  }
  return how;
}

/** The ids that new records get, and the fields by which one without its id is known again. */
const NAMED_BY: Readonly<Record<string, readonly [prefix: string, ...fields: string[]]>> = {
  contracts: ["COM", "objective"],
  crafting: ["CRAFT", "name"],
  forge: ["FG", "name"],
  contacts: ["NPC", "name"],
  recipes: ["R", "name"],
};

const FIRST_STATUS: Readonly<Record<string, string>> = {
  contracts: "Offered",
  crafting: "In progress",
};

/** A record that comes without its id is the one of its name; work that begins anew is a new one. */
function identified(state: HeroView, collection: string, given: unknown): unknown {
  // Collections outside NAMED_BY, and records that bring their own id, pass through unchanged;
  // upsert then judges whether they can be kept.
  const [prefix, field] = own(NAMED_BY, collection) ?? [];
  if (!prefix || !field || !isRecord(given) || isGiven(given.id)) return given;
  // Coerced on a copy, so that a field told under another name stands under its stored one before
  // the search: a contract's "title" is read as its "objective".
  const row = coerce(collection, { ...given });
  const name = textOf(row[field]).trim();
  if (!name) return given;
  const rows = collectionOf(collection)!.list(state).filter(isRecord);
  const alike = rows.filter((one) => sameName(textOf(one[field]), name));
  // Among records of the same name, one that is still active comes first, otherwise the last in
  // the list.
  const known = alike.find(({ status }) => isActive(status)) ?? alike.at(-1);
  const isWork = collection === "contracts" || collection === "crafting";
  // If "Twelve horseshoes" is Paid and comes again as Offered, that is a new contract. If it comes
  // again as Paid, it is still the old one.
  const isAnew = isWork && isActive(row.status) && !isActive(known?.status);
  // With the known id filled in, upsert finds the stored record and changes it instead of adding
  // another.
  if (known && !isAnew) return { ...row, id: known.id };
  // Without a status it would stand among the expired.
  const status = textOf(row.status) || own(FIRST_STATUS, collection);
  const id = nextRecordId(state, collection, prefix);
  return { ...row, ...(status && { status }), id };
}

/** A contract that is new on the board is news, as a new quest is. */
function workBegun(record: unknown, collection: string, how: string): Glance | undefined {
  if (collection !== "contracts" || how !== "added" || !isRecord(record)) return undefined;
  const { objective, title } = record;
  // A record that came with its own id was not coerced by identified(), so its objective may still
  // be under "title".
  const text = textOf(objective) || textOf(title);
  return { kind: "quest", figure: "New contract", text, tone: "plain" };
}

function upsertRecords(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const [collection, given] of eachOf("upsert", value)) {
    // An empty record asks for nothing and is passed over silently; upsert would refuse it for its
    // missing key.
    if (isRecord(given) && !Object.keys(given).length) continue;
    orWarn(log, () => {
      const record = identified(state, collection, given);
      const isContact = collection === "contacts";
      const how = isContact ? upsertContact(state, record) : upsert(state, collection, record);
      log.op(
        html`${collection}: ${how} <b>${nameOf(record)}</b>`,
        workBegun(record, collection, how),
      );
    });
  }
}

function removeRecords(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const [collection, key] of eachOf("remove", value)) {
    orWarn(log, () => {
      if (remove(state, collection, key)) {
        log.op(html`${collection}: removed <b>${textOf(key)}</b>`);
      } else log.warn(html`${collection}: ${textOf(key)} not found`);
    });
  }
}

function writeJournal(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of listOf(value)) {
    // A plain text is the body of an entry, titled "Note" below. In a record, "k" goes before
    // "title" and "v" before "text".
    const { k, title, v, text } =
      typeof entry === "string" ? { v: entry } : recordOf('Every entry of "journal"', entry);
    const row = journal(state, textOf(k) || textOf(title) || "Note", textOf(v) || textOf(text));
    log.op(html`Journal: ${row.k}`);
  }
}

/** The update's own summary of what happened becomes a row of the campaign's history. */
function saveCheckpoint(state: HeroView, log: UpdateLog, block: Readonly<Loose>): void {
  // The history belongs to the campaign, so it is reached through campaignOf and not through the
  // hero's view.
  const { meta, revisions } = campaignOf(state);
  const day = `Day ${meta.day}`;
  // Without a revision of its own, a checkpoint on day 12 at "Noon" is called "Day 12 — Noon".
  const rev = textOf(block.revision) || `${day} — ${meta.time}`;
  const changes = textOf(block.summary);
  const open = isRecord(block.meta) ? textOf(block.meta.pending) : "";
  revisions.push({ rev, session: `${day}, ${meta.time}`, changes, open });
  meta.revision = rev;
  // An empty summary leaves the last session's text standing.
  if (changes) meta.lastSession = changes;
  log.op(html`Checkpoint saved: <b>${rev}</b>`);
}

export const recordKeys: readonly UpdateKey[] = [
  {
    key: "quests",
    taught:
      'list of {"title", "giver", "reward", "rewardGp", "where", "note"} to start one; {"id", "note"} for a find; {"id", "status" ("done" or "failed"), "summary"} to end one',
    apply: changeQuests,
  },
  {
    key: "upsert",
    taught:
      '{"contacts": [{"id", "name", "role", "status"}], "contracts": [{"id", "client", "objective", "pay", "dueDay", "status"}], "crafting": [{"id", "name", "reqs", "hoursReq", "hoursDone", "status"}], "items": [{"id", "name", "desc", "props", "rarity", "value", "weight"}]}',
    apply: upsertRecords,
  },
  ...(["contracts", "crafting", "projects", "recipes"] as const).map((key): UpdateKey => {
    // "projects" is another word for the crafting collection and has no records of its own.
    const collection = key === "projects" ? "crafting" : key;
    return {
      key,
      apply: (state, value, log) => upsertRecords(state, { [collection]: value }, log),
    };
  }),
  { key: "remove", apply: removeRecords },
  {
    key: "journal",
    taught: 'list of {"k": short title, "v": what happened}',
    apply: writeJournal,
  },
  {
    key: "summary",
    taught: "one line",
    // The value is not needed, since saveCheckpoint reads the summary from the whole block,
    // together with the revision and what is pending.
    apply: (state, _value, log, block) => saveCheckpoint(state, log, block),
  },
  {
    key: "revision",
    apply: (state, _value, log, block) => {
      // With a summary, the "summary" key saves the checkpoint and already uses this revision as
      // its name; saving here too would add a second row.
      if (!block.summary) saveCheckpoint(state, log, block);
    },
  },
];
