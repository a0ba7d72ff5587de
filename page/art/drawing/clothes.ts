/*
 * Paints the clothed body: rim light and a plain coat of cloth first, then the details of the
 * outfit style, and the body's shadow last so that it falls on them too.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { BODY, bodyShadow, rim } from "./body";
import { CLASSIC_PAINTERS } from "./clothes-classic";
import { MODERN_PAINTERS } from "./clothes-modern";
import { OLDEN_PAINTERS } from "./clothes-olden";
import { fill } from "./shapes";
import type { Sitter } from "./sitter";

const PAINTERS: Readonly<Record<string, (sitter: Sitter) => Markup>> = {
  ...CLASSIC_PAINTERS,
  ...OLDEN_PAINTERS,
  ...MODERN_PAINTERS,
};

export function clothes(sitter: Sitter): Markup {
  const { look, paints, rim: glow } = sitter;
  // A style without a painter adds no details, and the plain cloth shows.
  const details = own(PAINTERS, look.outfitStyle)?.(sitter);
  return html`${rim(BODY, glow)}${fill(BODY, paints.cloth)}${details}${bodyShadow()}`;
}
