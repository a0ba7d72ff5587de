import type { Item, LedgerEntry, MaterialEvent, RecoveryCache, XpAward } from "./logs";

export type Ability = "STR" | "DEX" | "CON" | "INT" | "WIS" | "CHA";

/** A used amount and its limit: hit points, hit dice. */
export interface Pool {
  cur: number;
  max: number;
}

export interface Attack {
  name: string;
  bonus: number;
  /** Dice text such as "1d8+3". */
  damage: string;
  type: string;
  /** Item id of the ammunition it spends. */
  ammo?: string;
  heavyHammer?: boolean;
  notes?: string;
  /** The weapon item this line belongs to. */
  itemId?: string;
  /** Made from an item, not typed by the player. */
  auto?: boolean;
  proficient?: boolean;
  manual?: boolean;
  /** False for what never needs an item, true for what does without naming one. */
  requiresItem?: boolean;
  /** Of the body: it needs no item. */
  natural?: boolean;
}

export interface Feature {
  name: string;
  type: string;
  effect: string;
  /** null: no limited uses. */
  usesMax: number | null;
  usesLeft: number | null;
  recovery: string;
  status: string;
  notes: string;
}

export interface KnownSpell {
  name: string;
  /** 0 is a cantrip. */
  level: number;
  prepared: boolean;
  notes: string;
}

export interface Spellcasting {
  ability: string;
  type: string;
  used: Record<string, number>;
  custom?: Record<string, number>;
  spells: KnownSpell[];
  lastCast?: { name: string; slot: number; at: number };
  castSlots?: Record<string, number>;
}

/** The classic look of a hero; only the portrait module reads its fields. */
export type HeroLook = Record<string, unknown>;

export interface HeroSheet {
  name: string;
  title: string;
  ancestry: string;
  classPath: string;
  background: string;
  level: number;
  hp: Pool;
  tempHp?: number;
  ac: number;
  speed: number;
  initiative: number;
  proficiency: number;
  conditions: string[];
  conditionNotes?: Record<string, string>;
  exhaustion?: number;
  inspiration?: boolean;
  hitDie: string;
  hitDice: Pool;
  abilities: Record<Ability, number>;
  saveProfs: string[];
  skillProfs: string[];
  expertise: string[];
  /** The player's own skills and the ability each uses. */
  customSkills?: Record<string, string>;
  proficiencies: { weapons: string; smithTools: string; other: string };
  attacks: Attack[];
  /** Slot to item id. */
  equipped: Record<string, string>;
  goal: string;
  /** What the player wrote of a hero who joined later; read with `profileOf`. */
  profile?: Record<string, string>;
  deathSaves: { ok: number; fail: number };
  alignment: string;
  portrait?: HeroLook;
  lineage: string;
  dragon: string;
  /** The absolute campaign minute at which the last long rest ended. */
  lastLongRestEnd?: number;
  keepHere?: boolean;
  spellcasting?: Spellcasting;
  survival?: { food: number; water: number };
  classRepairHistory?: unknown[];
}

/** Everything that belongs to one hero and travels with them. */
export interface HeroSlots {
  character: HeroSheet;
  features: Feature[];
  items: Item[];
  /** Every item id ever issued to this hero: an id is never given to anything else. */
  itemNames: Record<string, string>;
  materialLog: MaterialEvent[];
  ledger: LedgerEntry[];
  xpLog: XpAward[];
  caches: RecoveryCache[];
}

export const HERO_KEYS = [
  "character",
  "features",
  "items",
  "itemNames",
  "materialLog",
  "ledger",
  "xpLog",
  "caches",
] as const satisfies readonly (keyof HeroSlots)[];
