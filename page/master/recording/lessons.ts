import { isRecord, type Loose, listOf } from "../../basics/data";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { derive } from "../../campaign/figures/derive";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { updateKeys } from "../../rules/keys/table";
import { parts, pointsLeft } from "./as-told";

/*
 * Who is to mend an update sees neither sheet nor inventory, and an example of something else
 * teaches nothing: each fault is answered with what would have served, in the hero's own figures.
 */

const MOST_ITEMS = 60;

function aboutPoints({ character: { name, hp } }: HeroView, part: Loose): string[] {
  const left = pointsLeft(part);
  if (left === undefined) return [];
  const after = Math.max(0, left < 0 ? hp.cur + left : hp.cur - 3);
  return [
    `${name} has ${hp.cur} of ${hp.max} hit points. "hp" is what is left, never a change: after a loss of ${hp.cur - after} it is "character": {"hp": {"cur": ${after}}}.`,
  ];
}

const OF_ITEMS = ["items", "move", "equip", "reserve", "give"];

function aboutItems(hero: HeroView, part: Loose): string[] {
  if (!OF_ITEMS.some((key) => part[key])) return [];
  const { name } = hero.character;
  const owned = derive(hero).items.filter(({ onHand }) => onHand > 0);
  const isOwned = (said: string): boolean =>
    owned.some((item) => item.id === said || sameName(item.name, said));
  const unknown = listOf(part.items)
    .map((row) => (isRecord(row) ? textOf(row.name ?? row.itemId ?? row.id) : textOf(row)))
    .filter((said) => said && !isOwned(said));
  const list = owned.slice(0, MOST_ITEMS).map((item) => `${item.id} ${item.name} ×${item.onHand}`);
  return [
    ...unknown.map(
      (said) =>
        `${name} doesn't own "${said}". If it is new, it is written "newItems": [{"name": ${JSON.stringify(said)}, "qty": 1}].`,
    ),
    `"items" changes what ${name} owns, by its id: ${list.join(", ") || "nothing"}.`,
  ];
}

/** What a refused update is answered with: the shapes of its keys, and what its faults needed. */
export function lessons(turn: GameMasterTurn, changes: Loose): string[] {
  const taught = updateKeys().filter((row) => row.taught);
  const used = parts(turn, changes).flatMap(([, part]) => Object.keys(part));
  return [
    ...taught.flatMap((row) => (used.includes(row.key) ? `- "${row.key}": ${row.taught}` : [])),
    ...parts(turn, changes).flatMap(([hero, part]) => [
      ...aboutPoints(hero, part),
      ...aboutItems(hero, part),
    ]),
    knownKeys(),
  ];
}

/** A key of any other name is lost. */
export function knownKeys(): string {
  const keys = updateKeys().flatMap(({ key, taught }) => (taught ? `"${key}"` : []));
  return `The app knows these keys and no others: ${keys.join(", ")}.`;
}
