import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { randomId } from "../../campaign/figures/combatants";
import type { Combat, Combatant, FoePreset, HeroView } from "../../campaign/record";
import { list } from "../heroes/list";
import { foldedName } from "./names";
import { keepTurn } from "./order";

export const MOST_FOES = 12;

/** A foe as it is added: `init` is its bonus. */
export type Foe = Omit<FoePreset, "xp"> &
  Pick<Combatant, "xp" | "dist"> &
  Partial<Pick<Combatant, "conditions">>;

/** The name, or the spare one with the first number that nobody in the fight has. */
export function freeName({ list: rows }: Combat, name: string, spare = name): string {
  const taken = new Set(rows.map((row) => foldedName(row.name)));
  let free = name;
  for (let number = 2; taken.has(foldedName(free)); number++) free = `${spare} ${number}`;
  return free;
}

export function addFoe(
  combat: Combat,
  { init: initBonus, ...foe }: Foe,
  init: number | null,
): void {
  const row = { conditions: [], ...foe, id: randomId(), maxHp: foe.hp, init, initBonus };
  keepTurn(combat, () => combat.list.push(row));
}

export function isHeroName(state: HeroView, name: string): boolean {
  return list(state).some((hero) => sameName(hero.name, name));
}

/** What the Add combatants form gives; an empty number box gives null. */
export interface FoeForm {
  name: string;
  attack: string;
  count: number | null;
  hp: number | null;
  ac: number | null;
  init: number | null;
}

/** The foes that the form asks for: what was typed, else the preset's, else the usual. */
export function askedFoes(
  state: HeroView,
  { count, name, hp, ac, init, attack }: FoeForm,
  preset?: FoePreset,
): { count: number; foe: Foe } {
  const foe = {
    ...(preset ?? { notes: "" }),
    name: name.trim() || preset?.name || "Enemy",
    hp: hp ?? (preset?.hp || 10),
    ac: ac ?? (preset?.ac || 12),
    init: init ?? num(preset?.init),
    attack: attack || preset?.attack || "",
  };
  const asked = count ?? 1;
  if (!Number.isInteger(asked) || asked < 1 || asked > MOST_FOES) {
    throw new Refusal("Choose a whole number of foes from 1 to 12.");
  }
  if (!(foe.hp > 0 && foe.ac >= 0 && Number.isFinite(foe.hp + foe.ac))) {
    throw new Refusal("Foes need positive HP and nonnegative armor class.");
  }
  if (isHeroName(state, foe.name)) {
    throw new Refusal("A party member cannot also be added as a foe.");
  }
  return { count: asked, foe };
}

/** Puts them in line, several of them lettered. */
export function addEnemies({ combat }: HeroView, foe: Foe, count: number): void {
  for (let index = 0; index < count; index++) {
    const letter = String.fromCharCode("A".charCodeAt(0) + index);
    const name = count > 1 ? `${foe.name} ${letter}` : foe.name;
    addFoe(combat, { ...foe, name: freeName(combat, name) }, null);
  }
}

/**
 * The Game Master writes attacks in its own way: "+4 (1d6+2)", "+4 to hit, reach 5 ft., 5 (1d6+2)".
 * Every repetition has an end, so that a line of a hundred thousand digits doesn't hold up the page.
 */
const ATTACK =
  /([+-]\d{1,3})(?!\d)[^+-]{0,60}?(?<![a-z\d])(\d{0,3}d\d{1,3}(?:\s{0,3}[+-]\s{0,3}\d{1,3})?)/i;

/** A foe's attack line, "+4 · 1d6+2", taken apart; nothing when it holds no such pair. */
export function parseAtk(line = ""): { bonus: number; damage: string } | undefined {
  const [, bonus, damage] = ATTACK.exec(line) ?? [];
  return bonus && damage ? { bonus: Number(bonus), damage: damage.replace(/\s/g, "") } : undefined;
}
