/*
 * Draws the spells that the hero can use in a fight as buttons, under a heading with the DC and
 * the slots left. readySpells picks and sorts them after looking up dice and slots for each, and
 * spells turns the result into markup, or gives false when there is nothing to show.
 */
import { html, type Markup } from "../../basics/markup";
import type { ListedSpell } from "../../campaign/neighbours";
import type { CampaignState, KnownSpell } from "../../campaign/record";
import { dieShape } from "../../kit/shared";
import { notReady } from "../../rules/spells/casting";
import { diceFor } from "../../rules/spells/dice";
import { stats } from "../../rules/spells/figures";
import { find } from "../../rules/spells/list";
import { free, ORD, openSlots } from "../../rules/spells/slots";

export interface ReadySpell {
  name: string;
  level: number;
  spell?: ListedSpell;
  dice: string;
  /** A slot is left for it, or it needs none. */
  canCast: boolean;
}

function ready(state: CampaignState, { name, level }: KnownSpell): ReadySpell {
  const spell = find(name);
  const dice = diceFor(state, spell, level);
  // Level 0 is a cantrip and needs no slot. A spell without an open slot stays in the list, but
  // its button is disabled.
  return { name, level, spell, dice, canCast: !level || openSlots(state, level).length > 0 };
}

/** What the hero at the keyboard can cast: what rolls dice comes first, of each the lower levels. */
export function readySpells(state: CampaignState): ReadySpell[] {
  const known = state.character.spellcasting?.spells ?? [];
  const all = known.filter((one) => !notReady(one)).map((one) => ready(state, one));
  // A spell with dice counts 0 and one without counts 1, so "2d6" at level 3 comes before a spell
  // without dice at level 1: 0 - 1 is negative. The sort works in place, but on the new array, not
  // on the sheet's.
  return all.sort(
    (one, other) => Number(!one.dice) - Number(!other.dice) || one.level - other.level,
  );
}

function button({ name, level, spell, dice, canCast }: ReadySpell): Markup {
  const cost = level ? `${ORD(level)} level` : "Cantrip";
  return html`
    <button type="button" class="btn small" data-act="castSpell" data-name="${name}" aria-label="Cast ${name}" title="${cost}. ${spell?.text}"${!canCast && html` disabled`}>${dice && dieShape(dice)}${name}${dice && html` <small>${dice}</small>`}</button>`;
}

/** The spells that are ready, and the slots left for them. */
export function spells(state: CampaignState): Markup | false {
  const figures = stats(state);
  const all = readySpells(state);
  if (!figures || !all.length) return false;
  // Object.entries gives the levels as text, hence Number. With two of four slots free the entry
  // ends in "2/4".
  const slots = Object.entries(figures.slots).map(
    ([level, most]) => `${ORD(Number(level))} ${free(state, Number(level))}/${most}`,
  );
  return html`
    <h3 class="deed-spells">Spells <small>${[`DC ${figures.dc}`, ...slots].join(" · ")}</small></h3>
    <div class="deed-row">${all.map(button)}</div>`;
}
