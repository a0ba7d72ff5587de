/*
 * Saves the story as an HTML file while the page stays usable. `download` sees to it that one book
 * is written at a time, `write` gathers the turns and fonts, and `written` draws the pieces with
 * pauses between them. A book that lacks old turns is saved all the same, with a notice.
 */
import { report } from "../../../basics/report";
import { slugged } from "../../../basics/texts";
import { turnCount } from "../../../campaign/chapters/count";
import { fullTurns } from "../../../campaign/chapters/reading";
import { get } from "../../../campaign/live/open";
import { download as save } from "../../../kit/files";
import { refuse, toast } from "../../../kit/notices";
import { pieces } from "./book";

const AT_ONCE_MS = 12;

/** Without them, the book is set in the reader's own. */
async function fonts(): Promise<string> {
  try {
    return (await import("./fonts")).FONTS;
  } catch (error) {
    report(error);
    return "";
  }
}

/** Writes for a moment at a time, so that the page answers meanwhile. */
async function written(book: Iterable<unknown>): Promise<string> {
  const lines: string[] = [];
  let since = performance.now();
  for (const piece of book) {
    lines.push(String(piece));
    // Time is checked only after a piece is done, so a single long one can exceed the limit.
    if (performance.now() - since < AT_ONCE_MS) continue;
    // A timer lets the browser handle input and drawing first, which an already resolved promise
    // would not.
    await new Promise((resolve) => setTimeout(resolve));
    since = performance.now();
  }
  return lines.join("\n");
}

async function write(): Promise<void> {
  const state = get();
  const { name } = state.campaign;
  const { day } = state.meta;
  const turns = await fullTurns(state);
  // The turns read for the book go into a copy, and the open campaign keeps its own.
  const whole = { ...state, saga: { ...state.saga, turns } };
  const text = await written(pieces(whole, await fonts()));
  save(`${slugged(name, "campaign")}-storybook-day${day}.html`, text, "text/html");
  toast("Storybook saved — open it in any browser (print it to PDF from there)", "good", {
    ms: 5000,
  });
  if (turns.length >= turnCount(state)) return;
  const lacks =
    "Some of the oldest story is on another device and not in the book. Sync both devices, then save it again.";
  toast(lacks, "bad", { ms: 9000 });
}

let writing: Promise<void> | undefined;

/** Saves the open campaign's whole story as a file; a second press waits for the same one. */
export function download(): Promise<void> {
  if (!get().saga.turns.length) {
    toast("No story yet — play a little on the Story tab first", "bad");
    return Promise.resolve();
  }
  // Cleared after a failure as well, so the next press starts anew.
  writing ??= write()
    .catch((error) => refuse(error, "The storybook could not be written."))
    .finally(() => {
      writing = undefined;
    });
  return writing;
}
