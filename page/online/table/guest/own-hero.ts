import { clone, type Loose } from "../../../basics/data";
import { type CampaignState, HERO_KEYS } from "../../../campaign/record";
import { packOf } from "../../../rules/heroes/model";

/** What a guest changed on their own hero, as the host applies it. */
export interface OwnChange {
  set: Loose;
  /** null for a field that is gone. */
  char: Loose;
}

const SLOTS = [...HERO_KEYS.filter((key) => key !== "character"), "goldCarried", "openingGold"];

const textOf = (value: unknown): string | undefined => JSON.stringify(value);

/** The fields of `after` that differ, with null for those that are gone. */
function differing(before: Loose, after: Loose, fields: Iterable<string>): Loose {
  const changed = [...fields].filter((field) => textOf(before[field]) !== textOf(after[field]));
  return Object.fromEntries(changed.map((field) => [field, after[field] ?? null]));
}

const TRADES = ["contracts", "crafting", "forge", "guild", "holdings", "ventures"] as const;

/**
 * Whether the step moved something between the hero and what the party runs: of gold taken out of a
 * till only the hero's half would reach the host. A night's rest moves both, and nothing between them.
 */
function isTrade(before: CampaignState, after: CampaignState): boolean {
  const [was, is] = [before.meta, after.meta];
  const isLater = was.day !== is.day || was.time !== is.time;
  return !isLater && TRADES.some((slot) => textOf(before[slot]) !== textOf(after[slot]));
}

/** Nothing when the step touched only what is the host's, or traded with it. */
export function ownChange(
  before: CampaignState,
  after: CampaignState,
  heroId: string,
): OwnChange | undefined {
  if (isTrade(before, after)) return undefined;
  const [was, is] = [before, after].map((state) => packOf(state, heroId) as unknown as Loose);
  const sheets = [was, is].map((pack) => pack!.character as Loose);
  const change = {
    set: differing(was!, is!, SLOTS),
    char: differing(sheets[0]!, sheets[1]!, new Set(sheets.flatMap((one) => Object.keys(one)))),
  };
  const isEmpty = !Object.keys(change.set).length && !Object.keys(change.char).length;
  return isEmpty ? undefined : clone(change);
}

/** What stood where the change goes: it must not fall on anything newer. */
export function ground(state: CampaignState, heroId: string, { set, char }: OwnChange): string {
  const pack = packOf(state, heroId) as unknown as Loose;
  const sheet = pack.character as Loose;
  const slots = Object.keys(set).map((slot) => pack[slot]);
  return JSON.stringify([slots, Object.keys(char).map((field) => sheet[field])]);
}
