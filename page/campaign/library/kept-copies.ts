import { isRecord, parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../figures/collections";
import { validateSave } from "../migrate";
import { recordIn } from "../migrate/stored";
import type { CampaignState } from "../record";
import { webStore } from "../saves/browser-store";
import { COPIES, DELETED } from "../saves/keys";
import { store } from "../saves/storage";
import { addCopy } from "./lifecycle";

/** A campaign as it was when another text took its place, when it was deleted, or when it could not be read. */
export interface KeptCopy {
  key: string;
  why: "replaced" | "deleted" | "unreadable";
  /** The campaign's id at that time; another one may have it by now. */
  id: string;
  name: string;
  day: number | string;
  hero: string;
  /** ISO 8601 time. */
  at: string;
}

/** Each kind's keys: the campaign's id, and the time in milliseconds. */
const KINDS: readonly (readonly [why: KeptCopy["why"], keys: RegExp])[] = [
  ["replaced", keysAfter(COPIES)],
  ["deleted", keysAfter(DELETED)],
  ["unreadable", /^talewright\.campaign\.([\w-]+)\.v1\.unreadable\.(\d+)/],
];

function keysAfter(prefix: string): RegExp {
  // The restore points of a deleted campaign lie beside its copy.
  return new RegExp(`^${prefix.replaceAll(".", "\\.")}([\\w-]+)\\.(\\d+)(?!.*\\.snaps$)`);
}

/** What was read of each copy: they never change, and each is as long as a campaign. */
const known = new Map<string, KeptCopy>();

function readCopy(key: string, why: KeptCopy["why"], [, id = "", time]: string[]): KeptCopy {
  const stored = parsed(store.getItem(key));
  const save = isRecord(stored) ? stored : {};
  const { day } = recordIn(save, "meta");
  return {
    key,
    why,
    id,
    name: textOf(recordIn(save, "campaign").name) || id,
    day: typeof day === "number" ? day : textOf(day),
    hero: textOf(recordIn(save, "character").name),
    at: new Date(Number(time)).toISOString(),
  };
}

function keptCopy(key: string): KeptCopy | undefined {
  for (const [why, keys] of KINDS) {
    const found = keys.exec(key);
    if (!found) continue;
    const copy = known.get(key) ?? readCopy(key, why, found);
    known.set(key, copy);
    return copy;
  }
  return undefined;
}

/** Every campaign that is kept as a copy, the newest first. */
export function keptCopies(): KeptCopy[] {
  return store
    .keys()
    .flatMap((key) => keptCopy(key) ?? [])
    .sort((one, other) => (one.at < other.at ? 1 : -1));
}

/** Reads the copies that nobody has asked for yet, one at a time; true when there were any. */
export async function readCopies(): Promise<boolean> {
  await webStore.catchUp?.().catch(() => {});
  const isNew = (key: string): boolean =>
    !known.has(key) && KINDS.some(([, keys]) => keys.test(key));
  const keys = store.keys().filter(isNew);
  for (const key of keys) {
    keptCopy(key);
    await new Promise((done) => setTimeout(done));
  }
  return keys.length > 0;
}

/** Those that were read by now: what a page can show at once. */
export function copiesRead(): KeptCopy[] {
  const keys = new Set(store.keys());
  return [...known.values()]
    .filter(({ key }) => keys.has(key))
    .sort((one, other) => (one.at < other.at ? 1 : -1));
}

/** Opens a copy as a campaign of its own; the copy stays. Gives the new id. */
export function openKeptCopy(key: string): string {
  const text = store.getItem(key);
  if (!text) throw new Refusal("That copy is no longer stored.");
  const state = parsed(text);
  const problems = validateSave(state);
  if (problems.length) throw new Refusal(`That copy can't be opened: ${problems.join("; ")}`);
  return addCopy(state as CampaignState);
}
