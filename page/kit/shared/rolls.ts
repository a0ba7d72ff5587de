import { html, type Markup } from "../../basics/markup";
import { type Judged, judge } from "../../campaign/figures/outcomes";
import { icon } from "../icons";
import { type Action, actionButton, unseen } from "./press";

export interface RollLine extends Judged {
  /** "Maren Holt"; left out where one hero plays alone. */
  who?: string;
  what: string;
  /** "1d20+5 vs DC 12". */
  sums?: string;
}

/** Without a number to reach, only these say how a roll went. */
const NATURAL: Readonly<Record<number, readonly [word: string, tone: string]>> = {
  20: ["natural 20", "top"],
  1: ["natural 1", "bad"],
};

/** A roll that was made: who and what, total, outcome, and the sums in a quiet tone. */
export function rollLine(roll: RollLine): Markup {
  const { who, what, sums, total } = roll;
  const judged = judge(roll);
  const natural = judged.word ? undefined : NATURAL[roll.natural ?? 0];
  const [word, tone] = natural ?? [judged.word, judged.tone];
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
      ${isByApp && html`<small class="by-app" title="Rolled by the app">app roll</small>`}
      ${foldedSums(rolls)}</div>`;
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
