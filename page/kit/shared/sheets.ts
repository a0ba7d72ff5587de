import { type Drawable, html, type Markup } from "../../basics/markup";
import { icon } from "../icons";
import { type Action, actionButton, type Press, unseen } from "./press";

export interface IndexTab {
  label: string;
  isOn: boolean;
  press: Press;
  picture?: Markup;
  /** Stands a little apart from the tabs before it. */
  isApart?: boolean;
}

/** Tabs on a book's cover: the open one joins the sheet below. */
export function indexTabs(label: string, tabs: readonly IndexTab[]): Markup {
  return html`
    <div class="index-tabs" role="group" aria-label="${label}">${tabs.map(
      ({ label: word, isOn, press, picture, isApart }) =>
        html`<button type="button" class="${isApart && "apart"}" aria-pressed="${String(isOn)}" ${press}>${picture}${word}</button>`,
    )}</div>`;
}

export interface Fact {
  text: Drawable;
  /** Written by the player. */
  isOwn?: boolean;
}

export function factList(facts: readonly Fact[]): Markup {
  return html`
    <ul class="fact-list">${facts.map(
      ({ text, isOwn }) =>
        html`<li class="${isOwn && "own"}">${isOwn && unseen("Your own fact:")} ${text}</li>`,
    )}</ul>`;
}

export interface DangerCall {
  /** "Maren Holt is down". */
  title: string;
  body?: Drawable;
  actions?: readonly Action[];
}

/** What can't wait, in the place where it is acted on. */
export function dangerCall({ title, body, actions }: DangerCall): Markup {
  return html`
    <section class="danger-call" role="status">
      <h2>${title}</h2>${body}
      ${!!actions?.length && html`<div class="row">${actions.map((one) => actionButton(one))}</div>`}
    </section>`;
}

/** A drawn edge for any picture that is a map or a plan; it stays while the land moves. */
export function neatline(content: Drawable, extra = ""): Markup {
  return html`<div class="neatline ${extra}">${content}</div>`;
}

export interface UnwrittenSheet {
  title: string;
  text: Drawable;
  /** A drawing in the middle, such as a compass. */
  picture?: Markup;
  actions?: readonly Action[];
}

/** What a whole screen shows before there is anything to show. */
export function unwrittenSheet({ title, text, picture, actions }: UnwrittenSheet): Markup {
  const inside = html`
    <div class="unwritten">
      ${picture && html`<span class="unwritten-picture">${picture}</span>`}
      <h2>${title}</h2><p>${text}</p>
      ${!!actions?.length && html`<div class="row">${actions.map((one) => actionButton(one))}</div>`}
    </div>`;
  return neatline(inside, "alone");
}

export interface TraitCard {
  title: string;
  /** "Species", "Class". */
  kind: string;
  line?: Drawable;
  good?: readonly Drawable[];
  bad?: readonly Drawable[];
  foot?: Drawable;
}

/** What a choice means: what it gives and what it lacks. */
export function traitCard({ title, kind, line, good = [], bad = [], foot }: TraitCard): Markup {
  return html`
    <section class="trait-card">
      <header><h2>${title}</h2><small>${kind}</small></header>
      ${line && html`<p>${line}</p>`}
      <ul>
        ${good.map((text) => html`<li class="good">${icon("check")}${text}</li>`)}
        ${bad.map((text) => html`<li class="lack">${icon("x")}${unseen("Drawback:")} ${text}</li>`)}
      </ul>
      ${foot && html`<footer>${foot}</footer>`}
    </section>`;
}
