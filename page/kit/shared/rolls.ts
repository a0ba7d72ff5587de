import { type Drawable, html, type Markup } from "../../basics/markup";
import { type Judged, judge, type OutcomeTone } from "../../campaign/figures/outcomes";
import { icon } from "../icons";
import { type Action, actionButton, unseen } from "./press";

export interface RollLine extends Judged {
  /** "Maren Holt"; left out where one hero plays alone. */
  who?: string;
  what: string;
  /** "1d20+5 vs DC 12". */
  sums?: string;
}

/** A roll that was made: who and what, total, outcome, and the sums in a quiet tone. */
export function rollLine(roll: RollLine): Markup {
  const { who, what, sums, total } = roll;
  const { word, tone } = judge(roll);
  return html`
    <div class="roll-line ${tone}">
      <span>${who && html`<span class="roller">${who} — </span>`}${what}</span> <b>${total}</b>
      ${word && html`<strong>${word}</strong>`}${sums && html`<small>${sums}</small>`}
    </div>`;
}

/** On a phone the sums open at a touch on the rolls. */
function foldedSums(rolls: readonly RollLine[]): Markup {
  const sums = rolls.filter(({ sums }) => sums);
  return html`
    <details><summary>${unseen(`Dice of ${rolls.map(({ what }) => what).join(", ")}`)}</summary>
      ${sums.map(({ what, sums }) => html`<small>${what}: ${sums}</small>`)}</details>`;
}

/** Rolls in the tale, between two rules. */
export function rollLines(rolls: readonly RollLine[], isByApp = false): Markup {
  return html`
    <div class="roll-lines">${icon("dice")}<div>${rolls.map(rollLine)}</div>
      ${isByApp && html`<small class="by-app" title="Rolled by the app">${icon("check")}app roll</small>`}
      ${foldedSums(rolls)}</div>`;
}

/** The die's edges behind a result. */
const D20 = html`
  <svg viewBox="0 0 100 110" aria-hidden="true">
    <path d="M50 3 95 29v52L50 107 5 81V29zM50 25 78 74H22zM50 3v22M5 29l45-4 45 4M5 29l17 45M95 29 78 74M5 81l17-7 28 33 28-33 17 7"/>
  </svg>`;

export interface OutcomeCard {
  /** "Longsword — attack". */
  title: string;
  /** null while nothing has been rolled. */
  total: number | string | null;
  /** "NATURAL 20 — CRITICAL", "miss". */
  word?: string;
  tone?: OutcomeTone;
  /** "1d20+7 → 1d20[20] + 7". */
  sums?: Drawable;
  /** The result gives way to a button below it. */
  isShort?: boolean;
}

/** A result alone: edge and figure take its colour. */
export function outcomeCard(card: OutcomeCard): Markup {
  const { title, total, word, tone = "plain", sums, isShort } = card;
  return html`
    <div class="outcome-card ${tone} ${isShort && "short"} ${total === null && "idle"}">
      <p>${title}</p>
      <b>${total ?? "—"}</b>
      ${word && html`<strong>${word}</strong>`}
      ${sums && html`<small>${sums}</small>`}
      ${D20}
    </div>`;
}

export interface OwedRoll {
  what: string;
  /** "1d20+5 · disadvantage (Poisoned) · DC 12". */
  details?: string;
  /** Once it is rolled. */
  result?: Judged;
  actions?: readonly Action[];
  /** The first of several open rolls glows. */
  isNext?: boolean;
}

const SIGNS: Readonly<Record<number, string>> = { 20: " ★", 1: " ✕" };

/** A roll that the Game Master waits for, and its total once it is made. */
export function owedRoll({ what, details, result, actions, isNext }: OwedRoll): Markup {
  const { word, tone } = result ? judge(result) : { word: "", tone: "" };
  return html`
    <div class="owed-roll ${tone} ${isNext && "next"} ${result && "done"}">
      <p><b>${what}</b>${details && html`<small>${details}</small>`}</p>
      ${result && html`${word && html`<strong>${word}</strong>`}<b class="total">${result.total}${SIGNS[result.natural ?? 0]}</b>`}
      ${!result && actions?.map((one) => actionButton(one))}
    </div>`;
}
