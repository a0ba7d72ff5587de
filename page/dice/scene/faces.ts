import { lum, rgba, shade } from "../sets/colors";
import type { DiceSet } from "../sets/themes";
import type { DieSpec, FaceFrame } from "../solids/numbering";
import { atlasOf, INSET } from "./atlas";
import { type Brush, SIDE, seeded } from "./brush";
import { type FontId, type Numeral, quiet, write } from "./numerals";
import { paintBase } from "./patterns";

/** Twenty faces of the usual size would weigh more than anybody can see. */
const CELL = 256;
const SMALL_CELL = 192;
const MANY_FACES = 12;

/** The numbers of one face; on a d4 one beside each of its three corners. */
function numeralsOf(die: DieSpec, index: number): Numeral[] {
  const face = die.faces[index]!;
  if (die.kind === 4) {
    return face.corners.map((corner, place) => {
      const [u, v] = face.places[place]!;
      const [x, y] = [u - 0.5, 0.5 - v];
      const number = die.corners.findIndex((one) => one.distanceTo(corner) < 0.001);
      return {
        text: die.labels[number]!,
        x: SIDE * (0.5 + 0.47 * x),
        y: SIDE * (0.5 + 0.47 * y),
        size: die.numeral * SIDE,
        turn: Math.atan2(x, -y),
        stretch: 1.35,
      };
    });
  }
  const text = die.labels[die.faceLabel[index]!]!;
  // On a kite the room is at the wide end.
  const low = [10, "tens", "units"].includes(die.kind) ? 0.08 : 0;
  const size = die.numeral * SIDE * (text.length > 1 ? 0.92 : 1);
  return [{ text, x: SIDE / 2, y: SIDE * (0.5 + low), size }];
}

/** Worn edges: without them a dark die sinks into the dark page. */
function wear(brush: Brush, { base, base2, pattern }: DiceSet, { places }: FaceFrame): void {
  const isPale = lum(base) > 0.7;
  const strength = pattern === "wood" ? 0.3 : 0.5;
  brush.strokeStyle = isPale ? rgba(shade(base2, 0.6), 0.7) : rgba(shade(base2, 0.3), strength);
  brush.lineWidth = 0.026 * SIDE;
  brush.lineJoin = "round";
  brush.beginPath();
  for (const [x, y] of places) brush.lineTo(x * SIDE, (1 - y) * SIDE);
  brush.closePath();
  brush.stroke();
}

export interface Pictures {
  color: HTMLCanvasElement;
  /** For sets whose numerals shine: black but for them. */
  glow?: HTMLCanvasElement;
}

/** Paints every face of a die into one picture. */
export function paintDie(die: DieSpec, set: DiceSet, id: string, font: FontId): Pictures {
  const { columns, rows } = atlasOf(die);
  const cell = die.faces.length > MANY_FACES ? SMALL_CELL : CELL;
  const canvas = (): [HTMLCanvasElement, Brush] => {
    const made = document.createElement("canvas");
    Object.assign(made, { width: columns * cell, height: rows * cell });
    // Painted by the processor: a picture from the graphics card would first have to come back.
    return [made, made.getContext("2d", { willReadFrequently: true })!];
  };
  const [color, brush] = canvas();
  const [glow, light] = set.glow ? canvas() : [];
  if (light) light.fillRect(0, 0, columns * cell, rows * cell);
  const inCell = (index: number, pen: Brush, paint: () => void): void => {
    const [x, y] = [index % columns, Math.floor(index / columns)];
    pen.save();
    pen.beginPath();
    pen.rect(x * cell, y * cell, cell, cell);
    pen.clip();
    pen.translate((x + INSET) * cell, (y + INSET) * cell);
    pen.scale((cell * (1 - 2 * INSET)) / SIDE, (cell * (1 - 2 * INSET)) / SIDE);
    paint();
    pen.restore();
  };
  brush.fillStyle = set.base;
  brush.fillRect(0, 0, color.width, color.height);
  for (const [index, face] of die.faces.entries()) {
    const random = seeded(index * 7919 + `${die.kind}`.length * 31 + id.length * 131);
    const numerals = numeralsOf(die, index);
    inCell(index, brush, () => {
      paintBase(brush, set, random);
      wear(brush, set, face);
      for (const numeral of numerals) {
        if (die.kind !== 4) quiet(brush, set, numeral);
        write(brush, set, font, numeral);
      }
    });
    if (light) {
      inCell(index, light, () => {
        for (const numeral of numerals) write(light, set, font, numeral, true);
      });
    }
  }
  return { color, glow };
}
