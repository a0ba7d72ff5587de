import { parsed } from "../../basics/data";
import type { Write } from "./database-writes";
import type { Guard, Mark } from "./guard";
import { idOfKey, LIBRARY_KEY } from "./keys";

/*
 * The database's writes don't always outlive the page. What is on its way while the page hides
 * lies in page storage too, with all that its write knows, until the database has it.
 */

const LEFT = "tw.leaving.";

export const isLeftText = (key: string): boolean => key.startsWith(LEFT);

/** A place for each window, whose name its marks begin with: several may close at one moment. */
export const leftKey = ({ key, guard }: Write): string =>
  `${LEFT}${key}@${guard.mark.replace(/\.\d+$/, "")}`;

/** Restore points and copies can be spared; their room is needed for the campaign. */
export const isLeft = ({ key, text }: Write): boolean =>
  text !== null && (key === LIBRARY_KEY || idOfKey(key) !== undefined);

export function leftText({ text, guard: { line, mark, beside } }: Write): string {
  const known = line.map((one) => one ?? null);
  return `${JSON.stringify({ line: known, mark, beside })}\n${text}`;
}

interface LeftGuard extends Omit<Guard, "line"> {
  line: (string | null)[];
}

export function readLeft(place: string, stored: string): (Write & { text: string }) | undefined {
  const end = stored.indexOf("\n");
  const guard = parsed(stored.slice(0, end)) as LeftGuard | undefined;
  if (!guard?.mark || !Array.isArray(guard.line)) return undefined;
  const [key = ""] = place.slice(LEFT.length).split("@");
  const line = guard.line.map((one): Mark => one ?? undefined);
  // The list of campaigns is made whole from the campaigns themselves.
  const merge = key === LIBRARY_KEY ? () => null : undefined;
  return { key, text: stored.slice(end + 1), guard: { ...guard, line, merge } };
}
