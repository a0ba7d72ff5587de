import { expect, test } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { core } from "../../rules/core";
import { add } from "../../rules/party/add";
import { switchTo } from "../../rules/party/keyboard";
import { systemPrompt } from "../request";

const told = (name: string): string =>
  systemPrompt()
    .split("\n")
    .find((line) => line.startsWith(`- ${name} — `)) ?? "";

test("what the players wrote of every hero is told under their names, whoever is at the keyboard", () => {
  const state = play("Posy");
  state.character.goal = "Find who let Tam hang.";
  state.story.profile = {
    Appearance: "A patched green coat",
    Background: "Her brother Tam\nwas hanged.",
    Flaw: "Steals when nervous",
    Height: "Tall",
  };
  const wren = {
    name: "Wren",
    species: "Elf",
    cls: "Wizard",
    background: "Sage",
    trait: "Counts the stars",
    bio: "Left the tower by night.",
    goal: "Never go back",
  };
  core.commit("Wren comes", (campaign) => add(campaign, { hero: wren }));
  for (const id of ["H-002", "H-001"]) {
    core.commit("Turn", (campaign) => switchTo(campaign, id));
    expect(told("Posy")).toMatch(
      /Flaw: Steals when nervous · Height: Tall · Looks: A patched green coat · Goal: Find who let Tam hang\. · Backstory: Her brother Tam was hanged\.$/,
    );
    expect(told("Wren")).toBe(
      "- Wren — Background: Sage · Personality: Counts the stars · Goal: Never go back · Backstory: Left the tower by night.",
    );
  }
});

test("a long past is cut at a word, and nothing else is lost for it", () => {
  const state = play("Posy");
  state.story.profile = { Background: "salt ".repeat(9000), Bond: "Tam" };
  expect(told("Posy")).toMatch(/Bond: Tam · .*Backstory: (?:salt ){1100,1200}…$/);
});

test("a hero of whom nothing is written has no line", () => {
  const state = play("Posy");
  Object.assign(state.character, { goal: "", background: "", alignment: "", title: "" });
  state.story.profile = {};
  expect(systemPrompt()).not.toContain("WHO THE HEROES ARE");
});
