// @vitest-environment happy-dom
import { beforeEach, expect, it } from "vitest";
import { html, type Markup, nothing } from "../basics/markup";
import { setState } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { draw } from "../kit/draw";
import { view } from "../kit/views";
import { groupsNow, noteShown, targetOf } from "./phone-groups";
import { phoneLayout, showList, toggleFold } from "./phone-layout";

/**
 * No "combat" screen is registered, so the fight group has nothing to show; the last test relies
 * on that.
 */
const screens = ["home", "story", "character", "inventory", "map", "world", "chronicle"];
for (const id of screens) view({ id, label: id, icon: "map", render: () => nothing });

// Groups and sections are worked out from the open campaign, so each test starts with a bare one.
beforeEach(() => {
  setState({ campaign: { id: "c", modules: [] } } as unknown as CampaignState);
});

/**
 * Every call starts from a fresh root, so whatever survives between two calls is kept by the
 * modules and not by the page.
 */
function laidOut(markup: Markup, screen: string): HTMLElement {
  const root = document.createElement("main");
  document.body.replaceChildren(root);
  draw(root, markup, { screen, layout: (content) => phoneLayout(content, screen) });
  return root;
}

const list = (className: string, count: number): Markup =>
  html`<div><ul class="${className}">${Array.from({ length: count }, (_, row) => html`<li>${row}</li>`)}</ul></div>`;

// The cap is 10 rows, or 4 for cards, but up to 2 more are shown without a button: 12 rows stay
// whole, while 13 are cut to 10.
it.each([
  ["list", 12, 12],
  ["list", 13, 10],
  ["timeline", 13, 10],
  ["cards", 6, 6],
  ["cards", 7, 4],
])("a %s of %i rows shows %i of them", (className, count, shown) => {
  const root = laidOut(list(className, count), "home");
  expect(root.querySelectorAll("li:not(.phone-cap)")).toHaveLength(shown);
  const more = root.querySelector(".show-all");
  expect(more?.textContent).toBe(count > shown ? `Show all ${count}` : undefined);
  // After the wrapper that holds nothing else.
  if (more) expect(more.previousElementSibling?.tagName).toBe("DIV");
});

// Opened lists are remembered by screen and position for as long as the module lives, so this test
// uses "map" to leave the lists of "home" capped for the others.
it("a list that the player opened stays whole, and another one doesn't", () => {
  const two = html`${list("list", 20)}${list("cards", 9)}`;
  showList(laidOut(two, "map").querySelector<HTMLElement>(".show-all")!.dataset.showall!);
  // The first list is opened and shows all 20; the 9 cards beside it are still cut to 4.
  expect(laidOut(two, "map").querySelectorAll("li:not(.phone-cap)")).toHaveLength(20 + 4);
});

it("shows a table's button under the whole table, and never reshapes the story", () => {
  const table = html`<section class="panel"><div class="eyebrow">Ledger</div>
    <table><tbody>${Array.from({ length: 30 }, () => html`<tr><td>1</td></tr>`)}</tbody></table></section>`;
  const ledger = laidOut(table, "home");
  expect(ledger.querySelector("table + .show-all")?.textContent).toBe("Show all 30");
  // A screen with a single section has nothing to fold.
  expect(ledger.querySelector(".fold")).toBeNull();
  // Two sections would be enough to fold on another screen, so their staying whole comes from the
  // story's own exception.
  expect(laidOut(html`${table}${table}`, "story").querySelector(".phone-cap, .fold")).toBeNull();
});

// The small count and the Edit button must not get into the key, or a changed number would lose
// the player's choice: the second section is plain "Skills".
it("opens the first section and those that matter, and keeps what the player chose", () => {
  const section = (title: Markup): Markup =>
    html`<section class="panel"><div class="eyebrow">${title}</div><div class="panel"></div></section>`;
  const screen = html`
    ${section(html`Notes`)}
    ${section(html`Skills <small>12</small> <button>Edit</button>`)}
    ${section(html`Hit points`)}`;
  const open = (root: HTMLElement): (string | undefined)[] =>
    [...root.querySelectorAll<HTMLElement>(".fold:not(.folded)")].map(
      ({ dataset }) => dataset.fold,
    );
  const root = laidOut(screen, "character");
  // Notes is open as the first section and Hit points by its name; Skills starts folded.
  expect(open(root)).toEqual(["character|Notes", "character|Hit points"]);
  // Opens Skills, the only folded one; the next line then folds Notes, the first section of all.
  toggleFold(root.querySelector<HTMLElement>(".folded")!);
  toggleFold(root.querySelector<HTMLElement>(".fold")!);
  expect(open(laidOut(screen, "character"))).toEqual(["character|Skills", "character|Hit points"]);
});

it("leads from a big button to the last screen of its group, and from there to the first", () => {
  expect(groupsNow().map(({ id }) => id)).toEqual(["story", "hero", "world"]);
  noteShown("chronicle");
  expect(targetOf("world", "story")).toBe("chronicle");
  // Pressing the button of the group one is already in leads to its first screen, whatever was
  // noted last.
  expect(targetOf("world", "chronicle")).toBe("map");
  // Nothing was noted for the hero group, so its first visible screen is the target.
  expect(targetOf("hero", "story")).toBe("character");
  expect(targetOf("fight", "story")).toBeUndefined();
});
