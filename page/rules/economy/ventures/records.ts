import { own } from "../../../basics/data";
import { num } from "../../../basics/numbers";
import { folded, sameName } from "../../../basics/texts";
import { seqId } from "../../../campaign/figures/ids";
import type { CampaignState, HeroView, Venture } from "../../../campaign/record";
import { list as heroes } from "../../heroes/list";
import { campaignOf } from "../../heroes/model";
import { calledFor } from "../../party/names";

export function list(state: HeroView): Venture[] {
  return state.ventures ?? [];
}

const withoutArticle = (name: string): string => folded(name).replace(/^(?:the|an?) /, "");

/**
 * The record of that id, or of that name; else the only one that is called so for short: "Matej"
 * is Matej Dabrov.
 */
export function byKey<Row extends { id: string; name: string }>(
  rows: readonly Row[],
  key: unknown,
  short: (name: string) => string = calledFor,
): Row | undefined {
  const text = String(key ?? "").trim();
  if (!text) return undefined;
  const exact = rows.find(({ id }) => id === text) ?? rows.find(({ name }) => sameName(name, text));
  if (exact) return exact;
  const [only, another] = rows.filter(({ name }) => sameName(short(name), withoutArticle(text)));
  return another ? undefined : only;
}

/** "Brass Nail" is The Brass Nail. */
export const find = (state: HeroView, key: unknown): Venture | undefined =>
  byKey(list(state), key, withoutArticle);

/** The venture that the module's screen books through. */
export function forLink(state: HeroView, link: string): Venture | undefined {
  return list(state).find((venture) => venture.link === link);
}

/** Ids in the heroes' logs stay used: an old row would else speak of a new venture. */
function idsInLogs(state: HeroView): string[] {
  const texts = heroes(campaignOf(state)).flatMap(({ view: { ledger, materialLog } }) => [
    ...ledger.flatMap(({ id, relatedId }) => [id, relatedId]),
    ...materialLog.map(({ project }) => project),
  ]);
  return texts.flatMap((text) => /^VEN-\d+/i.exec(text ?? "")?.[0] ?? []);
}

function nextId(state: HeroView): string {
  const gone = own(state.retiredRecordIds ?? {}, "ventures") ?? [];
  return seqId([...list(state).map(({ id }) => id), ...gone, ...idsInLogs(state)], "VEN");
}

/** A new venture; it isn't on the campaign's list yet. */
export function blank(state: HeroView, overrides: Partial<Venture> = {}): Venture {
  const { day, location } = state.meta;
  return {
    id: nextId(state),
    name: "New venture",
    kind: "Shop",
    tie: "Owned",
    link: "",
    books: "own",
    location: location || "",
    notes: "",
    active: true,
    staff: [],
    ledger: [],
    stock: [],
    stockLog: [],
    daily: [],
    moduleAccruals: [],
    paidThrough: num(day),
    created: num(day),
    ...overrides,
  };
}

/** Also the story may open a shop: from then on the campaign has the screen where its books lie. */
export function add(state: HeroView, venture: Venture): Venture {
  const whole = campaignOf(state);
  whole.ventures ??= [];
  whole.ventures.push(venture);
  const { modules } = whole.campaign;
  if (!modules.includes("ventures")) modules.push("ventures");
  return venture;
}

/** Takes a venture away with its crew, stock and books; its id is never given again. */
export function remove(state: CampaignState, venture: Venture): void {
  state.ventures = list(state).filter((one) => one !== venture);
  state.retiredRecordIds ??= {};
  const gone = own(state.retiredRecordIds, "ventures") ?? [];
  state.retiredRecordIds.ventures = [...gone, venture.id];
}
