/*
 * Puts one hero into lines of text for a brief. The figures come from `derive`, which `heroLines`
 * calls once, and from the hero's own sheet. Small helpers then word one part each, and parts with
 * nothing to say come back empty and are filtered out before the lines are returned. `vitalsOf` is
 * exported so that another brief can word the changing figures in the same way.
 */
import { own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { isDead, speedOf } from "../../campaign/figures/conditions";
import { derive, type StockedItem } from "../../campaign/figures/derive";
import { ABILITIES, saveBonus, signed, skillBonus } from "../../campaign/figures/skills";
import type { HeroSheet, HeroView } from "../../campaign/record";
import { briefAttacks, brief as gearBrief } from "../gear/attack-list";
import { brief as spellsBrief } from "../spells/brief";

/** The sheet of a hero who is away from the keyboard, as the Game Master reads it. */
export function heroLines(hero: HeroView): string[] {
  const { name, ancestry, classPath } = hero.character;
  const { char, charXP, tracks, purse, gold, items } = derive(hero);
  // An item with a count of zero is left out, so a hero whose items are all used up has "nothing"
  // in the inventory.
  const owned = items.filter((item) => item.onHand > 0);
  const inventory = owned.map(itemText);
  const skills = tracks.map(({ track, level, xp }) => `${track.name} level ${level} (XP ${xp})`);
  const optional = [
    gearBrief(hero),
    spellsBrief(hero),
    skills.length ? `Skill tracks: ${skills.join(" · ")}` : "",
  ];
  // The empty first entry sets the heading apart from what goes before it. Features are spread
  // because each has a line of its own, while `optional` may hold empty strings that would
  // otherwise leave gaps.
  return [
    "",
    `### ${name} — ${ancestry} ${classPath}, level ${char.level} (XP ${charXP})`,
    condition(hero),
    training(hero),
    `Attacks: ${briefAttacks(hero)}`,
    ...features(hero),
    ...optional.filter(Boolean),
    `Gold ${gold} gp (${purse.carried} carried) · Inventory: ${inventory.join(", ") || "nothing"}`,
  ];
}

/** Where it is and what is reserved is only said where it isn't what one would expect. */
function itemText({ id, name, onHand, location, reserved }: StockedItem): string {
  // A `reserved` of 0 is falsy and is filtered out with the usual places. Two ropes that are
  // carried, one of them reserved, read "EQ-001 Rope ×2 (1 reserved)".
  const notes = [
    !["Carried", "Equipped"].includes(location) && location,
    reserved && `${reserved} reserved`,
  ].filter(Boolean);
  return `${id} ${name} ×${onHand}${notes.length ? ` (${notes.join(", ")})` : ""}`;
}

/** A hero's conditions, each with its note. */
function conditionsOf({ conditions, conditionNotes = {} }: HeroSheet): string {
  const noted = conditions.map((name) => {
    const note = own(conditionNotes, name);
    return note ? `${name} (${note})` : name;
  });
  return noted.join(", ") || "none";
}

/** The figures that change in play, for whoever writes a hero into the brief. */
export function vitalsOf(character: HeroSheet): { body: string[]; state: string[] } {
  const { hp, tempHp, ac, speed, initiative, exhaustion } = character;
  const left = speedOf(character);
  // `state` can hold an empty string when there is no exhaustion, so whoever joins these must
  // filter, as `condition` does. A speed of 30 cut to 15 reads "Speed 15 (usually 30)".
  return {
    body: [
      `HP ${hp.cur}/${hp.max}${tempHp ? ` (+${tempHp} temp)` : ""}`,
      `AC ${ac}`,
      `Speed ${left}${left === speed ? "" : ` (usually ${speed})`}`,
      `Init ${signed(initiative)}`,
    ],
    state: [
      `Conditions: ${conditionsOf(character)}`,
      exhaustion ? `Exhaustion level ${exhaustion}` : "",
    ],
  };
}

function condition(hero: HeroView): string {
  const { character } = hero;
  const { hp, deathSaves, inspiration } = character;
  const { body, state } = vitalsOf(character);
  // Death saves matter only between falling to 0 hit points and death.
  const isDying = hp.cur <= 0 && !isDead(hero);
  const parts = [
    ...body,
    ...state,
    isDying && `Death saves ${deathSaves.ok} successes / ${deathSaves.fail} failures`,
    inspiration && "Inspiration: YES",
  ];
  return parts.filter(Boolean).join(" · ");
}

function training(hero: HeroView): string {
  const { abilities, saveProfs, skillProfs } = hero.character;
  const scores = ABILITIES.map((ability) => `${ability} ${abilities[ability]}`);
  // Going through `ABILITIES` keeps the saves in the order of the scores, however `saveProfs` is
  // sorted.
  const saves = ABILITIES.filter((ability) => saveProfs.includes(ability)).map(
    (ability) => `${ability} save ${signed(saveBonus(hero, ability))}`,
  );
  const skills = skillProfs.map((skill) => `${skill} ${signed(skillBonus(hero, skill))}`);
  const trained = `${saves.join(", ")}; ${skills.join(", ")}`;
  return `Abilities: ${scores.join(", ")} · Proficient: ${trained}`;
}

function features(hero: HeroView): string[] {
  return hero.features.map(({ name, effect, usesLeft, usesMax }) => {
    // A `usesMax` of null means that the feature isn't counted, so no figure like "1/3" follows
    // its name.
    const uses = usesMax === null ? "" : ` ${num(usesLeft)}/${usesMax}`;
    return `- ${name}${uses}: ${effect}`;
  });
}
