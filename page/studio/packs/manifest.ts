import { own } from "../../basics/data";

/** The drawings that an era needs beyond those that come with the game. */
export interface Pack {
  files: readonly string[];
  bytes: number;
}

export interface Packs {
  eras: Readonly<Record<string, Pack>>;
  /** "layer.item" to the eras that carry it, separated by blanks. */
  items: Readonly<Record<string, string>>;
}

declare global {
  /** Written by `npm run studio` beside the drawings; without it everything comes with the game. */
  var TW_APPEARANCE_PACKS: Packs | undefined;
}

const NONE: Packs = { eras: {}, items: {} };
export const packs = (): Packs => globalThis.TW_APPEARANCE_PACKS ?? NONE;

export const packOf = (era: string): Pack | undefined => own(packs().eras, era);

/** The eras whose packs carry a piece; none when it comes with the game. */
export const eraOf = (layer: string, item: string): string[] =>
  (own(packs().items, `${layer}.${item}`) ?? "").split(" ").filter(Boolean);
