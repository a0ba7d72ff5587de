/*
 * Makes painters for headwear, which depends on the body's sitter, and for an amulet that is the
 * same on all bodies.
 */
import { headwear } from "../../page/art/drawing/headwear";
import { disc, line } from "../../page/art/drawing/shapes";
import { html, type Markup } from "../../page/basics/markup";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { paintsFor, sitterFor } from "../sitter";

/** The drawn faces' own hats and crowns. */
export const hat =
  (head: string) =>
  (body: Landmarks): Markup => {
    const sitter = sitterFor(body, { head });
    return html`${paintsFor(sitter)}${headwear(sitter)}`;
  };

/**
 * Its lowest point, y 124, is hidden by the pendant, whose top is at 128.4 - 5.2 = 123.2.
 */
const CHAIN = "M43,94Q46,116 60,124Q74,116 77,94";

export const amulet = (): Markup => html`
  ${line(CHAIN, "#3a2410", 1.8)}${line(CHAIN, "#e2b65a", 1.1)}
  ${disc(60, 128.4, 5.2, "#8a5a18")}${disc(60, 128.4, 4.3, "#f0c25e")}${disc(60, 128.4, 3, "#c8641a")}
  ${disc(59, 127.3, 1.1, "#ffe2b0")}`;
