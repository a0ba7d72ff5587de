import type { HeroSlots } from "./hero";

/** A parked hero's own data: the hero slots and the two purse figures of `meta`. */
export interface Bundle extends HeroSlots {
  goldCarried: number;
  openingGold: number;
}

export interface PartyHero {
  id: string;
  player: string;
  color: string;
  /** Absent on the row of the hero at the keyboard, whose data stands in the live slots. */
  bundle?: Bundle;
  joined?: number;
  from?: string;
  away?: boolean;
  present?: boolean;
  location?: string;
  assignment?: string;
  companion?: boolean;
  control?: "gm" | "me";
  memberId?: string;
  notes?: string;
  playerId?: string;
  gearConfirmed?: boolean;
}

export interface Party {
  active: string;
  heroes: PartyHero[];
  /** Every hero id ever used: it never shrinks, so an id never comes back. */
  usedIds: string[];
  takeTurns?: boolean;
  /** Whose turn it is, while that hero is a friend's at another device. */
  turn?: string;
}
