/*
 * Paints the backgrounds, one for each id in SCENES. scene looks the id up and lays three things
 * on each other: the paints for a sitter with that background, a backdrop over the whole area, and
 * the scene's own shapes. SVG paints later shapes on top, so within a scene the order of the lines
 * decides what stands in front. The helpers turn numbers or path strings into markup, and those
 * with a seed repeat the same picture. An edge passed to land has to begin at -2 and end at 122,
 * or the sides would slant.
 */
import { both, box, dashes, disc, fill, line, path } from "../page/art/drawing/shapes";
import { own } from "../page/basics/data";
import { html, type Markup } from "../page/basics/markup";
import { rng } from "../page/basics/seeds";
import { landmarksOf } from "../page/studio/catalogue/landmarks";
import { FIRST_BODY } from "../page/studio/catalogue/pictures";
import { paintsFor, sitterFor } from "./sitter";

/*
 * What stands behind the heroes: calm in the middle, where they are, and darker than they are.
 * Views show the square from (0, 0) to (120, 120); what is painted goes on a little beyond it.
 */

const [LEFT, TOP, RIGHT, BOTTOM] = [-2, -32, 122, 152];

/** From an edge of the land down to the picture's end. */
const land = (edge: string, color: string, opacity?: number): Markup =>
  fill(`M${LEFT},${BOTTOM}L${edge}L${RIGHT},${BOTTOM}Z`, color, opacity);

/**
 * Wider than high: the forge's fire has radii of 62 and 49.6. The paint with the id fglow must be
 * in the same drawing.
 */
const glow = (x: number, y: number, radius: number): Markup =>
  html`<ellipse cx="${x}" cy="${y}" rx="${radius}" ry="${radius * 0.8}" fill="url(#fglow)"/>`;

/** Sparks, stars or dust, always at the same places. */
function specks(seed: number, count: number, color: string, [top, bottom]: [number, number]) {
  // Each speck takes four draws in a row: x, y, radius, opacity. One draw more or less would move
  // the specks after it.
  const draw = rng(seed);
  // The cube favours small specks: a draw of 0.5 gives a radius of 0.32, and only draws near 1
  // come close to 0.8.
  const speck = (): Markup =>
    disc(
      120 * draw(),
      top + (bottom - top) * draw(),
      0.25 + 0.55 * draw() ** 3,
      color,
      0.35 + 0.6 * draw(),
    );
  return html`${Array.from({ length: count }, speck)}`;
}

/** A wall of blocks, each row moved by half a block. */
function blocks(high: number, wide: number, color: string, opacity: number): Markup {
  // 184 is the height from TOP to BOTTOM and 124 the width from LEFT to RIGHT; both must follow if
  // those bounds change. Blocks 9 high give 21 rows, the last running past the bottom.
  const rows = Array.from({ length: Math.ceil(184 / high) }, (_, row) => {
    const y = TOP + row * high;
    const joints = Array.from({ length: Math.ceil(124 / wide) + 1 }, (_, at) => {
      // With blocks 17 wide, even rows have joints at -2, 15, 32 and odd ones at 6.5, 23.5, 40.5.
      const x = LEFT + at * wide + (row % 2 ? wide / 2 : 0);
      return `M${x},${y}L${x},${y + high}`;
    });
    return `M${LEFT},${y}L${RIGHT},${y}${joints.join("")}`;
  });
  // One path for the whole wall: half transparent lines painted one by one would darken where they
  // meet.
  return line(rows.join(""), color, 0.7, opacity);
}

function tree(x: number, width: number, color: string): Markup {
  // The trunk narrows upwards: tree(10, 11) is 17 wide at the foot and 9 at the top. The branches
  // sit at fixed heights, whatever the width.
  const [left, right] = [x - width / 2, x + width / 2];
  return html`${fill(path`M${left - 3},${BOTTOM}Q${left},110 ${left + 0.6},60L${left + 1},${TOP}L${right - 1},${TOP}L${right - 0.6},60Q${right},110 ${right + 3},${BOTTOM}Z`, color)}
    ${fill(path`M${left + 1},34Q${left - 8},26 ${left - 14},12Q${left - 5},20 ${left + 1},26ZM${right - 1},48Q${right + 8},40 ${right + 13},24Q${right + 5},34 ${right - 1},40Z`, color)}`;
}

/**
 * The tips are at y. Three tiers widen the tree to 18 at y + 42, and from there it goes straight
 * down, so pines at 36 are solid from 78 until the land covers them.
 */
const pines = (y: number, xs: readonly number[], color: string): Markup =>
  fill(
    xs
      .map(
        (x) =>
          path`M${x - 9},${BOTTOM}L${x - 9},${y + 42}L${x - 4},${y + 28}L${x - 6.4},${y + 28}L${x - 2.4},${y + 14}L${x - 4},${y + 14}L${x},${y}L${x + 4},${y + 14}L${x + 2.4},${y + 14}L${x + 6.4},${y + 28}L${x + 4},${y + 28}L${x + 9},${y + 42}L${x + 9},${BOTTOM}Z`,
      )
      .join(""),
    color,
  );

/** An opening with a round top, with the light or the dark behind it. */
const arch = (x: number, y: number, half: number, foot: number): string =>
  path`M${x - half},${foot}L${x - half},${y + half}C${x - half},${y + half * 0.4} ${x - half * 0.5},${y} ${x},${y}C${x + half * 0.5},${y} ${x + half},${y + half * 0.4} ${x + half},${y + half}L${x + half},${foot}Z`;

/**
 * The left pillar only; both adds its mirror image, from 97 to 117.
 */
const PILLAR = "M3,18L23,18L21,23L5,23ZM6,23L20,23L20,152L6,152Z";

/**
 * Fills the width with houses from left to right. One generator serves sizes and windows, so a
 * change to the window grid also reshapes the houses that follow.
 */
function towers(seed: number, base: number, color: string, lit: string): Markup {
  const draw = rng(seed);
  let x = LEFT;
  const houses: Markup[] = [];
  while (x < RIGHT) {
    // A smaller y is higher up, so base is the highest a roof can be, and the lowest lies almost
    // 30 below it.
    const [width, top] = [8 + 8 * draw(), base + 30 * draw()];
    // The extra 0.5 reaches under the next house, so that no backdrop shows at the seam.
    houses.push(box({ x, y: top, width: width + 0.5, height: BOTTOM - top }, color));
    for (let y = top + 3; y < 118; y += 5) {
      // Starting before x + width - 2, a window 1.5 wide keeps at least 0.5 of wall on its right.
      // A house 8 wide gets two columns, at 1.8 and 5.2.
      for (let at = x + 1.8; at < x + width - 2; at += 3.4) {
        if (draw() < 0.3) houses.push(box({ x: at, y, width: 1.5, height: 2.2 }, lit));
      }
    }
    // At least 8 each time, so the loop ends; the last house may reach beyond RIGHT.
    x += width;
  }
  return html`${houses}`;
}

/**
 * Functions, so that only the scene asked for is computed.
 */
const SCENES: Readonly<Record<string, () => Markup>> = {
  // Three arches inside each other, with half widths of 18, 14 and 10, go from near black to
  // orange and form the mouth of the fire.
  forge: () => html`
    ${blocks(9, 17, "#0a0503", 0.42)}
    ${fill(arch(12, 58, 18, 152), "#120805")}${fill(arch(12, 64, 14, 152), "#7a2c0c")}${fill(arch(12, 72, 10, 152), "#d8641c")}${fill("M4,112Q6,98 10,92Q10,100 14,86Q20,98 20,112Z", "#ffc25a")}
    ${line("M86,14L120,14M92,14L92,30M101,14L101,36M110,14L110,28", "#0a0604", 1.6)}
    ${fill("M88,30L96,30L96,35L88,35ZM99.6,36L102.4,36L103.6,46L98.4,46ZM106,28Q110,40 114,28L116,30Q110,46 104,30Z", "#0a0604")}
    ${glow(10, 96, 62)}${specks(5, 34, "#ffb04a", [30, 118])}`,
  // Every other bottle starts 2 lower and is 2 shorter, 44 + 8 against 42 + 10, so all stand on
  // the shelf at 52. The mugs end at 69 + 9 = 78, on the lower one.
  tavern: () => html`
    ${line("M20,-32L20,152M40,-32L40,152M80,-32L80,152M100,-32L100,152", "#0c0604", 0.8, 0.5)}
    ${fill("M-2,4L122,4L122,13L-2,13Z", "#140b06")}${fill("M-2,4L122,4L122,5.4L-2,5.4Z", "#6a4424", 0.6)}
    ${fill(arch(16, 32, 11, 66), "#140b06")}${fill(arch(16, 34.4, 8.8, 63.6), "#3a4a66")}${line("M16,34L16,64M7,50L25,50", "#140b06", 1.2)}
    ${fill("M88,52L122,52L122,55L88,55ZM88,78L122,78L122,81L88,81Z", "#140b06")}
    ${[91, 97, 104, 110, 116].map((x, at) => html`${box({ x, y: 42 + (at % 2) * 2, width: 4, height: 10 - (at % 2) * 2, round: 1 }, ["#4a6a4a", "#8a4a2a", "#3a4a5a"][at % 3]!)}${box({ x: x + 1.2, y: 38.6 + (at % 2) * 2, width: 1.6, height: 4 }, "#20140c")}`)}
    ${[93, 103, 113].map((x) => html`${box({ x, y: 69, width: 6.4, height: 9, round: 1 }, "#7a5a34")}${line(`M${x + 6.4},71Q${x + 9.6},73.6 ${x + 6.4},76`, "#7a5a34", 1.2)}`)}
    ${line("M94,13L94,20", "#140b06", 1)}${box({ x: 91, y: 20, width: 6, height: 8, round: 1.4 }, "#ffc868")}${line("M91,24L97,24M94,20L94,28", "#5a3010", 0.8)}
    ${glow(94, 24, 34)}${glow(60, 128, 70)}`,
  // Pale pines first, then darker ones, then the trunks. The ground comes after them and hides
  // their feet.
  forest: () => html`
    ${fill("M44,-32L64,-32L40,152L2,152ZM78,-32L90,-32L82,152L56,152Z", "#d8e0a0", 0.07)}
    ${pines(36, [34, 48, 74, 88], "#1d3420")}${pines(46, [22, 60, 100], "#16291a")}
    ${tree(10, 11, "#0e1c12")}${tree(110, 13, "#0c180f")}${tree(27, 5, "#122216")}
    ${fill("M5.4,40L7,60L6,90L4.6,60ZM105,50L107,76L105.6,104L104,76Z", "#3f5c34", 0.7)}
    ${land("-2,112Q20,102 44,110Q80,118 122,104", "#08110a")}
    ${specks(8, 20, "#e8f09a", [40, 112])}`,
  // Stars come first, so that moon and hills cover those behind them. The moon is a long arc out
  // and a shorter one back, which leaves a crescent.
  night: () => html`
    ${specks(3, 70, "#ffffff", [-30, 84])}
    ${fill("M90,14.6A10.2,10.2 0 1 0 103.6,27.4A9.8,9.8 0 0 1 90,14.6Z", "#f2e6c0")}
    ${land("-2,84L14,66L26,78L40,62L58,84L78,70L92,82L108,64L122,78", "#0c1330")}
    ${land("-2,100Q24,86 52,98Q88,108 122,90", "#070b1c")}`,
  // An arc cannot end where it starts, so each circle is two halves. The triangles' corners lie on
  // the outer ring, 48 from its centre at 60,50: 48 times the cosine of 30 degrees is 41.6, hence
  // 18.4 and 101.6.
  arcane: () => html`
    ${line("M16,50A44,44 0 1 1 104,50A44,44 0 1 1 16,50M12,50A48,48 0 1 1 108,50A48,48 0 1 1 12,50", "#9a7bff", 0.7, 0.5)}
    ${dashes("M22,50A38,38 0 1 1 98,50A38,38 0 1 1 22,50", "#7c62d0", 0.9, "2.4 3")}
    ${line("M60,2L101.6,74L18.4,74ZM60,98L18.4,26L101.6,26Z", "#8a6cf0", 0.5, 0.4)}
    ${[
      [60, 2],
      [101.6, 26],
      [101.6, 74],
      [18.4, 26],
      [18.4, 74],
    ].map(([x, y]) => html`${disc(x!, y!, 3.2, "#140c2a")}${disc(x!, y!, 1.7, "#c8b0ff", 0.9)}`)}
    ${fill("M8,92L12,82L16,92L12,108ZM106,88L110,76L114,88L110,106Z", "#7a5ce0")}${fill("M12,82L16,92L12,108ZM110,76L114,88L110,106Z", "#3c2a80")}
    ${specks(12, 34, "#d8c8ff", [0, 118])}`,
  // The pale stones begin at 20 and 46, where rows of the wall begin: -32 + 4 * 13 and -32 + 6 *
  // 13. Another row height would part them from the joints.
  stone: () => html`
    ${blocks(13, 25, "#000000", 0.4)}
    ${fill("M0,20L24,20L24,32L0,32ZM88,46L112,46L112,58L88,58Z", "#ffffff", 0.03)}
    ${fill(arch(15, 16, 9, 62), "#101014")}${fill(arch(15, 18.4, 6.8, 60), "#54647c")}${line("M15,18L15,60M8,38L22,38", "#101014", 1.2)}
    ${fill("M9,60L21,60L52,152L14,152Z", "#a8bcd8", 0.06)}
    ${line("M90,14L116,14", "#0c0c10", 1.8)}${fill("M93,14L113,14L113,64L103,74L93,64Z", "#5a1f24")}${fill("M103,14L113,14L113,64L103,74Z", "#3a1218")}
    ${fill("M103,28L106.4,38L103,50L99.6,38Z", "#c89a4a", 0.85)}`,
  plain: () => html`${glow(60, 150, 70)}`,
  // The rock is a single outline along the picture's edge and back round the opening, so the
  // backdrop stays visible in the middle.
  cave: () => html`
    ${fill("M-2,-32L122,-32L122,152L106,152Q112,110 102,84Q108,50 98,30Q94,18 80,20L76,34L70,17L58,13L54,24L48,12Q28,14 22,32L17,48L14,34Q8,60 16,84Q10,120 18,152L-2,152Z", "#0c0705", 0.9)}
    ${line("M22,58L27,52L33,53L37,49M24,58L24,63M31,57L32,62M27,52L25,48M96,60L90,57L86,58M96,60L96,65M90,58L90,63M86,58L84,54", "#a8502c", 1.2, 0.55)}
    ${glow(60, 126, 72)}${specks(9, 30, "#ffb25a", [40, 118])}`,
  // The dark strips are written out for each pillar because both lie on its right side. A mirror
  // image of 15 to 20 would be 100 to 105, on the left of the other pillar.
  temple: () => html`
    ${fill("M30,-32L90,-32L78,152L42,152Z", "#fff0c8", 0.08)}
    ${fill("M-2,4L122,4L122,14L-2,14Z", "#8c7e60", 0.8)}${line("M-2,14L122,14M-2,7L122,7", "#2c2618", 0.8, 0.6)}
    ${fill(both(PILLAR), "#b8a986", 0.75)}${fill("M15,23L20,23L20,152L15,152ZM109,23L114,23L114,152L109,152Z", "#2c2618", 0.45)}
    ${line(both("M9,24L9,152M12.4,24L12.4,152M16,24L16,152"), "#3a3222", 0.7, 0.6)}
    ${fill("M29,34L36,34L36,152L29,152ZM84,34L91,34L91,152L84,152Z", "#6a5e46", 0.7)}
    ${line("M34,112L86,112M30,120L90,120", "#2c2618", 0.8, 0.5)}`,
  // The posts run from the rail's lower edge at 111 to 153, one past BOTTOM, so none ends in view.
  ship: () => html`
    ${fill("M-2,40Q14,30 30,38Q40,30 54,38L54,44L-2,44ZM70,28Q84,20 98,28Q110,22 122,30L122,35L70,35Z", "#dfeaf2", 0.16)}
    ${land("-2,76L122,76", "#14304a")}${line("M4,84L26,84M40,90L58,90M84,82L116,82M10,98L34,98M92,96L112,96", "#7fa6c4", 0.8, 0.4)}
    ${fill("M99,-32L105,-32L106,152L98,152Z", "#2a1a10")}${fill("M76,8L122,8L122,11L76,11Z", "#2a1a10")}
    ${fill("M78,11L122,11L122,56Q98,62 80,52Q84,32 78,11Z", "#cbbd9c", 0.5)}${fill("M104,11L122,11L122,56Q112,59 104,58.6Z", "#4a4232", 0.4)}
    ${line("M-2,-10L26,112M10,-32L10,112M-2,20L16,20M-2,44L16,44M-2,68L16,68M-2,92L18,92", "#1a100a", 0.9, 0.8)}
    ${fill("M-2,106L122,106L122,111L-2,111Z", "#3a2416")}${fill("M-2,106L122,106L122,107.2L-2,107.2Z", "#8a6038")}
    ${[6, 24, 42, 78, 96, 114].map((x) => box({ x, y: 111, width: 3.4, height: 42 }, "#2a1a10"))}`,
  desert: () => html`
    ${disc(28, 28, 9, "#fff0c0", 0.85)}${disc(28, 28, 14, "#fff0c0", 0.16)}
    ${fill("M72,78L92,48L112,78Z", "#a87c48")}${fill("M92,48L112,78L97,78Z", "#6a4826")}${fill("M100,78L112,60L124,78Z", "#94683a")}${fill("M112,60L124,78L115,78Z", "#5c3e20")}
    ${land("-2,82Q28,68 60,80Q92,90 122,74", "#a87840")}${land("-2,96Q36,84 74,98Q100,106 122,94", "#7c5228")}
    ${fill("M-2,96Q36,84 74,98Q40,94 -2,112Z", "#c89858", 0.5)}`,
  frontier: () => html`
    ${disc(88, 66, 15, "#ffd07a", 0.9)}${disc(88, 66, 22, "#ffd07a", 0.16)}
    ${fill("M-2,36L50,33L122,37L122,38.6L50,36L-2,39ZM20,50L122,46L122,48L20,53Z", "#ffb45a", 0.28)}
    ${land("-2,84L6,84L9,60L30,60L33,68L38,68L42,84L76,84L122,82", "#7a3418")}${fill("M24,60L30,60L33,68L38,68L42,84L28,84Z", "#4a1c10")}
    ${land("-2,96Q40,88 74,95Q100,100 122,92", "#2e130a")}
    ${fill("M102,102L102,66Q102,62.6 104.6,62.6Q107.2,62.6 107.2,66L107.2,80L111,80L111,72Q111,70 113,70Q115,70 115,72L115,84.4L107.2,84.4L107.2,102ZM102,88L94,88L94,77Q94,75 96,75Q98,75 98,77L98,84L102,84Z", "#1c0c08")}`,
  // Paler towers first, with roofs between 30 and 60, then darker ones between 56 and 86 in front.
  // Two seeds keep the rows from having the same outline.
  city: () => html`
    ${specks(21, 24, "#ffffff", [-30, 30])}
    ${towers(4, 30, "#141a36", "#6a6a8a")}${towers(17, 56, "#080a16", "#e0b060")}`,
  // The lit arch lies on the left ruin and has to follow it, or the wall would cover it.
  battlefield: () => html`
    ${fill("M-2,22Q20,6 44,16Q34,24 46,32Q20,28 -2,42ZM122,10Q98,0 80,12Q92,16 84,26Q104,22 122,32Z", "#100c0a", 0.4)}
    ${land("-2,76L18,72L40,80L64,76L92,82L122,74", "#2c221a")}
    ${fill("M-2,152L-2,50L5,50L5,44L11,44L11,52L17,55L19,64L25,67L27,82L34,88L36,152ZM122,152L122,58L115,54L112,64L106,66L103,78L96,82L93,152Z", "#120d0a")}
    ${fill(arch(9, 66, 4, 84), "#b8622a", 0.6)}
    ${line("M88,110L80,36M42,112L46,58", "#0c0806", 1.5)}${fill("M80,36L100,34L94,42L101,50L81.6,51Z", "#6a2018")}${fill("M90,35L100,34L94,42L101,50L91,50.6Z", "#42120e")}
    ${glow(60, 124, 66)}${specks(31, 34, "#ff9a4a", [20, 116])}`,
};

export function scene(bg: string): Markup {
  // No hero is painted here, but the paints are made for a sitter, so the first body serves as
  // one.
  const sitter = sitterFor(landmarksOf(FIRST_BODY), { bg });
  const painted = own(SCENES, bg);
  // An id without a painter stops here instead of giving a bare backdrop.
  if (!painted) throw new Error(`Nobody paints the scene "${bg}".`);
  const wall = { x: LEFT, y: TOP, width: RIGHT - LEFT, height: BOTTOM - TOP };
  return html`${paintsFor(sitter)}${box(wall, sitter.paints.backdrop)}${painted()}`;
}
