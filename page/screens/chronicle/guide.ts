/*
 * Shows the player's guide for the campaign and lets them edit it. The panel draws an excerpt or
 * an invitation, and both lead to `editGuide`, whose form passes the text to `save`, which commits
 * it or refuses it for its length. Separately, two listeners on the document keep a character
 * count beneath the guide's text boxes, measured against the same limit as `save`. `editGuide` is
 * also placed on `TW`, for callers that don't go through the click table.
 */
import { html, type Markup } from "../../basics/markup";
import { GUIDE_MAX } from "../../campaign/figures/guide";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { form } from "../../kit/forms";
import { icon } from "../../kit/icons";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";

/**
 * Characters of the guide shown in the panel; the full text is seen in the editor.
 */
const EXCERPT = 1200;
const REFUSED_MS = 9000;

/**
 * A fixed locale, so that 12000 reads "12,000" within the English sentences whatever the browser's
 * language.
 */
const english = new Intl.NumberFormat("en-US");
const MOST = english.format(GUIDE_MAX);

/** What the player asks of the Game Master in every reply of this campaign. */
export function guide({ campaign }: CampaignState): Markup {
  // A guide of nothing but blanks counts as none and gets the invitation.
  const text = (campaign.guide ?? "").trim();
  return html`
    <section class="panel">
      <h2 class="eyebrow">Campaign guide<button type="button" class="btn ghost icon-only" data-act="guide" title="Edit the campaign guide">${icon("edit")}</button></h2>
      ${text ? written(text) : unwritten}
    </section>`;
}

/**
 * Of 1,500 characters the first 1,200 appear with an ellipsis, but the words are counted over the
 * whole text. The caller has trimmed it and found it not empty, so the split yields no empty
 * pieces.
 */
const written = (text: string): Markup => html`
  <div class="card guide-text" data-act="guide">${text.slice(0, EXCERPT)}${text.length > EXCERPT && "…"}</div>
  <p class="muted">${text.split(/\s+/).length} words · the Game Master follows this every reply</p>`;

/**
 * Depends on no state, so it is built once and used for every drawing.
 */
const unwritten = html`
  <p class="muted">No guide yet. Paste your own instructions for this campaign (world, goals, extra skills to level, style) and the Game Master follows them.</p>
  <button type="button" class="btn small" data-act="guide">${icon("plus")}Add a campaign guide</button>`;

function save(text: string): false | undefined {
  const { length } = text;
  // A text of exactly `GUIDE_MAX` characters still passes. A longer one is refused whole, before
  // the commit, so the stored guide stays as it was.
  if (length > GUIDE_MAX) {
    toast(
      `Your guide is ${english.format(length)} characters; the most is ${MOST}. Shorten it a little, then save (nothing was cut).`,
      "bad",
      { ms: REFUSED_MS },
    );
    return false;
  }
  // Saving an empty text is how a guide is removed; the step is then named accordingly.
  commit(text ? "Campaign guide saved" : "Campaign guide removed", ({ campaign }) => {
    campaign.guide = text;
  });
  return undefined;
}

function editGuide(): void {
  form({
    title: "Campaign guide",
    help: `Your own instructions for the Game Master: the world, goals, extra skills to level (like Fishing), businesses, style. Paste a whole prompt if you have one, up to ${MOST} characters (about a short book). The Game Master follows it from its next reply.`,
    fields: [{ key: "guide", label: "Guide", type: "textarea", rows: 14, full: true }],
    value: { guide: get().campaign.guide ?? "" },
    submit: "Save the guide",
    wide: true,
    // The result of `save` is handed back to the form, so a refusal reaches it as `false`.
    onSave: ({ guide: text }) => save(text),
  });
}

/** The box of the editor, and that of the wizard for new campaigns. */
const GUIDE_BOX = "#f_guide, textarea[data-w='guide']";

/**
 * Finds the counter behind the box or makes it. Without the look at the next sibling, each
 * keystroke would add another one. The mark is an empty attribute, hence the comparison with
 * `undefined` and not a test for truth.
 */
function counterOf(box: Element): HTMLElement {
  const next = box.nextElementSibling;
  if (next instanceof HTMLElement && next.dataset.guideCount !== undefined) return next;
  const counter = document.createElement("div");
  counter.dataset.guideCount = "";
  box.after(counter);
  return counter;
}

function count({ target }: Event): void {
  // The listeners hear every field of the page, so all but the guide boxes are turned away here.
  if (!(target instanceof HTMLTextAreaElement) || !target.matches(GUIDE_BOX)) return;
  const { length } = target.value;
  // The same comparison as in `save`, so the warning appears exactly for the lengths that are
  // refused there.
  const isOver = length > GUIDE_MAX;
  const counter = counterOf(target);
  counter.classList.toggle("bad", isOver);
  counter.textContent = `${english.format(length)} / ${MOST} characters${isOver ? " — too long: shorten it before saving" : ""}`;
}

// Listening on the document covers boxes that are created later.
document.addEventListener("input", count);
// `focusin` bubbles up to the document, which `focus` doesn't, and shows the count before the
// first letter is typed.
document.addEventListener("focusin", count);

TW.editGuide = editGuide;

export const guideClicks: ClickTable = { guide: editGuide };
