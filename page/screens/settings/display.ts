import { html } from "../../basics/markup";
import { TW } from "../../tw";
import { appBackground, backgroundClicks, backgroundFields } from "./app-background";
import { appTheme, themeClicks, themeFields } from "./app-theme";
import { choice, tick } from "./controls";
import type { Section } from "./section";

const embers = tick({
  key: "embers",
  label: "Floating forge embers",
  note: "The drifting sparks behind the screens. Turn off on slow computers.",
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
  draw: () => html`
    ${appTheme()}
    ${TW.pageWidth?.settings()}
    ${embers()}
    ${appBackground()}
    ${textSize()}`,
  clicks: { ...themeClicks, ...backgroundClicks },
  typing: themeFields.typing,
  done: { ...themeFields.done, ...backgroundFields },
};
