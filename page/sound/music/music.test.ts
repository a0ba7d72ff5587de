import { afterEach, expect, test, vi } from "vitest";
import type { CampaignState } from "../../campaign/record";
import "../../screens/story/scene";
import { layersOf } from "../ambience/places";
import { type Beat, stepsDue } from "./beat";
import { moodFor } from "./mood-for";
import { MOODS, type MoodKey, stepSeconds } from "./moods";
import { stepOf } from "./patterns";

afterEach(() => vi.restoreAllMocks());

const at = (location: string, time = "12:00", active = false): CampaignState =>
  ({ meta: { location, time }, combat: { active } }) as unknown as CampaignState;

test.each([
  ["no campaign", {} as CampaignState, "calm"],
  ["a tavern at night", at("The Gilded Eel tavern", "23:00"), "tavern"],
  ["a library in an inn", at("Library of the old inn"), "calm"],
  ["a forge", at("Brom's forge"), "forge"],
  ["a cave", at("Cave of echoes"), "dark"],
  ["a graveyard", at("Graveyard"), "dark"],
  ["the road at dusk", at("On the road", "18:00"), "calm"],
  ["the road at night", at("On the road", "23:00"), "night"],
  ["a fight in a tavern", at("Tavern", "12:00", true), "battle"],
])("%s plays its mood", (_name, state, mood) => {
  expect(moodFor(state)).toBe(mood);
});

test("steps stand on the beat, however late the page asks for them; what a stall took is left out", () => {
  const length = stepSeconds(MOODS.battle);
  const beat: Beat = { due: 0.1, count: 0, length };
  const asked = [0, 0.09, 0.27, 0.9, 4, 4.09];
  const steps = asked.map((now) => ({ now, due: stepsDue(beat, now) }));
  for (const { now, due } of steps) {
    for (const { at: time, count } of due) {
      expect(time).toBeCloseTo(0.1 + count * length, 9);
      expect(time).toBeGreaterThanOrEqual(now);
    }
  }
  const counts = steps.flatMap(({ due }) => due.map(({ count }) => count));
  const rows = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => from + i);
  expect(counts).toEqual([...rows(0, 17), ...rows(37, 47)]);
});

const pitches = (mood: MoodKey, count: number): number[] =>
  stepOf(mood, count).flatMap(({ hz }) => (typeof hz === "number" ? [Math.round(hz)] : []));

test("a mood walks through its chords, a bar each", () => {
  vi.spyOn(Math, "random").mockReturnValue(0.99); // nothing that is left to chance
  const roots = [...MOODS.tavern.prog, 0].map((_, bar) => pitches("tavern", 16 * bar)[0]);
  expect(roots).toEqual([110, 147, 165, 110, 185, 147, 165, 165, 110]);
});

test("the deep drums on the bars of even degrees alone", () => {
  const drums = MOODS.dark.prog.map((_, bar) =>
    stepOf("dark", 16 * bar).some(({ hz }) => Array.isArray(hz)),
  );
  expect(drums).toEqual([true, true, false, true, true, true, false, true]);
});

test.each([
  ["tavern|day|false", { fire: 0.6, clinks: undefined }],
  ["tavern|day|true", { fire: 0.6, clinks: undefined, drum: undefined }],
  ["swamp|day|false", { wind: 0.2, crickets: undefined }],
  ["wild|night|false", { wind: 0.45, crickets: undefined }],
  ["wild|day|false", { wind: 0.45, birds: undefined }],
  ["constructor|day|false", { wind: 0.4 }],
])("the place %s sounds of %o", (key, layers) => {
  expect(Object.fromEntries(layersOf(key))).toEqual(layers);
});
