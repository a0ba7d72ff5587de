/*
 * Merges the plan that a Game Master reply carries into the plan of the campaign. The entry point
 * has the stored plan rebuilt to its proper shape first, and the helpers then change that one
 * object in place. Sites and threads are matched to rows already known, so a reply may send only
 * what is new and the rest is kept. Warnings go to the update log as entries are read; at the end
 * comes a single line that tells nothing of the content.
 */
import { isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { clamp, num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { seqId } from "../../campaign/figures/ids";
import type { GameMasterPlan, HeroView, SitePlan, StoryThread } from "../../campaign/record";
import { idOf, on } from "../../rules/heroes/model";
import type { UpdateLog } from "../../rules/keys/table";
import { byName } from "../../rules/party/names";
import { key } from "../../rules/world/wording";
import { ensure, SITE_TEXTS, THREAD_TEXTS, words } from "./ensure";
import { bigDungeons } from "./sites";

/** How a warning begins that holds a number of the plan. */
export const KEEPS = "keeps its planned";

/**
 * Stands in when a first plan gives no count, or gives 0.
 */
const USUAL_AREAS = 6;
const MOST_AREAS = 10;
const MOST_BIG = 30;
const MOST_CLUES = 12;
const DONE = /done|solved|closed|over|finished/i;

/** What an entry says comes before what was known. */
function texts<Key extends string>(
  entry: Loose,
  lengths: Readonly<Record<Key, number>>,
  old: Readonly<Record<NoInfer<Key>, string>> | undefined,
): Record<Key, string> {
  // Only null or a missing field falls back on the old text; an empty string replaces it.
  const keys = Object.keys(lengths) as Key[];
  return Object.fromEntries(
    keys.map((name) => [name, words(entry[name] ?? old?.[name], lengths[name])]),
  ) as Record<Key, string>;
}

/**
 * An updated row keeps its position in the list. The old row must be the very object found in that
 * list, because it is looked up by identity.
 */
function put<Row>(rows: Row[], old: Row | undefined, row: Row): void {
  if (old) rows[rows.indexOf(old)] = row;
  else rows.push(row);
}

/**
 * The number planned first stays: a later one often counts what is left, or lets a dungeon grow
 * for ever. Only where the players ask for big dungeons may one become longer.
 */
function areasOf(state: HeroView, entry: Loose, old: SitePlan | undefined, log: UpdateLog): number {
  // Example with a usual guide: 20 is first cut to 10, and a later 12 leaves it at 10 with a
  // warning. With a guide that asks for big dungeons, 20 may grow to 25, and 99 ends at 30.
  const isBig = bigDungeons(state);
  const asked = Math.round(num(entry.areas));
  const known = old?.areas;
  if (known && !(isBig && asked > known)) {
    const place = words(entry.place, 80);
    // Silent when no count was sent or the same one came again. The wording matters beyond the
    // log: the copy for friends drops warnings that contain this phrase.
    if (asked && asked !== known) log.warn(html`${place} ${KEEPS} ${known} areas`);
    return known;
  }
  return clamp(asked || USUAL_AREAS, 1, isBig ? MOST_BIG : MOST_AREAS);
}

function putSite(
  state: HeroView,
  { sites }: GameMasterPlan,
  entry: unknown,
  log: UpdateLog,
): boolean {
  // Anything that is no record is read as an empty entry and ends at the check for a place.
  const row = isRecord(entry) ? entry : {};
  const place = words(row.place, 80);
  if (!place) {
    log.warn(html`A site plan needs the place name`);
    return false;
  }
  // Names are compared by their keys, so "The old mine" updates "Old Mine" instead of adding a
  // second site. The newer spelling is then stored.
  const old = sites.find((site) => key(site.place) === key(place));
  put(sites, old, {
    place,
    areas: areasOf(state, row, old, log),
    ...texts(row, SITE_TEXTS, old),
    done: !!(row.done ?? old?.done),
    day: old?.day || state.meta.day,
  });
  return true;
}

/**
 * A thread without a word on its status stays as it was, and a new one starts active.
 */
function statusOf(entry: Loose, old: StoryThread | undefined): StoryThread["status"] {
  const said = words(entry.status);
  if (!said) return old?.status ?? "active";
  return DONE.test(said) ? "done" : "active";
}

function putThread({ threads }: GameMasterPlan, entry: unknown): boolean {
  const row = isRecord(entry) ? entry : {};
  const [id, title] = [words(row.id, 20), words(row.title, THREAD_TEXTS.title)];
  // Without an id or a title the entry could not be found again, so it is skipped without a
  // warning.
  if (!id && !title) return false;
  // The first row that fits by id or by title wins, so a thread sent again without its id still
  // finds its row.
  const old = threads.find(
    (one) => (id && one.id === id) || (title && key(one.title) === key(title)),
  );
  // A list with clues replaces the old one whole, cut to the first twelve; an empty or missing
  // list keeps the old.
  const clues = listOf(row.clues).map((clue) => words(clue, 200));
  const known = threads.map((one) => one.id);
  put(threads, old, {
    id: old?.id || id || seqId(known, "THR"),
    ...texts(row, THREAD_TEXTS, old),
    clues: clues.length ? clues.slice(0, MOST_CLUES) : (old?.clues ?? []),
    status: statusOf(row, old),
  });
  return true;
}

function putPurpose(state: HeroView, { purposes }: GameMasterPlan, entry: unknown): boolean {
  const { itemId, purpose, hero } = isRecord(entry) ? entry : {};
  const [id, text] = [textOf(itemId), words(purpose)];
  if (!id || !text) return false;
  // A name is looked up only in a party. Where none is found, the purpose goes to the hero that
  // the state itself stands for.
  const named = on(state) ? byName(state, textOf(hero)) : undefined;
  purposes[`${named?.id ?? idOf(state)}:${id}`] = text;
  return true;
}

/** Stores what the Game Master plans. No word of it reaches a line that players read. */
export function apply(state: HeroView, value: unknown, log: UpdateLog): void {
  if (!isRecord(value)) return;
  // This has to come before the entries are stored: it puts a fresh plan object into the campaign,
  // and the helpers write to that object.
  const plan = ensure(state);
  const stored = [
    ...[...listOf(value.sites), ...listOf(value.site)].map((one) => putSite(state, plan, one, log)),
    ...listOf(value.threads).map((one) => putThread(plan, one)),
    ...listOf(value.items).map((one) => putPurpose(state, plan, one)),
  ];
  if (stored.some(Boolean)) {
    log.op(html`The Game Master noted its plans for the story (kept secret)`);
  }
}
