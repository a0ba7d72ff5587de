/*
 * Draws the folded list of kept copies on the Saves page and answers its two buttons. The list
 * shows whatever has been read so far, and drawing it schedules another read behind it; when that
 * read reports something new, the page is drawn again and the list catches up. The buttons carry
 * only a copy's key, which is enough to open or download it.
 */
import { html, type Markup } from "../../basics/markup";
import {
  copiesRead,
  type KeptCopy,
  openKeptCopy,
  readCopies,
} from "../../campaign/library/kept-copies";
import { store } from "../../campaign/saves/storage";
import { download } from "../../kit/files";
import { refuse, toast } from "../../kit/notices";
import { foldOut } from "../../kit/shared";
import { TW } from "../../tw";

const WHY: Record<KeptCopy["why"], string> = {
  replaced: "Another device or window went on with it",
  deleted: "Deleted",
  unreadable: "Could not be read",
};

function copy({ key, why, name, day, hero, at }: KeptCopy): Markup {
  const date = new Date(at).toLocaleString(undefined, { dateStyle: "medium", timeStyle: "short" });
  // An empty day or hero drops out, so the dot stands only between parts that exist: day 3 with
  // hero "Ana" gives "Day 3 · Ana", an empty day gives just "Ana".
  const where = [day !== "" && `Day ${day}`, hero].filter(Boolean).join(" · ");
  return html`
    <li>
      <span><b>${name}</b> ${where}<small>${WHY[why]} · ${date}</small></span>
      ${why === "unreadable" && html`<button type="button" class="btn small ghost" data-act="downloadCopy" data-key="${key}">Download</button>`}
      <button type="button" class="btn small" data-act="openCopy" data-key="${key}"
        aria-label="Open as a campaign: ${name}, ${date}">Open as a campaign</button>
    </li>`;
}

/** Each copy is as long as a campaign: they are read after the page is drawn, and then shown. */
function readSoon(): void {
  // The redraw calls copies() again and so schedules another read; redrawing only for new copies
  // is what ends that circle.
  void readCopies().then((hasNew) => hasNew && TW.render?.());
}

/** What was kept for safety, so that no play is lost: each can be opened. */
export function copies(): Markup | false {
  setTimeout(readSoon);
  const kept = copiesRead();
  if (!kept.length) return false;
  return foldOut({
    key: "kept-copies",
    title: "Copies kept for safety",
    note: String(kept.length),
    body: html`
      <p class="muted">What you deleted, what another device or window replaced, and what could not be read. A copy opens as a campaign of its own and stays here as well.</p>
      <ul class="list kept-copies">${kept.map(copy)}</ul>`,
  });
}

export function openCopy(key: string): void {
  try {
    openKeptCopy(key);
    toast("The copy is open as a campaign of its own.", "good");
  } catch (error) {
    refuse(error, "The copy could not be opened.");
  }
}

export function downloadCopy(key: string): void {
  // Saved as it is stored, unparsed, because the button is drawn only for copies that could not be
  // read.
  download(`${key}.json`, store.getItem(key) ?? "", "text/plain");
}
