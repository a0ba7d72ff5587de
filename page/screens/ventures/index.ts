/*
 * Puts the ventures page together and registers it with its drawing and its clicks. Each drawing
 * looks up the selected venture and sets the shelf beside its details, or shows an empty panel
 * when there is none. Clicks come in by the data-act name in the markup, and most are passed on to
 * a form together with the open venture's id. Loading the module also hangs the crew panel on the
 * shared ventures rules.
 */
import { html, type Markup } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { empty } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { ventures } from "../../rules/economy/ventures";
import { TW } from "../../tw";
import { editStaff, hire } from "./crew-form";
import { crewPanel } from "./crew-panel";
import { detail } from "./detail";
import { memory, selected, type Tab } from "./memory";
import { dailyForm, moneyForm, settleBooks } from "./money-forms";
import { shelf } from "./shelf";
import { moveForm, stockForm } from "./stock-forms";
import { editVenture, newVenture } from "./venture-form";

/**
 * Merges one more member into the Ventures interface declared elsewhere. It is optional, since it
 * exists only once this module has run.
 */
declare module "../../campaign/neighbours/rules" {
  interface Ventures {
    /** The crew of a module's venture: the workshop's, the guild's, the town's. */
    crewPanel?(state: CampaignState, link: string, title?: string): Markup;
  }
}

// Object.assign changes the ventures object itself and returns it, so code that already holds that
// object gets crewPanel too.
TW.ventures = Object.assign(ventures, { crewPanel });

function render(_root: HTMLElement, state: CampaignState): Markup {
  const open = selected(state);
  const none =
    "No ventures yet. Start one when you open a shop, buy into a business, found a guild or take over a settlement.";
  return html`
    <header class="page-head trade-head"><h1>Ventures</h1>
      <p>Every business, guild, settlement or shop you run or back — the people <em>you</em> hire, its stock, its money.</p>
      <button type="button" class="btn icon-on-phone" data-act="new">${icon("plus")}New venture</button></header>
    ${open ? html`<div class="ventures">${shelf(state, open)}${detail(state, open)}</div>` : html`<div class="panel">${empty(none)}</div>`}`;
}

/** What acts on the venture whose book lies open. */
const onOpen =
  (act: (ventureId: string, id?: string) => unknown) =>
  ({ id }: { id?: string }): unknown => {
    // Looked up at the click and not at the drawing, so the act hits the venture that is selected
    // now. With no venture at all, nothing happens.
    const open = selected(get());
    return open && act(open.id, id);
  };

/**
 * The keys are the data-act names used in the markup of the shelf, the details and the tabs;
 * renaming one means changing both sides.
 */
const clicks: ClickTable = {
  // Changing the memory draws nothing by itself, so this handler and the next one ask for a new
  // drawing.
  sel({ id = "" }) {
    memory().sel = id;
    TW.render?.();
  },
  tab({ tab = "crew" }) {
    memory().tab = tab as Tab;
    TW.render?.();
  },
  new: newVenture,
  edit: onOpen(editVenture),
  hire: onOpen((ventureId) => hire(ventureId)),
  staff: onOpen((ventureId, id = "") => editStaff(ventureId, id)),
  stock: onOpen(stockForm),
  toV: onOpen((ventureId) => moveForm(ventureId, true)),
  fromV: onOpen((ventureId) => moveForm(ventureId, false)),
  money: onOpen(moneyForm),
  daily: onOpen(dailyForm),
  settle: onOpen(settleBooks),
};

view({ ...PLACES.ventures, render, clicks });
