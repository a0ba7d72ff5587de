import { judge } from "../../campaign/figures/outcomes";
import type { RollResult } from "../../campaign/figures/rolls";
import { confirm } from "../../kit/dialogs";
import { tellReader } from "../../kit/heard";
import { refuse } from "../../kit/notices";
import { stillCurrent } from "../../master/current";

/** A blow of a fight, whoever strikes it. */
export interface Blow {
  /** Rolls to hit; nothing when that was refused. */
  attack(): RollResult | null | undefined;
  /** The armor class to reach. */
  target: number;
  miss(attack: RollResult): unknown;
  damage(isCritical: boolean): RollResult | null;
  question(damage: RollResult): { title: string; text: string };
  /** Writes what it did, once the player has agreed. It finds everybody anew: time has passed. */
  write(attack: RollResult, damage: RollResult): unknown;
  /** The player agreed, but another campaign is open by now. */
  tooLate?(): unknown;
  /** It is struck, whatever the player made of its damage. */
  struck?(): unknown;
}

/** The player sees that it hits before the damage is rolled. */
const SEEN_MS = 700;

/** An attack, the damage of a hit, the question and what follows; whatever comes too late is dropped. */
export async function blow(given: Blow): Promise<void> {
  const isCurrent = stillCurrent();
  const attack = given.attack();
  if (!attack) return;
  await land(given, attack, isCurrent);
  if (isCurrent()) given.struck?.();
}

async function land(given: Blow, attack: RollResult, isCurrent: () => boolean): Promise<void> {
  const { total, natural } = attack;
  if (judge({ total, natural, target: given.target, attack: true }).word !== "hit") {
    given.miss(attack);
    // The dice say their number alone; a hit asks for its damage.
    void attack.shown.then(() => tellReader("Miss."));
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, SEEN_MS));
  const damage = isCurrent() && given.damage(natural === 20);
  if (!damage) return;
  await damage.shown;
  if (!isCurrent()) return;
  const { title, text } = given.question(damage);
  if (!(await confirm(title, text, "Apply damage"))) return;
  if (!isCurrent()) {
    given.tooLate?.();
    return;
  }
  try {
    given.write(attack, damage);
  } catch (error) {
    refuse(error, "The damage could not be applied.");
  }
}
