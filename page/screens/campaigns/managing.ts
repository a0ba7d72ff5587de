/*
 * Shows a dialog with a card for each campaign and runs what its buttons ask for. Each button on a
 * card carries an action and an id as data attributes; a delegated click table made from `ACTIONS`
 * finds the function and hands it the id. The dialog closes before an action runs, and a move
 * opens it again in the new order.
 */
import { html, type Markup } from "../../basics/markup";
import { entryOf, type LibraryEntry, library } from "../../campaign/library/library";
import { duplicateCampaign, moveCampaign, renameCampaign } from "../../campaign/library/lifecycle";
import { type ClickTable, delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { form } from "../../kit/forms";
import { refuse, toast } from "../../kit/notices";
import { tag } from "../../kit/pieces";
import { TW } from "../../tw";
import { confirmDelete } from "./deleting";
import { entries } from "./tabs";

/**
 * `place` is the index in `entries()`, which keeps the library's order, so the first and last
 * cards can disable the arrow that would lead out of the list.
 */
function card(entry: LibraryEntry, place: number): Markup {
  const { id, name = id, format, day, hero } = entry;
  const { active, campaigns } = library();
  const isLast = place === campaigns.length - 1;
  // This `name` is the action's, not the campaign's.
  const act = (name: string): Markup => html`data-act="${name}" data-id="${id}"`;
  return html`
    <section class="card">
      <h3>${name}</h3>
      <p class="row">
        ${format === "standard" ? tag("Classic", "info") : tag("Custom", "gold")}
        ${hero && html`<span>${hero}</span>`}
        <span class="muted">Day ${day || "?"}</span>
        ${id === active && tag("Playing now", "good")}
      </p>
      <p class="row">
        ${id !== active && html`<button type="button" class="btn small primary" ${act("open")}>Open</button>`}
        <button type="button" class="btn small" ${act("left")} title="Move this tab left" aria-label="Move ${name} left"${place === 0 && html` disabled`}>←</button>
        <button type="button" class="btn small" ${act("right")} title="Move this tab right" aria-label="Move ${name} right"${isLast && html` disabled`}>→</button>
        <button type="button" class="btn small" ${act("rename")} aria-label="Rename ${name}">Rename</button>
        <button type="button" class="btn small" ${act("copy")} aria-label="Copy ${name}">Copy</button>
        <button type="button" class="btn small danger" ${act("delete")} aria-label="Delete ${name}">Delete</button>
      </p>
    </section>`;
}

function move(id: string, by: -1 | 1): void {
  const place = library().campaigns.findIndex((entry) => entry.id === id);
  moveCampaign(id, place + by);
  TW.render?.();
  // The click has closed the dialog, so it is built anew from the changed order.
  manage();
  // Under the finger or the key again, to be moved on.
  const arrow = `[data-act=${by < 0 ? "left" : "right"}][data-id="${CSS.escape(id)}"]`;
  // At either end the arrow comes back disabled and takes no focus.
  document.querySelector<HTMLElement>(arrow)?.focus();
}

function rename(id: string): void {
  form({
    title: "Rename campaign",
    fields: [{ key: "name", label: "Name", required: true, full: true }],
    value: { name: entryOf(id)?.name },
    onSave: ({ name }) => renameCampaign(id, name),
  });
}

function copy(id: string): void {
  const name = entryOf(id)?.name ?? id;
  try {
    // A false result passes without a word; a thrown error is shown.
    if (duplicateCampaign(id)) toast(`Copied ${name}`, "good");
  } catch (error) {
    refuse(error, "The campaign could not be copied.");
  }
}

/**
 * Keyed by the `data-act` of the buttons in `card`: a new button needs an entry here under the
 * same name.
 */
const ACTIONS: Readonly<Record<string, (id: string) => unknown>> = {
  open: (id) => TW.openCampaign?.(id),
  left: (id) => move(id, -1),
  right: (id) => move(id, 1),
  rename,
  copy,
  delete: confirmDelete,
};

/** The player's campaigns with all that can be done with them; on a phone the way to move tabs. */
export function manage(): void {
  modal({
    title: "Your campaigns",
    wide: true,
    body: html`<div class="cards camp-cards">${entries().map(card)}</div>`,
    actions: [{ label: "Close", primary: true }],
    onMount(root, close) {
      const clicks: ClickTable = Object.fromEntries(
        Object.entries(ACTIONS).map(([name, run]) => [
          name,
          ({ id }) => {
            // Closed first, because `rename` and `delete` ask in dialogs of their own and a move
            // opens this one again.
            close();
            run(id!);
          },
        ]),
      );
      delegate(root, clicks);
    },
  });
}
