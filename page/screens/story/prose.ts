import { esc, html, Markup } from "../../basics/markup";
import { withoutEndlessRows } from "../../basics/texts";
import { untag } from "../../campaign/figures/guide";
import type { Turn } from "../../campaign/record";
import { clean } from "../../master/reply/split";
import { type Lore, linked } from "./lore";
import { curly } from "./typeset";

/** Escaped first: what the marks become afterwards is the only markup a story has. */
function marked(paragraph: string): Markup {
  const text = esc(curly(withoutEndlessRows(paragraph)))
    .replace(/\*\*([^*]+)\*\*/g, "<b>$1</b>")
    .replace(/\*([^*\n]+)\*/g, "<i>$1</i>")
    .replaceAll("\n", "<br>");
  return new Markup(text);
}

/** A told text paragraph by paragraph, without the tags that name its speakers. */
export function paragraphs(text: string): Markup[] {
  // Blanks around a break are cut off afterwards: looking for them here takes ages in a long row.
  const parts = untag(text).split(/\n\s*\n/);
  return parts.flatMap((part) => (part.trim() ? html`<p>${marked(part.trim())}</p>` : []));
}

export function prose(text: string): Markup {
  return html`${paragraphs(text)}`;
}

const drawn = new WeakMap<Turn, { text: string; lore: Lore | undefined; words: Markup }>();

/**
 * What a turn tells, with its known names as links; made again only when its text or the names
 * are others: a redraw shows many turns.
 */
export function words(turn: Turn, lore?: Lore): Markup {
  const { role, text } = turn;
  const before = drawn.get(turn);
  if (before?.text === text && before.lore === lore) return before.words;
  const told = prose(role === "gm" ? clean(text) : text);
  const words = lore ? linked(told, lore) : told;
  drawn.set(turn, { text, lore, words });
  return words;
}
