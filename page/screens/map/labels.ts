import type { Point } from "../../rules/map/space";
import { unCode } from "../../rules/world/wording";
import type { Frame } from "./camera";

const LONGEST = 22;

/** A name in at most two lines, without the ids that the Game Master writes into names. */
export function wrap(name: string, longest = LONGEST): string[] {
  const lines: string[] = [];
  for (const word of unCode(name).split(/\s+/)) {
    const last = lines.at(-1);
    if (last !== undefined && `${last} ${word}`.length <= longest) {
      lines[lines.length - 1] = `${last} ${word}`;
    } else lines.push(word);
  }
  const two = lines.slice(0, 2);
  if (lines.length > 2) {
    two[1] = `${two[1]!.replace(/\s*\S+$/, "").slice(0, longest - 1)}…`;
  }
  return two.map((line) => (line.length > longest + 4 ? `${line.slice(0, longest)}…` : line));
}

export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const meet = (one: Box, other: Box): boolean =>
  one.left < other.right &&
  other.left < one.right &&
  one.top < other.bottom &&
  other.top < one.bottom;

/** A marker on the screen, with the size of its name. */
export interface Mark extends Point {
  width: number;
  height: number;
  /** Where the party is, and what was picked: their names are never given up for other markers. */
  isFirst?: boolean;
}

export interface Placed {
  name: "below" | "above" | "hidden";
  /** How far the name slides inwards from the sheet's edge. */
  slide: number;
  /** A marker that would lie on another one is a small dot until the player comes nearer. */
  isDot: boolean;
}

/** Half of a marker without its corners, what its badges add, and the distance of its name. */
const CORE = 13;
const BADGES = 5;
const BELOW = 20;
const ABOVE = 22;
/** A name that is in the way may step aside a little. */
const ASIDE = [0, 20, -20, 34, -34];
const MOST_SLIDE = 60;
const EDGE = 4;
/** Two names that touch read as one. */
const SPACE = 3;

const around = ({ x, y }: Point, half: number): Box => ({
  left: x - half,
  top: y - half,
  right: x + half,
  bottom: y + half,
});

interface NameBox extends Box {
  name: Placed["name"];
  slide: number;
}

/**
 * Where a name may stand: below its marker, else above, and inside the sheet. Markers beyond its
 * edge have names as well, which are there when the land is dragged.
 */
function nameBoxes({ x, y, width, height }: Mark, frame: Frame): NameBox[] {
  if (!width) return [];
  const half = width / 2;
  const isAway = x < 0 || y < 0 || x > frame.width || y > frame.height;
  const [least, most] = [half + EDGE - x, frame.width - half - EDGE - x];
  if (!isAway && (least > MOST_SLIDE || most < -MOST_SLIDE)) return [];
  return ASIDE.flatMap((aside) => {
    const slide = isAway ? aside : Math.max(least, Math.min(aside, most));
    const left = x - half + slide;
    const box = (name: Placed["name"], top: number): NameBox => {
      const [start, end] = [left - SPACE, left + width + SPACE];
      return { name, slide, left: start, top, right: end, bottom: top + height };
    };
    return [box("below", y + BELOW), box("above", y - ABOVE - height)];
  }).filter(({ top, bottom }) => isAway || (top >= 0 && bottom <= frame.height));
}

/**
 * Names never pile up: each goes below its marker, else above it, else it waits until the player
 * comes nearer. The first marks choose first; names keep clear of the boxes that are taken.
 */
export function placeNames(marks: readonly Mark[], taken: readonly Box[], frame: Frame): Placed[] {
  const placed = marks.map((): Placed => ({ name: "hidden", slide: 0, isDot: false }));
  const shown = [...marks.entries()];
  const boxes: Box[] = [...taken];

  const setName = (index: number, box: NameBox | undefined): void => {
    if (!box) return;
    boxes.push(box);
    Object.assign(placed[index]!, { name: box.name, slide: Math.round(box.slide) });
  };
  const free = (mark: Mark, among: readonly Box[]): NameBox | undefined =>
    nameBoxes(mark, frame).find((box) => !among.some((one) => meet(box, one)));

  const cores = shown.map(([, mark]) => around(mark, CORE));
  const whole = shown.map(([, mark]) => around(mark, CORE + BADGES));
  for (const [place, [index, mark]] of shown.entries()) {
    if (!mark.isFirst) break;
    boxes.push(whole[place]!);
    setName(index, free(mark, [...boxes, ...whole]) ?? free(mark, boxes));
  }
  const markers: Box[] = boxes.slice(taken.length);
  for (const [place, [index, mark]] of shown.entries()) {
    if (mark.isFirst) continue;
    const core = cores[place]!;
    if (markers.some((other) => meet(core, other))) placed[index]!.isDot = true;
    else {
      markers.push(core);
      boxes.push(whole[place]!);
    }
  }
  for (const [index, mark] of shown) {
    if (!mark.isFirst && !placed[index]!.isDot) setName(index, free(mark, boxes));
  }
  return placed;
}
