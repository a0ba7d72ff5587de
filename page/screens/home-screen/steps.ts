/*
 * Holds the words and pictures that lead a player through adding the page to the home screen, by
 * browser. Each way lists its steps in the order of the taps, and a step names its picture by a
 * key of SCREENS, so a misspelt one fails the type check. The record needs an entry for each
 * Browser: a new kind can't be added without its steps.
 */
import { html, type Markup } from "../../basics/markup";
import type { Browser } from "./device";
import type { SCREENS } from "./pictures";

/**
 * The text is read beside the picture; the caption says the same without markup, so that it can
 * serve as a plain label.
 */
interface Step {
  text: Markup;
  picture: keyof typeof SCREENS;
  caption: string;
}

/**
 * The tab is either a label to show or the key of another way. "ios-other" holds "ios-chrome", so
 * its steps differ while the tab "iPhone · Chrome" is the marked one.
 */
interface Way {
  /** A browser without a tab of its own names the one that is marked for it. */
  tab: string | Browser;
  steps: readonly Step[];
}

const step = (picture: Step["picture"], caption: string, text: Markup): Step => ({
  picture,
  caption,
  text,
});

/**
 * This step and chromeRow are shared by "ios-chrome" and "ios-other"; a change here shows in both.
 */
const addHere = step("add", "Tap Add", html`Tap <b>Add</b>.`);
const chromeRow = step(
  "chromeSheet",
  "Tap Add to Home Screen",
  html`Tap <b>Add to Home Screen</b>.`,
);
/**
 * Only the text varies: the picture and its caption stay the same for both browsers that use it.
 */
const shareAbove = (text: Markup): Step =>
  step("shareAbove", "Tap the Share button next to the address", text);

/** The three taps of each browser. */
export const WAYS: Readonly<Record<Browser, Way>> = {
  "ios-safari": {
    tab: "iPhone · Safari",
    steps: [
      step(
        "shareBelow",
        "Tap the Share button at the bottom of Safari",
        html`Tap the <b>Share</b> button at the bottom of the screen (a square with an arrow pointing up).`,
      ),
      step(
        "safariSheet",
        "Scroll down and tap Add to Home Screen",
        html`Scroll down the list and tap <b>Add to Home Screen</b>.`,
      ),
      step(
        "cancelOrAdd",
        "Tap Add in the top corner",
        html`Tap <b>Add</b> in the top right corner.`,
      ),
    ],
  },
  "ios-chrome": {
    tab: "iPhone · Chrome",
    steps: [
      shareAbove(html`Tap the <b>Share</b> button at the top, next to the web address.`),
      chromeRow,
      addHere,
    ],
  },
  "ios-other": {
    tab: "ios-chrome",
    steps: [
      shareAbove(html`Tap the <b>Share</b> button (a square with an arrow pointing up).`),
      chromeRow,
      addHere,
    ],
  },
  "android-chrome": {
    tab: "Android · Chrome",
    steps: [
      step(
        "dots",
        "Tap the three dots in the top corner of Chrome",
        html`Tap the <b>three dots</b> in the top right corner.`,
      ),
      step(
        "androidMenu",
        "Tap Add to Home screen (or Install app)",
        html`Tap <b>Add to Home screen</b> (some phones say <b>Install app</b>).`,
      ),
      step("install", "Tap Install (or Add)", html`Tap <b>Install</b> (or <b>Add</b>).`),
    ],
  },
  samsung: {
    tab: "Android · Samsung",
    steps: [
      step(
        "linesBelow",
        "Tap the menu (three lines) at the bottom",
        html`Tap the <b>menu</b> button (three lines) at the bottom right.`,
      ),
      step("addPage", "Tap Add page to", html`Tap <b>Add page to</b>.`),
      step(
        "homeScreen",
        "Tap Home screen, then Add",
        html`Tap <b>Home screen</b>, then <b>Add</b>.`,
      ),
    ],
  },
};
