/*
 * Puts the box of polls into two frames: an entry for Settings, shown to those who can see polls,
 * and a panel for other screens. Both are filled by body at first, and show later finds the box by
 * its data-polls-box attribute to redraw it.
 */
import { html, type Markup } from "../../basics/markup";
import type { Section } from "../settings/section";
import { body } from "./cards";
import { canSee } from "./list";

const TITLE = "Polls · vote on ideas for the game";

const draw = (): Markup => html`
  <p class="muted polls-about">When an idea affects every tester, the team asks you here. One vote each; you can change it while the poll is open, and add a suggestion.</p>
  <div data-polls-box>${body()}</div>`;

export const pollsSection: Section = { id: "polls", title: TITLE, shown: canSee, draw };

/** The same for a screen of another making. */
export const section = (): Markup =>
  html`<section class="panel"><h2 class="eyebrow">${TITLE}</h2>${draw()}</section>`;
