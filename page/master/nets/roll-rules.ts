import { signed } from "../../campaign/figures/skills";
import type { HeroView, RollRequest } from "../../campaign/record";
import { weaponAttack } from "../rolls/weapon";
import { abilityIn, skillsIn } from "../rolls/words";
import { lastAttackWeapon } from "./last-rolls";
import * as signs from "./roll-signs";

/** A sentence that asks for a roll. */
export interface Asked {
  sentence: string;
  /** What is to be rolled, from its first word on. */
  wanted: string;
  /** The word is "roll", so that the subject's name is enough. */
  isRoll: boolean;
  /** The sheet of whoever rolls. */
  hero: HeroView;
  patterns: signs.Patterns;
  dc?: number;
}

/** What a pattern finds at the beginning of what is wanted. */
function find({ wanted, isRoll }: Asked, pattern: RegExp): RegExpExecArray | undefined {
  const found = pattern.exec(wanted);
  return found && (isRoll || signs.NAMED.test(found[0])) ? found : undefined;
}

type Rule = (asked: Asked) => RollRequest[] | undefined;

const request = (fields: Omit<RollRequest, "done">): RollRequest => ({ ...fields, done: false });
const capital = (name: string): string => name.charAt(0).toUpperCase() + name.slice(1);

const death: Rule = ({ wanted }) =>
  signs.DEATH.test(wanted) ? [request({ label: "Death save", death: true })] : undefined;

const save: Rule = ({ wanted, patterns, dc }) => {
  const { ability, later } = patterns.save.exec(wanted)?.groups ?? {};
  const code = abilityIn(ability ?? later ?? "");
  return code && [request({ label: `${code} save`, save: code, dc })];
};

const skill: Rule = (asked) => {
  const { patterns, hero, dc } = asked;
  const named = find(asked, patterns.skill)?.groups?.skills;
  const names = named && skillsIn(named, hero).join(" or ");
  return names ? [request({ label: names, skill: names, dc })] : undefined;
};

const initiative: Rule = ({ wanted, hero: { character } }) => {
  const expr = `1d20${signed(character.initiative)}`;
  return signs.INITIATIVE.test(wanted) ? [request({ label: "Initiative", expr })] : undefined;
};

/** The weapon that a request names; an unknown one keeps its name, and the card says so. */
function weaponSaid({ wanted, hero }: Asked, before = ""): string | undefined {
  const said = [before, signs.WITH.exec(wanted)?.groups?.weapon ?? ""].find(
    (name) => name && !/^(?:sneak|the|an?|your|all|full|extra)\b/i.test(name),
  );
  return said && (weaponAttack(hero, said)?.name ?? capital(said));
}

const damage: Rule = (asked) => {
  const { sentence, hero } = asked;
  const found = find(asked, signs.DAMAGE);
  if (!found) return undefined;
  const inUse = lastAttackWeapon(hero) ?? weaponAttack(hero);
  const weapon = weaponSaid(asked, found.groups?.weapon) ?? inUse?.name;
  const requests = weapon
    ? [request({ label: `${weapon} damage`, attack: weapon, damage: true })]
    : [];
  if (/sneak attack/i.test(sentence)) {
    const dice = Math.ceil(Math.max(1, hero.character.level) / 2);
    requests.push(request({ label: "Sneak Attack damage", expr: `${dice}d6` }));
  }
  return requests;
};

const attack: Rule = (asked) => {
  const { hero } = asked;
  const found = find(asked, signs.ATTACK);
  if (!found) return undefined;
  const weapon = weaponSaid(asked, found.groups?.weapon) ?? weaponAttack(hero)?.name;
  if (!weapon) return [request({ label: "Attack", expr: "1d20" })];
  return [request({ label: `${weapon} attack`, attack: weapon })];
};

const ability: Rule = ({ wanted, patterns, dc }) => {
  const code = abilityIn(patterns.ability.exec(wanted)?.groups?.ability ?? "");
  return code && [request({ label: `${code} check`, ability: code, dc })];
};

/** "1d8+3 for damage": with the hero's own dice it is their weapon's, so that a critical counts. */
const dice: Rule = (asked) => {
  const { expr: said = "", what = "" } = signs.DICE.exec(asked.wanted)?.groups ?? {};
  if (!said || !asked.isRoll) return undefined;
  const expr = said.replaceAll(" ", "");
  const weapon = lastAttackWeapon(asked.hero) ?? weaponAttack(asked.hero);
  if (!/damage/i.test(what)) {
    const named = what ? requestsFor({ ...asked, wanted: what }) : [];
    return named.length
      ? named
      : [request({ label: capital(what.trim()) || `Roll ${expr}`, expr })];
  }
  if (weapon?.damage === expr) {
    return [request({ label: `${weapon.name} damage`, attack: weapon.name, damage: true })];
  }
  const kind = what.slice(0, what.search(/damage/i)).trim();
  return [request({ label: capital(`${kind} damage`.trim()), expr, damage: true })];
};

const RULES = [dice, death, save, skill, initiative, ability, damage, attack];

/** The first rule that knows what is wanted makes the requests. */
export function requestsFor(asked: Asked): RollRequest[] {
  for (const rule of RULES) {
    const requests = rule(asked);
    if (requests) return requests;
  }
  return [];
}
