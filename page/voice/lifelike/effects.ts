/** The room in which a voice is heard. */
export interface Effect {
  /** The echo's share, and its length in seconds. */
  mix?: number;
  room?: number;
  /** Decibels that the lows and the highs gain. */
  low?: number;
  high?: number;
  bright?: true;
}

const TABLE = {
  clean: {},
  warm: { mix: 0.08, room: 0.5, low: 2 },
  room: { mix: 0.14, room: 0.9, low: 1 },
  tavern: { mix: 0.12, room: 0.7, high: 1.5 },
  hall: { mix: 0.22, room: 2.2 },
  dungeon: { mix: 0.3, room: 2.8, low: 7, high: -4 },
  forest: { mix: 0.2, room: 1.6, low: 2, high: -2 },
  shimmer: { mix: 0.34, room: 3.2, high: 4, bright: true },
  npc: { mix: 0.1, room: 0.6 },
  beast: { mix: 0.18, room: 1.2, low: 8, high: -3 },
} as const satisfies Record<string, Effect>;

export type EffectName = keyof typeof TABLE;
export const FX: Readonly<Record<EffectName, Effect>> = TABLE;
