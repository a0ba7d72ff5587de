/*
 * Draws the dice settings and answers their clicks and changes, joining the handlers of the maker
 * and the test rolls with its own. Pressing a number font or a set stores the preference, redraws
 * the page and then makes a test roll, in that order. The pictures of the sets are a separate
 * step: seen is given the section and has the missing ones painted.
 */
import { isKeyOf } from "../../../basics/data";
import { html, type Markup } from "../../../basics/markup";
import { prefs, reducedMotion } from "../../../campaign/saves/preferences";
import { clack } from "../../../dice/clack";
import { setCustom, setOf } from "../../../dice/sets";
import { FONTS } from "../../../dice/sets/choices";
import { THEMES } from "../../../dice/sets/themes";
import { dice3d } from "../../../dice/three-d";
import { pictureCards } from "../../../kit/shared";
import { TW } from "../../../tw";
import { choices } from "../choices";
import { slider, tick } from "../controls";
import type { Section } from "../section";
import { maker, makerClicks, makerFields } from "./maker";
import { forgetPictures, paintMissing, setPicture } from "./pictures";
import { testRoll, testRollClicks, testRolls } from "./test-rolls";

const HOLD = [
  [1.4, "Briefly"],
  [2.6, "A moment"],
  [5, "A while"],
] as const;

const isFlying = tick({
  key: "dice3d",
  label: "3D dice",
  // A function, so it is asked at each drawing and not once at load.
  isOff: () => !dice3d.available,
  effect: () => TW.render?.(),
});
const isHeard = tick({ key: "diceSound", label: "Dice sounds" });
/**
 * Not live, so the volume is stored when the slider is let go, and a single clack follows once the
 * new value is in the preferences.
 */
const volume = slider({ key: "diceVolume", label: "Volume", most: 1, effect: () => clack(1) });

/**
 * The stored number must equal an entry of HOLD exactly: 2.6 selects "A moment". For another
 * number no option is marked, and the browser shows the first.
 */
const hold = (): Markup => html`
  <label class="setting"><b>Dice stay on screen</b><select data-field="diceHold">${HOLD.map(
    ([seconds, label]) =>
      html`<option value="${seconds}"${seconds === prefs.get().diceHold && html` selected`}>${label}</option>`,
  )}</select></label>`;

function numerals(): Markup {
  const { diceFont } = prefs.get();
  // A font that FONTS doesn't have is shown as classic, so a button is still marked.
  const chosen = isKeyOf(FONTS, diceFont) ? diceFont : "classic";
  const options = Object.entries(FONTS).map(([id, [label, families]]) => ({
    label,
    hook: html`data-act="diceFont" data-font="${id}" style="font-family:${families}"`,
    on: id === chosen,
  }));
  return html`<div class="row dice-numbers"><b>Numbers</b>${choices("Numbers", options)}</div>`;
}

function sets(): Markup {
  const { diceTheme, diceCustom = {} } = prefs.get();
  // Comes before the cards are built, so that the player's own set stands there with its stored
  // design. Without a stored one an empty design is passed on.
  setCustom(diceCustom);
  return pictureCards(
    "Dice sets",
    Object.entries(THEMES).map(([id, { name, desc }]) => ({
      title: name,
      note: desc,
      picture: setPicture(id),
      isChosen: id === diceTheme,
      press: html`data-act="diceSet" data-set="${id}"`,
    })),
  );
}

const stillness = html`
  <div class="callout"><b>Reduced motion</b> <span>Your computer asks apps to reduce motion, so dice results appear at once (no 3D throw) and the floating embers are off. Change it in your system's accessibility settings.</span></div>`;

/** Chooses how the dice look and sound on this device. */
export const diceSection: Section = {
  id: "dice",
  title: "Dice",
  subtitle: () =>
    dice3d.available
      ? "pick your set — click one to test-roll it"
      : "3D dice need WebGL, which this browser has turned off",
  draw: () => html`
    ${reducedMotion() && stillness}
    <div class="dice-switches">${isFlying()}${isHeard()}${volume()}${hold()}</div>
    ${numerals()}
    ${sets()}
    ${prefs.get().diceTheme === "custom" && maker()}
    ${testRolls()}`,
  seen: (section) => void paintMissing(section),
  clicks: {
    ...makerClicks,
    ...testRollClicks,
    diceFont({ font = "classic" }) {
      prefs.set({ diceFont: font });
      // The pictures carry numbers in the old font, so they are forgotten before the redraw asks
      // for them again.
      forgetPictures();
      TW.render?.();
      testRoll("Test roll", "1d20+1d6");
    },
    diceSet({ set = "hoard" }) {
      // Stored before the redraw, which marks the card by diceTheme. The roll takes its name from
      // the set: "jade" gives "Druid's Jade test roll".
      prefs.set({ diceTheme: set, diceChosen: true });
      TW.render?.();
      testRoll(`${setOf(set).name} test roll`, "1d20");
    },
  },
  typing: makerFields.typing,
  done: {
    ...makerFields.done,
    // A select gives text; unless "2.6" becomes the number 2.6, the strict comparison in hold()
    // would match no option.
    diceHold: (seconds) => prefs.set({ diceHold: Number(seconds) }),
  },
};
