/*
 * Pins down how wording is judged: which names count as the same, which codes are cut from them,
 * and what a few words say about a place's state or a person's role. The functions are called
 * directly on short texts, without a campaign.
 */
import { describe, expect, test } from "vitest";
import { isRegular } from "./contacts";
import { contact } from "./samples";
import { statusOf } from "./status";
import { key, unCode } from "./wording";

describe("names compare", () => {
  test.each([
    ["The Manor", "manor"],
    ["LOC-003  Manor!", "the manor"],
    ["An old-iron cut", "Old iron cut"],
    ["竜", " 「竜」 "],
    ["LOC-004 Старый мост", "старый  мост"],
    ["The ???", "???"],
    ["Café Noir", "cafe noir"],
  ])("%s as %s", (one, other) => {
    expect(key(one)).toBe(key(other));
    // An empty key would make unrelated names equal. "The ???" has no letters left, so its key
    // falls back to "???".
    expect(key(one)).not.toBe("");
  });

  // "LOC-007" is nothing but a code, so its key falls back to the whole text. "Theodor" keeps its
  // start, because an article needs a space after it.
  test.each([
    ["竜", "虎"],
    ["竜の塔 A", "虎の塔 A"],
    ["Мост 2", "Порт 2"],
    ["Été", "Ö"],
    ["Åby", "Öby"],
    ["Æther", "Øther"],
    ["???", "!!!"],
    ["LOC-007", "LOC-008"],
    ["Theodor", "odor"],
  ])("%s apart from %s", (one, other) => {
    expect(key(one)).not.toBe(key(other));
  });

  test("only an empty name has no form", () => {
    expect([key(""), key(undefined), key("  ")]).toEqual(["", "", ""]);
  });
});

// "SELLER" isn't a known prefix, and five digits are one too many for a code.
test("record codes leave a name, other codes stay", () => {
  expect(unCode("LOC-007 LOC-006 Small town")).toBe("Small town");
  expect(unCode("Ash (npc-12): the smith")).toBe("Ash (): the smith");
  expect(unCode("SELLER-001 and LOC-12345")).toBe("SELLER-001 and LOC-12345");
});

test.each([
  ["cleared of zombies", "cleared"],
  ["clear", "cleared"],
  ["unclear, overrun by rats", "danger"],
  ["unsafe", "danger"],
  ["Barricaded", "safe"],
  ["not yet explored", "unexplored"],
  ["explored the cellar", "visited"],
  ["quiet", ""],
  ["", ""],
])("the words %j put a place on the map as %j", (words, status) => {
  expect(statusOf(words)).toBe(status);
});

test.each([
  [{ role: "Blacksmith" }, true],
  [{ role: "Armourer's boy" }, true],
  [{ name: "The Guildmaster" }, true],
  [{ role: "Shopkeeper" }, false],
  [{ role: "Shopkeeper", seen: 3 }, true],
  [{ services: " " }, false],
  [{ services: "Sells rope" }, true],
  [{ role: "Blacksmith", regular: false }, false],
])("%j is somebody to come back to: %s", (more, expected) => {
  expect(isRegular(contact("NPC-001", "Ash", more))).toBe(expected);
});
