import { clamp, num, round } from "../../basics/numbers";
import { literally } from "../../basics/texts";
import { version } from "../live/open";
import type { HeroView, LedgerEntry } from "../record";
import { gathering } from "./log-memory";

const changes = gathering<LedgerEntry, { sum: number }>(
  () => ({ sum: 0 }),
  (total, entry) => {
    total.sum = round(total.sum + num(entry.change));
  },
  // A row's change may be corrected, which is a step of its own.
  version,
);

/** All of a hero's gold, without the other figures: cheap enough for every booking of a year. */
export function goldOf(state: HeroView): number {
  return round(num(state.meta.openingGold) + changes(state.ledger).sum);
}

export interface PurseFigures {
  /** On the hero. */
  readonly carried: number;
  /** Stored: the stash. */
  readonly forge: number;
  /** Lying in open recovery caches; no part of the hero's gold. */
  readonly cache: number;
}

/** Where a hero's gold is. */
export function purseOf(state: HeroView, gold: number = goldOf(state)): PurseFigures {
  const carried = clamp(num(state.meta.goldCarried), 0, Math.max(0, gold));
  const caches = state.caches.filter((cache) => cache.open);
  return {
    carried: round(carried),
    forge: round(gold - carried),
    cache: round(caches.reduce((sum, cache) => sum + num(cache.gold), 0)),
  };
}

/** The gold received for a contract: income whose row names it, "com12" for COM-12 too. */
export function receiptsFor(state: HeroView, contractId: string): number {
  if (!contractId) return 0;
  const named = new RegExp(
    `(?<![a-z0-9])${literally(contractId).replaceAll("-", "-?")}(?!\\d)`,
    "i",
  );
  const income = state.ledger.filter(
    ({ id, relatedId, desc, category, notes, change }) =>
      num(change) > 0 && named.test([id, relatedId, desc, category, notes].join(" ")),
  );
  return round(income.reduce((sum, entry) => sum + num(entry.change), 0));
}
