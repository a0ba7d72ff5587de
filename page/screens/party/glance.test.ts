/*
 * Checks the short summary of a hero that the party's displays share: the state worked out from
 * several flags, the lookup by id, and the picture, which is there only when TW.portrait is.
 */
import { afterEach, expect, test } from "vitest";
import { html } from "../../basics/markup";
import { hero, view } from "../../rules/heroes/model";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import { glance, glances } from "./glance";

// TW outlives a test, so the stub must go or later summaries would carry a picture.
afterEach(() => {
  delete TW.portrait;
});

test("the party at a glance: who plays, who is away, elsewhere or dead", () => {
  const state = partyOf("Ash", "Birch", "Cedar", "Dill");
  // One hero is prepared for each state; Ash stays untouched and is the active one.
  hero(state, "H-002")!.away = true;
  Object.assign(hero(state, "H-003")!, { companion: true, present: false, location: "The mill" });
  // The view gives the hero's own character, so the condition pushed here is seen by glances.
  view(state, "H-004").character.conditions.push("Dead");
  const seen = glances(state).map(({ name, state: now }) => `${name} ${now}`);
  expect(seen).toEqual(["Ash playing", "Birch away", "Cedar elsewhere", "Dill dead"]);
  expect(glance(state, "H-003")).toMatchObject({ place: "The mill", isGuided: true });
  expect(glance(state, "H-009")).toBeUndefined();
});

test("a hero's picture is the one that the looks draw, where there are any", () => {
  const state = partyOf("Ash", "Birch");
  // The key itself must be missing, not merely undefined.
  expect(glance(state, "H-001")).not.toHaveProperty("portrait");
  TW.portrait = {
    badge: ({ name }: { name: string }) => html`<svg>${name}</svg>`,
  } as unknown as typeof TW.portrait;
  expect(String(glance(state, "H-002")?.portrait)).toContain("<svg>Birch</svg>");
});
