/*
 * Lets the tabs within a root be reordered by drag and drop. The id picked up at the start is kept
 * between events, the half of the tab under the pointer chooses before or after, and a drop turns
 * both into a place for `moveCampaign`. The end of a drag clears the id and the marks.
 */
import { library } from "../../campaign/library/library";
import { moveCampaign } from "../../campaign/library/lifecycle";

const MARKS = ["dragged", "drop-before", "drop-after"];

const tabAt = (event: Event): HTMLElement | null =>
  event.target instanceof Element ? event.target.closest<HTMLElement>("[data-tab]") : null;

const isRightHalf = (event: DragEvent, tab: Element): boolean => {
  const { left, width } = tab.getBoundingClientRect();
  return event.clientX >= left + width / 2;
};

const placeOf = (id: string): number => library().campaigns.findIndex((entry) => entry.id === id);

/** Moves a campaign before or after another one's tab, if both are still listed. */
function drop(dragged: string, target: string, after: boolean): void {
  const from = placeOf(dragged);
  const onto = placeOf(target);
  if (from < 0 || onto < 0) return;
  // With A, B, C and A dropped after B, `from` is 0 and `to` is 2, which makes place 1. A tab
  // dropped on itself keeps its place on either half.
  const to = onto + Number(after);
  // The dragged tab leaves its place first.
  moveCampaign(dragged, from < to ? to - 1 : to);
}

/** Tabs are moved by dragging them; what didn't start on a tab is none of ours. */
export function listenForDrags(root: HTMLElement, moved: () => void): void {
  let dragged: string | undefined;

  const clearMarks = (...marks: string[]): void => {
    for (const tab of root.querySelectorAll("[data-tab]")) tab.classList.remove(...marks);
  };

  root.addEventListener("dragstart", (event) => {
    const tab = tabAt(event);
    if (!tab) return;
    dragged = tab.dataset.tab;
    tab.classList.add("dragged");
    if (!event.dataTransfer) return;
    event.dataTransfer.effectAllowed = "move";
    event.dataTransfer.setData("text/plain", dragged ?? "");
  });

  root.addEventListener("dragover", (event) => {
    const tab = tabAt(event);
    if (!dragged || !tab) return;
    // Without this the browser allows no drop here; drags that began elsewhere have returned
    // already.
    event.preventDefault();
    clearMarks("drop-before", "drop-after");
    tab.classList.add(isRightHalf(event, tab) ? "drop-after" : "drop-before");
  });

  const end = (): void => {
    dragged = undefined;
    clearMarks(...MARKS);
  };

  root.addEventListener("drop", (event) => {
    const tab = tabAt(event);
    // Kept aside, since `end` clears `dragged` before the move.
    const id = dragged;
    if (!id || !tab) return;
    event.preventDefault();
    end();
    drop(id, tab.dataset.tab ?? "", isRightHalf(event, tab));
    moved();
  });

  // Also covers a drag that is given up or dropped beside the tabs.
  root.addEventListener("dragend", end);
}
