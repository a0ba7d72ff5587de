/*
 * Draws what is worn over the clothes on chest, shoulders and neck. Each painter returns the
 * markup of one piece, and gearOnBody runs those named in the look's gear, from the undermost to
 * the topmost. This happens after clothes and neck but before the head, so a piece that reaches
 * too high is covered by the chin. Several painters drop stitching and seams when the picture is
 * small.
 */
import { html, type Markup } from "../../basics/markup";
import { both, box, dashes, disc, fill, line, path } from "./shapes";
import type { Sitter } from "./sitter";
import { shade } from "./tones";

/**
 * Patterns that get brown webbing; with any other value, the webbing is green.
 */
const COYOTE = ["desert", "marpatd", "multicam"];

/** Webbing matches the camouflage it is worn with. */
const webbing = ({ look }: Sitter): string =>
  COYOTE.includes(look.pattern) ? "#8a7652" : "#565e3e";

function backpack({ isSmall }: Sitter): Markup {
  // Only the straps show from the front. They run down to 120, the lower edge of the picture.
  return html`${line(both("M39,89.6Q35,104 38,120"), "#2e2c2a", 5.4)}
    ${!isSmall && line(both("M37.4,90.4Q33.6,104 36.6,120"), "#5a5650", 0.6)}
    ${!isSmall && fill(both("M33.6,104L40,104L40.4,108L33.8,108Z"), "#8a8274")}`;
}

function carrier(sitter: Sitter): Markup {
  const color = webbing(sitter);
  // Derived from the webbing and not fixed, so that seams suit both the brown and the green.
  const dark = shade(color, 0.55);
  const pouch = (x: number): Markup => html`
    ${box({ x, y: 108, width: 10, height: 13, round: 1 }, shade(color, 0.84))}
    ${line(path`M${x},111.4L${x + 10},111.4M${x},121L${x},108.6L${x + 10},108.6L${x + 10},121`, dark, 0.6)}`;
  // Straps lie under the plate, and the shade on its right side comes before the stitching and the
  // pouches. Pouches 10 wide at 43, 55 and 67 leave gaps of 2.
  return html`
    ${fill(both("M39,96L42,90L51,86.4L53,96Z"), shade(color, 0.84))}
    ${fill("M37,98Q37,94 41,94L52,94Q60,98 68,94L79,94Q83,94 83,98L85,120L35,120Z", color)}
    ${fill("M68,94L79,94Q83,94 83,98L85,120L74,120Z", "#120a14", 0.25)}
    ${!sitter.isSmall && dashes("M39,99.6L81,99.6M39,103L81,103M39,106.2L81,106.2", dark, 0.9, "3 1.4")}
    ${!sitter.isSmall && [43, 55, 67].map(pouch)}`;
}

function chestrig(sitter: Sitter): Markup {
  const color = webbing(sitter);
  const dark = shade(color, 0.55);
  const pouch = (x: number): Markup => html`
    ${box({ x, y: 104, width: 10.4, height: 16, round: 1.2 }, color)}
    ${line(path`M${x},109L${x + 10.4},109`, dark, 0.8)}${disc(x + 5.2, 110.6, 0.8, dark)}`;
  // The dark panel shows between the pouches as their gaps: they are 10.4 wide and stand 11.6
  // apart, which leaves 1.2.
  return html`
    ${line(both("M40,106L44,96L52,87"), shade(color, 0.8), 4.2)}
    ${fill("M34,106L86,106L87,120L33,120Z", dark)}
    ${[37, 48.6, 60.2, 71.8].map(pouch)}`;
}

function sling({ isSmall }: Sitter): Markup {
  const belt = "M35,91L94,120";
  // The buckle's turn of 26 degrees follows the belt, which falls 29 units over a run of 59; move
  // one and the other has to be adjusted.
  return html`${line(belt, "#33332a", 3.6)}${!isSmall && dashes(belt, "#6c6c52", 0.5, "2 1.5")}
    ${box({ x: 61, y: 102, width: 6, height: 4, round: 0.6, turn: 26 }, "#9a9a90")}`;
}

function bandolier({ paints }: Sitter): Markup {
  const shells = Array.from({ length: 9 }, (_, index) => {
    // Steps down the strap from its upper right end: the first shell is at 83,92 and the ninth at
    // 43.8,116.4. The step has the strap's slope, about 32 degrees, and so has each shell's turn.
    const [x, y] = [83 - 4.9 * index, 92 + 3.05 * index];
    return box(
      { x: x - 0.95, y: y - 3, width: 1.9, height: 4.8, round: 0.7, turn: -32 },
      paints.gold,
    );
  });
  return html`${line("M85,90L36,120.6", "#5e3c20", 5.6)}${shells}`;
}

function shemagh({ isSmall }: Sitter): Markup {
  // The loose end comes first so that the wrap covers its upper part.
  return html`
    ${fill("M70,92L79,104L72,107L66,95Z", "#b8a888")}
    ${fill("M42,88Q48,81 60,84Q72,81 78,88Q79,95 70,98.6Q60,102.4 50,98.6Q41,95 42,88Z", "#dccfb2")}
    ${fill("M63,86Q74,84 78,88Q79,95 70,98.6Q64,101 58,101Q68,95 63,86Z", "#a8987c")}
    ${!isSmall && line("M44,90Q58,98 75,89M46,94.4Q60,101.4 73,94M52,86L55,98M66,86L64,99", "#5e4c3a", 0.6, 0.7)}`;
}

function neckerchief(): Markup {
  return html`
    ${fill("M47,85.4Q60,92 73,85.4L70,91.4L61,105L59,105L50,91.4Z", "#b43a30")}
    ${fill("M61,89.4Q68,88.6 73,85.4L70,91.4L61,105Z", "#7c2228")}
    ${disc(60, 91.4, 2.6, "#8c2a28")}`;
}

function torc({ paints }: Sitter): Markup {
  const ring = "M47.6,85.6Q60,97 72.4,85.6";
  // The dark stroke is 1 unit wider than the gold one over it and leaves an edge of 0.5 on either
  // side.
  return html`${line(ring, "#5e3a10", 4)}${line(ring, paints.gold, 3)}
    ${disc(47.6, 85.4, 2.5, "#ffe09a")}${disc(72.4, 85.4, 2.5, "#c8933a")}`;
}

function teeth(): Markup {
  const fangs = [1, 2, 3, 4, 5, 6, 7].map((index) => {
    const t = index / 8;
    // A point on the very curve the cord is drawn with, so the fangs hang from it: at t = 0.5 it
    // is 60,95.4. Eighths from 1 to 7 leave both ends of the cord free.
    const [x, y] = [46 + 28 * t, 85.4 + 40 * t * (1 - t)];
    return path`M${x - 1.3},${y}L${x + 1.3},${y}L${x},${y + 5}Z`;
  });
  return html`${line("M46,85.4Q60,105.4 74,85.4", "#4a3020", 1)}${fill(fangs.join(""), "#f4ecd8")}`;
}

function amulet({ paints }: Sitter): Markup {
  return html`${line("M48.6,85.6Q55,94 60,96Q65,94 71.4,85.6", paints.gold, 1)}
    ${disc(60, 98, 3.7, paints.gold)}${disc(60, 98, 2.6, "#1fb8ac")}${disc(59.2, 97.2, 1, "#c8fff6")}`;
}

function dogtags({ paints }: Sitter): Markup {
  // Size only; each tag adds its own place and turn, and the second overlaps the first.
  const tag = { width: 4.4, height: 7, round: 1.6 };
  return html`
    ${dashes("M51,85.6Q55,95 59,98M69,85.6Q65,95 61,98", "#c8ced4", 0.8, ".8 .5")}
    ${box({ ...tag, x: 56.4, y: 97, turn: 10 }, "#6e7a86")}${box({ ...tag, x: 59, y: 98, turn: -7 }, paints.steel)}`;
}

/** Drawn in this order, whatever order they were put on in. */
const PIECES = {
  backpack,
  carrier,
  chestrig,
  sling,
  bandolier,
  shemagh,
  neckerchief,
  torc,
  teeth,
  amulet,
  dogtags,
};

export function gearOnBody(sitter: Sitter): Markup {
  // Going through the table and not the gear fixes the layers. A key listed twice is still painted
  // once, and one that belongs to the head is passed over here.
  const worn = Object.entries(PIECES).filter(([key]) => sitter.look.gear.includes(key));
  return html`${worn.map(([, paint]) => paint(sitter))}`;
}
