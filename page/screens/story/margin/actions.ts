import { untag } from "../../../campaign/figures/guide";
import { get } from "../../../campaign/live/open";
import type { Turn } from "../../../campaign/record";
import { type ClickTable, once } from "../../../kit/delegate";
import { copy } from "../../../kit/files";
import { vs } from "../../../kit/memory";
import { gm } from "../../../master";
import { TW } from "../../../tw";

/** A turn as it reads in a copy of the story; the app's own messages are left out. */
function plainTurn(turn: Turn): string {
  const { role, text } = turn;
  if (role === "gm") return untag(text);
  if (role === "roll") return `(${text.replace(/^\[ROLL RESULTS\]\s*/, "Dice: ")})`;
  return role === "player" && turn.system ? "" : `> ${text}`;
}

function copyStory(): void {
  void copy(get().saga.turns.map(plainTurn).filter(Boolean).join("\n\n"), "Story copied");
}

/** A skill in the dice tray: unless the sheet says more, the tray's own switch decides how. */
function rollSkill(skill: string): void {
  const request = { label: skill, skill };
  const expression = gm.rollExpr(request);
  const mode = gm.modeFor({}, expression);
  const isSaid = expression.adv || expression.dis;
  TW.dice?.roll({ label: skill, expr: expression.expr, ...(isSaid && { mode }) });
}

/** What the cards beside the story do. */
export const marginClicks: ClickTable = {
  storyGuide: () => TW.editGuide?.(),
  storySkill: () => TW.trackForm?.(get()),
  copy: copyStory,
  qr: ({ k = "" }) => rollSkill(k),
  castSide: once(({ n = "" }) => TW.spells?.castDialog?.(n)),
  spellsTab: () => {
    vs("character", { tab: "spells" }).tab = "spells";
    TW.go?.("character");
  },
  book: () => TW.storybook?.download(),
  comic: () => TW.comic?.panel(),
  recapPlay: () => TW.recap?.play(),
};
