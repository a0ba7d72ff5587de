/*
 * Asks the player whether a companion's starting gear is real, then confirms or removes it. The
 * review gathers the unverified items and shows them in a modal, whose two deciding buttons commit
 * their change behind a restore point. Both functions are put on the shared continuity object, and
 * a click on the page opens the review.
 */
import { html } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import { tryThenCommit } from "../../campaign/live/trial";
import type { Mutator } from "../../campaign/neighbours";
import { pageClick } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { continuity } from "../../rules/continuity";
import { confirmGear, heldFor, removeKit, unverified } from "../../rules/continuity/unconfirmed";
import { list } from "../../rules/heroes/list";

const POINT = {
  label: "Before companion gear review",
  refusal: "Could not save a restore point. Gear was left unchanged.",
};

/** A step with a restore point before it; without one it is refused, and nothing changes. */
function commitReview<Result>(label: string, mutator: Mutator<Result>): Result | undefined {
  return tryThenCommit(label, mutator, { point: POINT });
}

/** Asks whether a companion really came with the gear that an older release gave them. */
function review(heroId: string): void {
  const state = get();
  const hero = list(state).find(({ id }) => id === heroId);
  // An unknown hero and one whose gear is settled both end with an empty kit, and no dialog opens.
  const kit = hero ? unverified(state, hero) : [];
  if (!hero || !kit.length) return;
  const held = heldFor(state, heroId).map(({ name }) => name);
  // False when nothing is held, so the text then says nothing about a transfer.
  const transferred =
    held.length > 0 &&
    html` Recorded items already held by this companion (${held.join(", ")}) will be transferred into their inventory if you remove the invented kit.`;
  modal({
    title: `Review ${hero.name}'s starting gear`,
    body: html`
      <p class="prose">An older companion creator added these automatically. Did this companion really arrive with them?</p>
      <ul>${kit.map(({ name }) => html`<li>${name}</li>`)}</ul>
      <p class="prose">Other acquired items stay unchanged.${transferred} A restore point protects this change.</p>`,
    actions: [
      { label: "Decide later" },
      {
        label: "Yes, keep this gear",
        onClick() {
          // Works on the state being committed and finds the companion by id, since state and hero
          // above date from when the dialog opened.
          commitReview("Confirmed companion gear", (next) => confirmGear(next, heroId));
        },
      },
      {
        label: "Remove the invented kit",
        primary: true,
        onClick() {
          // If no restore point can be made, the kit stays and so does the dialog, and the player
          // can choose again.
          commitReview("Removed unearned companion kit", (next) => removeKit(next, heroId));
        },
      },
    ],
  });
}

const dialogs = { review, commitReview };
type Dialogs = typeof dialogs;

/**
 * Adds the types alone; the functions arrive with the assignment below once this module is
 * imported.
 */
declare module "../../rules/continuity" {
  interface Continuity extends Dialogs {}
}

Object.assign(continuity, dialogs);

pageClick("data-review-gear", review);
