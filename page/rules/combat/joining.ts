/*
 * Brings heroes and foes into a fight and gets them their initiative. `start` begins the fight and
 * lines up the party, `foesJoin` adds foes or changes those already standing, and `companionsRoll`
 * rolls for heroes the Game Master plays. All of them work on the same `combat`, and the order
 * matters: foes added before `start` has begun the fight would be cleared away by it.
 */
import { type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { feet, isDefeated, isFoe } from "../../campaign/figures/combatants";
import { isDead, spelledConditions } from "../../campaign/figures/conditions";
import { foeXP } from "../../campaign/figures/foes";
import { namesOf } from "../../campaign/migrate/stored";
import type { Combatant, HeroView } from "../../campaign/record";
import { known } from "../actions/given";
import { eligible, list } from "../heroes/list";
import { on } from "../heroes/model";
import { type CombatChange, recordsOf } from "./change";
import { addFoe, type Foe, freeName, isHeroName } from "./foes";
import { beginFight, joinParty, rowOf } from "./heroes";
import { note, setInitiative } from "./order";

/** Why the hero at the keyboard can't begin a fight. */
function startIssue(state: HeroView): string | undefined {
  // Relies on the list having an active entry. Without a party in play, only death keeps that hero
  // from starting.
  const { present, away, view } = list(state).find((entry) => entry.active)!;
  if (isDead(view)) return "Select a living hero before starting combat.";
  if (!on(state)) return undefined;
  if (!present) return "Choose a hero who is present before starting combat.";
  if (away) return "Choose a player who is at the table before starting combat.";
  return undefined;
}

/** Foes begin a fight too, when none is on. */
export function start({ state, value, op }: CombatChange): void {
  const { combat } = state;
  // Foes sent while a fight is on begin nothing and are left to `foesJoin`. An explicit `start`
  // goes on even then, but clears nothing and only lets missing heroes join.
  if (!value.start && (combat.active || !listOf(value.foes).length)) return;
  const issue = startIssue(state);
  // Refused before the list or the log is touched, so what was there stays.
  if (issue) throw new Refusal(issue);
  if (!combat.active) {
    const heroes = list(state).filter(eligible);
    const rows = heroes.map((entry) => rowOf(combat, entry));
    // Heroes who can fight keep the rows they have, with any initiative rolled beforehand; foes
    // and everyone else left in the list go.
    combat.list = combat.list.filter((row) => rows.includes(row));
    combat.log = [];
    beginFight(state);
  }
  // Comes after `beginFight`, because participants are noted only while the fight is active, and
  // heroes who had no row yet are added just now.
  joinParty(state);
  note(combat, "Combat begins");
  op("Combat begins — see the Combat tab");
}

/**
 * Makes a foe from what was told: HP left out becomes 7 and is never below 1, and an armor class
 * left out or 0 becomes 10. `init` is the bonus here, not a roll.
 */
function foeOf({ name, hp, ac, init, dist, ...foe }: Loose): Foe {
  return {
    name: textOf(name).trim(),
    hp: Math.max(1, Number(hp ?? 7)),
    ac: Number(ac ?? 0) || 10,
    init: Number(init ?? 0),
    attack: textOf(foe.attack),
    notes: textOf(foe.notes),
    cr: textOf(foe.cr),
    xp: foeXP({ name, ...foe }),
    ...(feet(dist) && { dist: feet(dist) }),
    conditions: spelledConditions(namesOf(foe.conditions)),
  };
}

/** What is told of a foe who is in the fight already; what it leaves out stays. */
function changeFoe(foe: Combatant, told: Loose): string {
  const { hp, ac, dist, attack, notes, conditions } = known(told);
  // Healing stops at the maximum: 40 told of a foe with `maxHp` 7 gives 7. Without a maximum the
  // told number stands.
  if (hp !== undefined) foe.hp = Math.min(Number(hp), num(foe.maxHp) || Number(hp));
  if (ac !== undefined) foe.ac = Number(ac);
  // A new distance replaces the old place entirely; a position or reference point left behind
  // would contradict it.
  if (feet(dist)) {
    delete foe.pos;
    delete foe.distFrom;
    foe.dist = feet(dist);
  }
  if (attack) foe.attack = textOf(attack);
  if (notes) foe.notes = textOf(notes);
  if (conditions !== undefined) foe.conditions = spelledConditions(namesOf(conditions));
  return [`HP ${foe.hp}/${foe.maxHp}`, `AC ${foe.ac}`, ...foe.conditions].join(", ");
}

export function foesJoin({ state, value, op, d20 }: CombatChange): void {
  const { combat } = state;
  // Only who stood there before: a fight may begin with three foes of one name.
  const standing = value.start ? [] : combat.list.filter((row) => isFoe(row) && !isDefeated(row));
  for (const row of recordsOf(value.foes)) {
    // Of two foes with like names the Game Master sends the id.
    const same =
      row.count == null &&
      standing.find((one) => [row.id, row.name].includes(one.id) || sameName(one.name, row.name));
    // A row with a count always adds newcomers, even under the name of someone standing; only one
    // without a count can change a foe.
    if (same) {
      op(`${same.name}: ${changeFoe(same, row)}`);
      continue;
    }
    const foe = foeOf(row);
    if (isHeroName(state, foe.name)) {
      throw new Refusal(
        "A party member cannot also be added as a foe. Use their existing hero record; record an actual departure before changing sides.",
      );
    }
    const count = Number(row.count ?? 1);
    for (let number = 1; number <= count; number++) {
      const wanted = count > 1 ? `${foe.name} ${number}` : foe.name;
      // With "Wolf 1" and "Wolf 2" in the fight, two more wolves become "Wolf 3" and "Wolf 4": a
      // taken name is replaced by the plain one with the first free number.
      const name = freeName(combat, wanted, foe.name);
      // Each foe of a group rolls for itself. The total becomes its initiative, while `foe.init`
      // is kept as the bonus that breaks ties.
      const init = d20() + foe.init;
      addFoe(combat, { ...foe, name }, init);
      note(combat, `${name} joins (initiative ${init})`);
    }
    const several = count > 1 ? `${count} × ` : "";
    op(`${several}${foe.name} in the fight (HP ${foe.hp}, AC ${foe.ac})`);
  }
}

/** Companions that the Game Master plays never wait for a player's roll. */
export function companionsRoll({ state, d20 }: CombatChange): void {
  const { combat } = state;
  if (!combat.active || !on(state)) return;
  for (const entry of list(state)) {
    const row = entry.gm ? rowOf(combat, entry) : undefined;
    // Without a row this compares undefined with null, so heroes played by people, heroes not in
    // line and those who have rolled are all skipped here.
    if (row?.init !== null) continue;
    const init = d20() + row.initBonus;
    // Set through `setInitiative` so that whoever acts keeps the turn, and so that the last
    // missing roll gets the first turn under way.
    setInitiative(combat, row, init);
    note(combat, `${row.name} initiative ${init}`);
  }
}
