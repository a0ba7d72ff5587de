import type { PortraitSubject } from "../../campaign/neighbours/page";
import type { OptionKey } from "./options";

export const COLOR_FIELDS = ["skin", "eyes", "hairColor", "outfit"] as const;
export type ColorField = (typeof COLOR_FIELDS)[number];

/** A hero's classic look, complete: what is drawn. Kept on the hero as it stands, or in part. */
export interface Look extends Record<Exclude<OptionKey, "gear"> | ColorField, string> {
  gear: string[];
  /** Shown in place of the drawing: a painting of ours or the player's own picture. */
  image?: string;
  /** The picture is the closest painting, which nobody chose. */
  paintedDefault?: boolean;
  /** The player wants the drawing, whatever paintings there are. */
  drawn?: boolean;
  /** In looks of old saves: one head piece or mark. */
  extra?: string;
  realistic?: unknown;
}

const text = (value: unknown): string => (typeof value === "string" ? value : "");

/** The texts of whom a look belongs to; a hero being made may have none yet. */
export function textsOf({ name, ancestry, classPath }: PortraitSubject) {
  return { name: text(name), species: text(ancestry), className: text(classPath) };
}
