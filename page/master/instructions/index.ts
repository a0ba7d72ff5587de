import { get } from "../../campaign/live/open";
import { updateKeys } from "../../rules/update/table";
import { campaignHas } from "./campaign-has";
import { DESIGN, SHEET, STORY } from "./closing";
import { keyLines } from "./keys";
import { FORMAT, ROLE, RUNNING, type Rule } from "./running";

const listed = (line: string): string => `- ${line}`;

/** Those that this campaign has a use for. */
function told(rules: readonly Rule[]): string[] {
  const state = get();
  const meant = rules.filter((rule) => typeof rule === "string" || campaignHas(state, rule.of));
  return meant.map((rule) => listed(typeof rule === "string" ? rule : rule.text));
}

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
    ...SHEET.map(listed),
    "",
    ...designLines(),
    "",
    "KEEPING TO THE STORY",
    ...told(STORY),
    "",
  ].join("\n");
}
