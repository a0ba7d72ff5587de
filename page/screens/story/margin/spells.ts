/*
 * Draws the spell card: the slots left, the first prepared spells as buttons, and DC and attack in
 * the note. All of it hangs on stats, and without its figures there is no card. A spell is
 * disabled when no slot of its level or above is free.
 */
import { html, type Markup } from "../../../basics/markup";
import { num } from "../../../basics/numbers";
import { signed } from "../../../campaign/figures/skills";
import type { CampaignState } from "../../../campaign/record";
import { foldOut } from "../../../kit/shared";
import { stats } from "../../../rules/spells/figures";
import { free, ORD } from "../../../rules/spells/slots";
import { isRoomy } from "./room";

const MOST_SPELLS = 8;

/** What the hero can cast now. */
export function spells(state: CampaignState): Markup | false {
  const figures = stats(state);
  if (!figures) return false;
  const slots = Object.entries(figures.slots).filter(([, most]) => most > 0);
  // With 4 slots and 1 used it gives 3; with 5 used it gives 0 and not -1.
  const left = (level: string, most: number): number =>
    Math.max(0, most - num(figures.used[level]));
  // Level 0 needs no slot. A spell of level 2 can also use a free slot of level 3, but not one of
  // level 1.
  const canCast = (level: number): boolean =>
    !level || slots.some(([slot]) => Number(slot) >= level && free(state, Number(slot)) > 0);
  // The filter makes a new array, so sort doesn't reorder the record. Sorting before the cut means
  // that the highest levels fall away first.
  const known = (state.character.spellcasting?.spells ?? [])
    .filter(({ prepared }) => prepared)
    .sort((one, other) => one.level - other.level)
    .slice(0, MOST_SPELLS);
  const line = slots.map(
    ([level, most]) => html`<span>${ORD(Number(level))} <b>${left(level, most)}/${most}</b></span>`,
  );
  return foldOut({
    key: "story-spells",
    title: "Spells",
    note: `DC ${figures.dc} · ${signed(figures.attack)}`,
    isOpen: isRoomy(),
    body: html`
      <p class="slots-left">${line.length ? line : "Cantrips only"}</p>
      ${known.map(
        ({ name, level }) => html`
          <button type="button" class="margin-row" data-act="castSide" data-n="${name}"${!canCast(level) && html` disabled`}>
            <span>${name}</span><small>${level ? ORD(level) : "cantrip"}</small></button>`,
      )}
      <button type="button" class="btn small ghost" data-act="spellsTab">All spells</button>`,
  });
}
