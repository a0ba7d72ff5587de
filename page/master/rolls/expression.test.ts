/*
 * Checks which dice rollExpr reads from a live sheet, and what conditions, Inspiration, stored
 * gear and the spell list do to them. The tests share one open campaign, which is set up anew
 * before each of them. They change it through sheet or the item helpers and then ask for a roll,
 * so the change has to come first. Most expected bonuses follow from the abilities and the
 * proficiency of 2 set in beforeEach.
 */
import { beforeEach, expect, test } from "vitest";
import { get, setState, touched } from "../../campaign/live/open";
import type { Attack, HeroSheet } from "../../campaign/record";
import { newItem } from "../../rules/actions/items";
import { putAt } from "../../rules/actions/moving";
import { partyOf } from "../../rules/party/samples";
import { ensure } from "../../rules/spells/record";
import { TW } from "../../tw";
import { conditionMode } from "./conditions";
import { rollExpr } from "./expression";
import { canInspire, modeFor, modeWhy, type Wanted } from "./wanted";

const sword: Attack = { name: "Longsword", bonus: 5, damage: "1d8+3", type: "slashing" };
const crossbow: Attack = { name: "Light Crossbow", bonus: 4, damage: "1d8+2", type: "piercing" };

/**
 * Changes the sheet in place, so touched has to follow to announce the change. Only the open
 * character is affected, not the other hero of the party.
 */
function sheet(changes: Partial<HeroSheet>): void {
  Object.assign(get().character, changes);
  touched();
}

beforeEach(() => {
  setState(partyOf("Ash", "Birch"));
  // Modifiers here are STR +3, DEX +2, CON 0, INT -1, WIS +1 and CHA 0. "fishing" is a proficiency
  // outside the usual skills: it is found in a label and rolls at WIS +1 plus 2, so 1d20+3.
  sheet({
    abilities: { STR: 16, DEX: 14, CON: 10, INT: 8, WIS: 12, CHA: 10 },
    proficiency: 2,
    initiative: 2,
    skillProfs: ["Athletics", "fishing"],
    saveProfs: ["STR"],
    attacks: [sword, crossbow],
  });
  // The recorded attacks need matching items that are carried; a later test stores the sword to
  // show the difference.
  newItem(get(), { name: "Longsword", qty: 1, location: "Carried" });
  newItem(get(), { name: "Light Crossbow", qty: 1, location: "Carried" });
});
const unknown = (name: string): string =>
  `No recorded weapon matches ${name}. Correct the request or record the actual item first.`;

// The rows pin down who wins when sheet and request disagree. The sheet beats the request's dice
// for a known skill, save or weapon: 9d9 for the crossbow becomes 1d8+2. Dice of their own stay
// when the label names no weapon, as with Sneak Attack. Improvised things get no proficiency: a
// bottle counts as thrown and uses DEX +2, a chair leg uses STR +3.
test.each<[Wanted, string, string]>([
  [{ label: "Death saving throw", expr: "1d20+5" }, "1d20", "Death save"],
  [{ skill: "stealth", expr: "1d20+9" }, "1d20+2", "Stealth"],
  [{ label: "Perception to spot the trap" }, "1d20+1", "Perception"],
  [{ label: "Cast the line (Fishing)" }, "1d20+3", "Fishing"],
  [
    { skill: "Athletics or Acrobatics" },
    "1d20+5",
    "Athletics (your best of Acrobatics / Athletics)",
  ],
  [{ skill: "Sleight  of hand" }, "1d20+2", "Sleight of Hand"],
  [{ skill: "STR" }, "1d20+3", "STR check"],
  [{ skill: "Thieves' tools", expr: "1d20+4" }, "1d20+4", ""],
  [{ save: "str" }, "1d20+5", "STR save"],
  [{ save: "Dexterity", label: "Save for half damage" }, "1d20+2", "DEX save"],
  [{ ability: "Intelligence" }, "1d20-1", "INT check"],
  [{ attack: "LONG-SWORD attack" }, "1d20+5", "Longsword"],
  [{ attack: "light crossbow" }, "1d20+4", "Light Crossbow"],
  [{ attack: "my broken bottle" }, "1d20+2", "Broken bottle"],
  [{ attack: "chair leg" }, "1d20+3", "Chair leg"],
  [{ label: "Longsword damage" }, "1d8+3", "Longsword damage"],
  [{ label: "Light crossbow damage", expr: "9d9" }, "1d8+2", "Light Crossbow damage"],
  [{ label: "Damage" }, "1d8+3", "Longsword damage"],
  [{ label: "Chair damage" }, "1d4+3", "Chair damage"],
  [{ label: "Damage", damage: true, expr: "1d8+2 + 1d6" }, "1d8+2 + 1d6", ""],
  [{ label: "Sneak Attack damage", expr: "3d6" }, "3d6", ""],
  [{ label: "Chain Lightning", damage: true, expr: "10d8" }, "10d8", ""],
  [{ label: "Roll for initiative", expr: "1d20+7" }, "1d20+2", "Initiative"],
  [{ label: "Luck", expr: "1d100" }, "1d100", ""],
  [{ label: "Luck" }, "1d20", ""],
])("%o rolls %s", (request, expr, note) => {
  expect(rollExpr(request)).toMatchObject({ expr, note });
});

// Dice in the request don't rescue an unknown name: the damage roll with 2d6 is refused too,
// instead of falling back to the sword in hand.
test.each(["Maul", "竜の剣"])("the unknown weapon %s never becomes another one", (attack) => {
  expect(rollExpr({ attack }).error).toBe(unknown(attack));
  expect(rollExpr({ attack, damage: true, expr: "2d6" }).error).toBe(unknown(attack));
});

test("an attack without damage dice never rolls its attack again as damage", () => {
  sheet({ attacks: [{ ...sword, name: "Net", damage: "" }] });
  expect(rollExpr({ attack: "Net", damage: true }).error).toBe(unknown("Net"));
  // The Net is recorded, so here the request's dice are accepted where an unknown weapon would be
  // refused.
  expect(rollExpr({ attack: "Net", damage: true, expr: "1d4" })).toMatchObject({ expr: "1d4" });
});

test("the hero who is named rolls from their own sheet", () => {
  expect(rollExpr({ ability: "STR" }).expr).toBe("1d20+3");
  // Birch's own STR has a modifier of 0; the 16 was set for the open character only.
  expect(rollExpr({ ability: "STR", hero: "Birch" }).expr).toBe("1d20+0");
});

const heavyArmor = (): void => {
  newItem(get(), { id: "EQ-009", name: "Plate", props: "AC 18 · Stealth disadvantage" });
  sheet({ equipped: { body: "EQ-009" } });
};

// The exhaustion rows mark the thresholds: level 2 hinders checks but not attacks, level 3 attacks
// and saves as well. Death saves and damage stay normal under Poisoned, and the case in which a
// condition is written doesn't matter.
test.each<[Partial<HeroSheet>, Wanted, string]>([
  [{ conditions: ["poisoned"] }, { skill: "Perception" }, "dis, disadvantage (poisoned)"],
  [{ conditions: ["Poisoned"] }, { skill: "Stealth" }, "dis, disadvantage (heavy armor, poisoned)"],
  [{ conditions: ["Poisoned"] }, { save: "CON" }, "normal"],
  [{ conditions: ["Poisoned"] }, { label: "Death save" }, "normal"],
  [{ conditions: ["Poisoned"] }, { label: "Longsword damage" }, "normal"],
  [{ conditions: ["Poisoned"] }, { skill: "Arcana", dis: true }, "dis, disadvantage"],
  [{ conditions: ["Restrained"] }, { save: "DEX" }, "dis, disadvantage (restrained)"],
  [{ conditions: ["Restrained"] }, { save: "WIS" }, "normal"],
  [{ exhaustion: 2 }, { label: "Initiative" }, "dis, disadvantage (exhaustion 2)"],
  [{ exhaustion: 2 }, { attack: "Longsword" }, "normal"],
  [{ exhaustion: 3 }, { attack: "Longsword" }, "dis, disadvantage (exhaustion 3)"],
  [{ exhaustion: 3 }, { save: "WIS" }, "dis, disadvantage (exhaustion 3)"],
  [{ conditions: ["Invisible"] }, { attack: "Longsword" }, "adv, advantage (invisible)"],
  [
    { conditions: ["Invisible", "Poisoned"] },
    { attack: "Longsword" },
    "normal (advantage and disadvantage cancel)",
  ],
])("%o on %o gives %s", (changes, request, mode) => {
  // The plate is worn in every row, which also proves that it hinders Stealth and no other roll.
  heavyArmor();
  sheet(changes);
  const expression = rollExpr(request);
  // Mode and explanation are joined, so that one string checks both the outcome and the reasons
  // with their order: armor comes before conditions.
  expect(modeFor(request, expression) + modeWhy(request, expression)).toBe(mode);
});

// Frightened hinders only while its source may be in sight. The note is free text, and wordings
// that put the source out of view lift the disadvantage; any other note leaves it in place.
test.each([
  ["can't see the dragon from here", undefined],
  ["outside of my line of sight", undefined],
  ["the dragon is behind the wall", undefined],
  ["until the dragon leaves", "dis"],
])("fear of what is %s", (note, mode) => {
  sheet({ conditions: ["Frightened"], conditionNotes: { Frightened: note } });
  expect(conditionMode(get(), "attack")).toBe(mode);
});

test("outside the story the tray decides where no rule applies", () => {
  expect(conditionMode(get(), "check")).toBeUndefined();
  expect(conditionMode(get(), "check", "", true)).toBe("dis");
  sheet({ conditions: ["Invisible"] });
  // The hindrance meets the advantage of being invisible. The answer is "normal" and not
  // undefined, because rules did apply and the tray must not choose for itself.
  expect(conditionMode(get(), "attack", "", true)).toBe("normal");
});

test("Inspiration helps a d20 without advantage", () => {
  // A bare tray that accepts any dice. It is removed at the end, so that the tests after this one
  // run without it.
  TW.dice = { valid: () => true } as never;
  const may = (request: Wanted): boolean => canInspire(request, rollExpr(request), get());
  expect(may({ skill: "Arcana" })).toBe(false);
  sheet({ inspiration: true });
  expect(may({ skill: "Arcana" })).toBe(true);
  // Disadvantage is no bar, since the advantage gained cancels it; a roll that already has
  // advantage would gain nothing.
  expect(may({ skill: "Arcana", dis: true })).toBe(true);
  expect(may({ skill: "Arcana", adv: true })).toBe(false);
  expect(may({ label: "Longsword damage" })).toBe(false);
  delete TW.dice;
});

test("gear tells what can be attacked with, and where the rest is", () => {
  // Relies on the Longsword being the first item, as beforeEach adds it before the crossbow.
  const [longsword] = get().items;
  newItem(get(), { name: "Dagger", qty: 1, location: "Carried" });
  newItem(get(), { name: "Spear", qty: 1, location: "Stored: mill" });
  putAt(get(), longsword!, "Stored: mill");
  touched();
  // A recorded attack is still found when its item is stored, and says where it is. The Spear,
  // stored and without a recorded attack, is unknown.
  expect(rollExpr({ attack: "Longsword" }).away).toBe("Stored: mill");
  // No attack is recorded for the Dagger: carrying it is enough, at STR +3 plus proficiency 2.
  expect(rollExpr({ attack: "dagger" })).toMatchObject({ expr: "1d20+5", note: "Dagger" });
  expect(rollExpr({ attack: "Spear" }).error).toBe(unknown("Spear"));
  // A flat number without dice: 1 plus STR 3.
  expect(rollExpr({ attack: "Unarmed strike", damage: true }).expr).toBe("4");
  // With the sword at the mill, damage that names no weapon passes to the next one at hand.
  expect(rollExpr({ label: "Damage" }).weapon).toBe("Light Crossbow");
});

test("spells roll by the spell list", () => {
  sheet({ classPath: "Wizard" });
  ensure(get(), "Wizard");
  touched();
  const noDice = (name: string): object => ({
    expr: "",
    error: `No recorded dice for ${name}. Supply the agreed dice expression for this custom spell.`,
  });
  // INT 8 gives -1, and proficiency 2 brings the spell attack to +1.
  expect(rollExpr({ spell: "Fire Bolt" })).toMatchObject({
    expr: "1d20+1",
    note: "Fire Bolt (spell attack)",
    spellAttack: "Fire Bolt",
  });
  expect(rollExpr({ spell: "Fire Bolt", damage: true })).toMatchObject({
    expr: "1d10",
    damage: true,
    criticalSpell: "Fire Bolt",
  });
  const healing = rollExpr({ spell: "Cure Wounds" });
  // toEqual also proves that healing carries no damage flag and no criticalSpell, so a natural 20
  // can't double it.
  expect(healing).toEqual({ expr: "1d8-1", note: "Cure Wounds healing" });
  expect(rollExpr({ spell: "Bless" })).toMatchObject(noDice("Bless"));
  expect(rollExpr({ spell: "Star Rain", damage: true, expr: "4d6" }).expr).toBe("4d6");
  // Without caster stats an unknown spell gets no attack roll, and without dice of its own it is
  // refused.
  sheet({ classPath: "Fighter", spellcasting: undefined });
  expect(rollExpr({ spell: "Star Rain" })).toMatchObject(noDice("Star Rain"));
});
