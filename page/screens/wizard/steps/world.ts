/*
 * Defines the wizard page that asks for the campaign itself: its name, world, town, tone, starting
 * gold and guide. Its fields lie directly on the answers and are edited under the record
 * "campaign", unlike the hero's. The names of a guild and of holdings are asked only when their
 * modules are on. The check holds the player back while the starting gold is negative.
 */
import { html, type Markup } from "../../../basics/markup";
import { num } from "../../../basics/numbers";
import { GUIDE_MAX } from "../../../campaign/figures/guide";
import { PRESETS } from "../../../rules/creation/presets";
import { type Answers, TONES } from "../answers";
import { edits } from "../controls";
import { box, list, named } from "../pieces";
import type { Step } from "./step";

/**
 * Shown in two places, of which the classes pick one by screen: on the left page when it is wide,
 * under the guide's field on a phone.
 */
const GUIDE_NOTE =
  "The Game Master follows it from the very first reply: world, goals, starting gear, extra skills to level (like Fishing), businesses and style. You can change it later in Chronicle → Campaign guide.";

/**
 * Both boxes are built each time, but only those whose module is in the list are drawn. With
 * modules of just "guild", the holdings box is dropped even if a name was typed.
 */
function places({ modules, preset, guildName, holdingsName }: Answers): Markup {
  // The preset decides the wording alone; both kinds of holdings write to the same holdingsName.
  const isBase = PRESETS[preset].holdings === "base";
  const guild = box({
    label: "Guild name",
    press: edits("campaign", "guildName"),
    value: guildName,
    placeholder: "e.g. The Ironbound Company",
  });
  const holdings = box({
    label: isBase ? "Base name" : "Settlement name",
    press: edits("campaign", "holdingsName"),
    value: holdingsName,
    placeholder: isBase ? "e.g. Ironbound Hall" : "e.g. Zizuziru",
  });
  return html`${modules.includes("guild") && guild}${modules.includes("holdings") && holdings}`;
}

export const world: Step = {
  title: "World",
  about: () => html`
    <div class="wide-only"><h3 class="wizard-title">Campaign guide</h3><p class="muted">${GUIDE_NOTE}</p></div>`,
  draw(answers) {
    const text = (key: "name" | "world" | "town", label: string, placeholder: string): Markup =>
      box({ label, press: edits("campaign", key), value: answers[key], placeholder });
    return html`
      <div class="form-grid">
        ${text("name", "Campaign name (shown on its tab)", "e.g. The Ironbound Company")}
        ${text("world", "World / region", "e.g. The Cinderpeak frontier")}
        ${text("town", "Starting town", "e.g. Zizuziru")}
        ${list("Tone", edits("campaign", "tone"), answers.tone, named(TONES))}
        ${box({ label: "Starting gold (gp)", press: edits("campaign", "startGold"), value: answers.startGold, isNumber: true })}
        ${places(answers)}
        ${box({
          label: "Campaign guide (optional): paste your own instructions for the Game Master",
          press: edits("campaign", "guide"),
          value: answers.guide,
          rows: 6,
          isFull: true,
          most: GUIDE_MAX,
          placeholder:
            "e.g. A fishing, adventure and business campaign. The hero wants to become the greatest fisherman in the world. Track a Fishing level from 1 to 100… Start at the Willowmere dock with 50 gp, a basic rod and 20 worms.",
          note: html`<span class="phone-only">${GUIDE_NOTE}</span>`,
        })}
      </div>`;
  },
  // Gives false when the page may be left: 0 passes, while -1 gives the text and the selector of
  // the gold field. That selector relies on the control carrying its key as data-key.
  check: ({ startGold }) =>
    num(startGold) < 0 && {
      text: "Starting gold must be a nonnegative number.",
      at: "[data-key=startGold]",
    },
};
