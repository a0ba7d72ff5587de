import { type Markup, nothing, raw } from "../../basics/markup";
import { packPictures } from "../packs/pictures";
import { withCutOuts } from "./cut-outs";
import { picture } from "./svg";

/** What becomes of a picture's text on its way to the page, one after the other. */
const FILTERS: readonly ((text: string) => string)[] = [withCutOuts, packPictures];

/** A look's head and shoulders as a square picture; nothing for what is no look. */
export function svg(look: unknown, size?: unknown): Markup {
  const { text } = picture(look, size);
  return text ? raw(FILTERS.reduce((before, filter) => filter(before), text)) : nothing;
}
