/*
 * Builds the whole Spells tab from the campaign's state. A hero without casting figures or a
 * spellcasting record gets buttons to choose a caster to imitate; any other gets the plate from
 * `spellPlate` and the spell book. For the book, the flat spell list is grouped by level while
 * each spell keeps its original place, which `spellLine` writes into the edit button.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState, KnownSpell } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { CASTERS } from "../../rules/spells/casters";
import { stats } from "../../rules/spells/figures";
import { ORD } from "../../rules/spells/slots";
import { spellPlate } from "./plate";
import { spellLine } from "./spell-line";

function noCaster({ character }: CampaignState): Markup {
  return html`
    <section class="panel spell-setup"><h2 class="eyebrow">Spells</h2>
      <p class="prose">${character.name} doesn’t cast spells. Multiclassed, blessed by a patron, or playing a custom class? Set it up here.</p>
      <div class="row">${Object.keys(CASTERS).map(
        (name) =>
          html`<button type="button" class="btn" data-act="spellClass" data-name="${name}">Cast like a ${name}</button>`,
      )}</div></section>`;
}

/**
 * Only the types that differ from a full caster stand here; a type that is missing from the map is
 * shown as "full caster".
 */
const KINDS = new Map([
  ["pact", "pact magic (slots return on a short rest)"],
  ["half", "half caster"],
  ["custom", "custom slots"],
]);

/**
 * Grouping loses a spell's position, and the edit button needs it, so the two travel together.
 */
interface Placed {
  spell: KnownSpell;
  /** In the hero's list. */
  place: number;
}

/** The spells of each level, cantrips first, in the order of the hero's list. */
function byLevel(spells: readonly KnownSpell[]): [number, Placed[]][] {
  const levels = new Map<number, Placed[]>();
  for (const [place, spell] of spells.entries()) {
    // With a list of A (level 1), B (cantrip) and C (level 1), level 1 holds A at place 0 and C at
    // place 2, and level 0 holds B at place 1. Appending keeps the list's order within a level.
    const same = levels.get(spell.level) ?? [];
    levels.set(spell.level, [...same, { spell, place }]);
  }
  // A map keeps the order in which its keys were first added, here 1 before 0, so the levels still
  // have to be sorted by number.
  return [...levels].sort(([one], [other]) => one - other);
}

/** The Spells tab of the hero at the keyboard; `spellClicks` answers its buttons. */
export function spellsTab(state: CampaignState): Markup {
  const figures = stats(state);
  const record = state.character.spellcasting;
  // Both are needed below: the figures for the plate and each line, the record for the type and
  // the spells.
  if (!figures || !record) return noCaster(state);
  const { type, spells } = record;
  // Level 0 is falsy and so takes the cantrip heading; levels without spells have no entry and get
  // no section.
  const level = ([at, placed]: [number, Placed[]]): Markup => html`
    <section><h3>${at ? `${ORD(at)} level` : "Cantrips — free, at will"}</h3>
      <ul>${placed.map(({ spell, place }) => spellLine(state, figures, spell, place))}</ul></section>`;
  return html`
    <div class="spell-page">
      ${spellPlate(state, figures)}
      <section class="panel spell-book">
        <header><h2 class="eyebrow">Spellcasting <small>${figures.ability} · ${KINDS.get(type) ?? "full caster"}</small></h2>
          <button type="button" class="btn small ghost" data-act="spellAdd">${icon("plus")}Add spell</button>
          <button type="button" class="btn small ghost" data-act="spellSetup">${icon("gear")}Setup</button></header>
        ${
          spells.length
            ? html`<div class="spell-levels">${byLevel(spells).map(level)}</div>`
            : html`<p class="empty">No spells yet — <button type="button" class="btn small ghost" data-act="spellAdd">Add spell</button></p>`
        }
        <p class="faint">Casting tells the Game Master which slot you used. A long rest restores all slots${type === "pact" && "; a short rest restores pact slots"}.</p>
      </section>
    </div>`;
}
