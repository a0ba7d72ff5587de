import { Idiomorph } from "idiomorph";
import type { Markup } from "../basics/markup";
import { completeControls } from "./access";
import { noteBoxes, rememberBoxes, reopenBoxes } from "./boxes";
import { focusedIn, keepingFocus } from "./focus";
import { closeMenus } from "./menus";
import { owner } from "./owner";
import { withoutChanges } from "./quiet";
import { forgetRow, isStandIn, type SentRows, settleRows, takeClass, withStandIns } from "./rows";

/**
 * The one way markup reaches the page. What is there is changed in place, so the field being
 * typed in, its caret, the focus, scrolling, open boxes and running canvases stay what they are.
 */
export interface DrawOptions {
  /**
   * The id of the screen that is drawn. When another one comes, or another campaign or hero,
   * the root is emptied first, so that nothing typed travels along.
   */
  screen?: string;
  /** Reshapes the new content before it is shown, in a document where nothing loads or runs. */
  layout?(content: HTMLElement): void;
}

/** What each root shows: the screen, and whose it is. */
const subjects = new WeakMap<Element, { screen: string; owner: string }>();

export function draw(root: HTMLElement, markup: Markup, options: DrawOptions = {}): void {
  const { screen = "", layout } = options;
  const before = subjects.get(root);
  const now = { screen, owner: screen && owner() };
  subjects.set(root, now);
  const isOther = !!before && (before.screen !== now.screen || before.owner !== now.owner);
  if (isOther) closeMenus(root);
  rememberBoxes(root, before?.screen ?? screen);
  forgetRow(root);
  const focused = focusedIn(root);
  withoutChanges(() => {
    if (isOther) root.replaceChildren();
    const sent: SentRows = new Map();
    const content = parsed(root, withStandIns(markup.text, root, sent));
    reopenBoxes(content, root, screen);
    layout?.(content);
    completeControls(content, root);
    keepingFocus(root, focused, () => morph(root, content));
    settleRows(root, sent);
  });
  noteBoxes(root);
}

/** What each part was drawn from that holds nothing to type in. */
const still = new WeakMap<Element, string>();

/** As `draw`, for a part without fields and boxes: the same markup again costs nothing. */
export function drawStill(root: HTMLElement, markup: Markup): void {
  if (still.get(root) === markup.text) return;
  still.set(root, markup.text);
  draw(root, markup);
}

interface Policy {
  createHTML(text: string): string;
}
interface TrustedTypes {
  createPolicy(name: string, rules: Policy): Policy;
}

/** The page's security policy takes markup from here alone; it must stay private to this file. */
const { trustedTypes } = globalThis as { trustedTypes?: TrustedTypes };
const policy = trustedTypes?.createPolicy("lanternfall", { createHTML: (text) => text });

/** The new content in a copy of the root without its children. */
function parsed(root: HTMLElement, text: string): HTMLElement {
  const shelf = document.createElement("template").content;
  const content = shelf.ownerDocument.importNode(root, false);
  shelf.append(content);
  content.innerHTML = policy ? policy.createHTML(text) : text;
  return content;
}

const NOT_TYPED = ["checkbox", "radio", "range", "file", "button", "submit"];

function isTypedIn(element: Element | null): boolean {
  if (element instanceof HTMLInputElement) return !NOT_TYPED.includes(element.type);
  return element instanceof HTMLTextAreaElement;
}

/** Fields may look the same and yet hold something else, such as a tick that was refused. */
const FIELDS = "input, select, option, textarea";

/** Nothing in it can differ: the browser tells that much faster than the morph would. */
function isSame(live: Node, next: Node): boolean {
  if (!(live instanceof Element) || !live.isEqualNode(next)) return false;
  return !live.matches(FIELDS) && !live.querySelector(FIELDS);
}

/** What a script gave a canvas when it began to paint. */
const CANVAS_OWN = ["width", "height", "style"];

function morph(root: HTMLElement, content: HTMLElement): void {
  Idiomorph.morph(root, content, {
    morphStyle: "outerHTML",
    // A box that was ticked and refused must show the stored value again, focused or not.
    ignoreActiveValue: isTypedIn(document.activeElement),
    restoreFocus: true,
    callbacks: {
      beforeNodeMorphed(live, next) {
        if (!isStandIn(next)) return !isSame(live, next);
        takeClass(live, next);
        return false;
      },
      beforeAttributeUpdated(name, element) {
        // Setting a canvas's size wipes it, and a tick box has no text of its own to clear.
        if (element instanceof HTMLCanvasElement) return !CANVAS_OWN.includes(name);
        // A part that took the focus for a button that is gone would lose it.
        if (name === "tabindex" && element === document.activeElement) return false;
        return name !== "value" || element.hasAttribute("value") || isTypedIn(element);
      },
    },
  });
}
