/*
 * Builds the card of the active hero in two steps: ownCard gives the facts, the purse and the
 * quick rolls, and ownHero adds the buttons that lead to other screens. Whether a party is on
 * decides where those buttons go and whether adding a hero is offered. Both steps need an active
 * hero to be there, and level and gold come from the figures handed in, not from the state.
 */
import { html, type Markup } from "../../../basics/markup";
import type { Figures } from "../../../campaign/figures/derive";
import { coins } from "../../../campaign/figures/money";
import { skillBonus } from "../../../campaign/figures/skills";
import type { CampaignState } from "../../../campaign/record";
import { type Action, type HeroCard, heroCard, rollPlates } from "../../../kit/shared";
import { list } from "../../../rules/heroes/list";
import { activeId, on } from "../../../rules/heroes/model";
import { guestLock } from "../../../rules/party/keyboard";
import { glance } from "../../party/glance";
import { heroOffers } from "../../party/offers";

const SKILLS = ["Perception", "Investigation", "Athletics", "Stealth"];

const go = (label: string, screen: string): Action => ({
  label,
  press: html`data-goto="${screen}"`,
});

/** The screens that tell more about the hero at the keyboard. */
export function screensOf(state: CampaignState): Action[] {
  const canFight = state.campaign.modules.includes("combat");
  const add: Action = {
    label: "+ Add a hero",
    press: html`data-party-add title="Playing with friends? Each player gets their own hero."`,
  };
  // With the combat module and no party this gives four buttons, the last one being the offer to
  // add a hero; with a party that offer is gone.
  return [
    go("Sheet", "character"),
    go("Inventory", "inventory"),
    ...(canFight ? [go("Combat", "combat")] : []),
    ...(on(state) ? [] : [add]),
  ];
}

/** What the card of the hero at the keyboard shows. */
export function ownCard(state: CampaignState, { gold, char }: Figures): HeroCard {
  const { ancestry, classPath } = state.character;
  const hero = glance(state, activeId(state))!;
  // The glance is spread first so that the empty player and the new kin replace what it brought: a
  // hero of level 3 reads "L3", then ancestry and class path.
  return {
    hero: { ...hero, player: "", kin: `L${char.level} ${ancestry} ${classPath}` },
    purse: coins(gold),
    below: rollPlates(
      "Quick skills",
      SKILLS.map((label) => ({
        label,
        bonus: skillBonus(state, label),
        press: html`data-act="qr" data-k="${label}"`,
      })),
    ),
    ...(!guestLock() && { inspire: html`data-gl-insp="${hero.id}"` }),
  };
}

/** The hero at the keyboard in full. */
export function ownHero(state: CampaignState, figures: Figures): Markup {
  const entry = list(state).find(({ active }) => active)!;
  const screens = screensOf(state);
  // In a party the screens stand before the hero's offers in one list; alone they go in as words
  // and the offers aren't asked for.
  return heroCard({
    ...ownCard(state, figures),
    // Beside a party every line counts.
    ...(on(state) ? { more: [...screens, ...heroOffers(entry)] } : { words: screens }),
  });
}
