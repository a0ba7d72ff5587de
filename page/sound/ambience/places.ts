import { own } from "../../basics/data";
import type { LayerName } from "./layers";

type Layers = Partial<Record<LayerName | "life", number | null>>;

/** What is heard where, and how loud; null is as loud as it always is. */
const PLACES: Record<string, Layers> = {
  tavern: { fire: 0.6, clinks: null },
  forge: { fire: 1, hammer: null },
  dungeon: { drone: null, drips: 0.8 },
  cave: { drone: null, drips: 1.4 },
  castle: { wind: 0.35, life: null },
  water: { waves: null, wind: 0.25 },
  mountain: { wind: 1 },
  forest: { wind: 0.3, life: null },
  swamp: { wind: 0.2, crickets: null },
  desert: { wind: 0.75 },
  town: { wind: 0.18, life: null },
  road: { wind: 0.45, life: null },
  wild: { wind: 0.45, life: null },
};
const ELSEWHERE: Layers = { wind: 0.4 };

/** A soundscape: the place, "day" or "night", and whether a fight has to bring its own drum. */
export type Soundscape = `${string}|${"day" | "night"}|${boolean}`;

/** What a soundscape is made of. */
export function layersOf(key: string): [name: LayerName, level: number | undefined][] {
  const [place = "", hour, isFight] = key.split("|");
  const layers = Object.entries(own(PLACES, place) ?? ELSEWHERE) as [keyof Layers, number | null][];
  const life = hour === "night" ? "crickets" : "birds";
  if (isFight === "true") layers.push(["drum", null]);
  return layers.map(([name, level]) => [name === "life" ? life : name, level ?? undefined]);
}
