/*
 * Makes the markup for everything about pictures: the two sections of the picture tab and the note
 * below the preview. It reads the working copy and changes nothing; its buttons carry `data-act`
 * names that the dialog's click table answers. A picture is known by its address alone, so the
 * folder prefix decides whether it counts as a painting or as the player's own.
 */
import { portrait } from "../../art";
import { html, type Markup } from "../../basics/markup";
import { art } from "../../kit/art";
import { icon } from "../../kit/icons";
import { type WorkingCopy, wearing } from "./working-copy";

const FOLDER = "art/portraits/";
const CLOSEST = 6;

function painting(name: string, shown: string | undefined): Markup {
  // The address serves as the painting's identity too: the click stores it as `look.image`, and
  // the next drawing compares it. The name "old-sailor" gives "art/portraits/old-sailor.jpg" and
  // the title "old sailor".
  const address = `${FOLDER}${name}.jpg`;
  const isOn = address === shown;
  return html`
    <button type="button" class="look-painting ${isOn && "on"}" aria-pressed="${String(isOn)}"
      title="${name.replaceAll("-", " ")}" data-act="painting" data-image="${address}">
      <img src="${address}" alt="${name.replaceAll("-", " ")}" loading="lazy" data-drop-on-error="parent">
    </button>`;
}

function gallery({ look }: WorkingCopy): Markup {
  const names = art("portraits");
  if (!names.length) {
    return html`<p class="muted">Painted portraits appear here once the art library is installed.</p>`;
  }
  return html`<div class="look-paintings">${names.map((name) => painting(name, look.image))}</div>`;
}

function ownPicture({ look }: WorkingCopy): Markup {
  return html`
    <div class="row">
      <button type="button" class="btn small" data-act="upload">${icon("upload")}Upload a picture</button>
      ${!look.drawn && html`<button type="button" class="btn ghost small" data-act="drawing">Use the drawn look</button>`}
    </div>
    <p class="faint">Any photo or art from this computer. It's shrunk and saved with the campaign — nothing is uploaded anywhere.</p>`;
}

export const pictures = [
  ["Painted portraits", gallery],
  ["Your own picture", ownPicture],
] as const;

/** Why the preview shows what it shows, and the paintings that come closest to it. */
export function pictureNote(copy: WorkingCopy): Markup | false {
  const { hero, look } = copy;
  // The drawn look is asked about first, so it decides the note even if an image is still set.
  if (look.drawn) {
    return html`<p class="muted">Showing the drawn look.
      <button type="button" class="link" data-act="closest">Use the closest painting</button></p>`;
  }
  if (look.image && !look.image.startsWith(FOLDER)) {
    return html`<p class="muted">Using your own picture. Pick a painting below or change any choice to go back.</p>`;
  }
  // Looks that `fantasyLook` turns down get no matches, and with an empty list the note is left
  // out.
  const closest = portrait.fantasyLook(look) ? portrait.matches(hero, look) : [];
  if (!closest.length) return false;
  // A choice other than the backdrop drops `look.image`, so the copy may not name the painting on
  // show. Sending it through `portrait.of` finds the one to mark and tells whether it was picked
  // or is the default.
  const shown = portrait.of(wearing(copy));
  return html`
    <p class="muted">${shown.paintedDefault ? "The closest painting to your choices." : "Your chosen painting."} Every choice you make picks a closer one.</p>
    <div class="look-paintings">${closest.slice(0, CLOSEST).map(({ name }) => painting(name, shown.image))}</div>`;
}
