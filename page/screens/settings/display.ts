/*
 * Assembles the Display section from three controls built here and from the theme, background and
 * performance parts of neighbouring modules. The section draws them in one fixed order and joins
 * their handler tables into its own, which is how the settings screen gets to them.
 */
import { html } from "../../basics/markup";
import { views } from "../../kit/views";
import { TW } from "../../tw";
import { appBackground, backgroundClicks, backgroundFields } from "./app-background";
import { appTheme, themeClicks, themeFields } from "./app-theme";
import { choice, tick } from "./controls";
import { performance, performanceFields } from "./performance";
import type { Section } from "./section";

const embers = tick({
  key: "embers",
  label: "Floating forge embers",
  note: "The drifting sparks behind the screens. Turn off on slow computers.",
});

const worldMap = tick({
  key: "worldMap",
  label: "World map",
  note: "A Map tab that draws the places your party finds, the roads you travel and what's been cleared. The Game Master remembers places either way.",
});

const textSize = choice({
  key: "textSize",
  label: "Story text size",
  options: [
    ["s", "Small"],
    ["m", "Normal"],
    ["l", "Large"],
    ["xl", "Extra large"],
  ],
});

export const display: Section = {
  id: "display",
  title: "Display",
  // The world map's box is offered only where a view with the id "map" is registered, and the page
  // width only where TW has that part.
  draw: () => html`
    ${appTheme()}
    ${TW.pageWidth?.settings()}
    ${embers()}
    ${views.some(({ id }) => id === "map") && worldMap()}
    ${performance()}
    ${appBackground()}
    ${textSize()}`,
  clicks: { ...themeClicks, ...backgroundClicks },
  typing: themeFields.typing,
  done: { ...themeFields.done, ...backgroundFields, ...performanceFields },
};
