export type Brush = CanvasRenderingContext2D;
export type Random = () => number;

/** Every face is painted as if it were so large; the brush is scaled to what it really is. */
export const SIDE = 256;

/** The same numbers for the same seed, so that a set looks alike in every throw. */
export function seeded(seed: number): Random {
  let state = seed >>> 0 || 1;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/** A place in the picture: each of its parts is one draw. */
export const anywhere = (random: Random): [number, number] => [random() * SIDE, random() * SIDE];

export function disc(brush: Brush, x: number, y: number, radius: number): void {
  brush.beginPath();
  brush.arc(x, y, radius, 0, 2 * Math.PI);
  brush.fill();
}

/** Fills the whole picture with a light that fades out from a place. */
export function glowAt(
  brush: Brush,
  [x, y]: readonly [number, number],
  radius: number,
  from: string,
  to: string,
): void {
  const light = brush.createRadialGradient(x, y, 0, x, y, radius);
  light.addColorStop(0, from);
  light.addColorStop(1, to);
  brush.fillStyle = light;
  brush.fillRect(0, 0, SIDE, SIDE);
}

type Point = readonly [number, number];

export function curve(brush: Brush, from: Point, one: Point, two: Point, to: Point): void {
  brush.beginPath();
  brush.moveTo(...from);
  brush.bezierCurveTo(...one, ...two, ...to);
  brush.stroke();
}
