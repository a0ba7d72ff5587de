import { isRecord, parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../figures/collections";
import { validateSave } from "../migrate";
import { recordIn } from "../migrate/stored";
import type { CampaignState } from "../record";
import { COPIES, DELETED } from "../saves/keys";
import { store } from "../saves/storage";
import { addCopy } from "./lifecycle";

/** A campaign as it was when another text took its place, or when it was deleted. */
export interface KeptCopy {
  key: string;
  why: "replaced" | "deleted";
  /** The campaign's id at that time; another one may have it by now. */
  id: string;
  name: string;
  day: number | string;
  hero: string;
  /** ISO 8601 time. */
  at: string;
}

const KINDS = { replaced: COPIES, deleted: DELETED } as const;

function keptCopy(key: string): KeptCopy | undefined {
  const why = key.startsWith(COPIES) ? "replaced" : "deleted";
  const [id = "", time] = key.slice(KINDS[why].length).split(".");
  const stored = parsed(store.getItem(key));
  // The restore points of a deleted campaign lie beside its copy.
  if (!isRecord(stored)) return undefined;
  const { day } = recordIn(stored, "meta");
  return {
    key,
    why,
    id,
    name: textOf(recordIn(stored, "campaign").name) || id,
    day: typeof day === "number" ? day : textOf(day),
    hero: textOf(recordIn(stored, "character").name),
    at: new Date(Number(time)).toISOString(),
  };
}

/** Every campaign that is kept as a copy, the newest first. */
export function keptCopies(): KeptCopy[] {
  const prefixes = Object.values(KINDS);
  return store
    .keys()
    .filter((key) => prefixes.some((prefix) => key.startsWith(prefix)))
    .flatMap((key) => keptCopy(key) ?? [])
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
