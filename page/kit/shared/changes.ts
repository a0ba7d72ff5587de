import { type Drawable, html, type Markup } from "../../basics/markup";
import { linesOf, notesOf } from "../../campaign/figures/changes";
import type { Change, ChangeKind } from "../../campaign/record";
import { type IconName, icon } from "../icons";
import { type Action, actionButton } from "./press";

const ICONS: Record<ChangeKind, IconName> = {
  hp: "heart",
  condition: "bolt",
  quest: "scroll",
  xp: "star",
  gold: "coins",
  item: "bag",
  companion: "user",
  foe: "swords",
  note: "book",
};

/** One thing that changed: icon, figure, and the reason in a quiet tone. */
export function changeLine({ kind, figure, text, tone }: Change): Markup {
  return html`<li class="change-line ${tone}">${icon(ICONS[kind])}<p><b>${figure}</b> <span>${text}</span></p></li>`;
}

const sentence = ({ words, figure, text }: Change): string => {
  const said = words || [figure, text].filter(Boolean).join(" ");
  return /[.!?…]$/.test(said) ? said : `${said}.`;
};

function notes(changes: readonly Change[]): Markup | false {
  const { length } = notesOf(changes);
  if (!length) return false;
  const full = [...notesOf(changes), ...linesOf(changes).filter(({ words }) => words)];
  return html`
    <details data-box="notes"><summary>${length} ${length === 1 ? "note" : "notes"}</summary>
      <p>${full.map(sentence).join(" ")}</p></details>`;
}

export interface Question {
  /** "Did Iron crowbar leave your hands?" */
  text: Drawable;
  answers: readonly Action[];
}

/** A question about a change, answered with small plates at its right. */
export function questionLine({ text, answers }: Question): Markup {
  return html`
    <div class="question-line"><p>${text}</p><div>${answers.map((one) => actionButton(one, "small"))}</div></div>`;
}

/** What a reply changed: its lines in their order, the notes folded away, and what it asks. */
export function changeLines(
  changes: readonly Change[],
  undo?: Action,
  questions: readonly Question[] = [],
): Markup {
  const lines = linesOf(changes);
  return html`
    <div class="change-lines">
      ${lines.length > 0 && html`<ul>${lines.map(changeLine)}</ul>`}
      <div class="change-foot">${notes(changes)}${undo && actionButton({ look: "ghost", ...undo }, "small")}</div>
      ${questions.map(questionLine)}
    </div>`;
}
