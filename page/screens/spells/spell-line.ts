/*
 * Draws one row of the spell list. The row joins what the hero's record keeps (name, level, notes,
 * prepared) with the spell and slot that `lastCast` finds for that name, and its dice follow from
 * those two. Its buttons carry a `data-act` with the spell's name, or with its place for editing,
 * so whatever answers those acts must find the spell again from that.
 */
import { html, type Markup } from "../../basics/markup";
import { signed } from "../../campaign/figures/skills";
import type { CastingFigures, ListedSpell } from "../../campaign/neighbours";
import type { CampaignState, KnownSpell } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { actionButton } from "../../kit/shared";
import { diceFor } from "../../rules/spells/dice";
import { ORD, openSlots } from "../../rules/spells/slots";
import { lastCast } from "./rolls";

const TONES = { save: "warn", attack: "bad", heal: "good" } as const;

/**
 * A utility spell gets no tag, and leaving early also narrows `kind` to the keys of `TONES`. A
 * save puts its ability first, so a `save` of "DEX" reads "DEX save".
 */
function kindOf({ kind, save }: ListedSpell): Markup | false {
  if (kind === "utility") return false;
  return html`<span class="${TONES[kind]}">${kind === "save" ? `${save} save` : kind}</span>`;
}

function castButton(state: CampaignState, { name, level, prepared }: KnownSpell): Markup {
  const isReady = prepared || level === 0;
  // A cantrip is ready unprepared and needs no slot. A prepared level 3 spell without an open slot
  // still reads "Cast" but is disabled; an unprepared one reads "Not prepared", whatever slots are
  // open.
  const canCast = isReady && (level === 0 || openSlots(state, level).length > 0);
  const costs = level === 0 ? "Cantrips are free" : "Spends a slot";
  const hint = isReady ? costs : "Not prepared — use the edit button to mark it ready";
  const word = isReady ? "Cast" : "Not prepared";
  return html`
    <button type="button" class="btn small ${!canCast && "ghost"}" data-act="spellCast" data-name="${name}" title="${hint}"
      aria-label="${word} ${name}"${!canCast && html` disabled`}>${word}</button>`;
}

/** One spell: what it does, its dice as it was last cast, and the button that casts it. */
export function spellLine(
  state: CampaignState,
  { attack }: CastingFigures,
  known: KnownSpell,
  place: number,
): Markup {
  const { name, level, notes, prepared } = known;
  // When no `spell` is found, the row falls back to the player's notes and has neither a kind tag
  // nor an attack button.
  const { spell, slot } = lastCast(state, name);
  const dice = diceFor(state, spell, slot);
  const roll = spell?.kind === "heal" ? "Healing roll" : "Damage roll";
  // A level 1 spell last cast with slot 3 has that slot named in the button's full name, because
  // its dice may differ from those of level 1; with slot 1 nothing is added.
  const higher = slot > level ? ` — cast with a ${ORD(slot)}-level slot` : "";
  return html`
    <li class="spell ${!prepared && "unready"}">
      <div class="spell-words">
        <button type="button" class="text-press spell-name" data-act="spellEdit" data-i="${place}" title="Notes / prepared / remove">${name}${icon("edit")}</button>
        ${spell && kindOf(spell)} ${spell?.type && html`<small>${spell.type}</small>`}
        <p>${spell?.text ?? notes}</p>
      </div>
      ${
        spell?.kind === "attack" &&
        actionButton(
          {
            label: signed(attack),
            name: `${signed(attack)} Spell attack roll: ${name}`,
            press: html`data-act="spellHit" data-name="${name}"`,
          },
          "small",
        )
      }
      ${
        dice &&
        actionButton(
          {
            label: dice,
            name: `${dice} ${roll}: ${name}${higher}`,
            press: html`data-act="spellDice" data-name="${name}"`,
          },
          "small",
        )
      }
      ${castButton(state, known)}
    </li>`;
}
