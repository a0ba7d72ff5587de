import type { DiceStyle } from "../../../campaign/figures/rolls";
import type { Clock } from "../clock";
import type { Line } from "../line";
import type { FROM_HOST } from "../messages";

/** A friend who was let in. */
export interface Guest {
  /** The peer at the other end. */
  id: string;
  name: string;
  /** The account that the server vouched for; empty on every other link. */
  uid: string;
  /** None while the hero is being made. */
  heroId?: string;
  lastSay: number;
  lastAct: number;
  /** When the guest was last heard. */
  seen: number;
  diceStyle?: DiceStyle | undefined;
}

export interface Asker {
  id: string;
  name: string;
  uid: string;
  at: number;
}

/** One table while it is hosted here. */
export interface HostTable {
  readonly code: string;
  readonly campaignId: string;
  /** In the order in which they sat down. */
  readonly guests: Map<string, Guest>;
  pending: readonly Asker[];
  readonly line: Line;
  readonly clock: Clock;
  /** Somebody asks, sits down or leaves. */
  changed(): void;
  /** Somebody new asks to join. */
  asked(): void;
}

/** Says something to one guest, or with an empty name to all. */
export function tell(
  { line }: HostTable,
  to: string,
  t: keyof typeof FROM_HOST,
  fields: object = {},
): void {
  line.send(to, { t, ...fields });
}

export interface Refused {
  /** Which request it was, for the guest's app. */
  mark?: string;
  /** It came too soon, and may come again. */
  again?: boolean;
}

/** Tells a guest, and nobody else, why a request was refused. */
export function refuse(table: HostTable, { id }: Guest, text: string, refused: Refused = {}): void {
  tell(table, id, "notice", { text, ...refused });
}
