import { asText } from "./data";
/**
 * Markup is a type. Only `html` and `raw` make it, and `html` escapes every value that
 * isn't markup already, so a stranger's text can't become part of the page.
 */
export class Markup {
  readonly text: string;
  constructor(text: string) {
    this.text = text;
  }
  toString(): string {
    return this.text;
  }
}

const ENTITIES: Record<string, string> = {
  "&": "&amp;",
  "<": "&lt;",
  ">": "&gt;",
  '"': "&quot;",
  "'": "&#39;",
};

/** The value as text with markup's own characters replaced; missing values give nothing. */
export function esc(value: unknown): string {
  if (value === null || value === undefined) return "";
  return asText(value).replace(/[&<>"']/g, (character) => ENTITIES[character]!);
}

export type Drawable = Markup | string | number | boolean | null | undefined | readonly Drawable[];

function draw(value: Drawable): string {
  if (value instanceof Markup) return value.text;
  if (Array.isArray(value)) return value.map(draw).join("");
  // `condition && html`…`` may leave a false behind: it draws nothing.
  if (value === false || value === true) return "";
  return esc(value);
}

/** Markup from a template; lists are drawn one after the other, false and missing as nothing. */
export function html(parts: TemplateStringsArray, ...values: Drawable[]): Markup {
  let text = parts[0]!;
  for (let index = 0; index < values.length; index++) {
    text += draw(values[index]) + parts[index + 1]!;
  }
  return new Markup(text);
}

/** Text that is markup already: only for constants of our own, never for anything read. */
export function raw(text: string): Markup {
  return new Markup(text);
}

export const nothing: Markup = new Markup("");

const CHARACTERS = new Map(
  Object.entries(ENTITIES).map(([character, entity]) => [entity, character]),
);

/** What markup says once it is drawn, as a text to keep. */
export function plain({ text }: Markup): string {
  const words = text.replace(/<[^>]*>/g, "");
  return words.replace(/&(?:amp|lt|gt|quot|#39);/g, (entity) => CHARACTERS.get(entity)!);
}
