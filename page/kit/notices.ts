import { html } from "../basics/markup";
import { report } from "../basics/report";
import { undo } from "../campaign/live/commit";
import { canUndo } from "../campaign/live/undo";
import type { NoticeOptions, Tone } from "../campaign/neighbours";
import { draw } from "./draw";

const SHOWN_MS = 3200;
const FADE_MS = 320;

/** The container stays in the page: a notice is announced only by a region that was there before. */
function container(): Element {
  const found = document.querySelector(".toasts");
  if (found) return found;
  const made = document.createElement("div");
  made.className = "toasts";
  document.body.append(made);
  return made;
}

/** Letters that two lines have room for. */
const LONG = 90;

/** Shows a short notice at the head of the window. */
export function toast(message: string, tone: Tone = "", options: NoticeOptions = {}): void {
  const notice = document.createElement("div");
  notice.className = ["toast", tone, message.length > LONG && "long"].filter(Boolean).join(" ");
  notice.setAttribute("role", tone === "bad" ? "alert" : "status");
  notice.setAttribute("aria-atomic", "true");
  container().append(notice);
  const withUndo = options.undo && canUndo();
  const button = html`<button type="button" class="btn ghost small">Undo</button>`;
  draw(notice, html`<span>${message}</span>${withUndo && button}`);
  notice.querySelector("button")?.addEventListener("click", () => {
    notice.remove();
    const label = undo();
    if (label) toast(`Undid: ${label}`);
  });
  setTimeout(() => {
    notice.classList.add("leaving");
    setTimeout(() => notice.remove(), FADE_MS);
  }, options.ms || SHOWN_MS);
}

/** Faults of the program: their text means nothing to a player and must not look like a rule. */
const FAULTS = [TypeError, ReferenceError, RangeError, SyntaxError];

/** Tells the player why something was refused; a fault of the program is reported as well. */
export function refuse(error: unknown, otherwise: string): void {
  const fault = !(error instanceof Error) || FAULTS.some((kind) => error instanceof kind);
  if (fault) report(error);
  toast((!fault && error.message) || otherwise, "bad");
}
