/*
 * Has the browser play the game's sounds without speakers, through `window.sounds`, and checks the
 * numbers that come back. `all` gathers one kind as pairs of name and result; the tests keep the
 * pairs that break a limit and expect none, so a failure shows which sounds broke it and by how
 * much.
 */
import { expect, type Page, test } from "@playwright/test";
import type { Heard } from "./sounds";

/** Nobody hears less; nothing may be more, or it crackles. */
const AUDIBLE = 0.003;
const MOST = 1;

test.beforeEach(({ page }) => page.goto("/"));

/** Every one of a kind by its name. */
const all = (page: Page, kind: "effects" | "layers" | "moods"): Promise<[string, Heard][]> =>
  page.evaluate(async (which) => {
    const { sounds } = window;
    // Functions, so that only the kind asked for is rendered.
    const plays = {
      effects: () => sounds.effects.map((name) => [name, sounds.effect(name)] as const),
      layers: () => sounds.layers.map((name) => [name, sounds.layer(name)] as const),
      moods: () => sounds.moods.map((name) => [name, sounds.bar(name, 1)] as const),
    };
    const played = plays[which]();
    return Promise.all(
      played.map(async ([name, one]): Promise<[string, Heard]> => [name, await one]),
    );
  }, kind);

test("every effect is heard, doesn't crackle, and ends", async ({ page }) => {
  // Triples the time limit, since every effect is rendered in this one test.
  test.slow();
  const effects = await all(page, "effects");
  // Guards the check below, which an empty list would pass. The number has to change whenever an
  // effect is added or dropped.
  expect(effects).toHaveLength(66);
  const faults = effects.filter(
    ([, { peak, end }]) => !(peak > AUDIBLE && peak < MOST && end < AUDIBLE),
  );
  expect(faults).toEqual([]);
});

for (const kind of ["layers", "moods"] as const) {
  test(`all ${kind} are heard and don't crackle`, async ({ page }) => {
    const faults = (await all(page, kind)).filter(
      ([, { peak }]) => !(peak > AUDIBLE && peak < MOST),
    );
    expect(faults).toEqual([]);
  });
}

test("the war horn stands at 110 Hz", async ({ page }) => {
  const { pitches } = await page.evaluate(() =>
    window.sounds.effect("horn", 1, [98, 104, 110, 116, 123]),
  );
  // Index 2 is 110 Hz; the others lie about one and two semitones to either side.
  expect(Math.max(...pitches)).toBe(pitches[2]);
});

test("at volume 0 not even an echo is left", async ({ page }) => {
  const peaks = await page.evaluate(async () => {
    const { effect, bar } = window.sounds;
    const played = await Promise.all([effect("heal", 0), bar("night", 0), bar("calm", 0)]);
    return played.map(({ peak }) => peak);
  });
  expect(peaks).toEqual([0, 0, 0]);
});
