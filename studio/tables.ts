import { readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Packs } from "../page/studio/packs/manifest";
import type { CutOut } from "../page/studio/text/cut-outs";

/** The cut-outs by the names of the full pictures. */
export type Cuts = Record<string, CutOut>;

/** A script that the studio's page loads before the studio. */
export const TABLES = "tables.js";

const CUTS = "globalThis.TW_APPEARANCE_CUTS=";
const PACKS = "globalThis.TW_APPEARANCE_PACKS=";

export function readCuts(folder: string): Cuts {
  try {
    const [line = ""] = readFileSync(join(folder, TABLES), "utf8").split("\n");
    return JSON.parse(line.slice(CUTS.length, -1));
  } catch {
    // None yet, or a broken one: everything is drawn again.
    return {};
  }
}

export function writeTables(folder: string, cuts: Cuts, packs: Packs): void {
  const file = join(folder, TABLES);
  const lines = [CUTS + JSON.stringify(cuts), PACKS + JSON.stringify(packs)];
  // A page that loads it meanwhile gets the old one or the new one.
  writeFileSync(`${file}.new`, lines.map((line) => `${line};\n`).join(""));
  renameSync(`${file}.new`, file);
}
