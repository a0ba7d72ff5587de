import { LIPS } from "./lips";
import type { Build, Presentation } from "./types";

/**
 * What is drawn and placed on a body follows from this row. The faces' own units, with the mouth at
 * (60, 71.5), lie on the full picture with their mouth on `mouth`, `unit` wide each; bodies are
 * `breadth` times as broad about x 60.
 */
export interface Landmarks {
  id: string;
  /** How its pictures' names begin. */
  prefix: string;
  key: string;
  ancestry: string;
  sex: Presentation;
  build: Build;
  mouth: readonly [x: number, y: number];
  unit: number;
  breadth: number;
  /** The colour of its painted skin. */
  skin: string;
  /** How the face is drawn, in the words of the drawn looks. */
  face: string;
  eyes: string;
  brows?: string;
  nose?: string;
  lips?: string;
  horns?: string;
}

type Features = Partial<Pick<Landmarks, "brows" | "nose" | "lips" | "horns">>;

interface Kin extends Features {
  ancestry: string;
  unit: number;
  mouth: number;
  /** The middle of a head that is turned to one side. */
  x?: number;
  broad: number;
  /** Feminine, then masculine, each by build. */
  skins: string;
  faces?: string;
  eyes: string;
  feminine?: Features;
  masculine?: Features;
}

/** In the order in which the studio offers them. */
const KIN: Readonly<Record<string, Kin>> = {
  human: {
    ancestry: "Human",
    unit: 3.1,
    mouth: 168,
    broad: 1,
    skins: "#b9855f #c2906c #bd8a65 #b68260 #bd8a65 #c08d68",
    eyes: "#4f7aa8",
  },
  elf: {
    ancestry: "Elf",
    unit: 3.14,
    mouth: 160,
    broad: 0.94,
    skins: "#d3a988 #d9b493 #cfa483 #cda27f #d3a988 #c99c7a",
    eyes: "#6a58a8",
    feminine: { brows: "arched" },
  },
  dwarf: {
    ancestry: "Dwarf",
    unit: 4.4,
    mouth: 212,
    broad: 1.04,
    skins: "#bf8763 #b9805c #c08a68 #b47a56 #b9805c #b57c5a",
    faces: "oval square square",
    eyes: "#7a5230",
    masculine: { brows: "thick", nose: "broad" },
  },
  halfling: {
    ancestry: "Halfling",
    unit: 4.1,
    mouth: 209,
    broad: 0.95,
    skins: "#b4765a #c28268 #bd7b5d #bb7f5f #c07d5c #b17159",
    faces: "heart round round",
    eyes: "#6b4a2a",
    lips: "smile",
    nose: "button",
  },
  gnome: {
    ancestry: "Gnome",
    unit: 4.7,
    mouth: 254,
    broad: 0.86,
    skins: "#9d6044 #b46f4d #ab6c47 #9c5f3f #996747 #9e6946",
    faces: "heart round round",
    eyes: "#3f7a9a",
    lips: "smile",
    nose: "button",
  },
  halfelf: {
    ancestry: "Half-Elf",
    unit: 3.2,
    mouth: 170,
    broad: 0.97,
    skins: "#a66847 #ab6d4e #a56b4d #885c42 #a76d4c #976950",
    eyes: "#4f8a5c",
  },
  orc: {
    ancestry: "Orc",
    unit: 3.3,
    mouth: 170,
    broad: 1.14,
    skins: "#7a6c53 #7e6f51 #7f7057 #675e4b #76674f #847355",
    faces: "long square square",
    eyes: "#d9a441",
    brows: "fierce",
    lips: "stern",
    masculine: { nose: "broad" },
  },
  halforc: {
    ancestry: "Half-Orc",
    unit: 3.2,
    mouth: 166,
    broad: 1.1,
    skins: "#877254 #7a664c #84725a #7c684f #7d6d58 #846e55",
    faces: "oval square square",
    eyes: "#b0803a",
    brows: "thick",
  },
  tiefling: {
    ancestry: "Tiefling",
    unit: 3.05,
    mouth: 216,
    broad: 0.98,
    skins: "#a8504a #a04b46 #984642 #8e3f3e #9a4642 #a04b46",
    faces: "long heart oval",
    eyes: "#d9a441",
    horns: "curved",
    lips: "smirk",
    brows: "arched",
  },
  goliath: {
    ancestry: "Goliath",
    unit: 3.3,
    mouth: 170,
    broad: 1.18,
    skins: "#7d7573 #867b75 #807879 #6e6663 #7e736f #817a79",
    faces: "long square square",
    eyes: "#8aa0b0",
    lips: "stern",
    masculine: { brows: "thick" },
  },
  dragonborn: {
    ancestry: "Dragonborn",
    unit: 2.95,
    mouth: 203,
    x: 530,
    broad: 1.12,
    skins: "#996330 #905a32 #9f5e30 #92572c #93572e #9b5c2c",
    eyes: "#e8b040",
  },
};

const BUILDS: readonly Build[] = ["skinny", "medium", "heavyset"];
const WIDTH: Readonly<Record<Build, number>> = { skinny: 0.9, medium: 1, heavyset: 1.15 };

function row(key: string, kin: Kin, sex: Presentation, build: Build): Landmarks {
  const letter = sex === "feminine" ? "f" : "m";
  const at = BUILDS.indexOf(build);
  // The oldest of them never had its build in its name.
  const id = `${key}_${letter}_${build}`.replace("human_f_medium", "human_f");
  const [x, y] = LIPS[id] ?? [kin.x ?? 511, kin.mouth];
  const { ancestry, eyes, brows, nose, lips, horns } = kin;
  // Nothing is painted above the full picture, so crown, horns and spikes must fit below its top.
  const above = key === "tiefling" || key === "dragonborn" ? 68.5 : 49.5;
  return {
    id,
    prefix: id.replaceAll("_", "-"),
    key,
    ancestry,
    sex,
    build,
    mouth: [x, y],
    unit: Math.min(kin.unit, y / above),
    breadth: kin.broad * WIDTH[build] * (sex === "feminine" ? 0.87 : 1),
    skin: kin.skins.split(" ")[sex === "feminine" ? at : at + 3] as string,
    face: (kin.faces ?? "long oval round").split(" ")[at] as string,
    eyes,
    brows,
    nose,
    lips,
    horns,
    ...kin[sex],
  };
}

/** The 66 bodies that the studio offers. */
export const LANDMARKS: ReadonlyMap<string, Landmarks> = new Map(
  Object.entries(KIN).flatMap(([key, kin]) =>
    (["feminine", "masculine"] as const).flatMap((sex) =>
      BUILDS.map((build) => {
        const one = row(key, kin, sex, build);
        return [one.id, one] as const;
      }),
    ),
  ),
);

export const landmarksOf = (id: string): Landmarks => {
  const found = LANDMARKS.get(id);
  if (!found) throw new Error(`There is no body "${id}".`);
  return found;
};

export const bodiesOf = (...keys: string[]): Landmarks[] =>
  [...LANDMARKS.values()].filter(({ key }) => keys.includes(key));

/** Where the head's middle lies: between the lips and the middle on which shared hair is centred. */
export const middleOf = ({ mouth: [x], key }: Landmarks): number =>
  key === "dragonborn" ? x : (x + 512) / 2;

/** From the faces' own units to the full picture. */
export function inPicture(body: Landmarks, x: number, y: number): [x: number, y: number] {
  return [middleOf(body) + (x - 60) * body.unit, body.mouth[1] + (y - 71.5) * body.unit];
}
