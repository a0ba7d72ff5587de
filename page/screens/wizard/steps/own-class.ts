/*
 * Draws the card for a class from a rulebook the player owns. The function only reads customClass
 * of the hero's answers: each control shows one of its values and is paired with edits("class",
 * key), which names the answer that the control changes. The choices come from the shared rule
 * tables or from the short lists below.
 */
import { html, type Markup } from "../../../basics/markup";
import { ABILITIES } from "../../../campaign/figures/skills";
import { CUSTOM_ARMOR, CUSTOM_WEAPONS } from "../../../rules/creation/own-rulebook";
import type { HeroForm } from "../answers";
import { edits } from "../controls";
import { box, list, named } from "../pieces";

/**
 * Built once, as three of the lists below offer the same abilities.
 */
const abilities = named(ABILITIES);
/**
 * The bare number is the answer and the d is only for show: picking "d8" gives "8".
 */
const DICE = ["6", "8", "10", "12"].map((sides) => [sides, `d${sides}`] as const);
const CASTERS = [
  ["", "None"],
  ["INT", "Intelligence"],
  ["WIS", "Wisdom"],
  ["CHA", "Charisma"],
] as const;

/**
 * Armor shows the table's own labels through Object.entries, whereas a weapon's key is also its
 * label.
 */
export function ownClass({ customClass: own }: HeroForm): Markup {
  return html`
    <section class="card">
      <p>Playing a class from another official book you own? Enter the basics; the Game Master uses that book's real rules for its features and level-ups.</p>
      <div class="form-grid">
        ${box({ label: "Class name", press: edits("class", "name"), value: own.name, placeholder: "The name from your book" })}
        ${list("Hit die", edits("class", "die"), own.die, DICE)}
        ${list("Main ability", edits("class", "main"), own.main, abilities)}
        ${list("First saving throw", edits("class", "save1"), own.save1, abilities)}
        ${list("Second saving throw", edits("class", "save2"), own.save2, abilities)}
        ${list("Armor", edits("class", "armor"), own.armor, Object.entries(CUSTOM_ARMOR))}
        ${list("Starting weapon", edits("class", "weapon"), own.weapon, named(Object.keys(CUSTOM_WEAPONS)))}
        ${list("Number of class skills", edits("class", "skills"), own.skills, named(["2", "3", "4"]))}
        ${list("Spellcasting", edits("class", "caster"), own.caster, CASTERS)}
        ${box({
          label: "Level 1 features (in your words)",
          press: edits("class", "notes"),
          value: own.notes,
          rows: 2,
          isFull: true,
          placeholder: "What your book gives at level 1",
        })}
      </div>
    </section>`;
}
