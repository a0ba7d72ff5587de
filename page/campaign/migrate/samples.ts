import type { Loose } from "../../basics/data";

/** The least that was ever stored as a campaign: every other part is made on its way in. */
export function smallSave(parts: Loose = {}): Loose {
  return {
    meta: { day: 4, time: "9:15 a.m.", openingGold: 15, goldCarried: 15 },
    character: { name: "Wumple", hp: { cur: 9, max: 12 }, abilities: { STR: 16 } },
    ledger: [],
    materialLog: [],
    items: [],
    xpLog: [],
    progression: { charLevels: [{ level: 1, xp: 0 }], smithLevels: [] },
    ...parts,
  };
}
