import type { DiceOutcome } from "../../campaign/figures/rolls";
import { playersWords } from "../tags";

interface Told {
  /** Empty where one hero plays alone. */
  hero: string;
  title: string;
  expr: string;
  /** How the dice were thrown: follows them. */
  how: string;
}

/** A result as the Game Master reads it. */
export function resultLine({ hero, title, expr, how }: Told, result: DiceOutcome): string {
  const { total, natural, luckyUsed } = result;
  const lucky = luckyUsed ? " after a Lucky reroll of a 1" : "";
  const showed = natural === null ? "" : `, d20 showed ${natural}${lucky}`;
  const who = hero && `${hero} — `;
  // Names and labels are the players' and the model's: none may pass for the app's own tag.
  return playersWords(`${who}${title}: ${total} (${expr}${how}${showed})`);
}

function verdict({ total, natural }: DiceOutcome, target: number | null): string {
  if (natural === 20) return " — natural 20!";
  if (natural === 1) return " — natural 1!";
  if (target === null) return "";
  return total >= target ? " — success" : " — failure";
}

/** What follows the line of a roll that was asked for. */
export function outcomeOf(result: DiceOutcome, target: number | null): string {
  return (target === null ? "" : ` vs DC ${target}`) + verdict(result, target);
}
