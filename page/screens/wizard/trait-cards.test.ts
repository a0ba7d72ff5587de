/*
 * Checks the text of the trait cards with drawbacks off and on, for one table alone, and for names
 * that neither table holds.
 */
import { expect, test } from "vitest";
import { traitsPanel } from "./trait-cards";

test("trait cards tell which weaknesses count", () => {
  const off = traitsPanel("Dwarf", "Fighter", false).text;
  expect(off).toContain("only with drawbacks");
  expect(off).not.toMatch(/Ability change|drawback on/);
  const on = traitsPanel("Dwarf", "Fighter", true, "species").text;
  expect(on).toContain("Ability change: CHA -1");
  expect(on).toContain("drawback on");
  expect(on).not.toContain("Fighter");
  expect(traitsPanel("Human", "Fighter", true).text).not.toContain("Ability change");
  // The template's own white space remains without cards, hence the trim.
  expect(traitsPanel("__mixed", "__other", true).text.trim()).toBe("");
});
