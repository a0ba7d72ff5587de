/*
 * Asks for the choices of a hero's next level and commits them as one step. The next level is
 * worked out once from the state at opening, and that result fills the form, the panel of gains
 * above it and the call to reachLevel. Typing another HP gain redraws the panel alone; nothing in
 * the campaign changes until the form is submitted.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import { signed } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { HeroSheet } from "../../campaign/record";
import { draw } from "../../kit/draw";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { dials } from "../../kit/shared/dials";
import { type NextLevel, newSpells, nextLevel } from "../../rules/levels/next-level";
import { reachLevel } from "../../rules/levels/reach-level";

/**
 * Shows the old figure struck out, followed by the new one.
 */
const rises = (from: number, to: number): Markup => html`<s>${from}</s> ${to}`;

/** What the level brings, before anything is chosen. */
function gains({ hp, hitDice }: HeroSheet, next: NextLevel, hpGain: number): Markup {
  // A maximum of 20 HP with a gain of 7 is shown as 20 struck out and 27, and 2 Hit Dice as 2
  // struck out and 3. The gain is a separate parameter because the player may type one that
  // differs from next.hpGain.
  const { level, hitDie, proficiency, rewards } = next;
  const given = rewards.length > 0 && `Level ${level} gives: ${rewards.join(" · ")}`;
  return dials(
    [
      { label: "Max HP", figure: rises(hp.max, hp.max + hpGain) },
      { label: "Proficiency", figure: signed(proficiency) },
      { label: "Hit Dice", figure: rises(hitDice.max, hitDice.max + 1), unit: hitDie },
    ],
    given,
  );
}

function hpField({ hitDie, average, con, bonus }: NextLevel): FormField {
  // The part about features is left out when their bonus is 0, so the label names just the average
  // and CON.
  const more = bonus ? ` + HP features ${bonus}` : "";
  return {
    key: "hpGain",
    label: `HP gain (campaign rule: ${hitDie} average ${average} + CON ${signed(con)}${more})`,
    type: "number",
    step: 1,
    full: true,
    help: "Current HP rises by the same amount, so damage is kept.",
  };
}

function fieldsFor(hero: HeroSheet, next: NextLevel, spells: readonly string[]): FormField[] {
  const { suggestions } = next;
  // The empty value equals the form's starting pick and is meant to match no suggestion, so by
  // default none is taken.
  const none = { value: "", label: "— none, or write your own below —" };
  const pick: FormField = {
    key: "pick",
    label: "Choose a feature (suggestions for your class and species)",
    type: "plates",
    options: [
      ...suggestions.map(({ name, effect }) => ({ value: name, label: name, note: effect })),
      none,
    ],
  };
  const spell: FormField = {
    key: "spell",
    label: "Learn a new spell (optional)",
    options: spells,
    placeholder: "Type or pick a spell",
    full: true,
  };
  // The plates appear if there are suggestions, and the spell field if the hero casts spells.
  // Whatever is left out here has no value on saving, which the text helper in levelUp allows for.
  return [
    ...(suggestions.length ? [pick] : []),
    {
      key: "f1",
      label: suggestions.length ? "Or write your own feature (optional)" : "New feature (optional)",
      placeholder: "e.g. Forgewarden archetype",
    },
    { key: "e1", label: "What it does" },
    ...(hero.spellcasting ? [spell] : []),
    hpField(next),
    { key: "f2", label: "Another feature (optional)", rare: true },
    { key: "e2", label: "What it does", rare: true },
    { key: "proficiency", label: "Proficiency bonus", type: "number", step: 1, rare: true },
    {
      key: "notes",
      label: "Notes (choices made with the GM)",
      type: "textarea",
      rows: 2,
      rare: true,
    },
  ];
}

/** Asks what the hero at the keyboard makes of their next level. */
export function levelUp(): void {
  const state = get();
  const { character } = state;
  // Checked before the next level is worked out, so a hero short of XP gets a notice instead of a
  // form.
  if (!derive(state).char.levelUpReady) {
    toast("This hero has not reached the next level’s XP threshold.", "bad");
    return;
  }
  const next = nextLevel(state);
  const { level, features, className, suggestions, hpGain, proficiency } = next;
  // The spell field offers names as suggestions, so the rest of each spell is dropped.
  const spells = newSpells(state, level).map(({ name }) => name);
  const { el } = form({
    title: `Level up to ${level}`,
    above: html`<div data-gains>${gains(character, next, hpGain)}</div>`,
    fields: fieldsFor(character, next, spells),
    rareTitle: "Another feature, proficiency bonus, notes",
    wide: true,
    value: {
      hpGain,
      proficiency,
      pick: "",
      f1: features.join(", "),
      e1: features.length ? `${className} level ${level}` : "",
    },
    submit: `Become level ${level}`,
    onSave(values) {
      // Turns a field that is missing, such as the spell of a hero without spellcasting, into an
      // empty text instead of "undefined".
      const text = (key: string): string => String(values[key] ?? "");
      // A proficiency field left empty is passed on as null, so it stays distinct from a typed 0.
      // Both feature entries are handed over even when their names are blank, and the suggestion
      // is undefined unless the pick equals one of the names.
      commit(`Level ${level}!`, (now) =>
        reachLevel(now, level, {
          hpGain: num(values.hpGain),
          proficiency: values.proficiency === null ? null : num(values.proficiency),
          suggestion: suggestions.find(({ name }) => name === values.pick),
          features: [
            { name: text("f1"), effect: text("e1") },
            { name: text("f2"), effect: text("e2") },
          ],
          spell: text("spell"),
          notes: text("notes"),
        }),
      );
    },
  });
  // Found through the data-gains attribute of the markup given as "above"; the two must be changed
  // together.
  const shown = el.querySelector<HTMLElement>("[data-gains]")!;
  // The form gives a field the id "f_" plus its key, so renaming the hpGain key would break this
  // lookup.
  el.querySelector<HTMLInputElement>("#f_hpGain")!.addEventListener("input", ({ target }) => {
    // Rounded so that the panel shows whole hit points: 6.6 is previewed as a gain of 7.
    const typed = Math.round(num((target as HTMLInputElement).value));
    draw(shown, gains(character, next, typed));
  });
}
