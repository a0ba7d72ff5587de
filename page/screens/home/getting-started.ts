/*
 * Leads a new player through the first steps on the Hub. Each step tells from the state or the
 * preferences whether it is done, and what a press on it does; firstSteps() picks those to show,
 * and gettingStarted() draws them with a count. The plate goes away when all are done, when the
 * story has grown long or when the player hides it. Hiding is remembered by campaign, in the
 * preferences.
 */
import { html, type Markup } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { icon } from "../../kit/icons";
import { ready } from "../../master/service/chosen";
import { on } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { plate } from "./card";
import { button, type Hook, toScreen } from "./press";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The campaigns whose first steps the player has hidden. */
    tourDone?: string[];
    /** The player has chosen a set of dice, perhaps the one that was there. */
    diceChosen?: boolean;
  }
}

interface Step {
  title: string;
  hint: string;
  isDone(state: CampaignState): boolean;
  /** While a press would do nothing, there is no such step. */
  hook(isDone: boolean): Hook;
}

const STEPS: readonly Step[] = [
  {
    title: "Sign in to your account",
    hint: "Settings → Account: the Game Master needs nothing else",
    isDone: () => ready().ok,
    // Once signed in, the same step leads on to the story.
    hook: (isDone) => toScreen(isDone ? "story" : "settings"),
  },
  {
    title: "Begin the adventure",
    hint: "Story → Begin, then type what you do",
    isDone: ({ saga }) => saga.turns.length > 0,
    hook: () => toScreen("story"),
  },
  {
    title: "Give your hero a face",
    hint: "Click the portrait — hair, skin, eyes, extras",
    isDone: ({ character }) => !!character.portrait,
    hook: () => html`data-portrait-edit`,
  },
  {
    title: "Pick your dice",
    hint: "Settings → fifteen 3D dice sets, or design your own",
    // Comparing the theme alone would miss a player who chose the default set on purpose;
    // diceChosen covers that.
    isDone: () => prefs.get().diceTheme !== prefs.DEFAULTS.diceTheme || !!prefs.get().diceChosen,
    // Without TW.dice3d there is no hook, and firstSteps() leaves the step out.
    hook: () => TW.dice3d && toScreen("settings"),
  },
  {
    title: "Playing with friends? (optional)",
    hint: "Add a hero for each player",
    isDone: on,
    // Optional in name only for the count: while no friend's hero is added, the steps aren't all
    // done and the plate stays.
    hook: () => html`data-party-add`,
  },
];

/** A story of more turns than this needs no first steps. */
const LAST_TURN = 6;

/**
 * A stored value that isn't a list counts as nothing hidden, so that includes() and the spread
 * below work.
 */
function hiddenIn(): string[] {
  const { tourDone } = prefs.get();
  return Array.isArray(tourDone) ? tourDone : [];
}

interface ShownStep extends Pick<Step, "title" | "hint"> {
  done: boolean;
  press: Markup;
}

/** The steps while any of them is open; none once the player has found the way. */
export function firstSteps(state: CampaignState): ShownStep[] {
  const { campaign, saga } = state;
  // At 6 turns the steps still show, at 7 they are gone.
  if (hiddenIn().includes(campaign.id) || saga.turns.length > LAST_TURN) return [];
  // An empty list drops a step without a hook, so it neither shows nor counts among the steps to
  // be done.
  const steps = STEPS.flatMap(({ title, hint, isDone, hook }) => {
    const done = isDone(state);
    const press = hook(done);
    return press ? { title, hint, done, press } : [];
  });
  return steps.every(({ done }) => done) ? [] : steps;
}

const row = ({ title, hint, done, press }: ShownStep): Markup => html`
  <button type="button" class="press-plate hub-step ${done && "done"}" ${press}>
    <i>${done && icon("check")}</i><span><b>${title}</b><small>${hint}</small></span>
  </button>`;

export function gettingStarted(state: CampaignState): Markup | false {
  const steps = firstSteps(state);
  const count = steps.filter(({ done }) => done).length;
  const beside = html`
    <small>${count} of ${steps.length} done</small>
    ${button("Hide", html`data-act="tourDone"`, "ghost small")}`;
  return (
    steps.length > 0 &&
    plate("Getting started", html`<div class="hub-steps">${steps.map(row)}</div>`, beside)
  );
}

/**
 * The old list is copied in first, or the plates of other campaigns would come back. Drawing
 * follows the change, so that it already leaves this plate out.
 */
export function hideSteps(): void {
  prefs.set({ tourDone: [...hiddenIn(), get().campaign.id] });
  TW.render?.();
}
