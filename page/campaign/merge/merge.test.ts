/*
 * Edits two copies of one stored campaign and checks what the merge makes of the three texts. The
 * fixed cases name the outcome and the words that must be reported as lost. The random test writes
 * unique words on both sides and requires each to survive or to be reported, then goes on from the
 * merged text. Each edit works on a freshly parsed copy, so neither side can touch the other or
 * the shared base.
 */
import { expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { seededRandom } from "../../../tests/fixtures/random";
import { actions } from "../../rules/actions";
import { validate } from "../../rules/continuity/validate";
import { core } from "../../rules/core";
import { newHoldings } from "../../rules/creation/holdings";
import { dayTick } from "../../rules/economy/days/tick";
import { startConstruction } from "../../rules/economy/holdings/construction";
import { post } from "../../rules/economy/ventures/books";
import { upsertStaff } from "../../rules/economy/ventures/crew";
import { onHand, treasury } from "../../rules/economy/ventures/logs";
import * as shops from "../../rules/economy/ventures/records";
import { stockChange } from "../../rules/economy/ventures/stock";
import { add } from "../../rules/party/add";
import { derive } from "../figures/derive";
import { validateSave } from "../migrate";
import type { CampaignState } from "../record";
import { merged } from ".";

type Edit = (state: CampaignState) => unknown;

/**
 * Makes the common ancestor with the program's own actions, so its ids and books have the form
 * that the merge meets in play. The rule, the shop, the carried gold and the feature are there for
 * later edits to change on both sides.
 */
function begun(): string {
  insertDisk();
  core.load();
  const state = core.blankState({ name: "Iron Road", preset: "standard", hero: { name: "Mara" } });
  core.addCampaign(state);
  core.commit("Begin", (live) => {
    live.saga.turns.push({ id: "T1", role: "gm", text: "It rains." } as never);
    live.rules.push({ k: "Fumbles", v: "A 1 is a fumble." });
    shops.add(live, shops.blank(live, { name: "Lamps & Co." }));
    actions.gold(live, { change: 20, desc: "Savings", purse: "carried" });
    live.features = [{ name: "Second Wind", usesLeft: 1, usesMax: 1 } as never];
  });
  return core.campaignJSON(core.get().campaign.id)!;
}

const base = begun();

/**
 * Goes from text to text, as the merge does: the caller's text stays as it was, and whatever an
 * edit returns is ignored.
 */
function edited(edit: Edit, text = base): string {
  const state = JSON.parse(text) as CampaignState;
  edit(state);
  return JSON.stringify(state);
}

/** What both sides made of it; the first one played on. */
function both(first: Edit, second: Edit) {
  const { text, lost } = merged(base, edited(first), edited(second));
  const state = JSON.parse(text) as CampaignState;
  // Whatever is loaded, the next step must accept.
  expect([validateSave(state), validate(state, state)]).toEqual([[], true]);
  return { state, lost };
}

const play: Edit = ({ saga }) =>
  saga.turns.push({ id: "T2", role: "player", text: "I go north." } as never);
/**
 * Both sides count on from the same base, so their new items get the same id. The merge has to
 * renumber the second side's one, or the two would be taken for one item.
 */
const addItem =
  (name: string): Edit =>
  (state) =>
    actions.newItem(state, { name, qty: 2, prefix: "EQ" });

/** In a settlement that both knew, each builds something under the next number. */
const build =
  (kind: string): Edit =>
  (state) => {
    // Each side starts from new holdings, so both first buildings are BLD-001 and the second
    // side's becomes BLD-002. One day is all the work takes, so a single tick moves it among the
    // finished buildings.
    state.holdings = newHoldings("town");
    startConstruction(state, { kind, cost: 0, days: 1 });
    dayTick(state);
  };

/** In a shop that both knew, each hires somebody, sells something and stocks the shelf. */
const keepShop =
  (name: string, change: number): Edit =>
  (state) => {
    const shop = state.ventures![0]!;
    upsertStaff(state, shop, { name });
    // The one number serves as takings and as quantity: 5 and 9 must give a treasury of 14 beside
    // shelves of 5 and 9.
    post(state, shop, { desc: "Sale", change });
    stockChange(state, shop, { name: `${name}'s lamps`, qty: change });
  };

type Found = (state: CampaignState) => unknown;
/**
 * In order: the name, the first side's edit, the second side's edit, what to read from the result,
 * its expected value, and the words for what was lost. Swapping the edits changes the meaning,
 * since the first side's value stands in a conflict.
 */
const CASES: [string, Edit, Edit, Found, unknown, string[]?][] = [
  [
    "a guide and hit points beside a move",
    play,
    ({ campaign, character }) => {
      campaign.guide = "Be kind.";
      character.hp.cur = 3;
    },
    ({ campaign, character, saga }) => [campaign.guide, character.hp.cur, saga.turns.length],
    ["Be kind.", 3, 2],
  ],
  [
    "a mill, and a farm built elsewhere meanwhile",
    build("Mill"),
    build("Farm"),
    ({ holdings }) => holdings!.buildings.map(({ id, name }) => `${id} ${name}`).sort(),
    ["BLD-001 Mill", "BLD-002 Farm"],
  ],
  [
    "two farms",
    build("Farm"),
    build("Farm"),
    ({ holdings }) => holdings!.buildings.map(({ id, name }) => `${id} ${name}`).sort(),
    ["BLD-001 Farm", "BLD-002 Farm"],
  ],
  [
    "what both did in one shop",
    keepShop("Ana", 5),
    keepShop("Tor", 9),
    ({ ventures: [shop] = [] }) => [
      shop!.staff.map(({ name }) => name),
      treasury(shop!),
      shop!.stock.map(({ id, name }) => `${onHand(shop!)[id]} ${name}`),
    ],
    [["Ana", "Tor"], 14, ["5 Ana's lamps", "9 Tor's lamps"]],
  ],
  [
    "a house rule taken out, another one written",
    ({ rules }) => rules.push({ k: "Rests", v: "Short ones take an hour." }),
    (state) => {
      // The first side left this rule as it was, so the removal holds, while the rule it added
      // must stay.
      state.rules = state.rules.filter(({ k }) => k !== "Fumbles");
    },
    ({ rules }) => rules.slice(-1),
    [{ k: "Rests", v: "Short ones take an hour." }],
  ],
  [
    "a text that both wrote anew: both stay",
    ({ rules }) => Object.assign(rules.at(-1)!, { v: "One." }),
    ({ rules }) => Object.assign(rules.at(-1)!, { v: "Two." }),
    ({ rules }) =>
      rules
        .slice(-2)
        .map(({ v }) => v)
        .sort(),
    ["One.", "Two."],
  ],
  [
    "hit points that both changed: the first side's stand, and it is told",
    ({ character }) => {
      character.hp.cur = 5;
    },
    ({ character }) => {
      // Both differ from the base, so 5 stands. The clash is in `cur`, but a pool's fields are
      // reported under the name of their holder: `hp` becomes "hit points", with the hero's name
      // behind it.
      character.hp.cur = 7;
    },
    ({ character }) => character.hp.cur,
    5,
    ["hit points (Mara)"],
  ],
  [
    "a new level here, and a blow there",
    ({ character }) => {
      character.hp.cur = 2;
    },
    ({ character }) => {
      character.level = 2;
      // The fields of a pool are joined one by one: `max` changed only here and becomes 40, while
      // `cur` changed on both sides and stays at the first side's 2. Only the latter is reported.
      character.hp = { cur: 40, max: 40 };
    },
    ({ character }) => [character.level, character.hp],
    [2, { cur: 2, max: 40 }],
    ["hit points (Mara)"],
  ],
  [
    "gold that both spent",
    (state) => actions.gold(state, { change: -5, desc: "Rope", purse: "carried" }),
    (state) => actions.gold(state, { change: -3, desc: "Bread", purse: "carried" }),
    (state) => [derive(state).gold, derive(state).purse.carried, state.ledger.length],
    [27, 27, 3],
  ],
  [
    "two new things that got the same number",
    addItem("Lantern"),
    addItem("Whetstone"),
    (state) =>
      derive(state)
        .items.slice(-2)
        .map(({ name, onHand }) => [name, onHand])
        .sort(),
    [
      ["Lantern", 2],
      ["Whetstone", 2],
    ],
  ],
  [
    "a companion who joined, and a note on the hero",
    (state) => {
      play(state);
      // From here only the first side has a second hero. The goal written on the other side must
      // still reach Mara, and the party must count two.
      add(state, { hero: { name: "Ilse" } });
    },
    ({ character }) => {
      character.goal = "Find the heron.";
    },
    (state) => [state.character.name, state.character.goal, state.party?.heroes.length],
    ["Mara", "Find the heron.", 2],
  ],
];

// A case without a sixth element expects an empty list, so a merge that reports a loss needlessly
// fails too.
test.each(CASES)("%s", (_name, first, second, found, expected, lost = []) => {
  const result = both(first, second);
  expect(found(result.state)).toEqual(expected);
  expect(result.lost).toEqual(lost);
});

/** Places where a player writes. In a list each word finds room; a field holds one. */
const PLACES: readonly [what: string, write: (state: CampaignState, word: string) => void][] = [
  ["", ({ journal }, v) => journal.push({ k: "Evening", v, day: 1, time: "20:00" })],
  ["", ({ rules }, k) => rules.push({ k, v: "" })],
  ["", ({ rules }, v) => Object.assign(rules.find(({ k }) => k === "Fumbles")!, { v })],
  ["", (state, desc) => actions.gold(state, { change: -1, desc, purse: "carried" })],
  ["", (state, name) => actions.newItem(state, { name, qty: 1 })],
  ["", (state, name) => void actions.quest(state, { title: name, client: name } as never)],
  ["campaign guide", ({ campaign }, word) => Object.assign(campaign, { guide: word })],
  ["goal (Mara)", ({ character }, word) => Object.assign(character, { goal: word })],
  ["notes (Second Wind)", ({ features }, notes) => Object.assign(features[0]!, { notes })],
  ["situation", ({ meta }, word) => Object.assign(meta, { situation: word })],
];

test("whatever two devices write, in whatever order: nobody's words vanish untold", () => {
  // The seed stands in each failure message about a word; given as SEED, it repeats the same
  // picks. Zero or something that is no number falls back to a random seed.
  const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
  const random = seededRandom(seed);
  let words = 0;
  for (let run = 0; run < 60; run++) {
    let before = base;
    // What one merge made is what the next one goes on from.
    for (let round = 0; round < 3; round++) {
      // Maps each word that should be findable to its field's label, or to an empty text for a
      // list. Both sides of a round fill the same map.
      const written = new Map<string, string>();
      const side = (): string =>
        edited((state) => {
          // Made anew for each side: only a side's own later word may replace its earlier one. A
          // word that the other side overrules stays expected.
          const last = new Map<unknown, string>();
          for (let count = random.below(6); count > 0; count--) {
            const place = random.pick(PLACES);
            // The counter runs on through all runs, so no word comes twice. The full stop keeps
            // "word-1." from being found inside "word-12.".
            const word = `word-${++words}.`;
            place[1](state, word);
            // A field holds the last of them.
            const isField = place[0] || place === PLACES[2];
            // A word that its own side wrote over was gone before the merge, so it is no longer
            // looked for. The text of the Fumbles rule counts as a field here although its label
            // is empty: one side holds one text, but the merge keeps both sides' versions.
            const replaced = isField && last.get(place);
            if (replaced) written.delete(replaced);
            last.set(place, word);
            written.set(word, place[0]);
          }
        }, before);
      const [first, second] = [side(), side()];
      const { text, lost } = merged(before, first, second);
      for (const [word, what] of written) {
        // Only a word of the second side may be missing, and only when its field is named among
        // the losses. An empty label is never among them, so words in lists must be in the text
        // itself.
        const isKept = text.includes(word) || (second.includes(word) && lost.includes(what));
        expect(isKept, `seed ${seed}: ${word} in ${what || "a list"}`).toBe(true);
      }
      // A page that closed before it noted the merge does it again.
      expect(JSON.parse(merged(before, text, second).text)).toEqual(JSON.parse(text));
      expect(validateSave(JSON.parse(text))).toEqual([]);
      // Both sides of the next round start from this text, so rows that were renumbered or kept
      // twice become part of what both knew.
      before = text;
    }
  }
});
