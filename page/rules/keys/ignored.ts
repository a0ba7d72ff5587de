import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { textOf } from "../../campaign/figures/collections";
import { EXAMPLES, exampleFor } from "./examples";
import { UPDATE_ORDER, type UpdateLog, updateKeys } from "./table";

/*
 * What the program didn't understand of an update. Dropped without a word, a purchase takes the
 * gold and brings nothing: the player is told, and the Game Master with the shape that serves.
 */

/** The keys that are records, with all that is read of them. */
export const READ: Readonly<Record<"time" | "combat" | "spells", readonly string[]>> = {
  time: ["advanceMinutes", "advance", "day", "time"],
  combat: [
    "start",
    "foes",
    "actions",
    "next",
    "turn",
    "damage",
    "heal",
    "remove",
    "positions",
    "defeated",
    "outcome",
    "end",
    "xp",
    "totalXP",
  ],
  spells: ["slots", "learn", "forget"],
};

/** A single word or number beside the changes only says what the reply is about. */
const records = (value: unknown): Loose[] =>
  listOf(value).filter((one) => isRecord(one) && Object.keys(one).length > 0) as Loose[];

const MOST_NAMED = 5;

/** What the records speak of, by which a player knows what is missing on the sheet. */
function subjects(value: unknown): string {
  const names = records(value).map((one) => textOf(one.name ?? one.desc ?? one.title));
  const told = names.filter(Boolean).slice(0, MOST_NAMED).join(", ");
  return told && ` (${told})`;
}

function tell(key: string, value: unknown, log: UpdateLog, known?: string): void {
  const keys = updateKeys().flatMap((row) => (row.taught ? [`"${row.key}"`] : []));
  const shape = known ?? exampleFor(value);
  const takes = shape ? `It is written as ${shape}` : `The app knows ${keys.join(", ")}`;
  log.warn(html`Nothing was recorded of "${key}"${subjects(value)}. ${takes}.`);
}

/** Tells of everything in the update that changed nothing. */
export function tellIgnored(update: Loose, log: UpdateLog): void {
  const known: readonly string[] = UPDATE_ORDER;
  for (const [key, value] of Object.entries(update)) {
    if (!known.includes(key) && records(value).length) tell(key, value, log);
  }
  for (const key of ["time", "combat", "spells"] as const) {
    const value = has(update, key) ? update[key] : undefined;
    if (!isRecord(value)) continue;
    const others = Object.keys(value).filter((field) => !READ[key].includes(field));
    // A round's number in a fight is no change, but a time without any known word is a lost one.
    const isLost = key !== "combat" && others.length === Object.keys(value).length;
    for (const field of others) {
      if (isLost || records(value[field]).length) {
        tell(`${key}.${field}`, value[field], log, EXAMPLES[key]);
      }
    }
  }
}
