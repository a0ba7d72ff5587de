import { RELEASE, VERSION } from "../release";
import type { ReleaseNotes } from "./entry";

/** A hero of one's own: making, gear, spells, dice, fights and a world to be seen. */
export const FROM_83: readonly ReleaseNotes[] = [
  {
    version: VERSION,
    release: RELEASE,
    date: "Dec 23",
    notes: [
      "Play now: one press makes a hero with a face, a class and gear, and the story begins. Or make your own in nine steps.",
      "The story has the page: more room to read, your choices and rolls on the desk below, your party and the place beside it.",
      "Dice fly: fifteen sets to choose from, or design your own.",
      "Character, Equipment, Inventory, Spells and Progression: everything the Game Master can change, you can see and change too.",
      "Combat: the order of battle, your attacks, your spells and the foes on one screen. The button that glows is the one that goes on.",
      "Map, World and Chronicle remember the places, the people and the days of your story.",
      "Two windows never write over each other: what was played in one is there in the other, or kept as a copy you can open.",
    ],
  },
];
