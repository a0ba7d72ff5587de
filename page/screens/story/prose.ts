import { esc, html, Markup } from "../../basics/markup";
import { untag } from "../../campaign/figures/guide";
import type { Turn } from "../../campaign/record";
import { clean } from "../../master/reply/split";

/** A row of one sign says no more when it is longer, and the story's typeface takes ages over it. */
const ENDLESS = /(([^\p{L}\p{N}\s])\2{79})\2+/gu;

/** Escaped first: what the marks become afterwards is the only markup a story has. */
function marked(paragraph: string): Markup {
  const text = esc(paragraph.replace(ENDLESS, "$1"))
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
