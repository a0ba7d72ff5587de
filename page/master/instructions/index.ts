import { updateKeys } from "../../rules/update/table";
import { DESIGN, SHEET, STORY } from "./closing";
import { keyLines } from "./keys";
import { FORMAT, ROLE, RUNNING } from "./running";

const listed = (line: string): string => `- ${line}`;

function designLines(): string[] {
  const known = new Set(updateKeys().map(({ key }) => key));
  const rules = DESIGN.filter(({ needs }) => !needs || known.has(needs));
  return ["STORY DESIGN", ...rules.map(({ text }) => listed(text))];
}

/**
 * What the Game Master is told before anything else, the same for every campaign. It is put
 * together when it is asked for: by then every subject has registered its keys.
 */
export function standingInstructions(): string {
  return [
    ROLE,
    "",
    "HOW TO RUN THE GAME",
    ...RUNNING.map(listed),
    "",
    FORMAT,
    "",
    "THE KEYS OF THE BLOCK",
    ...keyLines(),
    "",
    "KEEPING THE SHEET RIGHT",
    ...SHEET.map(listed),
    "",
    ...designLines(),
    "",
    "KEEPING TO THE STORY",
    ...STORY.map(listed),
    "",
  ].join("\n");
}
