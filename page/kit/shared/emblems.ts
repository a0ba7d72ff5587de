import {
  Anvil,
  Backpack,
  Bone,
  BowArrow,
  Castle,
  Cog,
  Eye,
  Flame,
  Guitar,
  HandFist,
  House,
  Leaf,
  Map as MapDrawing,
  Shield,
  SlidersHorizontal,
  Star,
  Store,
  Sunrise,
  Sword,
  WandSparkles,
  X,
  Zap,
} from "lucide";
import { Markup } from "../../basics/markup";
import { strokes } from "../icons";
import { DRAWINGS } from "./drawings";

/** What a new hero or campaign is chosen by: classes, eras, kits and kinds of campaign. */
const EMBLEMS = {
  Barbarian: DRAWINGS.axe,
  Bard: Guitar,
  Cleric: DRAWINGS.mace,
  Druid: Leaf,
  Fighter: Sword,
  Monk: HandFist,
  Paladin: Shield,
  Ranger: BowArrow,
  Rogue: DRAWINGS.dagger,
  Sorcerer: Flame,
  Warlock: Eye,
  Wizard: WandSparkles,
  book: DRAWINGS.book,

  standard: Castle,
  forge: Anvil,
  guild: Shield,
  town: House,
  business: Store,
  blank: SlidersHorizontal,

  prehistoric: Bone,
  ancient: Sunrise,
  medieval: Castle,
  sail: MapDrawing,
  industrial: Cog,
  modern: Zap,

  class: Star,
  warrior: Sword,
  mage: WandSparkles,
  scout: BowArrow,
  traveller: Backpack,
  empty: X,
} as const;

export type Emblem = keyof typeof EMBLEMS;

/** A line drawing in the colour of the text around it; nothing for a name that has none. */
export function emblem(name: string): Markup | undefined {
  if (!Object.hasOwn(EMBLEMS, name)) return undefined;
  return new Markup(
    `<svg class="drawing" viewBox="0 0 24 24" aria-hidden="true">${strokes(EMBLEMS[name as Emblem])}</svg>`,
  );
}
