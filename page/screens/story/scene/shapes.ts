/*
 * Computes SVG path data for the silhouette of each place, once, when the module loads. Small
 * helpers return subpaths that start with their own `M`, so they can be joined in one string
 * without a separator. Sizes and positions come from `scatter`, so the same arguments give the
 * same picture. Houses are first made as records, because both their walls and their lit windows
 * are worked out from them.
 */
import type { SceneBase } from "./places";

/*
 * Silhouettes in a space of 600 by 240. Only the middle 300 are seen in a narrow card, so what
 * tells the place stands there.
 */

const FOOT = 240;

/** Something between 0 and 1 that differs from place to place and never from drawing to drawing. */
const scatter = (index: number, salt = 0): number =>
  ((index * index * 31 + index * 47 + salt * 57) % 101) / 100;

/**
 * The end is left out: `each(96, 290, 34)` gives 96, 130, 164, 198, 232 and 266. A caller that
 * must reach the right edge has to ask for one step more.
 */
const each = (from: number, to: number, step: number): number[] =>
  Array.from({ length: Math.ceil((to - from) / step) }, (_, index) => from + index * step);

/**
 * Closes a skyline down to the foot. `line` must begin with bare coordinates, since the `L` before
 * it is added here; later commands such as `Q` may follow.
 */
const filled = (line: string): string => `M0 ${FOOT}L${line}L600 ${FOOT}Z`;

/** Heights along the whole width: jagged rock, or round hills. */
function ridge(y: number, height: number, step: number, salt: number): string {
  // The extra step brings the last point to 600 or beyond. With a step of 34 the points end at
  // 612; without it they would end at 578 and the edge would slope down to the foot.
  return filled(
    each(0, 600 + step, step)
      .map((x, index) => `${x} ${(y - height * scatter(index + 1, salt)).toFixed(0)}`)
      .join("L"),
  );
}

function hills(y: number, height: number, salt: number): string {
  // Four curves of 150 fill the width, and each starts where the one before it ended.
  const tops = each(0, 600, 150).map((x, index) => {
    // For `hills(158, 30, 2)` the first scatter is 0.91, so the control point lies at 158 - 30 *
    // 1.31, about 119. The curve only bends towards it and passes the middle at about 138.
    const top = y - height * (0.4 + scatter(index + 1, salt));
    return `Q${x + 75} ${top.toFixed(0)} ${x + 150} ${y - height * 0.3 * scatter(index + 3, salt)}`;
  });
  return `M0 ${FOOT}V${y}${tops.join("")}V${FOOT}Z`;
}

/**
 * Three tiers, each 0.42 of the height, start at 1, 0.78 and 0.52 of it, so each overlaps the
 * next. The trunk runs from 8 above `y` to 4 below it.
 */
function tree(x: number, y: number, height: number): string {
  const half = height * 0.2;
  const tier = (top: number, width: number): string =>
    `M${x} ${y - height * top}l${width} ${height * 0.42}h${-2 * width}z`;
  return `${tier(1, half * 0.6)}${tier(0.78, half * 0.85)}${tier(0.52, half)}M${x - 1.5} ${y - 8}h3v12h-3z`;
}

/**
 * Each tree keeps to its own step and is shifted within it. The other salt for the shift keeps it
 * from following the height.
 */
const trees = (y: number, height: number, step: number, salt: number): string =>
  each(0, 600, step)
    .map((x, index) => {
      // Between 0.6 and 1.1 of `height`: the first tree of `trees(166, 74, 17, 1)` has scatter
      // 0.57 and is 65 tall.
      const tall = height * (0.6 + 0.5 * scatter(index, salt));
      return tree(Math.round(x + step * scatter(index, salt + 2)), y + 6, Math.round(tall));
    })
    .join("");

interface House {
  x: number;
  /**
   * The line on which the house stands; the walls are drawn 12 further down, so the ground covers
   * their feet.
   */
  y: number;
  width: number;
  /**
   * Up to the eaves; the roof adds half the width.
   */
  height: number;
}

/**
 * Widths run from 26 to 42 and heights from 18 to 44. Index 0 gives 37 by 40.
 */
const houseAt = (x: number, index: number, y: number): House => ({
  x,
  y,
  width: 26 + Math.round(16 * scatter(index, 3)),
  height: 18 + Math.round(26 * scatter(index, 5)),
});

/**
 * Walls and roof are one outline and the chimney a second. The chimney starts 2 above the eaves,
 * hidden by the roof, and its top stands clear of the slope.
 */
const house = ({ x, y, width, height }: House): string =>
  `M${x} ${y + 12}v${-height - 12}l${width / 2} ${-width * 0.5}l${width / 2} ${width * 0.5}v${height + 12}zM${x + width * 0.7} ${y - height - 2}v${-width * 0.45}h4v${width * 0.45}z`;

/**
 * Houses stand 34 apart, so a wider one overlaps its neighbour: the first at 96 is 37 wide and
 * ends at 133, past the next at 130. The index starts again in each street, so streets share one
 * sequence of sizes.
 */
const street = (from: number, to: number, y: number): House[] =>
  each(from, to, 34).map((x, index) => houseAt(x, index, y));

/** A tower with battlements. */
const tower = (x: number, y: number, width: number, height: number): string => {
  // Three teeth and two gaps make up the width, so both corners stand and the path comes back to
  // the height where the teeth began.
  const tooth = width / 5;
  const teeth = `h${tooth}v6h${tooth}v-6h${tooth}v6h${tooth}v-6h${tooth}`;
  return `M${x} ${y}v${-height}${teeth}v${height}z`;
};

/**
 * The foot is fixed at 200 and the crown, a half circle, touches `top`. It runs the same way round
 * as the dungeon's wall, so it is an opening only under the even-odd fill rule.
 */
const arch = (x: number, width: number, top: number): string =>
  `M${x} 200V${top + width / 2}a${width / 2} ${width / 2} 0 0 1 ${width} 0V200Z`;

export interface Shapes {
  /** Half lost in the haze. */
  far: string;
  near: string;
  /** Lit windows, lamps and fires. */
  lights?: readonly (readonly [x: number, y: number])[];
  /** Where water or a wet floor gives the sky back. */
  water?: number;
}

/**
 * Leaves out every third house, from the second on: of the town's eleven, seven are lit. The first
 * window is at about 109, 148.
 */
const windowsOf = (houses: readonly House[]): [number, number][] =>
  houses
    .filter((_, index) => index % 3 !== 1)
    .map(({ x, y, width, height }) => [x + width * 0.35, y - height * 0.6]);

/**
 * The last house on this side ends at 303 and the other side begins at 372, which leaves room for
 * the tower at 316.
 */
const LEFT = street(96, 290, 172);
const RIGHT = street(372, 520, 178);
/**
 * The harbour takes houses 4 to 7 of this row, so a change to its spacing alters the water scene
 * as well as the town.
 */
const FAR_STREET = street(0, 600, 160);

const ground = (y: number): string => filled(`0 ${y}Q300 ${y - 10} 600 ${y}`);

/** What stands against the sky, or before the wall of a room. */
export const SHAPES: Readonly<Record<SceneBase, Shapes>> = {
  town: {
    far: `${hills(158, 30, 2)}${FAR_STREET.map(house).join("")}`,
    near: `${ground(182)}${[...LEFT, ...RIGHT].map(house).join("")}${tower(316, 186, 22, 88)}M313 100l14-30 14 30z`,
    lights: [...windowsOf([...LEFT, ...RIGHT]), [324, 122]],
  },
  forest: {
    far: `${hills(166, 24, 4)}${trees(166, 74, 17, 1)}`,
    near: `${ground(196)}${trees(198, 128, 46, 6)}`,
  },
  mountain: { far: ridge(156, 112, 40, 3), near: ridge(206, 70, 34, 9) },
  water: {
    far: `${hills(156, 26, 5)}${FAR_STREET.slice(4, 8).map(house).join("")}`,
    near: "M120 190h92v4h-92zM132 194v12M160 194v12M190 194v12M404 186l8-84h20l8 84zM401 102h42v-5h-42zM410 97v-16h24v16zM407 81l15-12 15 12zM372 194q48-16 110 0zM246 178l46 0-8 11h-32zM268 178v-46l20 40z",
    lights: [
      [418, 88],
      [170, 150],
      [238, 146],
    ],
    water: 160,
  },
  castle: {
    far: ridge(160, 50, 60, 2),
    near: `${hills(194, 26, 6)}${tower(196, 196, 34, 92)}${tower(372, 196, 34, 84)}${tower(224, 196, 156, 48)}${tower(274, 196, 54, 128)}`,
    lights: [
      [297, 92],
      [297, 126],
      [211, 122],
      [387, 130],
    ],
  },
  road: {
    far: hills(156, 40, 3),
    near: `${hills(190, 30, 7)}${tree(196, 178, 62)}${tree(218, 182, 44)}M392 190v-44h4v8l26-3 6 6-6 6-26 2v25z`,
  },
  swamp: {
    far: `${hills(160, 18, 1)}${trees(162, 44, 39, 4)}`,
    near: `M0 196q70-14 150 0t160-4 150 4 140-2V240H0z${each(180, 440, 23)
      .map((x, index) => `M${x} 200l3-${34 + (index % 4) * 9} 2 ${34 + (index % 4) * 9}z`)
      .join("")}`,
    water: 168,
  },
  desert: { far: hills(168, 46, 2), near: hills(206, 40, 8) },
  wild: { far: hills(158, 44, 1), near: `${hills(196, 34, 5)}${trees(188, 46, 91, 8)}` },
  tavern: {
    far: "M0 0h600v30H0zM96 30h12v150H96zM294 30h12v150h-12zM492 30h12v150h-12zM340 76h120v5H340zM350 62h9v14h-9zM366 58h7v18h-7zM382 64h11v12h-11zM404 60h8v16h-8zM424 64h14v12h-14z",
    near: "M0 196h600v44H0zM176 160h108v7H176zM190 167h7v31h-7zM264 167h7v31h-7zM212 146h9v14h-9zM236 150h12v10h-12zM352 150h150v48H352zM392 128a17 12 0 0 1 34 0v22h-34z",
    lights: [
      [224, 138],
      [300, 54],
      [470, 140],
    ],
  },
  forge: {
    far: "M372 0h84v92l22 34v66H350v-66l22-34zM80 44h140v5H80zM96 49v34M122 49v26M150 49v40M180 49v30",
    near: "M0 196h600v44H0zM228 150h78q26 2 40-10v22q-30 2-40 16h8v6h-68v-6h10q2-18-28-20zM246 184h48v14h-48zM92 164h84v7H92zM100 171h7v27h-7zM160 171h7v27h-7z",
    lights: [
      [414, 158],
      [398, 166],
      [430, 164],
    ],
  },
  dungeon: {
    far: "",
    near: `M0 0H600V240H0Z${arch(176, 104, 62)}${arch(322, 104, 62)}`,
    lights: [
      [301, 104],
      [140, 110],
      [462, 110],
    ],
  },
  cave: {
    far: "M180 200l40-58 30 20 34-44 50 50 38-16 50 48z",
    near: "M0 0H600V240H0ZM150 206q-8-70 44-112l18 20 14-38q50-32 112-14l12 32 22-18q66 38 74 130l-60-6-50 10-64-8z",
  },
};
