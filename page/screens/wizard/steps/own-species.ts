/*
 * Draws two cards: one for a hero of two bloodlines, one for a species from a rulebook the player
 * owns. The first passes the raw answers through mixedSpecies and shows the resulting parents,
 * bonus and traits, so what is on screen follows the rules and not just the fields. The second
 * shows the typed answers as they are. Both leave changes to the presses made by edits.
 */
import { html, type Markup } from "../../../basics/markup";
import { ABILITIES, signed } from "../../../campaign/figures/skills";
import { mixedSpecies, parentGifts } from "../../../rules/creation/mixed-heritage";
import { SPECIES, type SpeciesName } from "../../../rules/creation/species";
import type { HeroForm } from "../answers";
import { chips } from "../chips";
import { edits } from "../controls";
import { box, list, named, tick } from "../pieces";

const parents = Object.keys(SPECIES) as SpeciesName[];
const abilities = named(ABILITIES);

export function mixedHeritage(hero: HeroForm): Markup {
  const { mixed } = hero;
  const made = mixedSpecies(mixed);
  // The parents come from the worked-out species, not from the raw answers, so the lists, speeds
  // and gifts below all speak of the same pair.
  const { a, b } = made;
  const bonuses = Object.entries(made.bonus).map(([ability, by]) => `${signed(by)} ${ability}`);
  const speed = (parent: SpeciesName): string => `${parent}: ${SPECIES[parent].speed} ft`;
  // Each side keeps its picks in its own row of the hero, and the gifts on offer are those of that
  // parent alone.
  const gifts = (parent: SpeciesName, row: "giftsA" | "giftsB"): Markup => html`
    <h4>From the ${parent} side — pick up to 2</h4>
    ${chips(hero, row, `Gifts of the ${parent} side`, parentGifts(parent))}`;
  // The second list leaves out the first parent, so the same one can't be picked twice there. The
  // speed answer is "a" or "b" and not a number of feet: it keeps pointing to a side when that
  // side's parent changes.
  return html`
    <section class="card">
      <p>Your hero has two bloodlines. Pick the parents, then the gifts your hero inherited from each side.</p>
      <div class="form-grid">
        ${list("First parent", edits("mixed", "a"), a, named(parents))}
        ${list("Second parent", edits("mixed", "b"), b, named(parents.filter((one) => one !== a)))}
        ${box({ label: "What they're called", press: edits("mixed", "name"), value: mixed.name, placeholder: `${a}-${b}` })}
        ${list("Speed", edits("mixed", "speedFrom"), mixed.speedFrom, [
          ["a", speed(a)],
          ["b", speed(b)],
        ])}
      </div>
      ${gifts(a, "giftsA")}${gifts(b, "giftsB")}
      <p class="muted">Ability bonus: ${bonuses.join(", ")}${/darkvision/i.test(made.traits) && " · Darkvision 60 ft"}</p>
    </section>`;
}

export function ownSpecies({ customSpecies: own }: HeroForm): Markup {
  // The feet become strings to serve as option values: 30 gives the pair "30" and "30 ft".
  const speeds = [25, 30, 35, 40].map((feet) => [String(feet), `${feet} ft`] as const);
  return html`
    <section class="card">
      <p>Playing a species from another official book you own? Enter the basics; the Game Master uses that book's real rules for it.</p>
      <div class="form-grid">
        ${box({ label: "Species name", press: edits("species", "name"), value: own.name, placeholder: "The name from your book" })}
        ${list("Speed", edits("species", "speed"), own.speed, speeds)}
        ${list("+2 to", edits("species", "plus2"), own.plus2, abilities)}
        ${list("+1 to", edits("species", "plus1"), own.plus1, abilities)}
      </div>
      ${tick("Darkvision", edits("species", "darkvision"), own.darkvision)}
      ${box({
        label: "Traits (in your words)",
        press: edits("species", "traits"),
        value: own.traits,
        rows: 2,
        placeholder: "e.g. climbing speed, a natural weapon, resistance to fire…",
      })}
    </section>`;
}
