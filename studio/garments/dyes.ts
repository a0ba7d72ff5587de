/*
 * Chooses a garment's colours by the key of the body that wears it, so that painters ask for a dye
 * by name and need not know the kin.
 */
import { own } from "../../page/basics/data";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";

/**
 * Order counts: dyesOf unpacks by position, and as all five are strings, the type check does not
 * notice two that are swapped.
 */
type Row = readonly [robe: string, tabard: string, sleeves: string, hide: string, tunic: string];

const HUMAN: Row = ["#3f4a8c", "#a33a34", "#6b7a4e", "#8a5a34", "#3f6f5c"];

/** Every body has pictures of its own, so every kin has its own dyers. */
const DYES: Readonly<Record<string, Row>> = {
  human: HUMAN,
  elf: ["#5a3f86", "#3f7a5c", "#4f7a63", "#7a6238", "#6a7f3a"],
  halfelf: ["#2f6a78", "#3a6f8a", "#7a8a52", "#86603a", "#a05a34"],
  dwarf: ["#8a3f2c", "#b0602c", "#6a4a3c", "#6e4528", "#8a5a34"],
  halfling: ["#5f7a34", "#c08a34", "#b9a06a", "#946038", "#6a7a3c"],
  gnome: ["#7a3f6c", "#5a4a9a", "#a8743c", "#7e5632", "#4a6a8a"],
  orc: ["#7a5a2c", "#5c2c24", "#5a4634", "#5e3f2a", "#5a5a34"],
  halforc: ["#5c4a34", "#7a2c2c", "#6a5a44", "#6c4a30", "#5a5a44"],
  tiefling: ["#5c1f3a", "#2c2440", "#4a2c4a", "#4c3036", "#5c2c3a"],
  goliath: ["#44566a", "#4a6072", "#5c6672", "#6a5a4c", "#566472"],
  dragonborn: ["#8c6a24", "#2c5a7a", "#7a4a2c", "#6c4228", "#7a5a34"],
};

/**
 * A key without a row of its own gets the human colours, so a painter always has five.
 */
export function dyesOf({ key }: Landmarks) {
  const [robe, tabard, sleeves, hide, tunic] = own(DYES, key) ?? HUMAN;
  return { robe, tabard, sleeves, hide, tunic };
}
