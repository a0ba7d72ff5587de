/*
 * Builds the cards that tell what a species and a class are good and bad at. The drawbacks switch
 * runs through all of it: it decides how house-rule weaknesses are marked, and whether the species
 * card ends with its ability changes. A part that doesn't apply becomes undefined or false and so
 * draws nothing.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { signed } from "../../campaign/figures/skills";
import { traitCard } from "../../kit/shared";
import { CLASS_TRAITS } from "../../rules/creation/class-traits";
import type { AbilityChanges } from "../../rules/creation/species";
import { SPECIES_TRAITS, type TraitRow } from "../../rules/creation/species-traits";
import { isHouseRule, traitLine } from "../../rules/creation/traits";

/** The trait cards of a species and a class, or of one of them; only table names have one. */
export function traitsPanel(
  speciesName: string,
  className: string,
  drawbacks: boolean,
  only?: "species" | "class",
): Markup {
  // A name without a row, such as "__mixed" or "__other", gives no card.
  const species = only === "class" ? undefined : own(SPECIES_TRAITS, speciesName);
  const cls = only === "species" ? undefined : own(CLASS_TRAITS, className);
  const change = drawbacks && species && abilityChange(species.penalty);
  return html`${species && card("Species", speciesName, species, drawbacks, change)}
    ${cls && card("Class", className, cls, drawbacks)}`;
}

const card = (
  kind: string,
  title: string,
  { tag, pros, cons }: TraitRow,
  drawbacks: boolean,
  foot?: string | false,
): Markup =>
  traitCard({
    title,
    kind,
    line: tag,
    good: pros,
    bad: cons.map((line) => weakness(line, drawbacks)),
    ...(foot && { foot }),
  });

/**
 * Ordinary weaknesses count either way and get no mark. A house rule stays visible when drawbacks
 * are off, but faint, so the player sees what the switch would bring.
 */
function weakness(line: string, drawbacks: boolean): Markup {
  const words = traitLine(line);
  if (!isHouseRule(line)) return html`${words}`;
  return drawbacks
    ? html`${words} <small class="drawback">drawback on</small>`
    : html`<span class="faint">${words} <small>only with drawbacks</small></span>`;
}

/**
 * A penalty of CHA -1 gives "Ability change: CHA -1". An empty one gives false, and the card then
 * gets no foot at all.
 */
function abilityChange(penalty: AbilityChanges): string | false {
  const changes = Object.entries(penalty).map(([ability, by]) => `${ability} ${signed(by)}`);
  return changes.length > 0 && `Ability change: ${changes.join(", ")}`;
}
