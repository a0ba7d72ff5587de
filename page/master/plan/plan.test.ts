/*
 * Tests the secret plan mostly from outside: updates go in as a reply would send them, and the
 * checks look at the log, the stored plan and the brief. They cover which values survive a second
 * entry, how areas are counted, what the Game Master is asked for, what friends receive and how a
 * damaged plan is repaired.
 */
import { expect, test } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import type { Loose } from "../../basics/data";
import { plain } from "../../basics/markup";
import type { CampaignState, GameMasterTurn, SitePlan } from "../../campaign/record";
import { core } from "../../rules/core";
import { contact } from "../../rules/world/samples";
import { plan } from ".";

/** The lines of the log: those that warn begin with "!". */
function planned(state: CampaignState, value: Loose): string[] {
  // Goes through the general update, so the registration of the "plan" key is tested along with
  // the storing.
  const log = core.applyUpdate(state, { plan: value });
  return log.map(({ text, warn }) => (warn ? `! ${plain(text)}` : plain(text)));
}

/**
 * Looked up afresh on each call, because every plan update replaces the plan object and its rows;
 * a site held from before would be out of date.
 */
const mine = (state: CampaignState): SitePlan => state.gmPlan!.sites[0]!;
const NOTED = "The Game Master noted its plans for the story (kept secret)";

// The first two counts are sent one after the other; the third is what must be stored. In the row
// with "0" and "8", zero counts as no number, so the usual 6 is stored and the later 8 only warns.
test.each<[guide: string, first: unknown, later: unknown, areas: number, warns: boolean]>([
  ["", 7, 7, 7, false],
  ["", 7, 9, 7, true],
  ["", 7, 3, 7, true],
  ["", 7, undefined, 7, false],
  ["", 20, 12, 10, true],
  ["", undefined, undefined, 6, false],
  ["", "0", "8", 6, true],
  ["We love long dungeons.", 20, 25, 25, false],
  ["We love long dungeons.", 20, 99, 30, false],
  ["We love long dungeons.", 20, 5, 20, true],
])("%s planned %s areas, then %s: %s", (guide, first, later, areas, warns) => {
  const state = play();
  // The wish for long dungeons is read from this guide, so it must be set before the first plan is
  // sent.
  state.campaign.guide = guide;
  planned(state, { site: { place: "Old Mine", areas: first, goal: "The bell" } });
  // Another spelling and no goal: the site must be recognised by its key and keep the goal of the
  // first entry.
  const log = planned(state, { site: { place: "The old mine", areas: later } });
  const warning = `! The old mine keeps its planned ${areas} areas`;
  // The warning comes first, since it is logged while the site is being stored and the note only
  // afterwards.
  expect(log).toEqual(warns ? [warning, NOTED] : [NOTED]);
  expect(state.gmPlan!.sites).toHaveLength(1);
  expect(mine(state)).toMatchObject({ areas, goal: "The bell", done: false });
});

test("a thread keeps what a later entry leaves out", () => {
  // Two heroes make a party, without which the hero named in an item entry would be ignored.
  const state = play("Posy", "Bram");
  const clues = Array.from({ length: 14 }, (_, index) => `Clue ${index}`);
  // The 7 and the thread with only a kind must be skipped without stopping the others. The item
  // without a purpose is skipped too.
  planned(state, {
    threads: [{ title: "The bell", secret: "It is hollow", clues: "A note" }, 7, { kind: "hunt" }],
    items: [
      { hero: "Bram", itemId: "EQ-014", purpose: "Opens  the crypt" },
      { hero: "Nobody", itemId: "EQ-015", purpose: "Sings" },
      { itemId: "EQ-016" },
    ],
  });
  // A single record in place of a list, with an id and no title or secret; of its 14 clues the
  // first 12 stay.
  planned(state, { threads: { id: "THR-001", clues, status: "discovered" } });
  // "Nobody" is no hero of the party, so that purpose falls to H-001. The double space in the
  // other one is reduced to a single space.
  expect(state.gmPlan).toMatchObject({
    threads: [
      { id: "THR-001", title: "The bell", secret: "It is hollow", clues: clues.slice(0, 12) },
    ],
    purposes: { "H-002:EQ-014": "Opens the crypt", "H-001:EQ-015": "Sings" },
  });
  expect(state.gmPlan!.threads[0]!.status).toBe("done");
  // Nothing was stored, so the warning stands without the usual note.
  expect(planned(state, { site: { areas: 3 } })).toEqual(["! A site plan needs the place name"]);
});

test("an area counts once, however it was recorded", () => {
  const state = play();
  planned(state, { site: { place: "Old Mine", areas: 4 } });
  state.meta.location = "Old Mine, shaft";
  // The first three contacts record the same low chamber in three ways, and the shaft is the
  // second area. The inn must not count: its name goes on within the word "Mine", not after it.
  state.story.contacts = [
    contact("LOC-001", "The Old Mine", { areas: ["Low chamber", "Shaft"] }),
    contact("LOC-002", "Old Mine — low chamber"),
    contact("LOC-003", "Low chamber", { parent: "Old Mine" }),
    contact("LOC-004", "Old Mineshaft Inn"),
  ];
  expect(plan.explored(state, mine(state))).toBe(2);
  // The fourth line of the brief: an empty line, the heading and the site come before it.
  const advice = (): string => plan.brief(state)[3]!;
  expect(advice()).toContain("→ 2 area(s) left");
  // With 2 areas explored, a plan of 1 gives -1 and a plan of 0 gives -2, one on each side of the
  // border to overdue.
  mine(state).areas = 1;
  expect(advice()).toContain("the NEXT area is the final chamber");
  mine(state).areas = 0;
  expect(advice()).toContain("→ OVERDUE: 2 areas past the plan");
  expect(plan.status(state)).toBe("Not fully explored");
  // Without advice for a finished site, the fourth line is now the one about threads.
  mine(state).done = true;
  expect(advice()).toContain("NO ACTIVE STORY THREAD");
  expect(plan.status(state, state.story.contacts[2])).toBe("Fully explored");
});

test("a dangerous place without a plan, and things without a purpose, ask for one", () => {
  const state = play();
  state.story.contacts = [contact("LOC-001", 'The "Wet" Cave')];
  state.meta.location = 'The "Wet" Cave';
  // Only the key and the pebble should be listed. The axe is a weapon, the ring is starting
  // equipment, and nothing about the rope is curious; the pebble counts through its description.
  const things = [
    { name: "Bronze key" },
    { name: "Stone axe", category: "Weapon" },
    { name: "Signet ring", source: "Starting equipment" },
    { name: "Pebble", desc: "It is glowing" },
    { name: "Rope" },
  ];
  for (const thing of things) core.actions.newItem(state, { qty: 1, ...thing });
  // Relies on the items standing in the order in which they were made.
  const [key, , , pebble] = state.items;
  planned(state, { items: { itemId: key!.id, purpose: "Opens the crypt" } });
  const text = plan.brief(state).join("\n");
  expect(text).toContain('"place":"The Wet Cave"');
  expect(text).toContain(`- Aster's ${key!.id} Bronze key: Opens the crypt`);
  // The end anchor proves that the pebble is the only open item and that this line closes the
  // brief.
  expect(text).toMatch(
    new RegExp(`\\[\\{"hero","itemId","purpose"\\}\\]: Aster's ${pebble!.id} Pebble$`),
  );
});

test("friends receive of the plan only each place and whether it is done", () => {
  // Each secret text carries the word SECRET, so one search through the whole copy finds a leak
  // wherever it might be.
  const state = play();
  const site = { place: "Old Mine", areas: 9, boss: "SECRET boss", done: true };
  const threads = { title: "SECRET thread", clues: ["SECRET clue"] };
  const items = { itemId: "EQ-001", purpose: "SECRET purpose" };
  planned(state, { site, threads, items });
  // Holds the plan in a waiting change and in a block cut off in the middle, and its number of
  // areas in a warning. The gold and the other warning must get through.
  const reply: GameMasterTurn = {
    id: "T1",
    role: "gm",
    text: "Rain.",
    at: 0,
    day: 1,
    time: "8:00 a.m.",
    pending: { plan: { site }, gold: [{ change: 5 }] },
    warnings: ["Old Mine keeps its planned 9 areas", "Mind the rain"],
    badBlock: `{"plan": {"site": {"boss": "SECRET`,
  };
  state.saga.turns = [reply];
  const shown = plan.forGuests(state);
  expect(JSON.stringify(shown)).not.toContain("SECRET");
  const known = { text: "Rain.", warnings: ["Mind the rain"], pending: { gold: [{ change: 5 }] } };
  expect(shown.saga.turns[0]).toMatchObject(known);
  expect(
    plan.status(core.validateSave(core.clone(shown)) && shown, contact("LOC-1", "Old Mine")),
  ).toBe("Fully explored");
  // The host's own plan must be untouched, since the copy is made of new objects.
  expect(state.gmPlan!.sites[0]!.boss).toBe("SECRET boss");
});

test("a spoilt plan becomes one that can be read", () => {
  const state = play();
  Object.assign(state, { gmPlan: { sites: { place: "Mine" }, threads: [7, null], purposes: [] } });
  // Has to run before the repair: reading alone treats the misshapen plan as empty, while the
  // repair then rescues the single site.
  expect(plan.summary(state)).toContain("0 site plan(s)");
  expect(plan.ensure(state)).toMatchObject({
    sites: [{ place: "Mine" }],
    threads: [],
    purposes: {},
  });
});
