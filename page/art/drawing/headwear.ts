/*
 * Picks the painter for a look's head piece from the merged tables, and draws the lining that goes
 * behind the head.
 */
import { own } from "../../basics/data";
import type { Markup } from "../../basics/markup";
import { CAPS } from "./headwear-caps";
import { CROWNS } from "./headwear-crowns";
import { OLD_HATS } from "./headwear-hats";
import { HELMS } from "./headwear-helms";
import { fill, path } from "./shapes";
import type { Sitter } from "./sitter";

/**
 * Where two tables share a key, the one spread later wins.
 */
const PIECES: Readonly<Record<string, (sitter: Sitter) => Markup>> = {
  ...CROWNS,
  ...HELMS,
  ...OLD_HATS,
  ...CAPS,
};

export function headwear(sitter: Sitter): Markup | undefined {
  return own(PIECES, sitter.look.head)?.(sitter);
}

/** The inside of a hood, behind the head. */
export function hoodLining({ face, plain }: Sitter): Markup {
  // Just wider than the hood's opening, yet narrower than its outside: no gap shows and nothing
  // sticks out.
  const wide = face.cheeks + 1;
  const outline = path`M${60 - wide},94L${60 - wide},46Q${60 - wide},28 60,28Q${60 + wide},28 ${60 + wide},46L${60 + wide},94Z`;
  return fill(outline, plain.line);
}
