/*
 * Draws the fold-out about the Game Master: who answers, how many replies the saga has counted, a
 * summary when there is one, and buttons that act on the whole story. Name, summary and count are
 * read anew at each call, so nothing is kept between two drawings. The buttons do nothing by
 * themselves: they carry data attributes that a click handler has to know.
 */
import { html, type Markup } from "../../../basics/markup";
import type { CampaignState } from "../../../campaign/record";
import { type IconName, icon } from "../../../kit/icons";
import { foldOut } from "../../../kit/shared";
import { gm } from "../../../master";
import { isRoomy } from "./room";

/**
 * What is given as press lands inside the opening tag, so it has to be attributes and not content.
 */
const button = (press: Markup, picture: IconName, words: string): Markup =>
  html`<button type="button" class="btn small ghost" ${press}>${icon(picture)}${words}</button>`;

/** Who leads the story, and what can be made of it. */
export function master(state: CampaignState): Markup {
  const { name, model, provider, kind } = gm.config();
  const { calls } = state.saga.tokens;
  const summary = gm.memory(state);
  const terms = kind === "demo" ? "practice, offline" : "included with your account";
  const comic = "A prompt that has an AI draw your story as a comic book (Wumple's idea)";
  const book = "The whole story as a book (.html) — print it to PDF from your browser";
  // The note is added only in a roomy window; the body tells the count anyway. One call reads "1
  // reply", none reads "0 replies".
  return foldOut({
    key: "story-master",
    title: "Game Master",
    ...(isRoomy() && { note: `${calls} ${calls === 1 ? "reply" : "replies"}` }),
    body: html`
      <p><b>${name}</b>${provider !== "tolve" && html`<br><small>${model}</small>`}</p>
      <p>${calls} replies · ${terms}</p>
      ${summary && html`<details data-box="story-memory"><summary>Story memory</summary><p>${summary}</p></details>`}
      <p class="margin-buttons">
        ${button(html`data-goto="settings"`, "gear", "Settings")}
        ${button(html`data-act="copy"`, "copy", "Copy story")}
        ${button(html`data-act="comic" title="${comic}"`, "star", "Comic book")}
        ${button(html`data-act="recapPlay" title="A narrated slideshow of this session's highlights"`, "play", "Recap")}
        ${button(html`data-act="book" title="${book}"`, "book", "Storybook")}
      </p>`,
  });
}
