import type { portrait } from "../../art";
import type { PortraitSubject } from "../../campaign/neighbours/page";

/** The look being made: nothing of it reaches the hero before it is saved. */
export interface WorkingCopy {
  hero: PortraitSubject;
  look: ReturnType<typeof portrait.of>;
  /** Its looks come first. */
  era: ReturnType<typeof portrait.eraOf>;
  tab: string;
}

export type Key = Parameters<typeof portrait.order>[0] | (typeof COLORED)[number];

const COLORED = ["skin", "eyes", "hairColor", "outfit"] as const;

/** The hero with the look as it stands, or with one thing in it changed. */
export function wearing({ hero, look }: WorkingCopy, change: object = {}): PortraitSubject {
  return { ...hero, portrait: { ...look, ...change } };
}

/** The player picked this picture: neither the drawing nor the closest painting. */
export function usePicture(copy: WorkingCopy, image: string): void {
  const { paintedDefault, drawn, ...look } = copy.look;
  copy.look = { ...look, image };
}

export function useDrawing(copy: WorkingCopy): void {
  const { image, paintedDefault, ...look } = copy.look;
  copy.look = { ...look, drawn: true };
}

export function useClosestPainting(copy: WorkingCopy): void {
  const { image, drawn, ...look } = copy.look;
  copy.look = look;
}

function toggled(gear: readonly string[], piece: string): string[] {
  if (piece === "none") return [];
  return gear.includes(piece) ? gear.filter((worn) => worn !== piece) : [...gear, piece];
}

/** What the look becomes with that choice; a picture only outlives the choice of a backdrop. */
export function choose(copy: WorkingCopy, key: Key, value: string): void {
  const { extra, image, ...look } = copy.look;
  const kept = key === "bg" && image ? { image } : {};
  const chosen = key === "gear" ? toggled(look.gear, value) : value;
  copy.look = { ...look, ...kept, [key]: chosen };
}
