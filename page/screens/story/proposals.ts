/*
 * Draws the questions that a reply leaves open about gold, damage, healing, items and counts, each
 * with its answers as buttons. The three checks of a turn are walked by proposals, and row packs
 * the turn's id, the record meant and the answer into data attributes. Nothing is settled here:
 * the handler of a press has to find the record again by these attributes.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { coins } from "../../campaign/figures/money";
import type { GameMasterTurn } from "../../campaign/record";
import { type Action, questionLine } from "../../kit/shared";

/** What the story told and the sheet doesn't show: each is settled with one press. */

type Answer = readonly [label: string, action: string, answer?: string];

/** `about` names the record that is meant, by its place or its id. */
function row(turnId: string, about: Markup, text: Markup, answers: readonly Answer[]): Markup {
  // An answer without a third part, such as EDIT, gets no data-k.
  const button = ([label, action, answer]: Answer): Action => ({
    label,
    press: html`data-act="${action}" data-t="${turnId}" ${about}${answer && html` data-k="${answer}"`}`,
  });
  return questionLine({ text, answers: answers.map(button) });
}

const told = (sentence: string): Markup => html`<q>${sentence}</q>`;

const BOOKS = {
  gold: (amount: number) => html`Record <b>${coins(amount, { sign: true })}</b>?`,
  damage: (amount: number) => html`Take <b>${amount}</b> damage?`,
  heal: (amount: number) => html`Heal <b>${amount}</b> HP?`,
} as const;

const YES: Answer = ["Yes", "fixBooks", "yes"];
const EDIT: Answer = ["Edit", "editBooks"];
const NO: Answer = ["No", "fixBooks", "no"];

export function proposals(turn: GameMasterTurn): Markup {
  // A turn may lack these lists; the empty defaults let map run and draw nothing.
  const { id, booksCheck = [], itemCheck = [], countCheck = [] } = turn;
  // Settled entries turn into false and aren't filtered out beforehand, so the index stays the
  // place in booksCheck: with entry 0 settled, the next one still has data-i 1. Filtering first
  // would point its press at the wrong entry.
  const books = booksCheck.map(
    ({ kind, amount, text, settled }, index) =>
      !settled &&
      row(
        id,
        html`data-i="${index}"`,
        html`${own(BOOKS, kind)?.(amount)} ${told(text)}`,
        kind === "gold" ? [YES, EDIT, NO] : [YES, NO],
      ),
  );
  const items = itemCheck.map(({ itemId, name }) =>
    row(id, html`data-id="${itemId}"`, html`Did <b>${name}</b> leave your hands?`, [
      ["Left it here", "fixItem", "here"],
      ["It's gone", "fixItem", "gone"],
      ["Still have it", "fixItem", "keep"],
    ]),
  );
  // With 5 said and 3 on the sheet the buttons read "Make it 5" and "Keep 3", but a press sends
  // just "set" or "keep" with the item's id, not the number.
  const counts = countCheck.map(({ itemId, name, said, have, text }) =>
    row(
      id,
      html`data-id="${itemId}"`,
      html`The story says <b>${said} ${name}</b>, your sheet has <b>${have}</b>. ${told(text)}`,
      [
        [`Make it ${said}`, "fixCount", "set"],
        [`Keep ${have}`, "fixCount", "keep"],
      ],
    ),
  );
  return html`${books}${items}${counts.length > 0 && html`<div data-countcheck>${counts}</div>`}`;
}
