import { html, type Markup } from "../../../basics/markup";
import { art } from "../../../kit/art";
import { icon } from "../../../kit/icons";
import { emblem, pickPlates } from "../../../kit/shared";
import { PRESETS, type PresetId } from "../../../rules/creation/presets";
import { TW } from "../../../tw";
import { isFreshLibrary } from "../answers";
import { edits } from "../controls";
import type { Step } from "./step";

/** The painting behind each card. */
const SCENES: Readonly<Record<PresetId, string>> = {
  standard: "castle-day",
  forge: "forge",
  guild: "throne",
  town: "town-day",
  business: "market-day",
  blank: "library",
};

function picture(preset: PresetId): Markup {
  const scene = SCENES[preset];
  const painting = html`<img class="plate-scene" src="art/scenes/${scene}.jpg" alt="" data-drop-on-error>`;
  return html`${art("scenes").includes(scene) && painting}${emblem(preset)}`;
}

const HOW = html`
  <ol class="how-it-works" aria-label="How it works">
    <li>Pick a style and make your hero (a ready-made hero is one tap).</li>
    <li>The Game Master is ready: nothing to set up on any device, just your Lanternfall account.</li>
    <li>Press <b>Begin the adventure</b>, then type what your hero does. That’s it.</li>
  </ol>`;

const SIGN_IN = html`
  <div class="wizard-sign-in" data-wizard-signin>
    <p><b>Played on another device?</b> Sign in and your campaigns come here — no need to start over.</p>
    <button type="button" class="btn small" data-cloud="signin">Sign in</button>
  </div>`;

function offersSignIn(): boolean {
  const { cloud } = TW;
  return !!cloud && cloud.server() !== "" && !cloud.signedIn() && isFreshLibrary();
}

export const format: Step = {
  title: "Format",
  about: () => html`
    <h3 class="wizard-title">New here? Quick start</h3>
    <p class="book-words">A classic fantasy adventure with a ready-made hero. You can rename them and change everything later.</p>
    <button type="button" class="btn ember" data-act="playNow">${icon("play")}Play now</button>
    ${isFreshLibrary() && HOW}`,
  draw: ({ preset }) => html`
    <h3 class="wizard-ask">How do you want to play this campaign?</h3>
    ${pickPlates({
      label: "How to play",
      field: edits("campaign", "preset"),
      chosen: [preset],
      width: "20rem",
      plates: Object.entries(PRESETS).map(([value, { label, format: kind, desc }]) => ({
        value,
        title: label,
        aside: kind === "standard" ? "Classic" : "Custom",
        note: desc,
        picture: picture(value as PresetId),
      })),
    })}
    ${offersSignIn() && SIGN_IN}`,
};
