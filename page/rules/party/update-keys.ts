import { isRecord, type Loose } from "../../basics/data";
import type { HeroView } from "../../campaign/record";
import { byName } from "./names";

/** What the Game Master's update may change of one hero of the party. */
export const HERO_UPDATE_KEYS = [
  "rebuildClass",
  "character",
  "features",
  "gold",
  "moveGold",
  "items",
  "materials",
  "newItems",
  "inventory",
  "move",
  "xp",
  "equip",
  "spells",
  "reserve",
  "hold",
  "recoverCache",
  "survival",
] as const;

/** The heroes whom an update is for, each with their part; what names nobody is for who acts. */
export function partsOf(acting: HeroView, update: Loose): [hero: HeroView, part: Loose][] {
  const others = Object.entries(isRecord(update.heroes) ? update.heroes : {});
  const named = others.flatMap(([name, part]): [HeroView, Loose][] => {
    const hero = byName(acting, name);
    return hero && isRecord(part) ? [[hero.view, part]] : [];
  });
  return [[acting, update], ...named];
}
