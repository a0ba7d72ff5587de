import { has } from "../../basics/data";
import { num } from "../../basics/numbers";
import type { Combat, Combatant, HeroView, Participant } from "../../campaign/record";
import { eligible, list, type PartyEntry } from "../heroes/list";
import { activeId, on } from "../heroes/model";
import { keepTurn } from "./order";

/** The row that stands for a hero; the one marked `pc` is whoever has the keyboard. */
export function rowOf(
  { list: rows }: Combat,
  { active, id }: Pick<PartyEntry, "active" | "id">,
): Combatant | undefined {
  return rows.find((row) => (active ? row.pc : row.hero === id));
}

/** The keyboard passes on: the marked row becomes its hero's own, the new hero's is marked. */
export function passRow({ list: rows }: Combat, from: Participant, to: Participant): void {
  for (const row of rows) {
    if (row.pc) {
      Object.assign(row, { pc: false, hero: from.id, name: from.name });
    } else if (row.hero === to.id) {
      Object.assign(row, { pc: true, name: to.name });
      delete row.hero;
    }
  }
}

function addHero({ list: rows }: Combat, { active, id, name, view }: PartyEntry): void {
  const { initiative, ac } = view.character;
  // Rows keep their ids when the keyboard passes on, so another hero's may be called "pc".
  const first = active && !rows.some((row) => row.id === "pc");
  const row: Combatant = {
    id: first ? "pc" : `hero-${id}`,
    ...(active ? { pc: true } : { hero: id }),
    name,
    init: null,
    initBonus: num(initiative),
    ac,
    conditions: [],
  };
  if (active) rows.unshift(row);
  else rows.push(row);
}

function addHeroes({ combat }: HeroView, heroes: PartyEntry[]): void {
  const missing = heroes.filter((entry) => eligible(entry) && !rowOf(combat, entry));
  keepTurn(combat, () => {
    for (const entry of missing) addHero(combat, entry);
  });
}

/** Puts the hero at the keyboard in line; false when that hero can't fight. */
export function ensureCurrent(state: HeroView): boolean {
  const current = list(state).filter((entry) => entry.active);
  addHeroes(state, current);
  return current.some(eligible);
}

/** Everyone who can fight and isn't in line yet joins. */
export function joinParty(state: HeroView): void {
  addHeroes(state, list(state));
  countIn(state);
}

/**
 * Notes who fights, and where their material logs stood as they joined: what they have
 * fired since can be found again.
 */
function countIn(state: HeroView): void {
  const { combat } = state;
  if (!combat.active) return;
  recordParticipants(state);
  if (!on(state)) return;
  combat.startMats ??= { [activeId(state)]: num(combat.startMat) };
  for (const { id, view } of list(state)) {
    if (!has(combat.startMats, id)) combat.startMats[id] = view.materialLog.length;
  }
}

/** Adds the heroes in line to those who fought; whoever leaves later stays among them. */
export function recordParticipants(state: HeroView): Participant[] {
  const { combat } = state;
  if (!combat.active) return [];
  const fought = combat.participants ?? [];
  combat.participants = fought;
  for (const entry of list(state)) {
    if (rowOf(combat, entry) && !fought.some(({ id }) => id === entry.id)) {
      fought.push({ id: entry.id, name: entry.name });
    }
  }
  return fought;
}

/** Begins a fight with those in line: what is counted in a fight starts anew. */
export function beginFight(state: HeroView): void {
  const fresh: Omit<Combat, "list" | "log"> = {
    active: true,
    round: 1,
    turn: 0,
    turned: false,
    participants: [],
    startMat: state.materialLog.length,
    startMats: null,
    hhKey: null,
    spent: null,
    gone: [],
  };
  Object.assign(state.combat, fresh);
  countIn(state);
}
