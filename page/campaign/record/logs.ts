/** Which part of a hero's gold a row moved: the pocket, or the stored gold. */
export type Purse = "carried" | "forge";

export interface LedgerEntry {
  id: string;
  day: number;
  /** When it was logged, in milliseconds; older rows have no such mark. */
  at?: number;
  category: string;
  desc: string;
  /** Signed gold pieces, two decimals. */
  change: number;
  relatedId: string;
  notes: string;
  purse?: Purse;
}

export interface MaterialEvent {
  id: string;
  day: number;
  /** When it was logged, in milliseconds; older rows have no such mark. */
  at?: number;
  itemId: string;
  reason: string;
  /** Signed quantity, three decimals: what is on hand is the sum of these. */
  qty: number;
  project: string;
  evidence: string;
}

export interface XpAward {
  id: string;
  day: number;
  /** When it was logged, in milliseconds; older rows have no such mark. */
  at?: number;
  activity: string;
  relatedId: string;
  smithXP: number;
  charXP: number;
  notes: string;
  /** Skill-track id to XP. */
  trackXP?: Record<string, number>;
}

export interface JournalEntry {
  k: string;
  v: string;
  day: number;
  time: string;
}

export interface Item {
  id: string;
  name: string;
  category: string;
  location: string;
  unit: string;
  /** Set aside for planned work and for contracts. */
  reserved: number;
  props: string;
  source: string;
  status: string;
  /** Contract id to the quantity held for it; counted in `reserved` too. */
  holds?: Record<string, number>;
  desc?: string;
  notes?: string;
  rarity?: string;
  value?: number;
  weight?: number;
  weightGuess?: boolean;
  statsFrom?: string;
  survivalKind?: string;
  /** The player's own answer where it is worn. */
  slot?: string;
  /** Where the Game Master put it on, until the player answers. */
  askSlot?: string;
  /** Fields that the player, the Game Master or an older save added travel along. */
  [other: string]: unknown;
}

export interface RecoveryCache {
  id: string;
  site: string;
  day: number;
  time: string;
  gold: number;
  items: string[];
  open: boolean;
  notes: string;
  recoveredDay?: number;
}
