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

/** Records that trade with a hero: gold or goods that go there are lost where only the hero counts. */
const TRADING = ["ventures", "holdings", "contracts", "crafting", "guild"] as const;

/** A night's rest passes a day on the way, and the day's bookings are the host's to make. */
const trades = (before: CampaignState, after: CampaignState): boolean =>
  before.meta.day === after.meta.day &&
  TRADING.some((key) => textOf(before[key]) !== textOf(after[key]));

/** Nothing when the step touched only what is the host's, or traded with it. */
export function ownChange(
  before: CampaignState,
  after: CampaignState,
  heroId: string,
): OwnChange | undefined {
  if (trades(before, after)) return undefined;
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
