import { TW } from "../tw";

/** What the hero at the keyboard can roll from the tray. */
export interface HeroRoll {
  label: string;
  bonus: number;
  roll(): unknown;
}

/** Asked of whoever knows the hero's attacks and skills. */
export interface HeroRolls {
  quick(): readonly HeroRoll[];
  /** The damage that an attack leads to: "Roll damage (1d8+4)". */
  next(): Omit<HeroRoll, "bonus"> | undefined;
}

declare module "../tw" {
  interface Modules {
    heroRolls: HeroRolls;
  }
}

export const quickRolls = (): readonly HeroRoll[] => TW.heroRolls?.quick() ?? [];

/** What may follow the roll that the card shows; nothing while its dice are in the air. */
export function nextRoll(card?: {
  options: { label?: string };
  rolling: boolean;
}): ReturnType<HeroRolls["next"]> {
  const isAttack = !card?.rolling && card?.options.label?.includes("attack");
  return isAttack ? TW.heroRolls?.next() : undefined;
}
