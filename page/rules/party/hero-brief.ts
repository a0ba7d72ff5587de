import { own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { derive } from "../../campaign/derive";
import type { Attack, HeroView } from "../../campaign/record";
import { ABILITIES, saveBonus, signed, skillBonus } from "../../campaign/skills";
import { TW } from "../../tw";

/** The sheet of a hero who is away from the keyboard, as the Game Master reads it. */
export function heroLines(hero: HeroView): string[] {
  const { name, ancestry, classPath } = hero.character;
  const { char, charXP, tracks, purse, gold, items } = derive(hero);
  const owned = items.filter((item) => item.onHand > 0);
  const inventory = owned.map((item) => `${item.id} ${item.name} ×${item.onHand}`);
  const skills = tracks.map(({ track, level, xp }) => `${track.name} level ${level} (XP ${xp})`);
  const optional = [
    TW.equipment?.brief(hero) ?? "",
    TW.spells?.brief(hero) ?? "",
    skills.length ? `Skill tracks: ${skills.join(" · ")}` : "",
  ];
  return [
    "",
    `### ${name} — ${ancestry} ${classPath}, level ${char.level} (XP ${charXP})`,
    condition(hero),
    training(hero),
    `Attacks: ${TW.equipment?.briefAttacks(hero) ?? attacksOf(hero)}`,
    ...features(hero),
    ...optional.filter(Boolean),
    `Gold ${gold} gp (${purse.carried} carried) · Inventory: ${inventory.join(", ") || "nothing"}`,
  ];
}

function condition({ character }: HeroView): string {
  const { hp, tempHp, ac, speed, initiative, conditions, exhaustion, deathSaves } = character;
  const notes = character.conditionNotes ?? {};
  const noted = conditions.map((name) => {
    const note = own(notes, name);
    return note ? `${name} (${note})` : name;
  });
  const isDying = hp.cur <= 0 && !conditions.includes("Dead");
  const parts = [
    `HP ${hp.cur}/${hp.max}${tempHp ? ` (+${tempHp} temp)` : ""}`,
    `AC ${ac}`,
    `Speed ${speed}`,
    `Init ${signed(initiative)}`,
    `Conditions: ${noted.join(", ") || "none"}`,
    exhaustion && `Exhaustion level ${exhaustion}`,
    isDying && `Death saves ${deathSaves.ok} successes / ${deathSaves.fail} failures`,
    character.inspiration && "Inspiration: YES",
  ];
  return parts.filter(Boolean).join(" · ");
}

function training(hero: HeroView): string {
  const { abilities, saveProfs, skillProfs } = hero.character;
  const scores = ABILITIES.map((ability) => `${ability} ${abilities[ability]}`);
  const saves = ABILITIES.filter((ability) => saveProfs.includes(ability)).map(
    (ability) => `${ability} save ${signed(saveBonus(hero, ability))}`,
  );
  const skills = skillProfs.map((skill) => `${skill} ${signed(skillBonus(hero, skill))}`);
  const trained = `${saves.join(", ")}; ${skills.join(", ")}`;
  return `Abilities: ${scores.join(", ")} · Proficient: ${trained}`;
}

function attacksOf({ character }: HeroView): string {
  const written = ({ name, bonus, damage, type }: Attack): string =>
    `${name} ${signed(bonus)} (${damage} ${type})`;
  return character.attacks.map(written).join("; ") || "none";
}

function features(hero: HeroView): string[] {
  return hero.features.map(({ name, effect, usesLeft, usesMax }) => {
    const uses = usesMax === null ? "" : ` ${num(usesLeft)}/${usesMax}`;
    return `- ${name}${uses}: ${effect}`;
  });
}
