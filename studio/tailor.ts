import { rim } from "../page/art/drawing/body";
import { dashes, disc, fill, line, mirrored, placed } from "../page/art/drawing/shapes";
import { html, type Markup } from "../page/basics/markup";
import { hashOf } from "../page/basics/seeds";
import type { Landmarks } from "../page/studio/catalogue/landmarks";
import { LANTERN } from "./sitter";

/** Half the width of a neckline, which is the same on every body. */
const COLLAR = 16.5;
/** Half the width of the first body over the arms. */
const ARMS = 54.6;

/** Shoulders, arms and trunk as one mass that goes on below every view. */
export const TORSO =
  "M8,260L5.4,150C3.6,119 14,102.5 33,97.6C43,95 50.4,94.8 52.6,89L67.4,89C69.6,94.8 77,95 87,97.6C106,102.5 116.4,119 114.6,150L112,260Z";
/** The same a little wider, so that no shirt shows beside what is worn over it. */
export const COAT =
  "M7.2,260L4.4,150C2.6,118 13.4,101.4 33,96.6C43,94 50.2,94 52.6,88L67.4,88C69.8,94 77,94 87,96.6C106.6,101.4 117.4,118 115.6,150L112.8,260Z";

/** Where clothes end at the neck: all that lies above is skin. */
export const NECKLINE = "M44.6,94Q50,103.6 60,104Q70,103.6 75.4,94";
/** Skin reaches a unit below that, or the scene would shine through. */
const OPENING = "M43.6,70L43.6,94Q50,104.4 60,104.8Q70,104.4 76.4,94L76.4,70Z";

const ARM = "M25.6,126C28.4,140 28,170 28.4,260";
const ARM_SHADE = "M25.6,126C28.4,140 28,170 28.4,260L21,260C21,170 21.5,140 25.6,126Z";
const FAR_ARM_SHADE = "M94.4,126C91.6,140 92,170 91.6,260L86,260C86,170 87,140 94.4,126Z";
const FAR_HALF = "M81,88Q90,112 88,140L91,260L150,260L150,88Z";
const UNDER_CHIN = "M58,87L70,87Q80,96 85,108Q72,104 58,92Z";

const NIGHT = "#150420";

/** Cuts for one body what is drawn for the first one: the neck stays, the shoulders move. */
export interface Tailor {
  fill(outline: string, color: string, opacity?: number): Markup;
  line(outline: string, color: string, width: number, opacity?: number): Markup;
  stitches(outline: string, color: string, width: number, gaps?: string): Markup;
  stud(x: number, y: number, radius: number, color: string): Markup;
  /** A piece of clothing; what lies on it ends at its edge. The lantern lights outer ones. */
  piece(outline: string, color: string, inside?: Markup, isLit?: boolean): Markup;
  /** What turns away from the ember, and what arms and chin throw. */
  shadows(depth?: number): Markup;
  /** The lines between arms and trunk. */
  arms(color: string, width?: number): Markup;
}

export function tailorFor({ breadth }: Landmarks): Tailor {
  const stretch = (ARMS * breadth - COLLAR) / (ARMS - COLLAR);
  const across = (x: number): number => {
    const beyond = Math.max(0, Math.abs(x - 60) - COLLAR);
    return x + Math.sign(x - 60) * beyond * (stretch - 1);
  };
  const sized = (outline: string): string => placed(outline, (x, y) => [across(x), y]);
  const tailor: Tailor = {
    fill: (outline, color, opacity) => fill(sized(outline), color, opacity),
    line: (outline, color, width, opacity) => line(sized(outline), color, width, opacity),
    stitches: (outline, color, width, gaps = "1.8 1.6") =>
      dashes(sized(outline), color, width, gaps),
    stud: (x, y, radius, color) => disc(across(x), y, radius, color),
    piece(outline, color, inside, isLit = true) {
      const shape = sized(outline);
      return html`${isLit && rim(shape, LANTERN)}${fill(shape, color)}${inside && within(shape, inside)}`;
    },
    shadows: (depth = 0.26) => html`
      ${tailor.fill(FAR_HALF, NIGHT, depth)}
      ${tailor.fill(ARM_SHADE, NIGHT, depth * 0.9)}
      ${tailor.fill(FAR_ARM_SHADE, NIGHT, depth * 0.9)}
      ${tailor.fill(UNDER_CHIN, "#0c0414", depth)}`,
    arms: (color, width = 1) => tailor.line(ARM + mirrored(ARM), color, width),
  };
  return tailor;
}

/** Cut off at an outline. The same picture always gets the same text. */
export function within(outline: string, inside: Markup, rule = "nonzero"): Markup {
  const id = `c${hashOf(outline).toString(36)}`;
  return html`<clipPath id="${id}"><path d="${outline}" clip-rule="${rule}"/></clipPath><g clip-path="url(#${id})">${inside}</g>`;
}

export const EVERYWHERE = "M-90,-90L210,-90L210,350L-90,350Z";

/** All of a garment but its neckline. */
export const openAtNeck = (garment: Markup): Markup =>
  within(EVERYWHERE + OPENING, garment, "evenodd");

/** A band along the neckline. */
export const collar = (color: string, width: number, edge: string): Markup =>
  html`${line(NECKLINE, edge, width + 1)}${line(NECKLINE, color, width)}`;
