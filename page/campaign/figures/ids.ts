import { asText, isRecord, own } from "../../basics/data";
import { literally } from "../../basics/texts";
import { TW } from "../../tw";
import { version } from "../live/open";
import type { HeroView } from "../record";
import { type CollectionName, collectionOf, textOf } from "./collections";
import { gathering } from "./log-memory";

/** The next id of a sequence: one above the highest number that an id of the prefix carries. */
export function seqId(ids: Iterable<unknown>, prefix: string): string {
  const pattern = new RegExp(`^${literally(prefix)}-?(\\d+)$`, "i");
  // Whole numbers of any length: after an invented id of twenty digits a plain number would
  // give the same "next" id for ever.
  let highest = 0n;
  for (const id of ids) {
    const digits = pattern.exec(asText(id ?? ""))?.[1];
    if (digits && BigInt(digits) > highest) highest = BigInt(digits);
  }
  return `${prefix}-${String(highest + 1n).padStart(3, "0")}`;
}

interface RowIds {
  ids: Set<string>;
  /** Where to go on looking for a free number, by the id's beginning. */
  from: Map<string, number>;
}

const rowIds = gathering<{ id: string }, RowIds>(
  () => ({ ids: new Set(), from: new Map() }),
  ({ ids }, row) => ids.add(row.id),
);

/** The next id of a log row, made of the campaign day: "D12-GOLD-01". */
export function eventId(state: HeroView, kind: string): string {
  const beginning = `D${state.meta.day}-${kind}-`;
  const idAt = (number: number): string => beginning + String(number).padStart(2, "0");
  const logs = [rowIds(state.ledger), rowIds(state.materialLog), rowIds(state.xpLog)];
  let number = 1;
  for (const { ids, from } of logs) {
    let free = from.get(beginning) ?? 1;
    while (ids.has(idAt(free))) free++;
    from.set(beginning, free);
    number = Math.max(number, free);
  }
  while (logs.some(({ ids }) => ids.has(idAt(number)))) number++;
  return idAt(number);
}

const LOG_TEXTS = ["relatedId", "project", "activity", "desc", "notes"] as const;
type LogTexts = Partial<Record<(typeof LOG_TEXTS)[number], unknown>>;

/** The contracts, quests and crafting jobs that log rows speak of: their ids stay used. */
const mentions = gathering<LogTexts, Set<string>>(
  () => new Set(),
  (found, row) => {
    for (const field of LOG_TEXTS) {
      const ids = textOf(row[field]).match(/\b(?:COM|QUEST|CRAFT)-\d+\b/gi) ?? [];
      for (const id of ids) found.add(id.toUpperCase());
    }
  },
  // A row's texts may be corrected, which is a step of its own.
  version,
);

function mentioned(state: HeroView, kind: RegExp): string[] {
  const heroes = TW.party?.list(state).map((entry) => entry.view) ?? [state];
  return heroes
    .flatMap((hero) => [hero.ledger, hero.materialLog, hero.xpLog])
    .flatMap((log: readonly LogTexts[]) => [...mentions(log)])
    .filter((id) => kind.test(id));
}

/** Where ids stay used though no record of the collection has them. */
const USED_ELSEWHERE: Partial<Record<CollectionName, (state: HeroView) => string[]>> = {
  items: (state) => Object.keys(state.itemNames),
  contacts: (state) => state.story.contacts.flatMap((contact) => contact.mergedIds ?? []),
  contracts: (state) => [
    ...state.crafting.flatMap((job) => job.contract || []),
    ...mentioned(state, /^(?:COM|QUEST)-/),
  ],
  crafting: (state) => mentioned(state, /^CRAFT-/),
};

/** Every id of a collection that counts as used: an id once given out is never given again. */
export function recordIds(state: HeroView, name: string): string[] {
  const collection = collectionOf(name);
  if (!collection) throw new Error("Unknown record collection.");
  const ids = [
    ...collection
      .list(state)
      .filter(isRecord)
      .map((row) => row[collection.key]),
    ...(own(state.retiredRecordIds ?? {}, name) ?? []),
    ...(own(USED_ELSEWHERE, name)?.(state) ?? []),
  ];
  return [...new Set(ids.filter(Boolean).map(asText))];
}

export function nextRecordId(state: HeroView, name: string, prefix: string): string {
  return seqId(recordIds(state, name), prefix);
}

/** The prefixes of the campaign's own records, in the order the Game Master reads them. */
const PREFIXES: readonly [CollectionName, readonly string[]][] = [
  ["items", ["EQ", "TL", "MT", "DOC", "MM"]],
  ["contracts", ["COM", "QUEST"]],
  ["crafting", ["CRAFT"]],
  ["forge", ["FG"]],
  ["contacts", ["NPC", "LOC"]],
  ["recipes", ["R"]],
];

/** The next free id of every prefix. */
export function nextIds(state: HeroView): Record<string, string> {
  const next: Record<string, string> = {};
  for (const [name, prefixes] of PREFIXES) {
    const used = recordIds(state, name);
    for (const prefix of prefixes) next[prefix] = seqId(used, prefix);
  }
  return next;
}
