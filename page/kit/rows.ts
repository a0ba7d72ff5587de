import { clone } from "../basics/data";
import { Markup } from "../basics/markup";

/**
 * Long lists are drawn whole on every change, and most of their rows are on the page already.
 * `row` marks where one begins and ends; `draw` then sends an empty stand-in for each row that
 * the page has, and the morph leaves those alone.
 */

interface Sent {
  text: string;
  /** The row's element without its content. */
  standIn: string;
}

/** What each row on the page was drawn from. */
const drawnFrom = new WeakMap<Element, Sent>();

/** The row's opening tag: a ">" inside quotes doesn't end it. */
const OPENING = /^<([\w-]+)((?:[^>"']|"[^"]*"|'[^']*')*)>/;

/** One row of a long list: markup of a single element, under an id that is its own on the page. */
export function row(id: string, markup: Markup): Markup {
  const name = id.replace(/[^\w-]/g, "_");
  return new Markup(`<!--row ${name}-->${markup.text.trim()}<!--end ${name}-->`);
}

/** The id of the row that the element stands in, if any. */
export function rowOf(element: Element): string {
  return element.closest("[data-row]")?.id ?? "";
}

/** The rows of one drawing by id; those that the page has already give nothing. */
export type SentRows = Map<string, Sent | undefined>;

/** The markup with a stand-in for every row that the root shows just so. */
export function withStandIns(
  text: string,
  root: Element,
  sent: SentRows,
  inside: Inside = { whole: text, row: "" },
): string {
  const parts: string[] = [];
  let at = 0;
  for (;;) {
    const start = text.indexOf("<!--row ", at);
    if (start < 0) break;
    const begin = text.indexOf("-->", start) + 3;
    const name = text.slice(start + 8, begin - 3);
    const end = text.indexOf(`<!--end ${name}-->`, begin);
    parts.push(text.slice(at, start), oneRow(name, text.slice(begin, end), root, sent, inside));
    at = end + name.length + 11;
  }
  parts.push(text.slice(at));
  return parts.join("");
}

/** A dialog may show rows with the same ids as the screen below it. */
function rowIn(root: Element, id: string): Element | null {
  const found = document.getElementById(id);
  return root.contains(found) ? found : null;
}

/** Where in a drawing a row stands. */
interface Inside {
  /** All that is drawn. */
  whole: string;
  /** The id of the row around it. */
  row: string;
}

/** The row is part of another one that is left alone: taken from there, it would leave a hole. */
function isBound(id: string, root: Element, { whole, row }: Inside): boolean {
  const around = rowIn(root, id)?.parentElement?.closest("[data-row]");
  if (!around || around.id === row) return false;
  const before = drawnFrom.get(around);
  return !!before && whole.includes(before.text);
}

function oneRow(name: string, text: string, root: Element, sent: SentRows, inside: Inside): string {
  // Two records may carry the same id: each row still gets one of its own.
  let id = name;
  for (let copy = 2; sent.has(id) || isBound(id, root, inside); copy++) id = `${name}-${copy}`;
  const shown = rowIn(root, id);
  const before = shown && drawnFrom.get(shown);
  if (before?.text === text) {
    sent.set(id, undefined);
    return before.standIn;
  }
  const [opening, tag, attributes] = OPENING.exec(text) ?? [];
  if (!opening) return withStandIns(text, root, sent, inside);
  const standIn = `<${tag} id="${id}" data-same${attributes}></${tag}>`;
  sent.set(id, { text, standIn });
  const around = { ...inside, row: id };
  const content = withStandIns(text.slice(opening.length), root, sent, around);
  return `<${tag} id="${id}" data-row${attributes}>${content}`;
}

export function isStandIn(node: Node): node is Element {
  return node.nodeType === Node.ELEMENT_NODE && (node as Element).hasAttribute("data-same");
}

/** A layout may show or hide a row whose content is the same. */
export function takeClass(live: Element, standIn: Element): void {
  if (live.className !== standIn.className) live.className = standIn.className;
}

export function settleRows(root: Element, sent: SentRows): void {
  for (const [id, row] of sent) {
    const live = row && rowIn(root, id);
    // Copies: a slice would keep the text of the whole page alive for as long as its row stands.
    if (live) drawnFrom.set(live, clone(row));
  }
}

/** The row around the element is no longer what it was drawn from: the next drawing sends it whole. */
export function forgetRow(element: Element | null): void {
  for (let at = element; at; at = at.parentElement) drawnFrom.delete(at);
}
