import type { Change } from "./changes";

/** One roll that the Game Master asks for; the first fields are the model's own. */
export interface RollRequest {
  label?: string;
  skill?: string;
  save?: string;
  ability?: string;
  attack?: string;
  spell?: string;
  damage?: boolean;
  expr?: string;
  dc?: number | null;
  adv?: boolean;
  dis?: boolean;
  death?: boolean;
  hero?: string;
  crit?: boolean;
  done: boolean;
  /** Its result stands in a message to the Game Master. */
  told?: boolean;
  spotted?: boolean;
  appAdded?: boolean;
  total?: number;
  nat?: number | null;
  mode?: string;
  line?: string;
  rollerId?: string;
  attackKey?: string | null;
  rolledAt?: number;
  criticalUsed?: boolean;
}

interface TurnBase {
  id: string;
  text: string;
  /** Real time in milliseconds since 1970. */
  at: number;
  day: number;
  time: string;
}

export interface PlayerTurn extends TurnBase {
  role: "player";
  heroName?: string;
  heroId?: string;
  by?: string;
  player?: string;
  system?: boolean;
}

export interface GameMasterTurn extends TurnBase {
  role: "gm";
  options?: string[];
  rolls?: RollRequest[];
  /** What reached the sheet, in full words. */
  changes?: string[];
  /** Those that are told at a glance; `words` is the line of `changes` that one stands for. */
  glances?: Change[];
  warnings?: string[];
  usage?: { in: number; out: number };
  ms?: number;
  firstMs?: number;
  heroId?: string;
  updateId?: string;
  badBlock?: string;
  pending?: unknown;
  /** Why the app can't apply what is pending, in words for the Game Master. */
  refused?: string;
  loc?: string;
  itemCheck?: { itemId: string; name: string }[];
  /** Settled ones keep their place in the list. */
  booksCheck?: {
    kind: "gold" | "damage" | "heal";
    amount: number;
    text: string;
    settled?: boolean;
  }[];
  countCheck?: { itemId: string; name: string; said: number; have: number; text: string }[];
  appDamage?: { name: string; amount: number; by: string };
  appHeroDamage?: { heroId: string; name: string; amount: number; active: boolean }[];
  appGoldMove?: { heroId: string; name: string; gp: number | "all" };
  rollsSent?: boolean;
  partial?: boolean;
  /** Written by the practice Game Master: no part of the tale that a real one goes on with. */
  practice?: boolean;
}

export interface NoteTurn extends TurnBase {
  role: "roll" | "note";
}

export type Turn = PlayerTurn | GameMasterTurn | NoteTurn;

export interface Chapter {
  name: string;
  turns: number;
  first: string;
  last: string;
  from: number;
  fromDay: number;
  toDay: number;
}

export interface Saga {
  turns: Turn[];
  summary: string;
  /** Index in `turns` of the first turn that `summary` doesn't hold yet. */
  summarizedUpTo: number;
  tokens: { in: number; out: number; calls: number };
  /** Lines that ride with the next message to the Game Master, the newest eight. */
  queued?: string[];
  archive?: { count: number; list: Chapter[] };
}

/** A row of the dice tray's history. */
export interface RollRecord {
  label: string;
  expr: string;
  total: number;
  nat?: number | null;
  at: number | string;
  crit?: boolean;
}

export interface SitePlan {
  place: string;
  areas: number;
  goal: string;
  boss: string;
  treasure: string;
  secret: string;
  remaining: string;
  done: boolean;
  day: number;
}

export interface StoryThread {
  id: string;
  title: string;
  kind: string;
  secret: string;
  next: string;
  clues: string[];
  status: "active" | "done";
}

/** What only the Game Master knows: never shown, never read aloud. */
export interface GameMasterPlan {
  sites: SitePlan[];
  threads: StoryThread[];
  purposes: Record<string, string>;
}
