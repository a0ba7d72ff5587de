import { deathRule, homeTown } from "../../campaign/figures/defaults";
import type { TitledText } from "../../campaign/record";
import type { Subject } from "./section";

/** Told elsewhere in the brief, or of no use to the Game Master. */
const TOLD_ELSEWHERE = [
  "Campaign premise",
  "Character mechanics",
  "Capacity",
  "Save timing",
  "Event IDs",
  "Inventory authority",
  "Gold authority",
  "Update checkpoint",
];

/** What an older release wrote about the respawn rule: wrong where the standard one holds. */
const RESPAWN = ["Death rule", "Respawn", "Retained gear", "Dropped possessions", "Recovery"];

/** What a new campaign says of death; the rule itself stands below. */
const SAID_BETTER = /^(?:Decide with your Game Master|Classic death saving throws)/;

const STANDARD_DEATH = `- Death (classic rules): at 0 HP the hero makes death saves. After three failures the hero dies and the app marks them Dead. Only magic such as Revivify, or a story miracle, brings them back: then set their hit points above 0.`;

export function houseRules({ state }: Subject): string[] {
  const isStandard = deathRule(state) === "standard";
  const isTold = ({ k, v }: TitledText): boolean =>
    !TOLD_ELSEWHERE.includes(k) &&
    !(isStandard && RESPAWN.includes(k)) &&
    !(k === "Death" && SAID_BETTER.test(v));
  const rows = state.rules.filter(isTold);
  const lines = ["", "## HOUSE RULES", ...rows.map(({ k, v }) => `- ${k}: ${v}`)];
  if (isStandard) lines.push(STANDARD_DEATH);
  else if (!rows.some(({ k }) => k === "Death rule" || k === "Respawn")) {
    lines.push(
      `- Death (respawn house rule): three failed death saves or a hopeless defeat: send "defeat" with the site. The app takes 10% of character XP and drops carried gear and gold into a recovery cache at the site; the hero wakes in ${homeTown(state)} next morning at full hit points.`,
    );
  }
  return lines;
}
