import { get } from "../../campaign/live/open";
import { updateKeys } from "../../rules/keys/table";
import { meant, type Rule } from "./campaign-has";
import { DESIGN, SHEET } from "./closing";
import { keyLines } from "./keys";
import { FORMAT, ROLE, RUNNING } from "./running";

const listed = (line: string): string => `- ${line}`;

const told = (rules: readonly Rule[]): string[] => meant(get(), rules).map(listed);

function designLines(): string[] {
  const known = new Set(updateKeys().map(({ key }) => key));
  const rules = DESIGN.filter(({ needs }) => !needs || known.has(needs));
  return ["STORY DESIGN", ...rules.map(({ text }) => listed(text))];
}

/**
 * What the Game Master is told before anything else. It is put together when it is asked for:
 * by then every subject has registered its keys, and the campaign says what it has.
 */
export function standingInstructions(): string {
  return [
    ROLE,
    "",
    "HOW TO RUN THE GAME",
    ...told(RUNNING),
    "",
    FORMAT,
    "",
    "THE KEYS OF THE BLOCK",
    ...keyLines(get()),
    "",
    "KEEPING THE SHEET RIGHT",
    ...told(SHEET),
    "",
    ...designLines(),
    "",
  ].join("\n");
}
