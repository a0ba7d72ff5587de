/*
 * Shows the campaign's story as a drawing prompt in a modal, to be copied or taken to a drawing
 * service. Page count and style live in one remembered object, and the form and both buttons build
 * the prompt anew from it. A changed select writes to that object and redraws the body, which
 * brings the new prompt along.
 */
import { html, type Markup } from "../../../basics/markup";
import { get } from "../../../campaign/live/open";
import { fields } from "../../../kit/delegate";
import { type ModalAction, modal } from "../../../kit/dialogs";
import { draw } from "../../../kit/draw";
import { copy } from "../../../kit/files";
import { vs } from "../../../kit/memory";
import { toast } from "../../../kit/notices";
import { PAGES, prompt } from "./prompt";
import { STYLES } from "./styles";

/** A service that draws what it is told: a setting of the build. Without it the window only copies. */
const SERVICE: string = import.meta.env.VITE_DRAWING_SERVICE ?? "";

/** So much fits into an address. */
const LONGEST_ADDRESS = 6000;
const SHOWN_MS = 9000;

/**
 * Starts at six pages in the classic style. Changes are written into the returned object and read
 * back by later calls, so it must be the remembered one and not a copy.
 */
const chosen = () => vs("comic", { pages: PAGES, style: "classic" });

function fresh(): string {
  const { pages, style } = chosen();
  return prompt(get(), pages, style);
}

/**
 * The comparison is strict: the number 6 marks the option 6, the text "6" would mark none.
 */
const choice = (value: string | number, label: string | number, now: string | number): Markup =>
  html`<option value="${value}"${value === now && html` selected`}>${label}</option>`;

function body(): Markup {
  const { pages, style } = chosen();
  return html`
    <p class="muted">Turns your story into a prompt for an AI that can draw pictures (like ChatGPT). It writes a page-by-page script first, then draws one page at a time: say <b>next</b> for each new page.</p>
    <div class="form-grid">
      <div class="field"><label for="comicPages">Pages</label>
        <select id="comicPages" data-field="pages">${[4, 6, 8, 10, 12].map((count) => choice(count, count, pages))}</select></div>
      <div class="field"><label for="comicStyle">Art style</label>
        <select id="comicStyle" data-field="style">${Object.entries(STYLES).map(([key, { label }]) => choice(key, label, style))}</select></div>
      <div class="field full"><label for="comicPrompt">Prompt</label>
        <textarea id="comicPrompt" rows="14" readonly>\n${fresh()}</textarea></div>
    </div>`;
}

/**
 * Returning false leaves the modal standing after the click, so the prompt can still be copied
 * from it.
 */
function openService(): false {
  const text = fresh();
  // The service's page is worth opening also where the clipboard is refused.
  navigator.clipboard?.writeText(text).catch(() => {});
  // Up to 6000 characters travel in the address as q. A longer prompt stays out of it, and the
  // notice asks the player to paste.
  const fits = text.length <= LONGEST_ADDRESS;
  const address = new URL(SERVICE);
  if (fits) address.search = `?q=${encodeURIComponent(text)}`;
  window.open(address, "_blank", "noopener");
  const notice = fits
    ? 'ChatGPT is opening with your comic prompt. Say "next" for each new page.'
    : "ChatGPT is opening: press Ctrl+V to paste your comic prompt, then send it.";
  toast(notice, "good", { ms: SHOWN_MS });
  return false;
}

function copyPrompt(): false {
  void copy(fresh(), "Comic book prompt copied: paste it into an AI that draws pictures");
  return false;
}

/** Opens the window in which the prompt is made and taken along. */
export function panel(): void {
  if (!get().saga.turns.length) {
    toast("No story yet: play a little on the Story tab first", "bad");
    return;
  }
  const actions: ModalAction[] = [
    { label: "Close" },
    { label: "Copy prompt", primary: !SERVICE, onClick: copyPrompt },
  ];
  // Pushed last, it becomes the final button and takes over from copying as the primary one.
  if (SERVICE) actions.push({ label: "Open in ChatGPT", primary: true, onClick: openService });
  const { el } = modal({
    title: "Comic book of your story",
    wide: true,
    guard: false,
    body: body(),
    actions,
  });
  // Draws the body alone. The handlers below sit on el, around it, so they go on working after a
  // redraw.
  const choose = (choice: Partial<ReturnType<typeof chosen>>): void => {
    Object.assign(chosen(), choice);
    draw(el.querySelector(".modal-body")!, body());
  };
  fields(
    el,
    {},
    {
      // A select hands over text; only as a number does the count match its option in choice
      // again.
      pages: (pages) => choose({ pages: Number(pages) }),
      style: (style) => choose({ style: String(style) }),
    },
  );
}
