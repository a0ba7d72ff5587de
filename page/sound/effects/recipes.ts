import type { Score } from "../graph/note";
import { ELEMENT, SPELL } from "./elements";
import { PLAIN } from "./plain";
import { BLOW, WEAPON } from "./weapons";

export type PlainSound = keyof typeof PLAIN;
export type WeaponKind = keyof typeof WEAPON;
export type Element = keyof typeof ELEMENT;
export type SoundName =
  PlainSound | `${WeaponKind}:${keyof typeof BLOW}` | `${Element}:${keyof typeof SPELL}`;

/** "gun:hit", "gun:miss" and so on: every kind with every outcome. */
function each<Kind>(
  kinds: Readonly<Record<string, Kind>>,
  outcomes: Readonly<Record<string, (kind: Kind) => Score>>,
): [name: string, recipe: () => Score][] {
  return Object.entries(kinds).flatMap(([kind, what]) =>
    Object.entries(outcomes).map(([outcome, play]): [string, () => Score] => [
      `${kind}:${outcome}`,
      () => play(what),
    ]),
  );
}

/** Every sound of play by its name. Each use makes it anew, so no two blows are quite the same. */
export const SFX = new Map<string, () => Score>([
  ...Object.entries(PLAIN),
  ...each(WEAPON, BLOW),
  ...each(ELEMENT, SPELL),
]);
