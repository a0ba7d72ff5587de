// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { seededRandom } from "../../../tests/fixtures/random";
import { library } from "../../campaign/library/library";
import { load } from "../../campaign/library/loading";
import { get } from "../../campaign/live/open";
import { draw } from "../../kit/draw";
import "../../kit/ui";
import { BACKGROUNDS } from "../../rules/creation/backgrounds";
import { blankState } from "../../rules/creation/blank-state";
import { CLASSES } from "../../rules/creation/classes";
import { MIXED } from "../../rules/creation/mixed-heritage";
import { OTHER } from "../../rules/creation/own-rulebook";
import { QUICK_HEROES } from "../../rules/creation/quick-heroes";
import { SPECIES } from "../../rules/creation/species";
import { trainedSkills } from "../../rules/creation/trained-skills";
import "../../rules/gear";
import "../../rules/names";
import "../../rules/party";
import { TW } from "../../tw";
import "../starting-gear";
import { type Answers, newAnswers } from "./answers";
import { book } from "./book";
import { toggle } from "./chips";
import { follow, write } from "./controls";
import { takeReadyMade } from "./creating";
import { scoresOf, settled, startingPoints } from "./hero";
import { assign, buy, enter, pointsSpent } from "./scores";
import { STEPS } from "./steps";
import { wizard } from "./wizard";

/**
 * Answers as the controls do: the value is written first, then follow adjusts what depends on it.
 * Tests that assign a field directly skip that second step.
 */
const answer = (answers: Answers, record: string, key: string, value: string | boolean): void => {
  write(answers, value, { record, key });
  follow(answers, { record, key });
};

test("the figures shown are the ones that the hero starts with", () => {
  // A fixed seed gives the same draws on each run, so a failing combination can be repeated.
  const random = seededRandom(3);
  // Mismatches are gathered rather than asserted in the loop, so one run shows each failing pair
  // of species and class with both sets of figures.
  const faults: unknown[] = [];
  for (const species of [...Object.keys(SPECIES), MIXED, OTHER]) {
    for (const cls of [...Object.keys(CLASSES), OTHER]) {
      const answers = newAnswers();
      const { hero } = answers;
      answer(answers, "hero", "species", species);
      answer(answers, "hero", "cls", cls);
      answer(answers, "hero", "drawbacks", random() < 0.5);
      answer(answers, "hero", "applySpecies", random() < 0.8);
      answer(answers, "hero", "background", random.pick(Object.keys(BACKGROUNDS)));
      toggle(hero, "flex", "CON");
      // The real side goes through settled and blankState, as a new campaign would; the shown side
      // below is worked out from the unsettled hero.
      const { character } = blankState({ hero: settled(hero) });
      const { hp, initiative } = startingPoints(hero);
      const shown = Object.entries(scoresOf(hero)).map(([name, { final }]) => [name, final]);
      // The key order matters, since the two objects are compared as JSON text: hp, initiative,
      // then the abilities. The same numbers in another order would count as a mismatch.
      const seen = { hp, initiative, ...Object.fromEntries(shown) };
      const { hp: points, initiative: first, abilities } = character;
      const real = { hp: points.max, initiative: first, ...abilities };
      if (JSON.stringify(seen) !== JSON.stringify(real)) faults.push([species, cls, seen, real]);
    }
  }
  expect(faults).toEqual([]);
});

test("every ready-made hero may go on through all pages, with a skill for each pick", () => {
  QUICK_HEROES.forEach(({ hero }, index) => {
    const answers = newAnswers();
    answers.hero.name = "Ash";
    takeReadyMade(answers, index);
    // Taken from a finished character, so the skills counted are those the hero really ends up
    // with, not just those picked.
    const { skillProfs } = blankState({ hero: answers.hero }).character;
    expect(skillProfs).toEqual(expect.arrayContaining([...hero.skills]));
    const { skills, extraSkills } = answers.hero;
    const free = trainedSkills(hero.background, hero.species);
    // The exact length catches wasted picks: if a class pick were also a free skill of the
    // background or species, and the two were merged, the list would come out shorter than the
    // sum.
    expect(skillProfs).toHaveLength(skills.length + extraSkills.length + free.length);
    // A step without a check, or with nothing lacking, becomes an empty string. A step that blocks
    // leaves its lack in the list, so the failure shows which page it was.
    expect(STEPS.map((step) => step.check?.(answers) || "")).toEqual(STEPS.map(() => ""));
  });
});

test("a number of the pool goes from one ability to the other", () => {
  const answers = newAnswers();
  const { hero } = answers;
  // STR holds the 15 at first, so WIS takes it and STR gets the 10 that WIS had. The pool keeps
  // the same numbers, each used as often as before.
  assign(answers, "WIS", 15);
  expect(hero.scores).toMatchObject({ WIS: 15, STR: 10 });
  // The swap notes both abilities with the values they hold after the trade.
  expect(answers.swap).toEqual({ a: "WIS", b: "STR", va: 15, vb: 10 });
  // Choosing a class deals the numbers anew, with 15 on a Wizard's INT, and the note of the old
  // trade must go with it.
  answer(answers, "hero", "cls", "Wizard");
  expect(hero.scores.INT).toBe(15);
  expect(answers.swap).toBeUndefined();
});

test("points are bought one by one, and never more than there are", () => {
  const answers = newAnswers();
  const { hero } = answers;
  answer(answers, "hero", "method", "point");
  expect(pointsSpent(hero)).toBe(0);
  for (const ability of ["STR", "DEX", "CON"] as const) {
    // Nine tries are more than can succeed: a score starts at 8 and stops at 15, so seven raise it
    // and the last two are refused. Three scores at 15 cost 9 points each, 27 together.
    for (let step = 0; step < 9; step++) buy(hero, ability, 1);
  }
  expect([hero.scores.STR, pointsSpent(hero)]).toEqual([15, 27]);
  // INT is still at 8, far below the cap, so only the empty purse can refuse this.
  expect(buy(hero, "INT", 1)).toBe(false);
  expect(hero.scores.INT).toBe(8);
});

// Typed scores are held between 3 and 20. An emptied or unreadable field counts as 10, not as the
// lower limit.
test.each([
  [25, 20],
  [1, 3],
  [null, 10],
  [Number.NaN, 10],
])("a typed score of %s counts as %s", (typed, score) => {
  const { hero } = newAnswers();
  enter(hero, "STR", typed);
  expect(hero.scores.STR).toBe(score);
});

test("a pick too many drops the oldest, and what depends on it", () => {
  const answers = newAnswers();
  const { hero } = answers;
  answer(answers, "hero", "cls", "Rogue");
  // Four picks fill a Rogue's class skills, so the fifth below pushes out Acrobatics, the oldest.
  // The expertise was in that skill and can't outlast it.
  for (const skill of ["Acrobatics", "Insight", "Stealth", "Deception"]) {
    toggle(hero, "skills", skill);
  }
  toggle(hero, "expertise", "Acrobatics");
  toggle(hero, "skills", "Perception");
  expect(hero.skills).toEqual(["Insight", "Stealth", "Deception", "Perception"]);
  expect(hero.expertise).toEqual([]);
  // A Criminal knows two of them already: others may take their place.
  answer(answers, "hero", "background", "Criminal");
  expect(hero.skills).toEqual(["Insight", "Perception"]);
});

test("the two parents of a mixed heritage always differ", () => {
  const answers = newAnswers();
  // Picked before the parent changes: the gift belongs to the old second parent, so it must be
  // gone once Human takes that place.
  toggle(answers.hero, "giftsB", "Darkvision 60 ft");
  answer(answers, "mixed", "a", "Elf");
  expect(answers.hero.mixed).toMatchObject({ a: "Elf", b: "Human", giftsB: [] });
});

test("another preset brings its modules; the track's name stays", () => {
  const answers = newAnswers();
  answer(answers, "campaign", "preset", "forge");
  expect(answers.trackName).toBe("Smithing");
  // Cut down by hand so that the next preset visibly puts its own modules back, instead of
  // "character" being left over from the forge.
  answers.modules = ["gold"];
  answer(answers, "campaign", "preset", "standard");
  expect(answers.modules).toContain("character");
  expect(answers.trackName).toBe("Smithing");
});

/**
 * Fails at once when the book is closed or has no such button, rather than letting a test go on
 * without its press.
 */
const press = (name: string): void =>
  document.querySelector<HTMLElement>(`.book [data-act=${name}]`)!.click();

// The disk goes in before load runs, so each test starts from the fixture and not from what the
// last one left. TW.go is replaced to record where the app would have gone.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  load();
  TW.go = vi.fn();
});

test("the quick start of a player with campaigns waits for a last press", () => {
  // The campaign that makes this a returning player. The count must stay at 1 after "playNow" and
  // reach 2 only with "next".
  TW.core!.addCampaign(blankState({ name: "The mill", hero: { name: "Ash" } }));
  wizard();
  press("playNow");
  expect(library().campaigns).toHaveLength(1);
  expect(document.querySelector(".title-page h3")?.textContent).toBe("My first adventure");
  press("next");
  expect(document.querySelector(".book")).toBeNull();
  expect(library().campaigns).toHaveLength(2);
  expect(get().campaign.name).toBe("My first adventure");
  expect(TW.go).toHaveBeenLastCalledWith("home");
});

// Each row gives the start of a lack's text and the change that brings it about. The row for class
// skills changes nothing, since new answers have none picked yet.
test.each<[text: string, change: (answers: Answers) => void]>([
  ["Give your hero a name first", ({ hero }) => (hero.name = "")],
  ["Half-elf: pick two", (answers) => answer(answers, "hero", "species", "Half-Elf")],
  ["Give the species a name", (answers) => answer(answers, "hero", "species", OTHER)],
  ["Pick two different", ({ hero }) => (Object.assign(hero, { species: MIXED }).mixed.b = "Human")],
  ["Pick 2 class skills", () => {}],
  ["Give the class a name", (answers) => answer(answers, "hero", "cls", OTHER)],
  ["Too many points", ({ hero }) => (Object.assign(hero, { method: "point" }).scores.CON = 15)],
  ["Starting gold", (answers) => (answers.startGold = -1)],
])("what says “%s” names the control that it waits for", (text, change) => {
  const answers = newAnswers();
  // Named before the change, so that the missing name turns up only in the row that empties it
  // again.
  answers.hero.name = "Mira";
  change(answers);
  const lacks = STEPS.map((step) => step.check?.(answers) || undefined);
  // Opens the book at the page that complains, as its control is drawn only there. If no page says
  // the text, the index is -1 and the test fails for want of a lack.
  answers.step = lacks.findIndex((lack) => lack?.text.startsWith(text));
  const root = document.createElement("div");
  draw(root, book(answers));
  expect(root.querySelector(lacks[answers.step]!.at)).not.toBeNull();
});
