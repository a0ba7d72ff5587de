import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { receiptsFor } from "../../../campaign/figures/ledger";
import { type StatusTone, statusTone } from "../../../campaign/figures/tones";
import { remembered } from "../../../campaign/live/open";
import type { CampaignState, Contract, HeroView, LedgerEntry } from "../../../campaign/record";
import { releaseFromAll } from "../../update/records";

/** What the forms suggest: the words of a status decide where it stands on the board. */
export const STATUSES = [
  "Lead — unconfirmed",
  "Offered",
  "Accepted",
  "In progress",
  "Complete",
  "Paid",
  "Failed",
  "Declined",
  "Expired",
] as const;

interface Column {
  tone: StatusTone;
  title: string;
  /** Shown while it is empty. */
  hint: string;
}

export const COLS: readonly Column[] = [
  { tone: "info", title: "Leads & offers", hint: "Not yet accepted" },
  { tone: "warn", title: "Active", hint: "Accepted — work to do" },
  { tone: "good", title: "Done & paid", hint: "Closed successfully" },
  { tone: "muted", title: "Expired / declined", hint: "Off the board" },
];

export const isQuest = ({ id, kind }: Contract): boolean =>
  kind === "quest" || id.startsWith("QUEST-");

export function contractOf({ contracts }: CampaignState, id: string): Contract {
  const contract = contracts.find((one) => one.id === id);
  if (!contract) throw new Refusal("This contract was removed. Reopen the board.");
  return contract;
}

/** Goods that are held for a contract are free again once it is off the board. */
export function freeIfOff(state: HeroView, { id, status }: Contract): void {
  if (statusTone(status) === "muted") releaseFromAll(state, id);
}

/** An id as logs may write it: "com004" for COM-004. */
const plainId = (id: string): string => id.toLowerCase().replaceAll("-", "");
const USUAL_ID = /^[a-z]+-?\d+$/i;
const NAMED = /(?<![a-z0-9])[a-z]+-?\d+(?!\d)/gi;

/** What each entry names, with the words it was read from: they may be corrected. */
const named = new WeakMap<LedgerEntry, { text: string; ids: readonly string[] }>();

function idsIn(entry: LedgerEntry): readonly string[] {
  const { id, relatedId, desc, category, notes } = entry;
  const text = `${id} ${relatedId} ${desc} ${category} ${notes}`;
  const known = named.get(entry);
  if (known?.text === text) return known.ids;
  const ids = [...new Set(text.match(NAMED)?.map(plainId))];
  named.set(entry, { text, ids });
  return ids;
}

/** The gold received for all contracts of the board, in one walk through the hero's ledger. */
export function earned(state: CampaignState): number {
  return remembered(state, "earned", () => {
    const usual = state.contracts.filter(({ id }) => USUAL_ID.test(id));
    const ids = new Set(usual.map(({ id }) => plainId(id)));
    let sum = 0;
    for (const entry of state.ledger) {
      const change = num(entry.change);
      if (change > 0) sum += change * idsIn(entry).filter((id) => ids.has(id)).length;
    }
    // The Game Master may have given a record any id.
    const others = state.contracts.filter((one) => !usual.includes(one));
    return round(others.reduce((total, { id }) => total + receiptsFor(state, id), sum));
  });
}
