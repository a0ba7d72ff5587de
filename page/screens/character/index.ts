/*
 * Puts the character page together and registers it as a view when the module loads. Each render
 * picks the open tab from the view's memory, draws the shared head and then lets that tab draw
 * itself from the state and its derived figures. A press on a tab changes that memory and asks for
 * a new render; the remaining presses go to the click tables of the sheet, rolls, equipment and
 * spells, merged into one.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { type IconName, icon } from "../../kit/icons";
import { vs } from "../../kit/memory";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { TW } from "../../tw";
import { equipmentClicks } from "../equipment/clicks";
import { equipmentPanel } from "../equipment/panel";
import { spellClicks } from "../spells/clicks";
import { spellsTab } from "../spells/tab";
import { abilities } from "./abilities";
import { sheetClicks } from "./actions";
import { attacks } from "./attacks";
import { appearance, features } from "./features";
import { plate } from "./plate";
import { rollClicks } from "./rolls";
import { craftsmanship, skills } from "./skills";

/**
 * Tabs share this one signature, so render can call whichever is open without knowing which it is.
 */
type Draw = (state: CampaignState, figures: Figures) => Markup;

interface Tab {
  id: string;
  label: string;
  icon: IconName;
  draw: Draw;
}

const sheet: Draw = (state, figures) => html`
  <div class="sheet">
    <div class="sheet-plate">${plate(state, figures)}</div>
    <div class="sheet-abilities">${abilities(state)}</div>
    <div class="sheet-deeds">${attacks(state)}${craftsmanship(state, figures)}${features(state)}</div>
    <div class="sheet-lore">${skills(state)}${appearance(state)}</div>
  </div>`;

const TABS: readonly Tab[] = [
  { id: "sheet", label: "Sheet", icon: "user", draw: sheet },
  { id: "gear", label: "Equipment", icon: "shield", draw: equipmentPanel },
  { id: "spells", label: "Spells", icon: "star", draw: spellsTab },
];

/**
 * The open tab is kept as view memory and not in the campaign state, so switching tabs commits
 * nothing.
 */
const memory = (): { tab: string } => vs("character", { tab: "sheet" });

/**
 * The level comes from the derived figures, which also decide whether the level-up button shows.
 * That button and Edit appear on the sheet tab only. Blank parts of the description are dropped
 * before joining.
 */
function head(state: CampaignState, { char }: Figures, open: Tab): Markup {
  const { name, ancestry, classPath, background } = state.character;
  const who = [ancestry, classPath, background, `Level ${char.level}`].filter(Boolean);
  return html`
    <header class="page-head sheet-head">
      <h1>${name}</h1><p>${who.join(" · ")}</p>
      ${
        open.id === "sheet" &&
        html`
          ${char.levelUpReady && html`<button type="button" class="btn ember small" data-act="levelUp">${icon("star")}Level up to ${char.level + 1}</button>`}
          <button type="button" class="btn ghost small" data-act="edit">${icon("edit")}Edit</button>`
      }
      <div class="tabs" role="tablist" aria-label="About ${name}">${TABS.map(
        ({ id, label, icon: picture }) =>
          html`<button type="button" class="nav-tab" role="tab" aria-selected="${String(id === open.id)}" data-act="ctab" data-tab="${id}">${icon(picture)}${label}</button>`,
      )}</div>
    </header>`;
}

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  // A remembered id that matches no tab falls back to the first, so TABS must not be empty.
  const open = TABS.find(({ id }) => id === memory().tab) ?? TABS[0]!;
  return html`${head(state, figures, open)}${open.draw(state, figures)}`;
}

/**
 * The tables share one set of names: if two used the same key, the one spread later would win.
 */
const clicks: ClickTable = {
  ctab: ({ tab = "sheet" }) => {
    // This changes the remembered object in place, so it must happen before the render that reads
    // it.
    memory().tab = tab;
    TW.render?.();
  },
  ...sheetClicks,
  ...rollClicks,
  ...equipmentClicks,
  ...spellClicks,
};

view({
  ...PLACES.character,
  render,
  clicks,
});
