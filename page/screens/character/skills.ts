/*
 * Draws two panels of rollable rows for the character: the skills with their bonuses, and the
 * checks of a smith. Both panels first describe their rows as plain `Row` values and then pass
 * them through the same `row` template, which turns each into a button carrying the label, bonus
 * and disadvantage of its roll. The code only reads the campaign state and the derived figures it
 * is given, so a changed bonus shows up at the next drawing.
 */
import { html, type Markup } from "../../basics/markup";
import { sameName } from "../../basics/texts";
import type { Figures } from "../../campaign/figures/derive";
import {
  customSkills,
  SKILLS,
  signed,
  skillAbility,
  skillBonus,
  stealthDis,
} from "../../campaign/figures/skills";
import type { CampaignState } from "../../campaign/record";
import { rollPress } from "./abilities";

interface Row {
  name: string;
  ability?: string;
  bonus: number;
  isProficient?: boolean;
  /** What the roll is called, where it isn't the name. */
  label?: string;
  isHindered?: boolean;
}

/**
 * `label` falls back to `name`, so a row needs its own only where the roll should be called
 * something else than the text on the button.
 */
function row({ name, ability, bonus, isProficient, label = name, isHindered }: Row): Markup {
  return html`
    <button type="button" class="roll-row ${isProficient && "trained"}" ${rollPress(label, bonus, isHindered)}>
      <i class="proficient"></i><span>${name}${isProficient && html`<span class="unseen"> proficient</span>`}</span>
      <small>${ability}${isHindered && " · D"}</small><b>${signed(bonus)}</b></button>`;
}

function skillRow(state: CampaignState, name: string): Row {
  // The armor question is put for Stealth alone. For every other skill this is false, the spread
  // below adds nothing, and the label stays the skill's name.
  const isHindered = name === "Stealth" && stealthDis(state);
  return {
    name,
    ability: skillAbility(state, name),
    bonus: skillBonus(state, name),
    isProficient: state.character.skillProfs.some((known) => sameName(known, name)),
    ...(isHindered && { isHindered, label: "Stealth (armor: disadvantage)" }),
  };
}

export function skills(state: CampaignState): Markup {
  const rows = (names: readonly string[]): Markup =>
    html`<div class="roll-rows">${names.map((name) => row(skillRow(state, name)))}</div>`;
  // With no skills of the player's own, the second heading and its rows are left out together.
  const own = customSkills(state);
  return html`
    <section class="panel sheet-skills"><header><h2 class="eyebrow">Skills</h2></header>
      ${rows(Object.keys(SKILLS))}
      ${own.length > 0 && html`<h3 class="eyebrow">Your own skills</h3>${rows(own)}`}
    </section>`;
}

/** What a smith rolls, in campaigns that have that trade. */
export function craftsmanship(
  state: CampaignState,
  { smithCheck, smith }: Figures,
): Markup | false {
  // Without smith levels the answer is `false` instead of a panel, so a caller has to accept both.
  if (!state.progression.smithLevels.length) return false;
  const { smithTools, weapons } = state.character.proficiencies;
  // The extra 2 is added here, on top of the derived figure: a `smithCheck` of 5 makes the
  // experiment roll at +7, and an Investigation bonus of 3 makes its ore row +5.
  const rows: readonly Row[] = [
    {
      name: "Smithing check (INT + smith prof)",
      label: "Smithing check (INT)",
      bonus: smithCheck,
    },
    {
      name: "Metallurgy experiment (+2 Ore Researcher)",
      label: "Ore research check (Ore Researcher)",
      bonus: smithCheck + 2,
    },
    {
      name: "Ore Investigation (+2)",
      label: "Ore Investigation",
      bonus: skillBonus(state, "Investigation") + 2,
    },
    { name: "Ore Nature (+2)", label: "Ore Nature", bonus: skillBonus(state, "Nature") + 2 },
  ];
  return html`
    <section class="panel"><header><h2 class="eyebrow">Craftsmanship</h2></header>
      <div class="roll-rows single">${rows.map(row)}</div>
      <dl class="terms">
        <dt>Smith level</dt><dd>${smith.level} · proficiency +${smith.bonus}</dd>
        <dt>Tools</dt><dd>${smithTools}</dd>
        <dt>Weapons</dt><dd>${weapons}</dd>
      </dl>
    </section>`;
}
