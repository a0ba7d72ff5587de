/*
 * Draws the strip of campaign tabs and listens for deleting and dragging on it. `renderTabs` takes
 * the library's entries, overlaid with live values for the campaign on screen, and is itself the
 * callback that redraws after a drop. Two things last between its calls: which roots already have
 * listeners, and which campaign was last scrolled to.
 */
import { html, type Markup } from "../../basics/markup";
import { type LibraryEntry, library } from "../../campaign/library/library";
import { isOnScreen } from "../../campaign/library/lifecycle";
import { get } from "../../campaign/live/open";
import { drawStill } from "../../kit/draw";
import { icon } from "../../kit/icons";
import { confirmDelete } from "./deleting";
import { listenForDrags } from "./dragging";

/**
 * An entry without a name goes by its id; a missing or zero day is "?" in the tooltip and is left
 * out of the tab itself.
 */
function tab({ id, name = id, format, day, hero }: LibraryEntry, isOpen: boolean): Markup {
  const about = `${name} — Day ${day || "?"}${hero ? ` · ${hero}` : ""}`;
  return html`
    <div class="camp-tab ${isOpen && "on"}" draggable="true" data-tab="${id}">
      <button type="button" class="camp-open" data-camp="${id}" title="${about}"${isOpen && html` aria-current="true"`}>
        <i class="${format === "standard" ? "classic" : "custom"}"></i>
        <b>${name}</b>
        ${!!day && html`<small>Day ${day}</small>`}
      </button>
      <button type="button" class="camp-del" data-camp-del="${id}" title="Delete this campaign" aria-label="Delete ${name}">${icon("trash")}</button>
    </div>`;
}

/** The library's entries as of now: it hears of a step only when that is saved. */
export function entries(): LibraryEntry[] {
  const { campaign, meta, character } = get();
  return library().campaigns.map((entry) =>
    isOnScreen(entry.id)
      ? { ...entry, name: campaign.name, day: meta.day, hero: character.name }
      : entry,
  );
}

function strip(): Markup {
  const { active } = library();
  return html`
    <div class="camp-tabs">${entries().map((entry) => tab(entry, entry.id === active))}</div>
    <button type="button" class="btn ghost small" data-camp-new title="Start a new campaign">${icon("plus")}<span>New campaign</span></button>
    <button type="button" class="btn ghost small" data-camp-manage title="Rename, copy, move or delete campaigns"
      aria-label="Manage campaigns">${icon("gear")}</button>`;
}

/** The bin lies on its tab: its press must not reach whatever opens campaigns. */
function listenForDeletes(root: HTMLElement): void {
  // Listening on the root serves bins that are drawn later too. Stopping the click here keeps it
  // from listeners farther up, not from others on the root.
  root.addEventListener("click", (event) => {
    if (!(event.target instanceof Element)) return;
    const bin = event.target.closest<HTMLElement>("[data-camp-del]");
    if (!bin) return;
    event.stopPropagation();
    void confirmDelete(bin.dataset.campDel!);
  });
}

/**
 * Roots that have their listeners: a second set would ask twice for one press. Held weakly, so a
 * replaced root can be freed.
 */
const bound = new WeakSet<Element>();
/** The campaign whose tab was last brought into sight. */
let inSight = "";

/** Draws a tab for each campaign of the library, in its order. */
export function renderTabs(): void {
  const root = document.getElementById("campaignTabs");
  const { active, campaigns } = library();
  if (!root || !campaigns.length) return;
  if (!bound.has(root)) {
    bound.add(root);
    listenForDeletes(root);
    listenForDrags(root, renderTabs);
  }
  drawStill(root, strip());
  // Only a change of campaign scrolls, so other redraws don't undo the player's own scrolling.
  if (inSight === active) return;
  inSight = active;
  const open = root.querySelector<HTMLElement>(".camp-tab.on");
  const tabs = open?.parentElement;
  // Centres the open tab: at 500 and 100 wide, in a strip of 300, it scrolls to 400.
  if (tabs) tabs.scrollLeft = open.offsetLeft - (tabs.clientWidth - open.offsetWidth) / 2;
}
