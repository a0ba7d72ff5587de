/*
 * Draws a card of shortcut buttons from a table of labels, icons and hooks. A hook is a function,
 * so every drawing asks anew which screens are visible; where it yields false, `button` yields
 * false too and that shortcut is missing.
 */
import { html, type Markup } from "../../basics/markup";
import { type IconName, icon } from "../../kit/icons";
import { plate } from "./card";
import { button, type Hook, toPlay, toScreen } from "./press";

type QuickAction = readonly [label: string, icon: IconName, hook: () => Hook];

const ACTIONS: readonly QuickAction[] = [
  ["Story", "book", () => toScreen("story")],
  ["Roll d20", "dice", () => html`data-act="roll20"`],
  ["Combat", "swords", () => toScreen("combat")],
  ["Short rest", "flame", () => toPlay("short")],
  ["Long rest", "moon", () => toPlay("long")],
  ["Item change", "bag", () => toPlay("item")],
  ["Award XP", "star", () => toPlay("xp")],
  ["Journal", "scroll", () => toPlay("journal")],
];

export function quickActions(): Markup {
  const buttons = ACTIONS.map(([label, sign, hook]) => button(html`${icon(sign)}${label}`, hook()));
  return plate("Quick actions", html`<div class="row">${buttons}</div>`);
}
