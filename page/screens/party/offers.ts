import { html } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { shortName } from "../../kit/shared/hero";
import type { Action } from "../../kit/shared/press";
import { unverified } from "../../rules/continuity/unconfirmed";
import type { PartyEntry } from "../../rules/heroes/list";
import { guestLock } from "../../rules/party/keyboard";
import { canRemove } from "../../rules/party/leaving";
import { TW } from "../../tw";

/* What can be done with a hero of the party, as buttons: `controls.ts` knows what each does. */

type Offer = (hero: PartyEntry) => Action;

/** What a hero is called on a button: by who plays them. */
const called = ({ player, name }: PartyEntry): string => player || shortName(name);

export const stats: Offer = ({ id, name }) => ({
  label: "Stats",
  press: html`data-party-stats="${id}" title="See ${name}'s abilities, skills and features"`,
});

export const hurt: Offer = ({ id, name }) => ({
  label: "−HP",
  press: html`data-gl-hp="damage" data-id="${id}" title="${name} takes damage"`,
});

export const heal: Offer = ({ id, name }) => ({
  label: "+HP",
  press: html`data-gl-hp="heal" data-id="${id}" title="Heal ${name}"`,
});

/** Hands the keyboard over. */
export const play: Offer = ({ id, name, companion }) => ({
  label: companion ? "Gear" : "Play",
  press: companion
    ? html`data-hero="${id}" title="Open ${name}'s sheet, gear and inventory"`
    : html`data-hero="${id}" title="Switch to ${name}"`,
});

export const comeBack: Offer = (hero) => ({
  label: `${called(hero)} is back`,
  press: html`data-party-back="${hero.id}"`,
});

export const stepAway: Offer = (hero) => ({
  label: `${called(hero)} is away`,
  press: html`data-party-away="${hero.id}" title="${called(hero)} is leaving the table for now"`,
});

/** Who decides for a companion, as it is now. */
export const control: Offer = ({ id, name, gm }) => ({
  label: gm ? "GM controls" : "You control",
  press: html`data-gl-ctl="${id}" title="Who decides what ${name} does? Click to switch."`,
});

/** The same as what a press does. */
export const takeControl: Offer = ({ id, gm }) => ({
  label: gm ? "Let me control" : "Let the GM control",
  press: html`data-gl-ctl="${id}"`,
});

export const whereabouts: Offer = ({ id, name, present, location, assignment }) => ({
  label: [present ? "With the party" : `At ${location}`, assignment].filter(Boolean).join(" · "),
  press: html`data-comp-presence="${id}" title="Change where ${name} is staying"`,
});

export const partWays: Offer = ({ id, name }) => ({
  label: "Part ways",
  press: html`data-comp-leave="${id}" title="${name} leaves the party"`,
});

export const give: Offer = ({ id }) => ({
  label: "Give gold / item",
  press: html`data-party-give="${id}"`,
});

export const remove: Offer = ({ id }) => ({
  label: "Remove",
  press: html`data-party-remove="${id}" title="Take this hero out of this campaign (a player who now plays from their own PC)"`,
});

/** Gear that a companion got without a reason in the story, until a player has looked at it. */
function reviewGear(hero: PartyEntry): Action[] {
  if (!unverified(get(), hero).length) return [];
  const press = html`data-review-gear="${hero.id}"`;
  return [{ label: "Review automatically added gear", press, look: "outline" }];
}

export const compare: Action = {
  label: "Compare the party",
  press: html`data-party-compare title="Everyone's abilities and key skills side by side"`,
};

export const splitLoot: Action = {
  label: "Split the loot",
  press: html`data-loot title="Share out gold and hand items between the heroes"`,
};

export const addHero: Action = { label: "Add a hero", press: html`data-party-add` };

/** Over the story: what a moment of play needs. A guest has it for their own hero. */
export function quickOffers(hero: PartyEntry): Action[] {
  if (guestLock())
    return hero.id === TW.coop?.heroId ? [hurt(hero), heal(hero), stats(hero)] : [stats(hero)];
  if (hero.away) return [comeBack(hero), stats(hero)];
  return [hurt(hero), heal(hero), stats(hero), ...(hero.active ? [] : [play(hero)])];
}

/** Over the story: what is wanted now and then. */
export function quietOffers(hero: PartyEntry): Action[] {
  if (guestLock()) return [];
  if (hero.companion) {
    return [...reviewGear(hero), control(hero), whereabouts(hero), partWays(hero)];
  }
  return hero.away ? [] : [stepAway(hero)];
}

/** On the hero's card: all that is rarely wanted. */
export function rareOffers(state: CampaignState, hero: PartyEntry): Action[] {
  const { id, companion, active, away } = hero;
  if (companion) {
    const leave = active ? [] : [partWays(hero)];
    return [...reviewGear(hero), whereabouts(hero), takeControl(hero), ...leave];
  }
  return [...(away ? [] : [stepAway(hero)]), ...(canRemove(state, id) ? [remove(hero)] : [])];
}

/** Everything that is done to a hero without leaving the story. */
export const heroOffers = (hero: PartyEntry): Action[] => [
  ...quickOffers(hero),
  ...quietOffers(hero),
];

/** What concerns all heroes together. */
export const partyOffers = (): Action[] => [compare, ...(guestLock() ? [] : [splitLoot])];
