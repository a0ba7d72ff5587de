/*
 * Holds the map's landmarks and its compass rose as ready SVG markup. The strokes of each kind are
 * wrapped in a shared frame once, as the module loads, and a lookup by kind then hands out the
 * finished drawing. Lines take the colour of the text around them, so a style sheet can tint a
 * glyph by its colour alone.
 */
import { type Markup, raw } from "../../basics/markup";
import type { Kind } from "../../rules/map/kinds";

/** The landmarks, drawn in strokes about the middle of a square of 20 units. */
const STROKES: Readonly<Record<Kind, string>> = {
  town: "M-9 7H9M-8 7V-1L-4.5-5-1 0V7M-1 7V-3L3.500-8 8-3V7M3 7V3H5V7",
  keep: "M-5 8V-3H5V8ZM-6.500-3V-8H-3.500V-5.500H-1.500V-8H1.500V-5.500H3.500V-8H6.500V-3ZM-1.500 8V4.500A1.500 1.500 0 0 1 1.500 4.500V8",
  chapel: "M-6.500 8V1L0-4.500 6.500 1V8ZM0-4.500V-10M-2.200-7.800H2.200M-1.500 8V4.500H1.500V8",
  mill: "M-3.500 8L-2-1H2L3.500 8ZM0-2.500L-7-8.500M0-2.500L7-8.500M0-2.500L-6.500 3M0-2.500L6.500 3",
  grave: "M-5.500 8V-2.500A5.500 5.500 0 0 1 5.500-2.500V8ZM0-4.500V3M-2.500-2H2.500M-8 8H8",
  cave: "M-9 7.500C-9-3-5-7.500 0-7.500S9-3 9 7.500ZM-4 7.500C-4 2-2.500-.500 0-.500S4 2 4 7.500",
  tent: "M-8.500 7.500L0-7.500 8.500 7.500ZM0-7.500V7.500M0 1L-3.500 7.500",
  trees:
    "M-3.500 8V5M-8.500 5H1.500L-1.500 1H.500L-3.500-8-7.500 1H-5.500ZM5.500 8V3M5.500 3A3.200 3.600 0 1 1 5.600 3",
  water: "M-9-3Q-6-7-3-3T3-3 9-3M-9 3.500Q-6-.500-3 3.500T3 3.500 9 3.500",
  house: "M-8.500 0L0-7.500 8.500 0M-6-2V7.500H6V-2M-1.500 7.500V2.500H1.500V7.500",
  pass: "M-7.500 8C-1 8-2 4-4 1.500S-2.500-3 1-3.500 6-5 6-6",
  peak: "M-9.500 7.500L-2.500-7 1.500 1 4.500-3.500 9.500 7.500ZM-5-2L-3-.500-1.500-2 .200-1.500",
  site: "M0-7A7 7 0 1 1-.100-7M0-1.800A1.800 1.800 0 1 1-.100-1.800",
};

/**
 * The box reaches from -11 to 11 while the strokes keep within 10: the spare unit takes half the
 * line's width, 0.85, which would otherwise be cut off at the rim.
 */
const LOOK =
  'viewBox="-11 -11 22 22" fill="none" stroke="currentColor" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true"';

/**
 * Pasted straight behind the closing quote of the path's d, so an entry must begin with a space.
 */
const EXTRA: Partial<Record<Kind, string>> = {
  pass: ' stroke-dasharray="3 2.600"',
};

/**
 * The strings go in as raw markup, so they are put together from this module's constants alone.
 * Object.fromEntries forgets which keys it was given; the cast holds because STROKES must name
 * every kind.
 */
const drawn = Object.fromEntries(
  Object.entries(STROKES).map(([kind, path]) => [
    kind,
    raw(`<svg class="glyph" ${LOOK}><path d="${path}"${EXTRA[kind as Kind] ?? ""}/></svg>`),
  ]),
) as Record<Kind, Markup>;

/**
 * There is no fallback: a new kind needs its strokes above, and the type of STROKES asks for them.
 */
export const glyph = (kind: Kind): Markup => drawn[kind];

/** A rose of eight points with the north marked. */
export const COMPASS_ROSE: Markup =
  raw(`<svg class="compass-rose" viewBox="-50 -58 100 108" aria-hidden="true">
  <circle r="30" fill="none" stroke="currentColor" stroke-width=".8" opacity=".7"/>
  <circle r="26" fill="none" stroke="currentColor" stroke-width="2.500" stroke-dasharray="1 3.084" opacity=".5"/>
  <g fill="currentColor" opacity=".55"><path d="M0 0L4.500-8 21-21 8-4.500ZM0 0L8 4.500 21 21 4.500 8ZM0 0L-4.500 8-21 21-8 4.500ZM0 0L-8-4.500-21-21-4.500-8Z"/></g>
  <g fill="currentColor"><path d="M0 0L0-42 7-7ZM0 0L42 0 7 7ZM0 0L0 42-7 7ZM0 0L-42 0-7-7Z"/></g>
  <g fill="#1c1410" stroke="currentColor" stroke-width=".7"><path d="M0 0L0-42-7-7ZM0 0L42 0 7-7ZM0 0L0 42 7 7ZM0 0L-42 0-7 7Z"/></g>
  <text y="-46" text-anchor="middle" fill="currentColor" font-size="11">N</text></svg>`);
