import "./studio.css";
import { html, type Markup, raw } from "../basics/markup";
import { TW } from "../tw";
import { layers } from "./bust/layers";
import { bustCanvas, parseTransform, studioCanvas } from "./bust/paint";
import { enclose, toCanvas } from "./canvas";
import { catalogue } from "./catalogue";
import { edit } from "./editor";
import { fromClassic, nearestColor } from "./look/classic";
import { color } from "./look/colors";
import { normalize, of, outfitEra, type StudioLook, withItem } from "./look/look";
import { available, itemEra } from "./look/offers";
import { prompt } from "./look/prompt";
import { defaultBody } from "./look/start";
import { startPacks } from "./packs";
import { svg } from "./text";
import { near } from "./text/near";
import { outfitBodyMask, outfitNeckSkin, skinColor, skinLayer, skinSource } from "./text/skin";

/** At this size and below nobody would be known by their face among so much armour. */
const SMALL = 72;

/** A hero's studio look in place of the drawn one. */
function portrait(look: StudioLook, name: string, size: number): Markup {
  const label = html`aria-label="${name || "Hero"} portrait"`;
  const whole = svg(look, size);
  const picture = size <= SMALL ? near(whole, 1.75, [0.5, 0.33]) : whole;
  return raw(picture.text.replace(/aria-label="[^"]*"/, () => label.text));
}

/** The character studio: it is there only on the page that loads it. */
const appearance = {
  catalog: catalogue,
  itemEra,
  outfitEra,
  available,
  normalize,
  withItem,
  of,
  color,
  defaultBody,
  prompt,
  svg,
  portrait,
  enclose,
  edit,
  skinSource,
  skinColor,
  outfitBodyMask,
  outfitNeckSkin,
  skinLayer,
  fromClassic,
  nearestColor,
  toCanvas,
  /** What the battle table shows among its own. */
  busts: { layers, parseTransform, studioCanvas },
  /** The hero as the battle table prints it; nothing without a studio look. */
  bust(hero: { portrait?: unknown }): Promise<HTMLCanvasElement> | undefined {
    const found = layers(hero);
    return found?.length ? bustCanvas(found) : undefined;
  },
};

declare module "../tw" {
  interface Modules {
    appearance: typeof appearance;
    appearanceCatalog: typeof catalogue;
  }
}

TW.appearanceCatalog = catalogue;
TW.appearance = appearance;
startPacks();
