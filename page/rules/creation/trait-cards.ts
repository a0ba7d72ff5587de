/*
 * Renders a species and a class as HTML cards with their strengths and weaknesses, looked up by
 * name in the two trait tables. Both kinds go through the same card, and a species may add a line
 * with its ability changes. The drawbacks switch hides no weakness: it changes the tag on a house
 * rule and decides whether that extra line appears.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { signed } from "../../campaign/figures/skills";
import { CLASS_TRAITS } from "./class-traits";
import type { AbilityChanges } from "./species";
import { SPECIES_TRAITS, type TraitRow } from "./species-traits";
import { isHouseRule, traitLine } from "./traits";

/** The trait cards of a species and a class, or of one of them; only table names have one. */
export function traitsPanel(
  speciesName: string,
  className: string,
  drawbacks: boolean,
  only?: "species" | "class",
): Markup {
  const species = only === "class" ? undefined : own(SPECIES_TRAITS, speciesName);
  const cls = only === "species" ? undefined : own(CLASS_TRAITS, className);
  // Without drawbacks this is false, without a species undefined, and card passes either on to the
  // template in place of markup.
  const change = drawbacks && species && abilityChange(species.penalty);
  return html`${species && card("Species", speciesName, species, drawbacks, change)}
    ${cls && card("Class", className, cls, drawbacks)}`;
}

function card(
  kind: string,
  name: string,
  traits: TraitRow,
  drawbacks: boolean,
  change?: Markup | false,
): Markup {
  const strengths = traits.pros.map((line) => html`<li>${mark("✓")} ${line}</li>`);
  const weaknesses = traits.cons.map((line) => weakness(line, drawbacks));
  return html`<section class="trait-card">
    <h4>${name} <span class="tag muted">${kind}</span></h4>
    <p>${traits.tag}</p>
    <ul class="trait-pros">${strengths}</ul>
    <ul class="trait-cons">${weaknesses}</ul>
    ${change}
  </section>`;
}

const mark = (sign: string): Markup => html`<span aria-hidden="true">${sign}</span>`;

function weakness(line: string, drawbacks: boolean): Markup {
  // traitLine cuts the prefix off, so "House rule: slow on land" reads "Slow on land" and the tag
  // added below is what marks it.
  const shown = html`${mark("✗")} ${traitLine(line)}`;
  if (!isHouseRule(line)) return html`<li>${shown}</li>`;
  return drawbacks
    ? html`<li class="house-rule">${shown} <span class="tag warn">drawback on</span></li>`
    : html`<li class="house-rule muted">${shown} <span class="tag muted">only with drawbacks</span></li>`;
}

function abilityChange(penalty: AbilityChanges): Markup | false {
  const changes = Object.entries(penalty).map(([ability, by]) => `${ability} ${signed(by)}`);
  // False rather than an empty paragraph when the penalty has no entries.
  return changes.length > 0 && html`<p>Ability change: ${changes.join(", ")}</p>`;
}
