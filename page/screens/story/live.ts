import { html, type Markup } from "../../basics/markup";
import { draw } from "../../kit/draw";
import { row } from "../../kit/rows";
import { gm } from "../../master";
import { paragraphs } from "./prose";

const DOTS = html`<p class="dots"><i></i><i></i><i></i></p>`;

/** The reply so far; finished paragraphs are left alone when more arrives. */
function words(): Markup[] {
  const parts = paragraphs(gm.split(gm.stream).narration);
  return parts.map((part, index) => row(`live-${index}`, part));
}

function state(): string {
  if (gm.stream) return "writing…";
  return gm.slowHint ? "taking a little longer than usual…" : "thinking…";
}

/** The update block comes behind the story, in a fence. */
const isUpdating = (): boolean => gm.stream.includes("```");

/** The reply that is being written. */
export function live(): Markup {
  const told = words();
  return html`
    <article class="turn reply live">
      <header><b>Game Master</b><small data-live-state>${state()}</small></header>
      <div class="story" id="storyLive" aria-live="off">${told.length ? told : DOTS}</div>
      <div class="reply-foot"><p data-live-update${!isUpdating() && html` hidden`}>Updating your sheet…</p></div>
    </article>`;
}

/** Brings the live reply up to date, and nothing else on the page. */
export function patchLive(): void {
  const card = document.querySelector(".reply.live");
  if (!card) return;
  const part = (hook: string): HTMLElement => card.querySelector(hook)!;
  const told = words();
  // A stream that is empty again belongs to a repair: its reply stands in the story by now.
  if (told.length || !gm.stream) draw(part("#storyLive"), told.length ? html`${told}` : DOTS);
  const progress = part("[data-live-state]");
  progress.ariaLive = gm.slowHint && !gm.stream ? "polite" : "off";
  if (progress.textContent !== state()) progress.textContent = state();
  part("[data-live-update]").hidden = !isUpdating();
}
