import { asText } from "../../basics/data";
import { folded } from "../../basics/texts";
import type { ListedSpell } from "../../campaign/neighbours";
import { CANTRIPS } from "./cantrips";
import { FIRST_LEVEL } from "./first-level";
import { SECOND_LEVEL, THIRD_LEVEL } from "./higher-levels";
import { listed } from "./row";

/** The spells that every campaign knows, by level and name. */
export const LIST: readonly ListedSpell[] = [
  CANTRIPS,
  FIRST_LEVEL,
  SECOND_LEVEL,
  THIRD_LEVEL,
].flatMap((rows, level) => listed(level, rows));

const plainMarks = (name: string): string => name.toLowerCase().replaceAll("’", "'");

const byName = new Map(LIST.map((spell) => [plainMarks(spell.name), spell]));

/** The entry of the list, whatever the capitals and the kind of apostrophe. */
export function find(name: string): ListedSpell | undefined {
  return byName.get(plainMarks(asText(name ?? "")));
}

/** Whether two names are one spell's: "hunter's mark" is "Hunter’s Mark". */
export function sameSpell(one: unknown, other: unknown): boolean {
  return plainMarks(folded(one)) === plainMarks(folded(other));
}
