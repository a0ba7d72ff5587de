/*
 * Checks when a long rest is stretched to seven in the morning because the story has got there.
 * The helper starts on day 4 at six in the evening unless told otherwise, so that eight hours of
 * rest end at two in the night of day 5.
 */
import { expect, test } from "vitest";
import { partyOf } from "../../rules/party/samples";
import { restsTill } from "./till-morning";

function wakes(story: string, time = "6:00 p.m.", update: object = {}): unknown {
  const state = partyOf("Ash");
  Object.assign(state.meta, { day: 4, time });
  return restsTill(state, { rest: "long", ...update }, story);
}

// A dream or a loud night doesn't spoil a waking: night words count only from the waking sentence
// on.
test.each([
  "You sleep in a smell like the inside of a good dream, and wake to a queue.",
  "You wake to find the fire out and the mule gone.",
  "The inn is loud that night. You wake to gulls, with the sun on the blankets.",
  "You sleep soundly until morning.",
  "Morning comes grey and wet over the river.",
  "The next morning the road is white with frost.",
  "Dawn finds the camp as you left it.",
  "You rest by the embers till the first light.",
])("it is morning: %s", (story) => {
  expect(wakes(story)).toEqual({ day: 5, time: "7:00 a.m." });
});

// These either name no morning, mean another one, leave the sleeper asleep, speak of night after
// the waking, or have the morning only in speech or under a condition.
test.each([
  "You sleep.",
  "You rest, and your wounds close.",
  "You wake in the middle of the night.",
  "You wake. It is still dark, and something scrapes at the door.",
  "You wake rested. The moon stands over the mill.",
  "You wake at two in the morning with the taste of smoke.",
  "It is three hours till dawn when you open your eyes.",
  "Dawn is hours away.",
  "You rest well, ready to leave before dawn.",
  "You have everything laid out for the morning.",
  "You think of what the reeve said this morning.",
  "If you leave at dawn, the ferry will take you.",
  'Bo yawns. "Sleep until morning, all of you."',
  "The guard will wake you.",
  "You wake the guard and lie down yourself.",
  "If you wake, the candle will tell you the hour.",
  "Nothing is left to wake here.",
  "The morning star glitters on its chain.",
])("nothing is said of a morning: %s", (story) => {
  expect(wakes(story)).toBeUndefined();
});

test("only a long rest that ends at another time is mended", () => {
  const story = "You wake. Morning comes.";
  // Eight hours from two in the afternoon end at ten on day 4, so the morning is that of the next
  // day.
  expect(wakes(story, "2:00 p.m.")).toEqual({ day: 5, time: "7:00 a.m." });
  expect(wakes(story, "8:30 p.m.")).toEqual({ day: 5, time: "7:00 a.m." });
  // From eleven the rest ends at seven by itself, and nothing needs mending.
  expect(wakes(story, "11:00 p.m.")).toBeUndefined();
  expect(wakes(story, "6:00 p.m.", { rest: "short" })).toBeUndefined();
  expect(wakes(story, "6:00 p.m.", { time: { day: 5, time: "5:30 a.m." } })).toBeUndefined();
});
