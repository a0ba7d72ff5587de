export interface Combatant {
  /** "pc", "hero-" and a hero id, or a foe's random text; never changes. */
  id: string;
  pc?: boolean;
  hero?: string;
  name: string;
  init: number | null;
  initBonus: number;
  ac: number;
  /** Foes only: a hero's hit points stand on the sheet. */
  hp?: number;
  maxHp?: number;
  attack?: string;
  notes?: string;
  conditions: string[];
  pos?: { x: number; y: number };
  dist?: number;
  distFrom?: string;
  xp?: number | null;
  cr?: string;
  statBlock?: string;
}

export interface CombatAct {
  what: string;
  hit?: boolean;
  damage?: number;
  type?: string;
}

export interface CombatLogEntry {
  r: number;
  text: string;
  act?: CombatAct;
}

export interface Participant {
  id: string;
  name: string;
}

export interface Combat {
  active: boolean;
  round: number;
  /** Position in the combat order, not in `list`. */
  turn: number;
  /** The first turn is under way: until everybody has rolled, the highest initiative acts. */
  turned?: boolean;
  list: Combatant[];
  log: CombatLogEntry[];
  participants?: Participant[];
  startMat?: number;
  startMats?: Record<string, number> | null;
  hhKey?: string | null;
  /** What the one who acts has done with the turn: its round and combatant, and the blows. */
  spent?: { turn: string; blows: number } | null;
  gone?: { name: string; xp: number | null }[];
}

export interface FoePreset {
  name: string;
  hp: number;
  ac: number;
  init: number;
  attack: string;
  notes: string;
  xp?: number;
  cr?: string;
  statBlock?: string;
}

export interface ReceiptFoe {
  id: string;
  name: string;
  hp: number;
  maxHp?: number;
  cr?: string;
  xp: number | null;
  status: "defeated" | "escaped" | "unresolved";
}

export interface EncounterReceipt {
  id: string;
  day: number;
  time: string;
  location: string;
  foes: ReceiptFoe[];
  participants: Participant[];
  mode: "full" | "split";
  credited: number;
  revision: number;
  overrideTotal: number | null;
  xpDisabled: boolean;
  pending: boolean;
  reason?: string;
  /** The newest turn of the story when the fight closed. */
  after?: string;
}
