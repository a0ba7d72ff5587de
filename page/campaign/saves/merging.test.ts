/*
 * Builds page storage and the database as maps, merges them, and lays the resulting writes and
 * removals over the database. Most cases judge that final state, not the list of writes, so they
 * hold however the merge gets there. The clock stands still because keys of recovery copies and
 * unreadable texts end in the current time.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { campaignKey, LIBRARY_KEY } from "./keys";
import { merged } from "./merging";

const NOW = 1_700_000_000_000;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
});
afterEach(() => {
  vi.useRealTimers();
});

interface Campaign {
  uid?: string;
  story: string;
  savedAt?: string;
  entry?: object;
}

/**
 * JSON leaves out an undefined uid or savedAt. The merge never looks at the story itself, so it
 * serves as a label that shows whose text survived.
 */
const textOf = ({ uid, story, savedAt }: Campaign): string =>
  JSON.stringify({ campaign: { uid }, meta: { savedAt }, story });

/** A storage with these campaigns, the first one open, and its further texts. */
function storage(campaigns: Record<string, Campaign>, others: Record<string, string> = {}) {
  const ids = Object.keys(campaigns);
  // The name repeats the story, so an expected entry also shows which side's summary won. What a
  // case gives as its entry comes last and can add fields or replace these.
  const entries = ids.map((id) => ({ id, name: campaigns[id]?.story, ...campaigns[id]?.entry }));
  return new Map([
    ...ids.map((id): [string, string] => [campaignKey(id), textOf(campaigns[id]!)]),
    [LIBRARY_KEY, JSON.stringify({ active: ids[0], campaigns: entries })],
    ...Object.entries(others),
  ]);
}

/** What the database holds after the merge: stories by key, and the library as text. */
function after(page: Map<string, string>, database: Map<string, string>) {
  // The predicate gets the whole text of a campaign, so no other story in a case may contain
  // "untouched".
  const { writes, removals } = merged(page, database, (text) => text.includes("untouched"));
  const held = new Map([...database, ...writes]);
  for (const key of removals) held.delete(key);
  const library = JSON.parse(held.get(LIBRARY_KEY) ?? "null");
  held.delete(LIBRARY_KEY);
  // Chapters, points and an unreadable library are plain strings here, not JSON objects, and are
  // compared as they are.
  const stories = [...held].map(([key, text]) => [
    key.replace("talewright.", ""),
    text.startsWith("{") ? JSON.parse(text).story : text,
  ]);
  return { library, stories: Object.fromEntries(stories) };
}

/**
 * Both halves are needed: a starter is dropped only when its entry is a placeholder and its text,
 * if there is one, counts as untouched.
 */
const starter = (uid: string): Campaign => ({
  uid,
  story: "untouched",
  entry: { placeholder: true },
});
const FIRST = "my-first-campaign";

// The database's entries keep their order and new ones follow. Where ids meet, uids decide: "iron"
// with C-1 finds C-1 under "renamed" and takes that id, while C-9 under the first id meets C-2
// there and gets the suffix "-2". Its chapter moves along, but the restore point stays under its
// old key, since the index names points by key.
test.each([
  {
    name: "an untouched starter gives way to stored campaigns, under its own id too",
    page: storage({ [FIRST]: starter("C-9") }),
    database: storage({
      iron: { uid: "C-1", story: "iron" },
      [FIRST]: { uid: "C-2", story: "years" },
    }),
    active: "iron",
    entries: [
      { id: "iron", name: "iron" },
      { id: FIRST, name: "years" },
    ],
    stories: { "campaign.iron.v1": "iron", [`campaign.${FIRST}.v1`]: "years" },
  },
  {
    name: "the database's untouched starter gives way to a campaign of page storage",
    page: storage({ road: { uid: "C-1", story: "road" } }),
    database: storage({ [FIRST]: starter("C-9") }),
    active: "road",
    entries: [{ id: "road", name: "road" }],
    stories: { "campaign.road.v1": "road" },
  },
  {
    name: "newer play of the same campaign wins; the older text and the account's record stay",
    page: storage({ iron: { uid: "C-1", story: "later" } }),
    database: storage({
      road: { uid: "C-2", story: "road" },
      iron: { uid: "C-1", story: "before", entry: { cloud: { rev: 3 } } },
    }),
    active: "iron",
    entries: [
      { id: "road", name: "road" },
      { id: "iron", name: "later", cloud: { rev: 3 } },
    ],
    stories: {
      "campaign.road.v1": "road",
      "campaign.iron.v1": "later",
      [`synced-over.iron.${NOW}`]: "before",
    },
  },
  {
    name: "a clock that was set back does not hide newer play",
    page: storage({ iron: { uid: "C-1", story: "later", savedAt: "2025-01-01" } }),
    database: storage({ iron: { uid: "C-1", story: "before", savedAt: "2026-01-01" } }),
    active: "iron",
    entries: [{ id: "iron", name: "later" }],
    stories: { "campaign.iron.v1": "later", [`synced-over.iron.${NOW}`]: "before" },
  },
  {
    name: "a played starter never takes the place of another campaign under its id",
    page: storage(
      { [FIRST]: { uid: "C-9", story: "new game", entry: { cloud: { rev: 1 } } } },
      { [`${campaignKey(FIRST)}.ch.T-001`]: "chapter", [`${campaignKey(FIRST)}.snap.5`]: "point" },
    ),
    database: storage({ [FIRST]: { uid: "C-2", story: "years", entry: { cloud: { rev: 70 } } } }),
    active: `${FIRST}-2`,
    entries: [
      { id: FIRST, name: "years", cloud: { rev: 70 } },
      { id: `${FIRST}-2`, name: "new game", cloud: { rev: 1 } },
    ],
    stories: {
      [`campaign.${FIRST}.v1`]: "years",
      [`campaign.${FIRST}-2.v1`]: "new game",
      [`campaign.${FIRST}-2.v1.ch.T-001`]: "chapter",
      [`campaign.${FIRST}.v1.snap.5`]: "point",
    },
  },
  {
    name: "a campaign is known by its uid, whatever its id",
    page: storage({
      iron: { uid: "C-1", story: "later" },
      [FIRST]: { uid: "C-9", story: "new game" },
    }),
    database: storage({
      [FIRST]: { uid: "C-2", story: "years" },
      renamed: { uid: "C-1", story: "before" },
    }),
    active: "renamed",
    entries: [
      { id: FIRST, name: "years" },
      { id: "renamed", name: "later" },
      { id: `${FIRST}-2`, name: "new game" },
    ],
    stories: {
      [`campaign.${FIRST}.v1`]: "years",
      "campaign.renamed.v1": "later",
      [`synced-over.renamed.${NOW}`]: "before",
      [`campaign.${FIRST}-2.v1`]: "new game",
    },
  },
])("$name", ({ page, database, active, entries, stories }) => {
  expect(after(page, database)).toEqual({ library: { active, campaigns: entries }, stories });
});

// Point 3 is in both lists and must come out once: 3, 4 and 1, 3 give 1, 3, 4.
test("both lists of restore points become one", () => {
  const index = `${campaignKey("iron")}.snaps`;
  // Dates are sorted as strings, so each number must have a single digit.
  const points = (...ats: number[]): string =>
    JSON.stringify(ats.map((at) => ({ key: `point ${at}`, at: `2026-01-0${at}` })));
  const { writes } = merged(
    storage({ iron: { uid: "C-1", story: "later" } }, { [index]: points(3, 4) }),
    storage({ iron: { uid: "C-1", story: "before" } }, { [index]: points(1, 3) }),
    () => false,
  );
  expect(writes.get(index)).toBe(points(1, 3, 4));
});

// Only the list is broken, the campaign beside it is intact. Its text must still reach the
// database, and the broken list is kept under a key of its own.
test.each(["page", "database"])("an unreadable library of the %s is parked", (broken) => {
  const sides = {
    page: storage({ road: { uid: "C-1", story: "road" } }),
    database: storage({ iron: { uid: "C-2", story: "iron" } }),
  };
  sides[broken as keyof typeof sides].set(LIBRARY_KEY, "broken");
  const { library, stories } = after(sides.page, sides.database);
  expect(stories).toEqual({
    "campaign.iron.v1": "iron",
    "campaign.road.v1": "road",
    [`library.v1.unreadable.${NOW}`]: "broken",
  });
  // Entries come only from lists that can be read, so the broken side's campaign has its text but
  // no entry.
  expect(library.campaigns).toHaveLength(1);
});
