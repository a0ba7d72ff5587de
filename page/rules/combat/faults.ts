/*
 * Looks through the four lists of a fight update in which a bad row can be told from the row
 * alone, and gives the message of the first fault it meets. Nothing is written here, so a caller
 * that gets a message can drop the whole update.
 */
import { isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric } from "../../basics/numbers";
import { MOST_FOES } from "./foes";

const isNamed = (name: unknown): boolean => typeof name === "string" && name.trim() !== "";
const isAmount = (value: unknown): boolean => isNumeric(value) && Number(value) >= 0;

function hitFault({ name, amount }: Loose, key: string): string | undefined {
  if (isNamed(name) && isAmount(amount)) return undefined;
  return `Combat ${key} needs an exact target name and a nonnegative amount.`;
}

/**
 * A number left out or null passes here; `foeOf` fills in the usual one later.
 */
const FOE_NUMBERS = ["hp", "ac", "init", "xp", "count"] as const;

function foeFault(foe: Loose): string | undefined {
  if (!isNamed(foe.name)) return "Every foe needs a name.";
  const wrong = FOE_NUMBERS.find((key) => foe[key] != null && !isNumeric(foe[key]));
  if (wrong) return `Invalid foe ${wrong}.`;
  if (Number(foe.hp ?? 1) <= 0) return "Foe HP must be positive.";
  if (Number(foe.xp ?? 0) < 0) return "Foe XP cannot be negative.";
  // `foesJoin` adds foes up to this count without a limit of its own, so 13 or 2.5 has to be
  // stopped here.
  const count = Number(foe.count ?? 1);
  if (Number.isInteger(count) && count >= 1 && count <= MOST_FOES) return undefined;
  return "Foe count must be a whole number from 1 to 12.";
}

function actionFault({ by, damage }: Loose): string | undefined {
  if (!isNamed(by)) return 'Every combat action needs "by": the exact name of who acted.';
  if (damage == null || isAmount(damage)) return undefined;
  return "Combat action damage must be a nonnegative number.";
}

const FAULTS = { damage: hitFault, heal: hitFault, foes: foeFault, actions: actionFault };

/** Why the value can't be used at all; it is asked before anything changes. */
export function faultOf(value: Loose): string | undefined {
  for (const [key, fault] of Object.entries(FAULTS)) {
    for (const row of listOf(value[key])) {
      // A row that is no record is checked as an empty one and so fails for want of a name.
      // `recordsOf` would drop it silently.
      const found = fault(isRecord(row) ? row : {}, key);
      if (found) return found;
    }
  }
  return undefined;
}
