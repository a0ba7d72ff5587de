/*
 * Checks the campaign that blankState makes from a player's answers, from no answers at all to odd
 * or contradictory ones. Most tests pass a few answers and compare a part of the resulting state;
 * heroOf, featureOf and ruleOf shorten the way there. The expected figures build on the default
 * scores 15, 14, 13, 12, 10 and 8 and on a Human Fighter, wherever a test doesn't say otherwise.
 */
import { afterEach, expect, test, vi } from "vitest";
import { validateSave } from "../../campaign/migrate";
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import type { CampaignAnswers, HeroAnswers } from "./answers";
import { blankState } from "./blank-state";

afterEach(() => {
  delete TW.startingGear;
});

const heroOf = (hero: HeroAnswers) => blankState({ hero });
const featureOf = (state: CampaignState, name: string) =>
  state.features.find((feature) => feature.name === name);
const ruleOf = (state: CampaignState, title: string) =>
  state.rules.find((rule) => rule.k === title)?.v;

test("no answers at all give a playable campaign", () => {
  const state = blankState();
  expect(state.campaign).toMatchObject({
    name: "New campaign",
    format: "custom",
    preset: "blank",
    modules: ["character", "gold", "inventory", "world"],
  });
  expect(state.meta).toMatchObject({ openingGold: 15, goldCarried: 15, day: 1 });
  // A Human adds 1 to each score. Strength 16 gives +3, which with a proficiency of 2 makes the
  // attack bonus 5; Constitution 14 gives +2 on top of the Fighter's 10 hit points.
  expect(state.character).toMatchObject({
    name: "Unnamed hero",
    abilities: { STR: 16, DEX: 15, CON: 14, INT: 13, WIS: 11, CHA: 9 },
    ac: 16,
    hp: { cur: 12, max: 12 },
    initiative: 2,
    attacks: [{ name: "Longsword", bonus: 5, damage: "1d8+3", type: "slashing" }],
    equipped: { weapon: "EQ-001", armor: "EQ-002", shield: "" },
  });
  expect(state.items.map(({ id }) => id)).toEqual(["EQ-001", "EQ-002", "EQ-003", "EQ-004"]);
  expect(state.materialLog.map(({ id, qty }) => `${id} ${qty}`)).toEqual([
    "D1-START-01 1",
    "D1-START-02 1",
    "D1-START-03 1",
    "D1-START-04 5",
  ]);
  // Points to an item by id, so it has to agree with the numbering of the items above.
  expect(state.settings.resources.food).toBe("EQ-004");
  expect(state).not.toHaveProperty("holdings");
  expect(state).not.toHaveProperty("guild");
  expect(validateSave(state)).toEqual([]);
});

// Only null counts as unanswered and gives the usual 15; an empty field means 0, just like a typed
// 0.
test.each([
  [0, 0],
  ["", 0],
  ["12.5", 12.5],
  [null, 15],
])("starting gold %j is %d gp", (startGold, gold) => {
  expect(blankState({ startGold }).meta.goldCarried).toBe(gold);
});

test.each([-1, "abc", Number.POSITIVE_INFINITY])("starting gold %j is refused", (startGold) => {
  expect(() => blankState({ startGold })).toThrow("Starting gold must be a nonnegative number.");
});

test("a business keeps the coin in its strongbox", () => {
  const { meta } = blankState({ preset: "business", startGold: 50 });
  expect(meta).toMatchObject({ openingGold: 50, goldCarried: 0 });
});

// The columns are the answers, the expected format, the set of rules and the number of modules.
// "constructor" is a name that plain objects inherit, so it must not pass for a preset. The town
// preset leaves the format to the player yet keeps its own death rule, and its empty module list
// brings the preset's seven. The standard preset overrules the format but accepts the player's
// single module.
test.each<[CampaignAnswers, string, string, number]>([
  [{ format: "standard" }, "standard", "standard", 7],
  [{ preset: "constructor" }, "custom", "custom", 4],
  [{ preset: "town", format: "standard", modules: [] }, "standard", "custom", 7],
  [{ preset: "standard", format: "custom", modules: ["gold"] }, "standard", "standard", 1],
])("%j takes its preset", (answers, format, rules, modules) => {
  const state = blankState(answers);
  expect(state.campaign.format).toBe(format);
  expect(ruleOf(state, "Death")).toMatch(rules === "standard" ? /^Classic/ : /^Decide/);
  expect(state.campaign.modules).toHaveLength(modules);
});

// The id ties three places together: the item, its log row with the quantity, and the attack that
// uses it up.
test.each([
  ["Ranger", "Arrows", "Longbow"],
  ["Sorcerer", "Bolts", "Light crossbow"],
])("a %s has 20 %s for the %s", (cls, ammunition, weapon) => {
  const state = heroOf({ cls });
  const item = state.items.find(({ id }) => id === "EQ-006");
  expect(item).toMatchObject({ name: ammunition, props: `Matches ${weapon}` });
  expect(state.materialLog.find(({ itemId }) => itemId === "EQ-006")?.qty).toBe(20);
  expect(state.character.attacks[0]?.ammo).toBe("EQ-006");
});

test("a campaign without a character sheet hands out no gear", () => {
  const state = blankState({ modules: ["gold"] });
  expect([state.items, state.materialLog, state.settings.resources.food]).toEqual([[], [], ""]);
});

test("without starting gear the hero stands there bare", () => {
  const bare = heroOf({ cls: "Barbarian", noStartingGear: true });
  // A Barbarian without armor adds both Dexterity and Constitution: 10 + 2 + 2 = 14.
  expect(bare.character).toMatchObject({ equipped: {}, attacks: [], ac: 14 });
  expect(bare.items).toEqual([]);
});

test("starting kit and spells are asked for only where they belong", () => {
  const apply = vi.fn();
  Object.assign(TW, { startingGear: { apply } });
  const hero = { cls: "Wizard", era: "sail" };
  const state = heroOf(hero);
  expect(apply).toHaveBeenCalledExactlyOnceWith(state, hero);
  expect(state.character.spellcasting).toMatchObject({ ability: "INT" });
  // None of these three calls may reach apply: the first names no era, the second declines the
  // gear, and the third has no character sheet. The count below therefore stays at 1.
  heroOf({ cls: "Wizard" });
  heroOf({ ...hero, noStartingGear: true });
  expect(blankState({ modules: ["gold"], hero }).character.spellcasting).toBeUndefined();
  expect(apply).toHaveBeenCalledTimes(1);
});

test("the built-in track and a track of the player's own", () => {
  const forge = blankState({ preset: "forge" });
  expect(forge.campaign.labels).toEqual({ business: "Forge", track: "Smithing" });
  expect(forge.progression.smithLevels).toHaveLength(20);
  expect(forge.progression.smithLevels.slice(0, 2)).toEqual([
    { level: 1, xp: 0, bonus: 2, unlock: "Basic smithing work" },
    { level: 2, xp: 100, bonus: 2, unlock: "Smithing technique 2 (define with your GM)" },
  ]);
  // The name is trimmed, and put in lower case inside the sentence.
  const renamed = blankState({ preset: "forge", trackName: " Fishing " });
  expect(renamed.progression.smithLevels[0]?.unlock).toBe("Basic fishing work");
  // With the blank preset the named track goes to progression.tracks, under an id made from its
  // name, and smithLevels stays empty.
  const own = blankState({ trackName: " Fishing ", track: true });
  expect(own.campaign.labels.track).toBe("Fishing");
  expect(own.progression.smithLevels).toEqual([]);
  expect(own.progression.tracks).toMatchObject([
    { id: "fishing", name: "Fishing", max: 20, base: 100, step: 50 },
  ]);
  expect(blankState({ trackName: "  " }).campaign.labels.track).toBe("Skill");
});

test("holdings and guild come with their modules", () => {
  const state = blankState({ preset: "guild", town: "Ashford", guildName: "The Lamps" });
  // No holdingsName was given, so the holdings take the town's name.
  expect(state.holdings).toMatchObject({ type: "base", name: "Ashford" });
  expect(state.guild?.name).toBe("The Lamps");
});

test("species, lineage and a Half-Elf's picks raise the scores, unless they are in already", () => {
  // Charisma is already raised by the species and Luck is no ability, so neither uses up a pick.
  // Dexterity and Constitution get the two points, and Intelligence comes too late and stays at
  // 12.
  const elf = { species: "Half-Elf", flex: ["CHA", "Luck", "DEX", "CON", "INT"] };
  expect(heroOf(elf).character.abilities).toEqual({
    STR: 15,
    DEX: 15,
    CON: 14,
    INT: 12,
    WIS: 10,
    CHA: 10,
  });
  // Constitution 14 + 2 = 16 gives +3, and a hill dwarf has one more hit point per level: 10 + 3 +
  // 1 = 14. The lineage also raises Wisdom from 10 to 11.
  const dwarf = { species: "Dwarf", lineage: true, scores: { CON: 14 } };
  expect(heroOf(dwarf).character).toMatchObject({
    abilities: { CON: 16, WIS: 11 },
    lineage: "Hill dwarf",
    speed: 25,
    hp: { max: 14 },
  });
  expect(featureOf(heroOf(dwarf), "Hill dwarf traits")?.effect).toMatch(/^Darkvision .+ level\.$/);
  expect(heroOf({ ...dwarf, applySpecies: false }).character.abilities).toMatchObject({
    CON: 14,
    WIS: 10,
  });
});

test("names that no table has are a Human Fighter's", () => {
  // "constructor" exists on plain objects by inheritance, so only a table's own keys may count as
  // species.
  expect(heroOf({ species: "constructor", cls: "fighter" }).character).toMatchObject({
    ancestry: "Human",
    classPath: "Fighter",
  });
});

test("skills are listed once: class, background, then a Half-Elf's own", () => {
  const { character } = heroOf({
    species: "Half-Elf",
    cls: "Rogue",
    background: "Criminal",
    skills: ["Stealth", "Insight"],
    extraSkills: ["Insight", "Arcana", "Nature"],
    expertise: ["Nature", "Stealth", "Arcana", "Insight"],
  });
  // Stealth comes from both class and background and is listed once. Of the extra skills only the
  // first two count, even though Insight is already there, so Nature is left out.
  expect(character.skillProfs).toEqual(["Stealth", "Insight", "Deception", "Arcana"]);
  // Nature isn't trained and is dropped before the cut to two, so it costs no place; Insight is
  // the third that remains and falls away.
  expect(character.expertise).toEqual(["Stealth", "Arcana"]);
});

// With a mixed heritage the chosen gifts decide, not the species: an Elf parent brings Perception
// only through Keen Senses, not through Darkvision.
test.each<[HeroAnswers, string[]]>([
  [{ species: "Elf", lineage: true }, ["Arcana", "Perception"]],
  [{ species: "Half-Orc" }, ["Arcana", "Intimidation"]],
  [
    { species: "__mixed", mixed: { a: "Elf", giftsA: ["Keen Senses: trained in Perception"] } },
    ["Arcana", "Perception"],
  ],
  [{ species: "__mixed", mixed: { a: "Elf", giftsA: ["Darkvision 60 ft"] } }, ["Arcana"]],
  [{ species: "Human" }, ["Arcana"]],
])("a skill that the species promises stands on the sheet: %j", (hero, skills) => {
  expect(heroOf({ ...hero, skills: ["Arcana"] }).character.skillProfs).toEqual(skills);
});

// Defense adds 1 to the chain mail's 16 and nothing to an unarmored Barbarian. Dueling adds 2 to
// the damage but not to the bonus. The draconic Sorcerer has 13 + 2 = 15 armor class and 6 + 2 + 1
// = 9 hit points. A Human's extra point turns Strength 7 into 8, hence -1, and 10 into 11, where
// the damage is written without "+0". Constitution 1 becomes 2, so 6 - 4 leaves 2 hit points.
test.each<[HeroAnswers, Record<string, unknown>]>([
  [{ cls: "Fighter", choice: { main: "Defense" } }, { ac: 17 }],
  [{ cls: "Fighter", choice: { main: "Dueling" } }, { attacks: [{ damage: "1d8+5", bonus: 5 }] }],
  [{ cls: "Barbarian", choice: { main: "Defense" } }, { ac: 14 }],
  [
    { cls: "Sorcerer", choice: { main: "Draconic Bloodline" } },
    { ac: 15, hp: { max: 9 } },
  ],
  [{ cls: "Wizard", scores: { STR: 7 } }, { attacks: [{ damage: "1d6-1", bonus: 1 }] }],
  [
    { cls: "Wizard", scores: { STR: 10, CON: 1 } },
    { attacks: [{ damage: "1d6" }], hp: { max: 2 } },
  ],
])("%j shows on the sheet", (hero, sheet) => {
  expect(heroOf(hero).character).toMatchObject(sheet);
});

test("choices fill in the features they belong to", () => {
  const sorcerer = heroOf({
    species: "Dragonborn",
    cls: "Sorcerer",
    choice: { main: "Draconic Bloodline" },
    dragon: "Gold",
  });
  expect(featureOf(sorcerer, "Sorcerous Origin")?.effect).toMatch(
    /^Draconic Bloodline: Draconic Resilience.+ Dragon ancestor: Gold \(fire\)\.$/,
  );
  // The one dragon answer serves twice: for the Sorcerer's ancestor above and for the Dragonborn's
  // breath here.
  expect(featureOf(sorcerer, "Dragonborn traits")?.effect).toBe(
    "Gold dragon ancestry: breath weapon fire (15 ft cone, DEX save; 2d6, DC 8 + CON + proficiency, once per short or long rest); resistance to fire damage.",
  );
  const ranger = heroOf({ cls: "Ranger", choice: { main: "Fey", second: "Coast" } });
  expect(featureOf(ranger, "Favored Enemy")?.effect).toMatch(/^Fey: Hags/);
  expect(featureOf(ranger, "Natural Explorer")?.effect).toMatch(/^Favored terrain: Coast\. Expert/);
  const rogue = heroOf({ cls: "Rogue", expertise: ["Stealth", "Insight"] });
  expect(featureOf(rogue, "Expertise")?.effect).toBe("Double proficiency in Stealth and Insight.");
});

test("uses that follow Charisma never fall below one", () => {
  // applySpecies is off so that Charisma stays exactly as written, without the Human's extra
  // point.
  const uses = (cls: string, CHA: number, feature: string) =>
    featureOf(heroOf({ cls, scores: { CHA }, applySpecies: false }), feature);
  expect(uses("Bard", 8, "Bardic Inspiration")).toMatchObject({ usesMax: 1, usesLeft: 1 });
  expect(uses("Bard", 16, "Bardic Inspiration")?.usesMax).toBe(3);
  // Divine Sense has 1 + modifier uses: 1 - 1 = 0 is lifted to 1, and 1 + 3 gives 4.
  expect(uses("Paladin", 8, "Divine Sense")?.usesMax).toBe(1);
  expect(uses("Paladin", 16, "Divine Sense")?.usesMax).toBe(4);
  expect(uses("Paladin", 8, "Lay on Hands")?.recovery).toBe("Long rest");
});

test("what comes from the player's own books is told to the Game Master", () => {
  const title = "From the player's own books";
  expect(ruleOf(blankState(), title)).toBeUndefined();
  // A mixed heritage is built from the game's own species, so it needs no such rule.
  expect(ruleOf(heroOf({ species: "__mixed" }), title)).toBeUndefined();
  const both = heroOf({
    species: "__other",
    cls: "__other",
    customClass: { name: "Rogue", armor: "chain-shield" },
    expertise: ["Stealth"],
  });
  expect(ruleOf(both, title)).toMatch(/^Species "Custom species" and class "Rogue" come from/);
  // The class only shares its name with the built-in Rogue and gets no expertise from it. The
  // armor class is 16 for the chain mail and 2 for the shield.
  expect(both.character).toMatchObject({ classPath: "Rogue", ac: 18, expertise: [] });
});

test("persona texts become the story's profile, blank ones left out", () => {
  const { story } = blankState({
    world: "Emberfall",
    hero: { bio: "A smith.", flaw: " ", age: "34" },
  });
  // The order counts as well. Appearance stays even when empty, while the flaw made of a space is
  // dropped.
  expect(Object.entries(story.profile)).toEqual([
    ["Appearance", ""],
    ["Background", "A smith."],
    ["Age", "34"],
  ]);
  expect(story.setting).toEqual(["World: Emberfall. Starting town: Zizuziru."]);
});

test("the story opens with the player's words, or with an arrival", () => {
  const arrived = blankState({ town: "Ashford", hero: { name: "Mira" } });
  expect(arrived.journal[0]?.v).toBe("Mira arrives in Ashford.");
  // Only the made-up arrival gets the extra sentence; the player's own opening goes into journal
  // and situation word for word.
  expect(arrived.meta.situation).toBe("Mira arrives in Ashford. The story is about to begin.");
  const told = blankState({ opening: "A bell rings." });
  expect([told.journal[0]?.v, told.meta.situation]).toEqual(["A bell rings.", "A bell rings."]);
});
