import { asText, own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { folded } from "../../basics/texts";
import type { FoePreset, HeroView } from "../record";
import { isDefeated, isFoe } from "./combatants";

/** XP by challenge rating, from the System Reference Document 5.1. */
export const CR_XP = {
  "0": 10,
  "1/8": 25,
  "1/4": 50,
  "1/2": 100,
  "1": 200,
  "2": 450,
  "3": 700,
  "4": 1100,
  "5": 1800,
  "6": 2300,
  "7": 2900,
  "8": 3900,
  "9": 5000,
  "10": 5900,
  "11": 7200,
  "12": 8400,
  "13": 10000,
  "14": 11500,
  "15": 13000,
  "16": 15000,
  "17": 18000,
  "18": 20000,
  "19": 22000,
  "20": 25000,
  "21": 33000,
  "22": 41000,
  "23": 50000,
  "24": 62000,
  "25": 75000,
  "26": 90000,
  "27": 105000,
  "28": 120000,
  "29": 135000,
  "30": 155000,
} as const satisfies Record<string, number>;

const FRACTIONS = { "0.125": "1/8", "0.25": "1/4", "0.5": "1/2" };

/** Stat blocks that are worth XP without a challenge rating of their own. */
const KNOWN_FOES = { zombie: 50 };

export const DEFAULT_PRESETS: readonly Readonly<FoePreset>[] = [
  {
    name: "Goblin guard",
    hp: 7,
    ac: 13,
    init: 2,
    attack: "+4 · 1d6+2",
    notes: "Crossbow 80/320 or scimitar",
  },
  {
    name: "Goblin boss",
    hp: 12,
    ac: 14,
    init: 1,
    attack: "+4 · 1d6+2",
    notes: "Hammer; dashes to engage",
  },
  {
    name: "Quarry boar",
    hp: 11,
    ac: 11,
    init: 0,
    attack: "+3 · 1d6+1",
    notes: "20 ft charge: +2d6, DC 11 STR save or prone",
  },
  {
    name: "Wolf",
    hp: 11,
    ac: 13,
    init: 2,
    attack: "+4 · 2d4+2",
    notes: "Pack tactics; DC 11 STR or prone",
  },
  {
    name: "Bandit",
    hp: 11,
    ac: 12,
    init: 1,
    attack: "+3 · 1d6+1",
    notes: "Scimitar or light crossbow",
  },
];

/** What tells a foe's worth; the values may still be as a form or the model wrote them. */
export interface FoeWorth {
  name?: unknown;
  xp?: unknown;
  cr?: unknown;
  statBlock?: unknown;
}

/** A foe's XP; null when it has to be set as the fight is reviewed. */
export function foeXP(foe: FoeWorth): number | null {
  const given = asText(foe.xp ?? "").trim();
  const xp = Number(given);
  if (given && Number.isFinite(xp) && xp >= 0) return Math.round(xp);
  const rating = asText(foe.cr ?? "").trim();
  const kind = folded(foe.statBlock || foe.name).replace(/ \d+$/, "");
  return (
    own<number>(CR_XP, own<string>(FRACTIONS, rating) ?? rating) ??
    own<number>(KNOWN_FOES, kind) ??
    null
  );
}

export interface DefeatedFoe {
  name: string;
  xp: number | null;
}

export interface CombatXP {
  total: number;
  names: string[];
  down: DefeatedFoe[];
}

/** The defeated foes of the current fight, those already taken off the list included. */
export function combatXP({ combat }: HeroView): CombatXP {
  const listed = combat.list.filter((one) => isFoe(one) && isDefeated(one));
  const down = [
    ...listed.map((foe) => ({ name: foe.name, xp: num(foe.xp) > 0 ? num(foe.xp) : foeXP(foe) })),
    ...(combat.gone ?? []).map(({ name, xp }) => ({ name, xp })),
  ];
  return {
    total: down.reduce((sum, { xp }) => sum + num(xp), 0),
    names: down.map(({ name }) => name),
    down,
  };
}
