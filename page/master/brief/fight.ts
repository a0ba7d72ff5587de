/*
 * Writes the part of the brief about a fight: the order of turns with who plays whom, the
 * initiative still owed, the standing instructions and the latest blows. Without an active fight,
 * or with nobody in it, there are no lines at all. Each row of the list is matched with its hero
 * through heroOf, and that match decides whose hit points are shown, whether conditions are named
 * and who is said to play it.
 */
import { num } from "../../basics/numbers";
import { isFoe } from "../../campaign/figures/combatants";
import type { CampaignState, Combatant } from "../../campaign/record";
import { acting, order } from "../../rules/combat/order";
import { takesTurns } from "../../rules/combat/turns";
import type { PartyEntry } from "../../rules/heroes/list";
import { heroOf } from "../combatant";
import type { Subject } from "./section";

/**
 * Taken from the start of the log, where the newest lines are, and then reversed, so that the
 * model reads the blows in the order they fell.
 */
const LATEST_LINES = 6;

const TURNS = `TURNS: follow this order (→ is acting now). Play foes and your own companions at once when their turn comes (a companion's attacks go in the combat "actions") and send "combat": {"next": how many turns you played}. On a player hero's turn, resolve only the action that hero declared (one action, so one attack unless a feature gives more, plus a bonus action and movement), then send "next". When a player acts again before their turn comes round, play everyone ahead of them first and say so. Never ask a player to roll for a foe or for your companion. Where two foes have like names, send the id in place of the name.`;

/** Without it a whole round goes by before a hero has a place in the order. */
function initiativeOwed(state: CampaignState): string[] {
  // Only null counts as not rolled; an initiative of 0 is a result. Foes are never asked for, nor
  // are heroes who are away, as nobody is there to roll for them.
  const isOwing = (row: Combatant): boolean =>
    row.init === null && !isFoe(row) && !heroOf(state, row)?.away;
  const owing = state.combat.list.filter(isOwing);
  if (!owing.length) return [];
  const names = owing.map(({ name }) => name).join(", ");
  return [`INITIATIVE NOT ROLLED YET: ${names}. Ask for it in "rolls" before anybody acts.`];
}

export function fight({ state }: Subject): string[] {
  const { active, round, list, log } = state.combat;
  if (!active || !list.length) return [];
  // The arrow is set by comparing the row itself, not its name, so two wolves called the same
  // can't both get it. This needs acting and order to hand out the rows of the list, not copies.
  const current = acting(state.combat);
  return [
    "",
    `## COMBAT IN PROGRESS — round ${round}, ${current?.name ?? "?"} is acting`,
    ...order(list).map((row) => `${row === current ? "→" : "-"} ${combatant(state, row)}`),
    ...initiativeOwed(state),
    TURNS,
    ...log
      .slice(0, LATEST_LINES)
      .reverse()
      .map(({ r, text }) => `  R${r}: ${text}`),
  ];
}

/**
 * A foe's row carries its id, because names may be alike and the instructions ask for the id then.
 */
function combatant(state: CampaignState, row: Combatant): string {
  const { pc, id, name, init, ac, attack, notes, conditions, dist, distFrom } = row;
  const hero = heroOf(state, row);
  // The sheet goes before the row, whose own numbers serve only where no hero is found.
  const hp = hero?.view.character.hp ?? { cur: num(row.hp), max: num(row.maxHp) };
  return [
    `${name}${isFoe(row) ? ` (id ${id})` : ""}${pc ? " (PC)" : ""} [${player(state, row, hero)}]: init ${init ?? "—"}`,
    `HP ${hp.cur}/${hp.max}`,
    `AC ${ac}${attack ? `, ${attack}` : ""}${notes ? ` (${notes})` : ""}`,
    // A hero's own stand on the sheet.
    ...(hero ? [] : conditions),
    ...(dist === undefined ? [] : [`${dist} ft from ${distFrom || "the party"}`]),
  ].join(", ");
}

/**
 * The order of the checks matters: whoever has no turn is sorted out first, or a defeated foe
 * would be told as one to play. A row marked as pc stays a player hero even if its entry says the
 * Game Master plays it.
 */
function player(state: CampaignState, row: Combatant, hero: PartyEntry | undefined): string {
  if (!takesTurns(state, row)) return isFoe(row) ? "foe: defeated, no turn" : "fallen: no turn";
  if (isFoe(row)) return "foe: you play it";
  // A companion at the keyboard was chosen by the players: they roll for it.
  return hero?.gm && !row.pc ? "companion: you play it" : "player hero: ask its player";
}
