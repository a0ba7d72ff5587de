/*
 * Draws the head of the Hub: the hero's face, name and tags on one side, the day, time and place
 * on the other, with buttons to advance time and open the story. Portrait and scene come from TW
 * and may be missing; the banner then does without them. It only reads the state and the derived
 * figures.
 */
import { html, type Markup } from "../../basics/markup";
import { isBoon } from "../../campaign/figures/conditions";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState, HeroSheet } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { tag } from "../../kit/pieces";
import { TW } from "../../tw";
import { button, toScreen } from "./press";
import { builtInTrack } from "./track";

const PORTRAIT_SIZE = 140;

function face(hero: HeroSheet): Markup {
  // Takes the first whole character, even one of two code units; an empty name gives "?".
  const [initial = "?"] = hero.name;
  const { portrait } = TW;
  // With nothing to edit a portrait, the face is a plain block and no button. It is hidden from
  // screen readers, as the name stands next to it.
  if (!portrait) return html`<div class="hub-face" aria-hidden="true">${initial}</div>`;
  // In "imagination" mode the initial replaces the drawing, but the button to edit stays.
  const isDrawn = prefs.get().mode !== "imagination";
  return html`
    <button type="button" class="hub-face" data-portrait-edit title="Change how your hero looks"
      aria-label="Change how your hero looks">${isDrawn ? portrait.svg(hero, PORTRAIT_SIZE) : initial}</button>`;
}

function tags(state: CampaignState, { char, smith }: Figures): Markup {
  const { ac, conditions } = state.character;
  // No track means no smithing tag, though figures.smith still has a level.
  const track = builtInTrack(state);
  return html`
    ${tag(`Level ${char.level}`, "gold")}
    ${track && tag(`${track} Lv ${smith.level}`, "cyan")}
    <span title="Armor class: what an attack must reach to hit">${tag(`AC ${ac}`, "info")}</span>
    ${conditions.length ? conditions.map((name) => tag(name, isBoon(name) ? "good" : "bad")) : tag("No conditions", "good")}
    ${char.levelUpReady && tag("Level up ready!", "warn")}`;
}

/** The hero at the keyboard, and where and when the story stands. */
export function banner(state: CampaignState, figures: Figures): Markup {
  const { campaign, character, meta, saga } = state;
  const { name, title, ancestry, classPath } = character;
  // Without a picture the image is left out altogether. Its alt is empty because it is mere
  // decoration.
  const scene = TW.scenePicture?.(state);
  return html`
    <header class="hub-banner">
      ${scene && html`<img class="scene-behind hub-scene" src="${scene}" alt="" data-drop-on-error>`}
      ${face(character)}
      <div class="hub-hero">
        <h1>${name}</h1>
        <p>${title && `${title} · `}${ancestry} ${classPath}</p>
        <p class="hub-tags">${tags(state, figures)}</p>
      </div>
      <div class="hub-when">
        <small>${campaign.name || "Campaign"}</small>
        <b>DAY ${meta.day}</b>
        <span>${meta.time}</span>
        <p>${meta.location}</p>
        <div class="row">
          ${button("Advance time", html`data-time`)}
          ${button(`${saga.turns.length ? "Continue" : "Start"} the story`, toScreen("story"), "primary")}
        </div>
      </div>
    </header>`;
}
