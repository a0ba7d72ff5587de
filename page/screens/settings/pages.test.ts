/*
 * Checks which page a section's title leads to, also with spaces around it, with more words after
 * a dot, or with no match, which means "look".
 */
import { expect, it } from "vitest";
import { pageOf } from "./pages";

it.each([
  ["Account & cloud saves", "account"],
  ["This campaign · Survival", "campaign"],
  ["This campaign", "campaign"],
  ["Play style", "look"],
  ["Display", "look"],
  ["Dice", "dice"],
  ["Voice & sound", "voice"],
  [" Saves & backups ", "saves"],
  ["About", "saves"],
  ["Polls · vote on ideas for the game", "polls"],
  ["Something new", "look"],
])('puts the section "%s" on the page "%s"', (title, page) => {
  expect(pageOf({ title })).toBe(page);
});
