import { own } from "../../basics/data";
import type { Look } from "../look/look";
import { both, path } from "./shapes";

/** What everything on the head is placed by. */
export interface Face {
  /** Half the width at the cheeks, and at the jaw. */
  cheeks: number;
  jaw: number;
  /** Heights of the chin and of the crown. */
  chin: number;
  top: number;
}

const FACES: Readonly<Record<string, Face>> = {
  oval: { cheeks: 21.5, jaw: 13.5, chin: 82, top: 25 },
  round: { cheeks: 23.5, jaw: 17.5, chin: 80, top: 26 },
  square: { cheeks: 23, jaw: 20, chin: 81, top: 26 },
  long: { cheeks: 20, jaw: 13, chin: 85, top: 23 },
  heart: { cheeks: 23.5, jaw: 10, chin: 82, top: 25 },
};

const BUILDS: readonly (readonly [species: RegExp, change: Partial<Face>])[] = [
  [/Dwarf/, { cheeks: 2, jaw: 3 }],
  [/Goliath/, { cheeks: 1, jaw: 3 }],
  [/Orc/, { jaw: 3 }],
  [/Halfling|Gnome/, { cheeks: 1, chin: -1 }],
];

export function faceOf({ face: shape, sex, age }: Look, species: string): Face {
  const face = { ...(own(FACES, shape) ?? FACES.oval!) };
  for (const [test, change] of BUILDS) {
    if (!test.test(species)) continue;
    face.cheeks += change.cheeks ?? 0;
    face.jaw += change.jaw ?? 0;
    face.chin += change.chin ?? 0;
  }
  if (sex === "female") {
    face.jaw = Math.max(9, face.jaw - 3);
    face.cheeks -= 0.5;
    face.chin -= 1;
  }
  if (age === "young") {
    face.chin -= 1.4;
    face.jaw += 0.8;
  }
  // A laughing mouth needs a chin below it.
  face.chin = Math.max(face.chin, 78.6);
  return face;
}

/** One side of the face, from the widest point at the cheek down to the edge of the chin. */
export function jawline({ cheeks, jaw, chin }: Face): string {
  const edge = 60 + cheeks;
  return path`C${edge},65.4 ${60.6 + 1.13 * jaw},${chin - 7} ${60 + 0.48 * jaw},${chin - 2.1}`;
}

/** The right half of the head's outline, from the crown down to the middle of the chin. */
export function rightSide(face: Face): string {
  const { cheeks, jaw, chin, top } = face;
  const edge = 60 + cheeks;
  return path`C${60 + 0.62 * cheeks},${top} ${edge},${top + 10} ${edge},50${jawline(face)}Q${60 + 0.2 * jaw},${chin - 0.1} 60,${chin - 0.1}`;
}

export function headOutline(face: Face): string {
  const half = path`M60,${face.top}${rightSide(face)}Z`;
  return both(half);
}
