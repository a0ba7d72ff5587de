// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { plain } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { memory } from "./memory";
import { endOf, resumeCard, startOf } from "./resume";

/**
 * The clock stands still: resumeCard gets NOW as its second argument, so ages come out the same on
 * any day.
 */
const HOUR = 3_600_000;
const NOW = 1_000 * HOUR;

let state: CampaignState;
beforeEach(() => {
  memory.resumeHidden = "";
  state = play("Aster", "Birch");
});

/**
 * Fills the tale with equal replies, the last of them `hours` old, and gives the card's words with
 * runs of white space made one; no card gives "".
 */
const card = (hours: number, turns = 3): string => {
  const moment = {
    role: "gm",
    text: "Rain.",
    at: NOW - hours * HOUR,
    day: 1,
    time: "8:00",
  } as const;
  state.saga.turns = Array.from({ length: turns }, (_, index) => ({ ...moment, id: `T${index}` }));
  const markup = resumeCard(state, NOW);
  return markup ? plain(markup).replace(/\s+/g, " ") : "";
};

// 1.98 hours fall just short of the two that are needed. 23.67 round to 24 and so count as a day;
// 36 are 1.5 days, told as 2.
test.each([
  [168, 2, undefined],
  [1.98, 3, undefined],
  [2, 3, "2 hours ago"],
  [23.67, 3, "1 day ago"],
  [36, 3, "2 days ago"],
])("%d hours after %d turns", (hours, turns, age) => {
  const told = card(hours, turns);
  if (age) expect(told).toContain(`Last played ${age} Rain. Rain. Rain.`);
  else expect(told).toBe("");
});

test("it names the heroes who are here when there are several, and stays away once hidden", () => {
  expect(card(9)).toContain("Aster, Birch");
  state.party!.heroes[1]!.away = true;
  expect(card(9)).not.toContain("Birch");
  memory.resumeHidden = state.campaign.id;
  expect(card(9)).toBe("");
});

test("long texts are cut at a sentence, or at a word", () => {
  // The cut is "One two. Thre": its full stop at 7 lies beyond half of 13. In the next line it
  // lies at 1, so the cut is at a word.
  expect(startOf("One two. Three four five", 13)).toBe("One two.");
  expect(startOf("A. Three four five", 12)).toBe("A. Three…");
  expect(endOf("One. Two three four five", 22)).toBe("Two three four five");
  expect(endOf("One two three four five", 13)).toBe("…four five");
  expect(endOf(" One \n two ", 13)).toBe("One two");
});
