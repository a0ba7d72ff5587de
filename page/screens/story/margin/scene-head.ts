/*
 * Turns the campaign's place, day, time and situation into the head of the story: a card with
 * picture and buttons, or just unseen text on a phone and before the story has begun. The choice
 * is made in head, which asks scene for the card and wants it as a line when a fight is on or the
 * margin has no room. Called on its own, scene draws the full card unless told otherwise.
 */
import { html, type Markup } from "../../../basics/markup";
import type { CampaignState } from "../../../campaign/record";
import { prefs } from "../../../campaign/saves/preferences";
import { icon } from "../../../kit/icons";
import { isPhone } from "../../../kit/phone";
import { type Action, sceneCard } from "../../../kit/shared";
import { status } from "../../../master/plan/sites";
import { scenePicture } from "../scene/drawing";
import { isIndoors } from "../scene/places";
import { sceneOf } from "../scene/scene";
import { hasMargin } from "./room";

const HOURS = { night: "Night", dawn: "Dawn", day: "Day", dusk: "Dusk" } as const;

/**
 * The visible label is just a picture, so the name has to go into aria-label to be read out.
 */
const button = (act: string, picture: Markup, name: string, title: string): Action => ({
  label: picture,
  press: html`data-act="${act}" aria-label="${name}" title="${title}"`,
});

/**
 * Both forms send the same act; the preference, read at each drawing, decides only which words the
 * button bears.
 */
const widthButton = (): Action =>
  prefs.get().storyWide
    ? button("storyWide", icon("chev"), "Show side cards", "Show the side cards again")
    : button(
        "storyWide",
        icon("chev"),
        "Wider story",
        "Hide the side cards so the story gets the whole width",
      );

function buttons(): Action[] {
  return [
    button(
      "storyGuide",
      icon("book"),
      "Campaign guide",
      "Add to the campaign mid-game: your own instructions the Game Master follows from its next reply",
    ),
    button(
      "storySkill",
      icon("plus"),
      "Add a skill",
      "Level up a new skill, like Fishing, from now on",
    ),
    ...(isPhone() ? [] : [widthButton()]),
  ];
}

/** Where and when the story stands, and what changes its rules. */
export function scene(state: CampaignState, isLine = false): Markup {
  const { location, day, time, situation } = state.meta;
  const { base, tod } = sceneOf(state);
  // Indoors takes the place of the time of day, so the two are never shown together.
  const word = isIndoors(base) ? "Indoors" : HOURS[tod];
  const plan = status(state);
  // Empty parts drop out before joining: day 3 outdoors at dusk, with no time and no plan, reads
  // "Day 3 · Dusk".
  return sceneCard({
    picture: scenePicture(state),
    place: location || "Somewhere",
    when: [`Day ${day}`, time, word, plan].filter(Boolean).join(" · "),
    situation,
    actions: buttons(),
    isLine,
  });
}

/** On a phone the frame shows the place, and a touch on it opens the scene. */
export function head(state: CampaignState, isBegun: boolean): Markup {
  const { location, day, time, situation } = state.meta;
  if (!isBegun || isPhone()) {
    // Day and time are one part, so this line is never empty, even without a location and a
    // situation.
    const where = [location, `Day ${day}, ${time}`, situation].filter(Boolean).join(" · ");
    return html`<header class="story-head"><h1 class="unseen">Story</h1><p class="unseen">${where}</p></header>`;
  }
  return html`
    <header class="story-head">
      <h1 class="unseen">Story</h1>
      ${scene(state, state.combat.active || !hasMargin())}
    </header>`;
}
