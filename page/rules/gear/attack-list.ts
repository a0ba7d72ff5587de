/*
 * Joins the attack rows of the sheet with the items behind them, to order them for the player and
 * put them into words for the Game Master. Both the list and the brief go through one ranking,
 * which first finds what is in hand and then asks of each row whether it can be made and where its
 * weapon is. Nothing here changes the sheet.
 */
import { own } from "../../basics/data";
import { signed } from "../../campaign/figures/skills";
import type { ListedAttack } from "../../campaign/neighbours";
import type { Attack, HeroView } from "../../campaign/record";
import { attackFromItem, canBeMade, requiresItem, rowFor, weaponOf } from "./attack-rows";
import { type Belongings, belongingsOf } from "./belongings";
import { classify } from "./classify";
import { SLOTS, WEAPON_SLOTS } from "./slots";

function inHand(belongings: Belongings): Attack | null {
  const { state, worn, isHere } = belongings;
  for (const slot of WEAPON_SLOTS) {
    const item = worn(slot);
    // The sheet's row comes first, so its figures win over those made from the item. A held thing
    // that gives no attack lets the search go on to the next slot.
    const row = item && isHere(item) && (rowFor(belongings, item) ?? attackFromItem(state, item));
    if (row) return row;
  }
  return null;
}

/** The attack with what is in hand. */
export const wielded = (state: HeroView): Attack | null => inHand(belongingsOf(state));

/**
 * Empty means that the attack needs no item, as with a bite.
 */
function placeOf(belongings: Belongings, attack: Attack): string {
  const item = weaponOf(belongings, attack);
  if (!item) return requiresItem(attack) ? "not in inventory" : "";
  return belongings.onHand(item.id) > 0 ? item.location : "none remaining";
}

function listed(belongings: Belongings): ListedAttack[] {
  const held = inHand(belongings);
  const rows = belongings.state.character.attacks.map((a, i) => ({
    a,
    i,
    here: canBeMade(belongings, a),
    where: placeOf(belongings, a),
    inHand: held?.name === a.name,
  }));
  // In hand and here make 3, in hand alone 2, here alone 1, neither 0. Equal ranks keep the order
  // of the sheet, and `i` still tells the row's place there after sorting.
  const rank = (row: ListedAttack): number => Number(row.inHand) * 2 + Number(row.here);
  return rows.sort((one, other) => rank(other) - rank(one));
}

/** The hero's attacks: those in hand first, then those that can be made now. */
export const attackList = (state: HeroView): ListedAttack[] => listed(belongingsOf(state));

const written = ({ name, bonus, damage, type }: Attack): string =>
  `${name} ${signed(bonus)} (${`${damage} ${type}`.trim()})`;

/** What the hero can attack with, and what they can't any more, for the Game Master. */
export function briefAttacks(state: HeroView): string {
  const belongings = belongingsOf(state);
  const rows = listed(belongings);
  const usable = rows
    .filter(({ here }) => here)
    .map((row) => `${written(row.a)}${row.inHand ? " — in hand" : ""}`);
  const carried = state.items.flatMap((item) => {
    // An item with a row is told through that row already; without this check it would appear
    // twice.
    if (!classify(item).damage || !belongings.isHere(item) || rowFor(belongings, item)) return [];
    const made = attackFromItem(state, item);
    return made ? [`${written(made)} — carried, not in hand`] : [];
  });
  // The fallback serves a weapon whose location is blank.
  const lost = rows
    .filter(({ here }) => !here)
    .map(({ a, where }) => `${a.name} (${where || "not in inventory"})`);
  const told = [...usable, ...carried].join("; ") || "none (unarmed strike only)";
  return lost.length ? `${told} · NO LONGER HAS (never use): ${lost.join(", ")}` : told;
}

/** What is worn and wielded, for the Game Master; empty when no slot is filled. */
export function brief({ character, itemNames }: HeroView): string {
  const pieces = SLOTS.flatMap(({ k, label }) => {
    // An id without a remembered name stands for itself, so a filled slot is still told.
    const id = own(character.equipped, k);
    return id ? [`${label} ${own(itemNames, id) || id} (${id})`] : [];
  });
  return pieces.length ? `Equipped: ${pieces.join("; ")}` : "";
}
