const english = new Intl.NumberFormat("en-US", { maximumFractionDigits: 2 });

/** "53,460" */
export const xpOf = (xp: number): string => english.format(xp);

/** A gain with its sign; nothing for 0. */
export const gained = (xp: number): string => (xp ? `${xp > 0 ? "+" : ""}${xpOf(xp)}` : "");
