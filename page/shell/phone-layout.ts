import { viewName } from "../kit/views";
import { openedBefore, rememberFold } from "./folds";
import { groupOf } from "./phone-groups";

/** Screens are reshaped for a phone before they are shown: in a document where nothing loads. */

function button(within: Element, className: string, text: string, data: DOMStringMap): Element {
  const made = within.ownerDocument.createElement("button");
  made.type = "button";
  made.className = className;
  made.textContent = text;
  Object.assign(made.dataset, data);
  return made;
}

/** The screens of the same group, in a strip that stays at the top. */
function addSubNavigation(content: Element, screen: string): void {
  const views = groupOf(screen)?.views ?? [];
  if (views.length < 2) return;
  const strip = content.ownerDocument.createElement("div");
  strip.className = "subnav";
  strip.setAttribute("role", "tablist");
  for (const one of views) {
    const tab = button(content, "nav-tab", viewName(one), { goto: one.id });
    tab.setAttribute("role", "tab");
    tab.setAttribute("aria-selected", String(one.id === screen));
    strip.append(tab);
  }
  content.prepend(strip);
}

const LIST_CAP = 10;
const CARDS_CAP = 4;
/** So many more are shown than hidden behind a button of their own. */
const SPARE = 2;

/** Long lists that the player opened whole. */
const shownLists = new Set<string>();

export function showList(key: string): void {
  shownLists.add(key);
}

/** The button stands after the whole table, and after a wrapper that holds nothing but the list. */
function endOf(list: Element, content: Element): Element {
  if (list.matches("tbody")) return list.closest("table") ?? list;
  const wrapper = list.parentElement;
  if (!wrapper || wrapper === content || wrapper.matches(".panel")) return list;
  return wrapper.childElementCount === 1 ? wrapper : list;
}

function capLists(content: Element, screen: string): void {
  const lists = [...content.querySelectorAll("tbody, .timeline, .list, .cards")];
  // Rows that are on the page already come without their content: lists inside can't be counted.
  const outer = lists.filter((list) => !list.parentElement?.closest("[data-row]"));
  for (const [number, list] of outer.entries()) {
    const rows = [...list.children];
    const cap = list.matches(".cards") ? CARDS_CAP : LIST_CAP;
    const key = `${screen}|list${number}`;
    if (rows.length <= cap + SPARE || shownLists.has(key)) continue;
    for (const row of rows.slice(cap)) row.classList.add("phone-cap");
    const more = button(content, "btn show-all", `Show all ${rows.length}`, { showall: key });
    endOf(list, content).after(more);
  }
}

/** What stands beside a section's name in its heading. */
const NOT_NAME = "small, .tools, button, .pill, .chip, .tag";

function labelOf(eyebrow: Element): string {
  const words = [...eyebrow.childNodes]
    .filter((node) => !(node instanceof Element && node.matches(NOT_NAME)))
    .map((node) => node.textContent);
  return words.join(" ").trim().replace(/\s+/g, " ").slice(0, 40);
}

const STARTS_OPEN = /^(vitality|hit points|equipped|on me|on the anvil)/i;

function foldSections(content: Element, screen: string): void {
  const panels = [...content.querySelectorAll<HTMLElement>(".panel")].filter(
    (panel) => panel.querySelector(":scope > .eyebrow") && !panel.parentElement?.closest(".panel"),
  );
  if (panels.length < 2) return;
  for (const [index, panel] of panels.entries()) {
    const eyebrow = panel.querySelector(":scope > .eyebrow")!;
    const label = labelOf(eyebrow);
    const key = `${screen}|${label}`;
    const isOpen = openedBefore(key) ?? (index === 0 || STARTS_OPEN.test(label));
    panel.dataset.fold = key;
    panel.classList.add("fold");
    const chevron = button(content, "fold-toggle", "", {});
    chevron.setAttribute("aria-label", label);
    eyebrow.append(chevron);
    setOpen(panel, isOpen);
  }
}

function setOpen(panel: Element, isOpen: boolean): void {
  panel.classList.toggle("folded", !isOpen);
  const chevron = panel.querySelector(":scope > .eyebrow > .fold-toggle");
  chevron?.setAttribute("aria-expanded", String(isOpen));
}

/** Opens or folds the section whose heading was pressed. */
export function toggleFold(panel: HTMLElement): void {
  const isOpen = panel.classList.contains("folded");
  setOpen(panel, isOpen);
  rememberFold(panel.dataset.fold ?? "", isOpen);
}

export function phoneLayout(content: Element, screen: string): void {
  addSubNavigation(content, screen);
  // The story is one long read.
  if (screen === "story") return;
  capLists(content, screen);
  foldSections(content, screen);
}
