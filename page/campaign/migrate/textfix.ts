import { isRecord } from "../../basics/data";
import { respaced } from "../../basics/texts";
import { TW } from "../../tw";
import type { CampaignState } from "../record";
import { SQUEEZED } from "./squeezed-phrases";

/*
 * The earliest saves came from a workbook whose notes had lost their blanks. They are put back
 * once in a save's life, from a fixed list: what isn't in it is never guessed at.
 */

const PHRASES = new Map(SQUEEZED.map((phrase) => [phrase.replaceAll(" ", ""), phrase]));

/** Identifiers, names and codes, and branches without prose. */
const PASSED_OVER = new Set(
  [
    "id itemId relatedId eventId contract project recipeId key unit location category type client",
    "seller name time schema savedAt at fp uid handleItem ammo damage hitDie item area expr label",
    "itemNames rolls appliedUpdates combat settings sessionMark holds abilities",
  ].flatMap((names) => names.split(" ")),
);

/** The phrase with the letters of the run, which may be capitals. */
function parted(run: string): string {
  const phrase = PHRASES.get(run.toLowerCase());
  if (!phrase) return run;
  let place = 0;
  return phrase.replace(/[a-z]/g, () => run[place++]!);
}

export function fixString(text: string): string {
  let fixed = respaced(text);
  // What the first look has parted may hold another phrase.
  for (let look = 0; look < 2; look++) fixed = fixed.replace(/[A-Za-z]{5,}/g, parted);
  return fixed.replace(/ {2,}/g, " ");
}

/** Repairs every prose text below the value, in place; gives how many have changed. */
function repairIn(holder: Record<string, unknown> | unknown[]): number {
  const texts = holder as Record<string, unknown>;
  let count = 0;
  for (const key of Object.keys(holder)) {
    if (!Array.isArray(holder) && PASSED_OVER.has(key)) continue;
    const value = texts[key];
    if (typeof value === "string") {
      const fixed = fixString(value);
      if (fixed === value) continue;
      texts[key] = fixed;
      count++;
    } else if (Array.isArray(value) || isRecord(value)) count += repairIn(value);
  }
  return count;
}

export const textfix = {
  repair: (state: CampaignState): number => repairIn(state as unknown as Record<string, unknown>),
  fixString,
};

declare module "../neighbours/rules" {
  interface Textfix {
    fixString?(text: string): string;
  }
}

TW.textfix = textfix;
