import { html, type Markup } from "../basics/markup";
import type { PortraitSubject } from "../campaign/neighbours/page";
import { prefs } from "../campaign/saves/preferences";
import { TW } from "../tw";
import { beast, isBeast } from "./drawing/beast";
import { drawing } from "./drawing/drawing";
import { of } from "./look/complete";
import { textsOf } from "./look/look";

/** Screens draw every hero anew with each change: the same look is drawn once. */
const drawn = new Map<string, Markup>();
/** While a colour is dragged, each of its steps is a look. */
const MOST_DRAWN = 200;

export function remembered(key: string, draw: () => Markup): Markup {
  const known = drawn.get(key) ?? draw();
  // What was asked for last stays longest.
  drawn.delete(key);
  drawn.set(key, known);
  const [oldest] = drawn.keys();
  if (drawn.size > MOST_DRAWN) drawn.delete(oldest!);
  return known;
}

/** A painting, or the player's own picture. */
function framed(image: string, name: string, size: number): Markup {
  return html`<svg class="pt-svg" viewBox="0 0 120 120" width="${size}" height="${size}" role="img" aria-label="${name} portrait"><rect width="120" height="120" fill="#0b0805"/><image href="${image}" width="120" height="120" preserveAspectRatio="xMidYMid slice"/></svg>`;
}

export function svg(hero: PortraitSubject, size = 96): Markup {
  const { appearance } = TW;
  const worn = appearance?.of(hero);
  if (!appearance || !worn) return classic(hero, size);
  const { name } = textsOf(hero);
  const key = JSON.stringify([worn, name, size]);
  return remembered(key, () => appearance.portrait(worn, name, size));
}

/** The look without the studio: drawn, painted or the player's own picture. */
function classic(hero: PortraitSubject, size: number): Markup {
  const look = of(hero);
  const { name, species } = textsOf(hero);
  if (look.image) return framed(look.image, name, size);
  if (isBeast(hero)) return remembered(`beast ${name}|${species}|${size}`, () => beast(hero, size));
  const key = JSON.stringify([look, name, species, size]);
  return remembered(key, () => drawing(look, name, species, size));
}

/**
 * The same as an image's address: for many faces at once, of which the page would have to keep
 * every line. What the page's own colours would add is left out.
 */
export function address(hero: PortraitSubject, size: number): string {
  const { text } = classic(hero, size);
  const file = text.replace("<svg ", '<svg xmlns="http://www.w3.org/2000/svg" ');
  return `data:image/svg+xml,${encodeURIComponent(file)}`;
}

interface Lit {
  color: string;
  url: string;
}

/** Each drawing as a file of its own, in the light that it was last shown in. */
const files = new WeakMap<Markup, Lit>();

/**
 * A drawing's paints are found by their ids. One hero stands in several places of a page, and with
 * the paints in the page itself, a redraw would take them out of one place for another.
 */
function asFile(drawn: Markup, color: string): Markup {
  let file = files.get(drawn);
  if (file?.color !== color) {
    const light = html`<svg xmlns="http://www.w3.org/2000/svg"${color && html` style="--hero: ${color}"`} `;
    const text = drawn.text.replace(/<svg (xmlns="\S+" )?/, () => light.text);
    file = { color, url: URL.createObjectURL(new Blob([text], { type: "image/svg+xml" })) };
    files.set(drawn, file);
  }
  return html`<img src="${file.url}" alt="">`;
}

function face(hero: PortraitSubject, size: number, color: string): Markup | undefined {
  const { appearance } = TW;
  const drawn = svg(hero, size);
  if (!appearance?.of(hero)) return of(hero).image ? drawn : asFile(drawn, color);
  const whole = appearance.enclose(drawn);
  return whole && asFile(whole, color);
}

/**
 * The hero's face in its frame, in the light of the hero's colour; for players who imagine it, the
 * first letter of the name.
 */
export function badge(hero: PortraitSubject, size: number, style = "", color = ""): Markup {
  const isLetter = prefs.get().mode === "imagination";
  const [initial = "?"] = textsOf(hero).name;
  const width = html`width:${size}px;height:${size}px`;
  if (!isLetter)
    return html`<span class="pt ${style}" style="${width}">${face(hero, size, color)}</span>`;
  const letter = Math.round(size * 0.42);
  return html`<span class="pt letter ${style}" style="${width};font-size:${letter}px"><span>${initial}</span></span>`;
}
