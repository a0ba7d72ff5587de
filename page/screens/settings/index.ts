import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import type { Hooks } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { vs } from "../../kit/memory";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { bell, refresh } from "../polls/show";
import { preferenceClicks, preferenceFields } from "./controls";
import { PAGES, type PageId, pageOf } from "./pages";
import type { Section } from "./section";
import { SECTIONS } from "./sections";

/** The page that the player was on last, until the app closes. */
const memory = (): { page: string } => vs("settings", { page: "account" });

function drawSection(section: Section, state: CampaignState, page: string): Markup {
  const own = pageOf(section);
  const subtitle = section.subtitle?.(state);
  // The title stands in a header: a phone folds sections, and a page of few needs no folding.
  return html`
    <section class="panel" id="settings-${section.id}" data-spage="${own}"${own !== page && html` hidden`}>
      <header><h2 class="eyebrow">${section.icon && icon(section.icon)}${section.title}${subtitle && html` <small>${subtitle}</small>`}</h2></header>
      ${section.draw(state)}
    </section>`;
}

function render(_root: HTMLElement, state: CampaignState): Markup {
  const sections = SECTIONS.filter(({ shown }) => shown?.() ?? true);
  const inUse = new Set<PageId>(sections.map(pageOf));
  const pages = PAGES.filter(({ id }) => inUse.has(id));
  const remembered = memory();
  // The page may have lost its sections: the polls go when the player signs out.
  if (!pages.some(({ id }) => id === remembered.page)) remembered.page = pages[0]?.id ?? "account";
  const { page } = remembered;
  return html`
    <header class="page-head">
      <h1>Settings</h1>
      <p>How Lanternfall looks, sounds and plays. These apply to every campaign tab.</p>
    </header>
    <div class="tabs" role="tablist" aria-label="Settings">${pages.map(
      ({ id, label }) =>
        html`<button type="button" class="nav-tab" role="tab" aria-selected="${String(id === page)}" data-act="page" data-spage-tab="${id}">${label}</button>`,
    )}</div>
    ${sections.map((section) => drawSection(section, state, page))}`;
}

function tellSeen(): void {
  for (const { id, seen } of SECTIONS) {
    const section = document.getElementById(`settings-${id}`);
    if (section && !section.hidden) seen?.(section);
  }
}

/** Without a redraw: what was typed on another page stays there. */
function showPage({ spageTab = "" }: Hooks, tab: HTMLElement): void {
  memory().page = spageTab;
  for (const one of tab.parentElement!.children) {
    one.setAttribute("aria-selected", String(one === tab));
  }
  for (const section of document.querySelectorAll<HTMLElement>("#view > [data-spage]")) {
    section.hidden = section.dataset.spage !== spageTab;
  }
  // On a phone the open one may stand half outside the row.
  tab.scrollIntoView?.({ block: "nearest", inline: "center" });
  scrollTo({ top: 0 });
  tellSeen();
}

/** The actions of all sections in one table: each has a name of its own. */
const together = <Handler>(
  tables: readonly (Readonly<Record<string, Handler>> | undefined)[],
): Record<string, Handler> =>
  Object.fromEntries(tables.flatMap((table) => Object.entries(table ?? {})));

view({
  ...PLACES.settings,
  render,
  drawn() {
    tellSeen();
    bell();
    void refresh();
  },
  clicks: together([{ page: showPage }, preferenceClicks, ...SECTIONS.map(({ clicks }) => clicks)]),
  typing: together([preferenceFields.typing, ...SECTIONS.map(({ typing }) => typing)]),
  done: together([preferenceFields.done, ...SECTIONS.map(({ done }) => done)]),
});
