import { clamp, num } from "../../basics/numbers";
import { onChange } from "../../campaign/live/events";
import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import { art } from "../../kit/art";
import { TW } from "../../tw";

const DARKEST = 0.85;
const PLAIN = "#05070b";

/** A picture's address, "none" for the plain colour, or nothing for the forge of the style sheet. */
function source(): string | undefined {
  const { bg, bgImage } = prefs.get();
  switch (bg) {
    case "plain":
      return "none";
    case "custom":
      return bgImage || undefined;
    case "forge":
      return TW.skin?.current || undefined;
    case "scene":
      return (get().campaign && TW.scenePicture?.(get())) || undefined;
    default: {
      const painting = art("scenes").find((name) => bg === `art:${name}`);
      return painting && `art/scenes/${painting}.jpg`;
    }
  }
}

/** Nothing leaves the layer to the style sheet. */
function styleOf(picture?: string): string {
  if (picture === undefined) return "";
  return picture === "none" ? PLAIN : `${PLAIN} url("${picture}") 50% 35% / cover no-repeat`;
}

/** What the layer shows: a picture of a megabyte isn't handed to it with every redraw. */
let applied: { picture?: string; veil?: number } = {};

/** Brings the layer behind the page in line with the preferences. */
export function applyBackground(): void {
  const layer = document.getElementById("bg");
  if (!layer) return;
  const picture = source();
  const veil = clamp(num(prefs.get().bgDim), 0, DARKEST);
  if (picture === applied.picture && veil === applied.veil) return;
  applied = { picture, veil };
  layer.style.background = styleOf(picture);
  layer.classList.toggle("picture", picture !== undefined && picture !== "none");
  document.documentElement.style.setProperty("--veil", String(veil));
}

const background = { source, apply: applyBackground };

declare module "../../tw" {
  interface Modules {
    background: typeof background;
  }
}

TW.background = background;
prefs.onChange(applyBackground);
// The story may have gone somewhere else.
onChange(applyBackground);
applyBackground();
