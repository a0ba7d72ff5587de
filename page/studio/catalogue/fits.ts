import { type Landmarks, landmarksOf, middleOf } from "./landmarks";

const rounded = (value: number): number => Math.round(value * 1e5) / 1e5;

/** "translate(x y) scale(sx sy)", the one form in which a place is written. */
export function placed(x: number, y: number, sx: number, sy = sx): string {
  const scale = sx === sy ? rounded(sx) : `${rounded(sx)} ${rounded(sy)}`;
  return `translate(${rounded(x)} ${rounded(y)}) scale(${scale})`;
}

export type Numbers = [x: number, y: number, sx: number, sy: number];

export function numbersOf(transform = ""): Numbers {
  const [, x = 0, y = 0] = /translate\((\S+)[ ,]+([^)]+)\)/.exec(transform) ?? [];
  const [, sx = 1, sy = sx] = /scale\(([^ ,)]+)(?:[ ,]+([^)]+))?\)/.exec(transform) ?? [];
  return [Number(x), Number(y), Number(sx), Number(sy)];
}

/** A picture of the body's own lies where it was drawn. */
export const AS_DRAWN = "translate(0 0) scale(1 1)";
export const AS_DRAWN_EVENLY = "translate(0 0) scale(1)";
/** Headgear rises above the full picture, so its own frame begins higher. */
export const HEADGEAR = "translate(256 -128) scale(.5 .5)";

const FIRST = landmarksOf("human_m_medium");

/** What was drawn on the first body, on another: by the size of its head, about the mouth. */
export function onHead(body: Landmarks, [x, y, sx, sy]: Numbers, evenly = false): string {
  const ratio = body.unit / FIRST.unit;
  return placed(
    middleOf(body) + (x - middleOf(FIRST)) * ratio,
    body.mouth[1] + (y - FIRST.mouth[1]) * ratio,
    sx * ratio,
    (evenly ? sx : sy) * ratio,
  );
}

/** The point of the shared beard's picture that comes to lie on the lips. */
const MOUTH_OF_BEARD = [512, 850] as const;

export function beardAt(
  [x, y]: readonly [number, number, ...unknown[]],
  sx: number,
  sy: number,
): string {
  return placed(x - MOUTH_OF_BEARD[0] * sx, y - MOUTH_OF_BEARD[1] * sy, sx, sy);
}

/**
 * The area above a garment's neckline, in which its rear collar would lie over neck and chin:
 * from the picture's top down to `depth`, closed by steps inward and a curve.
 */
export function collarCut(
  [left, right]: readonly [number, number],
  depth: number,
  inset: number,
  { top = 0, step = 3, drop = 31, middle = (left + right) / 2, insetRight = inset } = {},
): string {
  const low = depth + step;
  const curve = `Q${middle} ${depth + drop} ${left + inset} ${low}`;
  return `M${left} ${top}H${right}V${depth}L${right - insetRight} ${low}${curve}L${left} ${depth}Z`;
}

/** All above a helmet's rim: hair is seen only beside the face and below. */
export function aboveRim(body: Landmarks): string {
  const ratio = body.unit / FIRST.unit;
  const [middle, mouth] = body.mouth;
  const x = (from: number): string => (middle + from * ratio).toFixed(4);
  const y = (from: number): string => (mouth + from * ratio).toFixed(4);
  const right = `Q800 380 ${x(115.2)} ${y(36.5)}Q${x(79.36)} ${y(-23.5)} ${x(69.12)} ${y(-78.5)}`;
  const left = `H${x(-69.12)}Q${x(-79.36)} ${y(-23.5)} ${x(-115.2)} ${y(36.5)}Q220 380 0 650Z`;
  return `M0 0H1024V650${right}${left}`;
}

export const box = (left: number, top: number, right: number, bottom: number): string =>
  `M${left} ${top}H${right}V${bottom}H${left}Z`;
