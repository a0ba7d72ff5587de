/*
 * Holds the text built from pieces against `JSON.stringify`, first for awkward single values, then
 * through a random series of changes. The module keeps the pieces of the text it made last, so
 * each call here also tests whether the pieces of the call before are reused rightly.
 */
import { expect, test } from "vitest";
import { seededRandom } from "../../../tests/fixtures/random";
import { changedText, piecesOf, textInPieces } from "./pieces";

/**
 * 24,000 characters, above the 16,000 at which a record is taken apart.
 */
const long = "the lantern by the gate ".repeat(1000);
const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id, text: "a row" }));

test.each<[string, object]>([
  ["little", { day: 1 }],
  ["nothing", {}],
  ["a party", { party: { heroes: [{ id: 1 }, { bundle: { ledger: rows(2000) } }] }, long }],
  ["what is missing", { a: undefined, b: null, long, c: () => 1, list: [undefined, long, null] }],
  ["what writes itself", { at: new Date(0), list: [new Date(0), long], own: { toJSON: () => 1 } }],
  ["keys that need care", { 'a "quoted" key\n': long, 2: "two", 1: "one", "": "" }],
  ["long rows", { list: [long, [long, "Æ 弓"], { long, list: [] }] }],
  ["half a letter", { word: "\ud83d", long, number: Number.NaN, zero: -0 }],
])("%s reads as JSON writes it", (_name, value) => {
  // The second round meets the pieces of the same value, where unchanged ones are reused.
  for (const text of [textInPieces(value), textInPieces(value)]) {
    expect(text).toBe(JSON.stringify(value));
    expect(piecesOf(text).join("")).toBe(text);
  }
});

test("a record that holds itself has no text", () => {
  const state: Record<string, unknown> = { long, list: rows(2000) };
  // The circle is followed piece by piece down to the depth limit, where `JSON.stringify` gets the
  // rest and throws.
  state.again = { state };
  expect(() => textInPieces(state)).toThrow("circular");
});

test("whatever changes anywhere is in the next text", () => {
  // A failure names its seed; setting `SEED` to it replays the same changes.
  const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
  const random = seededRandom(seed);
  const state = {
    meta: { savedAt: "", day: 1 },
    heroes: [1, 2].map((id) => ({ id, ledger: rows(700), when: new Date(0) })),
    turns: rows(900),
  };
  type Row = Record<string, unknown>;
  const changes: ((list: Row[], place: number) => void)[] = [
    (list, place) => void Object.assign(list[place]!, { text: `changed ${random()}` }),
    (list, place) => void Object.assign(list[place]!, { more: [1, { deep: random() }] }),
    (list, place) => void list.splice(place, 1),
    (list) => void list.push({ id: random() }),
    (list) => void list.splice(0, 100),
    (list, place) => void list.splice(place, 0, { text: long, id: 1 }),
    // The same values, written in another order.
    (list, place) =>
      void list.splice(place, 1, Object.fromEntries(Object.entries(list[place]!).reverse())),
    () => void state.heroes[0]!.when.setFullYear(2000 + random.below(90)),
    () => void state.heroes.reverse(),
  ];
  for (let count = 0; count < 60; count++) {
    const list = random.pick<Row[]>([state.turns, ...state.heroes.map(({ ledger }) => ledger)]);
    random.pick(changes)(list, random.below(list.length));
    const text = textInPieces(state);
    expect(text === JSON.stringify(state), `seed ${seed}, change ${count}`).toBe(true);
    state.meta.savedAt = `${count}`;
    // `text` was made last and only `meta` has changed since, so just that part is made anew.
    const stamped = changedText(text, state, "meta");
    expect(stamped === JSON.stringify(state), `seed ${seed}, stamp ${count}`).toBe(true);
    // A change removes at most 100 rows, so refilling below 300 leaves a row to pick in every
    // round.
    if (list.length < 300) list.push(...rows(700));
  }
});
