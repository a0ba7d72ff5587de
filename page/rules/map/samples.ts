/*
 * Makes repeatable lists of places for tests from a seed. All choices share one stream of draws,
 * so adding or moving a draw changes the places that follow.
 */
import { type Draw, rng } from "../../basics/seeds";
import type { Contact } from "../../campaign/record";
import { contact } from "../world/samples";

const FIRST = ["Red", "Old", "Hollow", "Black", "Winter", "Crow", "Salt", "Broken"];
const LAST = ["Mill", "Keep", "Village", "Bridge", "Shrine", "Cave", "Camp", "Wood", "Barrow"];
const SIDES = ["north", "south", "east", "west", "north-east", "south-west"];

const pick = <One>(draw: Draw, list: readonly One[]): One =>
  list[Math.floor(draw() * list.length)]!;

/** Places as a story makes them: some told by others, some reached by travel, some just named. */
export function randomPlaces(seed: number, count: number): Contact[] {
  const draw = rng(seed);
  const all: Contact[] = [];
  for (let number = 1; number <= count; number++) {
    // Only earlier places can be chosen, so directions and links never form a circle; the first
    // place gets neither.
    const other = all.length > 0 && pick(draw, all);
    const place = contact(`LOC-${number}`, `${pick(draw, FIRST)} ${pick(draw, LAST)} ${number}`, {
      firstSeen: { day: number, time: "" },
    });
    // Direction and link are drawn separately, so about 16 in 100 later places have both.
    if (other && draw() < 0.4) place.dir = `${pick(draw, SIDES)} of ${other.name}`;
    if (other && draw() < 0.4) place.links = [other.id];
    all.push(place);
  }
  return all;
}
