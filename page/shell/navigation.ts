/*
 * Builds the navigation in the page's frame as markup: a row of tabs, or on a phone a few big
 * buttons and a More sheet for what they don't reach. Nothing here listens for a press; the
 * buttons only carry data attributes that name their target. Tabs, groups and the sheet all follow
 * from the visible views, so they change with the open campaign.
 */
import { html, type Markup } from "../basics/markup";
import { isDesktop } from "../campaign/release";
import { type IconName, icon } from "../kit/icons";
import { isPhone } from "../kit/phone";
import { sheet } from "../kit/sheet";
import { type View, viewName, visibleViews } from "../kit/views";
import { WEBSITE } from "../kit/website";
import { TW } from "../tw";
import { groupOf, groupsNow } from "./phone-groups";

/**
 * The markup starts with a space because it is set straight after another attribute's closing
 * quote.
 */
const current = (isHere: boolean): Markup | false => isHere && html` aria-current="page"`;

/** The screens with a tab of their own, in the order of the number keys. */
export function tabbedViews(): View[] {
  // Only the tabs drop the views marked navHidden; the More sheet filters by group alone, so it
  // can still list them.
  return visibleViews().filter(({ navHidden }) => !navHidden);
}

function tabs(screen: string): Markup[] {
  return tabbedViews().map(
    (one) => html`
      <button type="button" class="nav-tab" data-goto="${one.id}"${current(one.id === screen)}>
        ${icon(one.icon)}<span>${viewName(one)}</span>
      </button>`,
  );
}

function bigButtons(screen: string): Markup {
  // A screen in no shown group gives undefined here, which matches none of the groups, so More is
  // marked as the current button instead.
  const here = groupOf(screen)?.id;
  return html`
    ${groupsNow().map(
      ({ id, icon: sign, label }) => html`
        <button type="button" class="nav-big" data-pgroup="${id}"${current(id === here)}>${icon(sign)}${label}</button>`,
    )}
    <button type="button" class="nav-big" data-pmore${current(!here)}>${icon("menu")}More</button>`;
}

export function navigation(screen: string): Markup {
  return isPhone() ? bigButtons(screen) : html`${tabs(screen)}`;
}

/**
 * A view without an entry gets undefined, which becomes the empty default note, and its row then
 * has no small text.
 */
const MORE_NOTES: Readonly<Record<string, string>> = {
  home: "Your hero and campaign at a glance",
  forge: "Craft, repair and upgrade",
  contracts: "Jobs, orders and deals",
  ledger: "Every coin in and out",
  ventures: "Businesses and investments",
  settings: "Game Master, voice, dice, account",
  creator: "Players, usage and reports (owners only)",
};

function content(sign: IconName, name: string, note = ""): Markup {
  return html`${icon(sign)}<span><b>${name}</b>${note && html`<small>${note}</small>`}</span>`;
}

function row(hook: Markup, sign: IconName, name: string, note = ""): Markup {
  return html`<li><button type="button" ${hook}>${content(sign, name, note)}</button></li>`;
}

function screenRow(one: View): Markup {
  // The home screen is called Overview in this list, whatever viewName gives for it.
  const name = one.id === "home" ? "Overview" : viewName(one);
  return row(html`data-goto="${one.id}"`, one.icon, name, MORE_NOTES[one.id]);
}

const website = html`<li><a href="${WEBSITE}" target="_blank" rel="noopener">${content(
  "anvil",
  "Quarrendel website",
  "News and our other games, like Gloamstead",
)}</a></li>`;

function rows(): Markup {
  // With a group for "map" but none for "ledger", the ledger gets a row here and the map doesn't.
  const others = visibleViews().filter(({ id }) => !groupOf(id));
  // Where homeScreenInstalled is missing, the app counts as not installed and the row is offered.
  const canInstall = !isDesktop && TW.homeScreenGuide && !TW.homeScreenInstalled?.();
  return html`
    ${others.map(screenRow)}
    ${TW.campaigns?.manage && row(html`data-camp-manage`, "book", "Your campaigns", "Rename, copy, move or delete campaigns")}
    ${TW.heroes && row(html`data-myheroes`, "shield", "My heroes", "Every hero you play, in every campaign")}
    ${TW.coop?.panel && row(html`data-coop`, "user", "Friends", "Add friends, host or join a game")}
    ${row(html`data-report`, "scroll", "Test report", "Send a note to the Lanternfall team")}
    ${WEBSITE && website}
    ${canInstall && row(html`data-homescreen`, "download", "Add to Home Screen", "Play full screen like an app: three taps, with pictures")}
    ${row(html`data-undo`, "undo", "Undo", "Take back the last change")}`;
}

/** Everything that has no big button of its own on a phone. */
export function moreSheet(): void {
  // The list in the page is the sign that the sheet is open, so a second press doesn't put another
  // on top.
  if (document.querySelector(".more-list")) return;
  sheet({
    title: "More",
    body: () => html`<ul class="more-list">${rows()}</ul>`,
    guard: false,
  });
}

declare module "../tw" {
  interface Modules {
    moreSheet(): void;
  }
}

TW.moreSheet = moreSheet;
