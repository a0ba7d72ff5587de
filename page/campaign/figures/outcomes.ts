export interface Judged {
  total: number;
  /** The armor class or difficulty to reach; without one there is nothing to pass or miss. */
  target?: number | null;
  /** Attacks hit or miss, all else succeeds or fails. */
  attack?: boolean;
  /** The face of a single d20. */
  natural?: number | null;
}

export type OutcomeTone = "good" | "bad" | "top" | "plain";

export interface Outcome {
  /** "hit", "miss", "success", "failure", or nothing without a difficulty. */
  word: string;
  tone: OutcomeTone;
}

/** How a roll ended, in a word and a colour. */
export function judge({ total, target, attack, natural }: Judged): Outcome {
  const isTop = natural === 20;
  if (typeof target !== "number") return { word: "", tone: isTop ? "top" : "plain" };
  // The dice decide an attack by themselves when they show a 20 or a 1.
  const passed = attack && isTop ? true : attack && natural === 1 ? false : total >= target;
  const [yes, no] = attack ? ["hit", "miss"] : ["success", "failure"];
  if (!passed) return { word: no!, tone: "bad" };
  return { word: yes!, tone: isTop ? "top" : "good" };
}
