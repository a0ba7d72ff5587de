import { html } from "../../basics/markup";
import { uiArt } from "../../kit/art";
import { draw } from "../../kit/draw";

const TEXTURES = ["tex-iron", "tex-leather", "tex-parchment", "tex-stone", "tex-wood"];
const ORNAMENTS = [
  "frame-panel",
  "frame-portrait",
  "divider-ornate",
  "hdr-banner",
  "equip-stage",
  "equip-slot",
  "equip-slot-filled",
  "equip-slot-icons",
];
const DRIFTING = ["fx-smoke", "fx-embers"];

/** Gives the style sheet the picture, if this build has it. */
function offer(key: string): boolean {
  const picture = uiArt(key);
  // A relative address would be looked for beside the style sheet.
  const address = picture && `url("${new URL(picture, document.baseURI)}")`;
  document.documentElement.style.setProperty(`--${key}`, address);
  return picture !== "";
}

/** Lays painted textures and frames over the page: what this build has no picture of stays as it is. */
export function applyPainted(): void {
  const { body } = document;
  for (const key of TEXTURES) body.classList.toggle(key, offer(key));
  for (const key of ORNAMENTS) body.classList.toggle(`has-${key}`, offer(key));
  if (!DRIFTING.filter(offer).length || document.getElementById("skin-fx")) return;
  const effects = document.createElement("div");
  effects.id = "skin-fx";
  effects.ariaHidden = "true";
  body.prepend(effects);
  draw(effects, html`${DRIFTING.map((key) => html`<i class="${key}"></i>`)}`);
}
