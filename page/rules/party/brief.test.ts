/*
 * Pins down the text that brief() gives the Game Master about a party, mostly line by line. Each
 * test builds a campaign with partyOf(), where the first name is the active hero, changes rows and
 * sheets in place, and compares the lines. Ids follow the order of the names, so "H-002" is the
 * second hero.
 */
import { expect, test } from "vitest";
import { newItem } from "../actions/items";
import { hero, view, withHero } from "../heroes/model";
import { ensure } from "../spells/record";
import { brief } from "./brief";
import { partyOf } from "./samples";

test("a hero alone has no party to tell of", () => {
  expect(brief(partyOf("Ash"))).toEqual([]);
});

test("the party is told hero by hero, the parked ones with their sheets", () => {
  const state = partyOf("Ash", "Birch");
  hero(state, "H-001")!.player = "Mira";
  // Birch is parked, so these values must show up in a full sheet, while Ash gets only a roster
  // line. All abilities are 10 and add nothing, so each "+2" expected below is the proficiency
  // bonus of level 1.
  Object.assign(view(state, "H-002").character, {
    ancestry: "Elf",
    classPath: "Bard",
    ac: 12,
    speed: 30,
    initiative: -1,
    tempHp: 3,
    hp: { cur: 0, max: 9 },
    deathSaves: { ok: 1, fail: 2 },
    exhaustion: 1,
    inspiration: true,
    conditions: ["Prone", "Afraid"],
    conditionNotes: { Afraid: "of the wolf" },
    saveProfs: ["DEX"],
    skillProfs: ["Stealth", "Fishing"],
    attacks: [{ name: "Rapier", bonus: 4, damage: "1d8+2", type: "piercing" }],
  });
  const song = { type: "", recovery: "", status: "", notes: "" };
  // A feature with counted uses shows them as "2/3"; one with null shows no count.
  view(state, "H-002").features.push(
    { ...song, name: "Song", effect: "Loud.", usesLeft: 2, usesMax: 3 },
    { ...song, name: "Ears", effect: "Sharp.", usesLeft: null, usesMax: null },
  );
  const lines = brief(state);
  expect(lines.slice(0, -1)).toEqual([
    "",
    "## PARTY — 2 player hero(es) at the same table",
    "- Ash (player: Mira) — the brief above describes this hero",
    "- Birch",
    "",
    "### Birch — Elf Bard, level 1 (XP 0)",
    "HP 0/9 (+3 temp) · AC 12 · Speed 30 · Init -1 · Conditions: Prone, Afraid (of the wolf) · Exhaustion level 1 · Death saves 1 successes / 2 failures · Inspiration: YES",
    "Abilities: STR 10, DEX 10, CON 10, INT 10, WIS 10, CHA 10 · Proficient: DEX save +2; Stealth +2, Fishing +2",
    "Attacks: none (unarmed strike only) · NO LONGER HAS (never use): Rapier (not in inventory)",
    "- Song 2/3: Loud.",
    "- Ears: Sharp.",
    "Gold 15 gp (15 carried) · Inventory: nothing",
    "",
  ]);
  // Only the opening of the rules is checked, so their wording can change.
  expect(lines.at(-1)).toMatch(/^PARTY RULES: /);
});

test("gear, spells, skill tracks and belongings have their lines", () => {
  const state = partyOf("Ash", "Birch");
  // The track is set on the campaign, yet Birch's lines must tell of it.
  state.progression.tracks = [
    { id: "fishing", name: "Fishing", max: 20, base: 100, step: 0, desc: "", milestones: [] },
  ];
  withHero(state, "H-002", (birch) => {
    newItem(birch, { name: "Rope", qty: 2 });
    newItem(birch, { name: "Torch" });
    ensure(birch, "Wizard");
    // At 0 hit points death saves would be told, as in the test above; for the dead they must not
    // be.
    birch.character.conditions = ["Dead"];
    birch.character.hp.cur = 0;
  });
  const lines = brief(state);
  expect(lines.join("\n")).not.toContain("Death saves");
  expect(lines.slice(9, 12)).toEqual([
    expect.stringMatching(/^Spellcasting \(INT\)/),
    "Skill tracks: Fishing level 1 (XP 0)",
    "Gold 15 gp (15 carried) · Inventory: EQ-001 Rope ×2 (Forge)",
  ]);
});

test("companions and players who are away are told apart", () => {
  const state = partyOf("Ash", "Birch", "Wolf", "Bear");
  hero(state, "H-002")!.away = true;
  Object.assign(hero(state, "H-003")!, {
    companion: true,
    present: false,
    location: "the mill",
    assignment: "guarding the grain",
    notes: "Gruff",
  });
  // With control "me" the players lead the companion; Wolf, without it, falls to the Game Master.
  Object.assign(hero(state, "H-004")!, { companion: true, control: "me" });
  const lines = brief(state);
  expect(lines.slice(1, 6)).toEqual([
    "## PARTY — 2 player hero(es) and 2 companion(s) at the same table",
    "- Ash — the brief above describes this hero",
    "- Birch — AWAY: player not at the table; keep this hero out of the action and never ask them for rolls",
    "- Wolf — COMPANION, controlled by YOU (the GM) — ABSENT FROM THIS SCENE: stays at the mill (guarding the grain); do not narrate fighting, dialogue or actions here. · personality/notes: Gruff",
    "- Bear — COMPANION, controlled by the players",
  ]);
  // Counted from the end: the party rules, an empty line, then the companion rules.
  expect(lines.at(-3)).toMatch(/^COMPANION RULES: /);
});
