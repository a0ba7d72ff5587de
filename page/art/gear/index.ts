import { html, type Markup, nothing } from "../../basics/markup";
import type { Item } from "../../campaign/record";
import { remembering } from "../../rules/gear/words";
import { TW } from "../../tw";
import { CARRIED } from "./carried";
import { hasPictures, pictureOf } from "./pictures";
import { WEAPONS } from "./weapons";
import { WORN } from "./worn";

type Named = Pick<Item, "name">;

/** The first whose words a name holds gives its key. */
const ROWS = [...WEAPONS, ...WORN, ...CARRIED].map(([name, words, fallback]) => ({
  key: name,
  fallback,
  words: new RegExp(`(?<![\\p{L}\\p{N}])(?:${words})(?![\\p{L}\\p{N}])`, "iu"),
}));

const KEYS: readonly string[] = ROWS.map(({ key: name }) => name);
const FALLBACKS = new Map(ROWS.map(({ key: name, fallback }) => [name, fallback]));

const keyIn = remembering(
  (name) => ROWS.find(({ words }) => words.test(name.replaceAll("’", "'")))?.key ?? "",
);

/** What kind of thing an item is, by its name; empty when the name tells nothing. */
const key = (item: Named | null | undefined): string => (item ? keyIn(item.name) : "");

interface Found {
  key: string;
  src: string;
}

/** The picture of the item, or else of the nearest more general thing. */
function resolve(item: Named | null | undefined): Found | undefined {
  if (!hasPictures()) return undefined;
  for (let at: string | undefined = key(item); at; at = FALLBACKS.get(at)) {
    const src = pictureOf(at);
    if (src) return { key: at, src };
  }
  return undefined;
}

const SIZES = ["tile", "thumb", "detail"] as const;
type Size = (typeof SIZES)[number];

/** The item's picture over its drawing, or the drawing alone. */
function render(
  item: Named | null | undefined,
  size: Size = "tile",
  fallback: Markup = nothing,
): Markup {
  const found = resolve(item);
  if (!found) return fallback;
  const look = SIZES.includes(size) ? size : "tile";
  return html`
    <span class="gear-art gear-art--${look}" aria-hidden="true"><span class="gear-art-fallback">${fallback}</span><img src="${found.src}" alt="" width="640" height="640" loading="lazy" decoding="async"></span>`;
}

/** A picture that can't be loaded leaves the place to the drawing behind it, in dialogs too. */
function hideBroken({ target }: Event): void {
  if (!(target instanceof HTMLImageElement)) return;
  const frame = target.parentElement;
  if (!frame?.classList.contains("gear-art")) return;
  target.hidden = true;
  frame.classList.add("gear-art--missing");
}

/** Pictures of things, by their names. */
export const gearArt = { KEYS, key, resolve, render };

declare module "../../tw" {
  interface Modules {
    gearArt: typeof gearArt;
  }
}

TW.gearArt = gearArt;
document.addEventListener("error", hideBroken, true);
