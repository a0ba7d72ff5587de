/*
 * Builds the ability dials, each with a press for its check and one for its save. A check press
 * carries only the ability's key, so its bonus is worked out again when pressed; a save press
 * carries its finished label and bonus in data attributes, as rollPress writes them.
 */
import { html, type Markup } from "../../basics/markup";
import { ABILITIES, ABILITY_NAMES, mod, saveBonus, signed } from "../../campaign/figures/skills";
import type { Ability, CampaignState } from "../../campaign/record";
import { instruments } from "../../kit/shared";

/** What a press on something with a bonus rolls. */
export function rollPress(label: string, bonus: number, isHindered = false): Markup {
  return html`data-act="roll" data-label="${label}" data-bonus="${bonus}"${isHindered && html` data-hindered="true"`}`;
}

export function abilities(state: CampaignState): Markup {
  const { character } = state;
  const one = (short: Ability) => {
    const name = ABILITY_NAMES[short];
    // Kept as a plain number because rollPress puts it in data-bonus, while the dial shows the
    // signed text.
    const save = saveBonus(state, short);
    return {
      short,
      name,
      score: character.abilities[short],
      check: signed(mod(character.abilities[short])),
      save: signed(save),
      isProficient: character.saveProfs.includes(short),
      rollCheck: html`data-act="abil" data-ability="${short}"`,
      rollSave: rollPress(`${name} save`, save),
    };
  };
  const head = html`Ability scores <small>press to roll a check · gold dot = proficient save</small>`;
  return instruments(ABILITIES.map(one), head);
}
