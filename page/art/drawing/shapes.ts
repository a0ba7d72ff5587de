import { html, type Markup } from "../../basics/markup";

/*
 * Portraits are drawn on 120 by 120 units: x to the right, y down, the face centred on x 60.
 * Outlines hold points alone (M, L, C, Q and Z in capitals), so that they can be mirrored.
 */

const MIDDLE = 60;

export type Point = readonly [x: number, y: number];

const short = (value: number): string => String(Math.round(value * 100) / 100);

/** A path from a template, its numbers as short as they may be. */
export function path(parts: TemplateStringsArray, ...values: (number | string)[]): string {
  const write = (value: number | string): string =>
    typeof value === "number" ? short(value) : value;
  return String.raw({ raw: parts }, ...values.map(write));
}

/** The path with each of its points elsewhere. */
export function placed(outline: string, move: (x: number, y: number) => Point): string {
  return outline.replace(/(-?[\d.]+)[ ,]+(-?[\d.]+)/g, (_, x, y) =>
    move(Number(x), Number(y)).map(short).join(","),
  );
}

/** The same path on the other side of the face. */
export function mirrored(outline: string): string {
  return placed(outline, (x, y) => [2 * MIDDLE - x, y]);
}

/** The part that the lantern behind the hero's right shoulder lights, a little further out. */
export function lanternSide(outline: string): string {
  return placed(outline, (x, y) => (x > MIDDLE ? [x + 1.2, y - 0.5] : [x, y]));
}

/** Round curls along the points, each bulging to the left of its way. */
export function curls(points: readonly Point[], bulge: number): string {
  const [first, ...others] = points;
  let [x, y] = first!;
  const bumps = others.map(([nextX, nextY]) => {
    const length = Math.hypot(nextX - x, nextY - y);
    const [outX, outY] = [((nextY - y) / length) * bulge, ((x - nextX) / length) * bulge];
    const bump = path`C${x + outX},${y + outY} ${nextX + outX},${nextY + outY} ${nextX},${nextY}`;
    [x, y] = [nextX, nextY];
    return bump;
  });
  return path`M${first![0]},${first![1]}${bumps.join("")}Z`;
}

export function both(outline: string): string {
  return outline + mirrored(outline);
}

const seen = (opacity: number): Markup | false => opacity < 1 && html` opacity="${opacity}"`;

export function fill(outline: string, color: string, opacity = 1): Markup {
  return html`<path d="${outline}" fill="${color}"${seen(opacity)}/>`;
}

export function line(outline: string, color: string, width: number, opacity = 1): Markup {
  return html`<path d="${outline}" fill="none" stroke="${color}" stroke-width="${short(width)}"${seen(opacity)}/>`;
}

/** A line of stitches, links or beads. */
export function dashes(outline: string, color: string, width: number, gaps: string): Markup {
  return html`<path d="${outline}" fill="none" stroke="${color}" stroke-width="${short(width)}" stroke-linecap="butt" stroke-dasharray="${gaps}"/>`;
}

export function disc(x: number, y: number, radius: number, color: string, opacity = 1): Markup {
  return html`<circle cx="${short(x)}" cy="${short(y)}" r="${short(radius)}" fill="${color}"${seen(opacity)}/>`;
}

export interface Oval {
  x: number;
  y: number;
  rx: number;
  ry: number;
  /** Degrees. */
  turn?: number;
}

export function oval({ x, y, rx, ry, turn }: Oval, color: string, opacity = 1): Markup {
  const turned = !!turn && html` transform="rotate(${short(turn)} ${short(x)} ${short(y)})"`;
  return html`<ellipse cx="${short(x)}" cy="${short(y)}" rx="${short(rx)}" ry="${short(ry)}" fill="${color}"${turned}${seen(opacity)}/>`;
}

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
  round?: number;
  /** Degrees about its middle. */
  turn?: number;
}

export function box({ x, y, width, height, round, turn }: Box, color: string): Markup {
  const [middle, center] = [short(x + width / 2), short(y + height / 2)];
  const turned = !!turn && html` transform="rotate(${short(turn)} ${middle} ${center})"`;
  return html`<rect x="${short(x)}" y="${short(y)}" width="${short(width)}" height="${short(height)}"${!!round && html` rx="${round}"`} fill="${color}"${turned}/>`;
}
