import { esc, html, Markup } from "../../basics/markup";
import { untag } from "../../campaign/figures/guide";
import type { Turn } from "../../campaign/record";
import { clean } from "../../master/reply/split";

/** Escaped first: what the marks become afterwards is the only markup a story has. */
function marked(paragraph: string): Markup {
  const text = esc(paragraph)
    .replace(/\*\*([^*]+)\*\*/g, "<b>$1</b>")
    .replace(/\*([^*\n]+)\*/g, "<i>$1</i>")
    .replaceAll("\n", "<br>");
  return new Markup(text);
}

/** A told text paragraph by paragraph, without the tags that name its speakers. */
export function paragraphs(text: string): Markup[] {
  const parts = untag(text)
    .trim()
    .split(/\s*\n\s*\n\s*/);
  return parts.filter(Boolean).map((part) => html`<p>${marked(part)}</p>`);
}

export function prose(text: string): Markup {
  return html`${paragraphs(text)}`;
}

const drawn = new WeakMap<Turn, { text: string; words: Markup }>();

/** What a turn tells; read again only when its text is another: a redraw shows many turns. */
export function words(turn: Turn): Markup {
  const { role, text } = turn;
  const before = drawn.get(turn);
  if (before?.text === text) return before.words;
  const words = prose(role === "gm" ? clean(text) : text);
  drawn.set(turn, { text, words });
  return words;
}
