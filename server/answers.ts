import { Transform } from "node:stream";
import type { Database } from "./database";
import type { Settings } from "./settings";

export const DAY = 24 * 60 * 60_000;
export const dayOf = (time: number): number => Math.floor(time / DAY);

/** The service tells what it used at the end of its stream. */
const TAIL = 4096;

/** Inside a story's text these quotes have a backslash before them: no player can set the figure. */
const figure = (text: string, name: string): number =>
  Number([...text.matchAll(new RegExp(`"${name}"\\s*:\\s*(\\d+)`, "g"))].at(-1)?.[1] ?? 0);

/** Lets a stream through as it is, and keeps in mind how many tokens it was made of. */
export function usageOf() {
  let tail = "";
  const through = new Transform({
    transform(piece: Buffer, _, done) {
      tail = (tail + piece.toString("latin1")).slice(-TAIL);
      done(null, piece);
    },
  });
  const used = () => ({
    read: figure(tail, "prompt_tokens"),
    written: figure(tail, "completion_tokens"),
  });
  return { through, used };
}

/** Adds a reply of the Game Master to the account's sums of the day. */
export function countAnswer(
  database: Database,
  { masterModel, masterPrice: [read, written] }: Settings,
  account: string,
  used: { read: number; written: number },
): void {
  const now = Date.now();
  try {
    database.run(
      `INSERT INTO answers (account, day, model, replies, cost, last) VALUES (?, ?, ?, 1, ?, ?)
       ON CONFLICT DO UPDATE SET
         replies = replies + 1, cost = cost + excluded.cost, last = excluded.last`,
      account,
      dayOf(now),
      masterModel,
      (used.read * read + used.written * written) / 1e6,
      now,
    );
  } catch (error) {
    // The player has the answer already: a full disk must not make a failure of it.
    console.error("A reply of the Game Master was not counted:", error);
  }
}
