/*
 * Keeps the bell and the boxes on the page in step with the list, which load brings up to date
 * before it calls show.
 */
import { draw } from "../../kit/draw";
import { body } from "./cards";
import { load, unanswered } from "./list";

/** The red bell on what opens Settings and on the tab of the polls. */
export function bell(): void {
  const count = unanswered();
  const marked = document.querySelectorAll<HTMLElement>(
    '.btn[data-goto="settings"], .more-list [data-goto="settings"], [data-spage-tab="polls"]',
  );
  for (const element of marked) {
    element.classList.toggle("has-poll", count > 0);
    // The tab gets the red mark but no number.
    if (element.dataset.spageTab) continue;
    if (count > 0) element.dataset.polls = String(count);
    else delete element.dataset.polls;
  }
}

export function show(): void {
  bell();
  for (const box of document.querySelectorAll<HTMLElement>("[data-polls-box]")) draw(box, body());
}

export function refresh(force = false): Promise<void> {
  const done = load(force, show);
  // Rings at once too, because without an account load empties the list and never calls show.
  bell();
  return done;
}
