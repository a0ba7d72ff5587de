/*
 * Shows one hero's numbers in a dialog that changes nothing. `statsDialog` finds the hero by id,
 * and small builders turn the hero's view into dials, abilities, skills and features, which it
 * joins into one body. Bonuses are worked out when the dialog opens, so it shows the hero as they
 * were at that moment. From here the player can go on to the comparison of the whole party.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import {
  ABILITIES,
  ABILITY_NAMES,
  customSkills,
  mod,
  passivePerception,
  SKILLS,
  saveBonus,
  signed,
  skillBonus,
} from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type { Feature, HeroView } from "../../campaign/record";
import { modal } from "../../kit/dialogs";
import { dials } from "../../kit/shared/dials";
import { instruments } from "../../kit/shared/instruments";
import { hexagon } from "../../kit/shared/portrait";
import { list } from "../../rules/heroes/list";
import { brief as spellsBrief } from "../../rules/spells/brief";
import { compareDialog, isTrained } from "./compare";
import { glanceOf } from "./glance";

/**
 * Where `num` gives 0 for speed or proficiency, the usual 30 ft and +2 are shown instead.
 */
function figures(hero: HeroView): Markup {
  const { hp, ac, speed, initiative, proficiency } = hero.character;
  return dials([
    { label: "HP", figure: `${hp.cur}/${hp.max}` },
    { label: "AC", figure: ac },
    { label: "Speed", figure: num(speed) || 30, unit: "ft" },
    { label: "Initiative", figure: signed(initiative) },
    { label: "Proficiency", figure: signed(num(proficiency) || 2) },
    { label: "Passive Perception", figure: passivePerception(hero) },
  ]);
}

/**
 * A missing score counts as 10, for the figure and for its check alike, so the two agree. The
 * saving throw is worked out from the hero, not from the score passed here.
 */
function abilities(hero: HeroView): Markup {
  const { abilities: scores, saveProfs } = hero.character;
  return instruments(
    ABILITIES.map((short) => ({
      short,
      name: ABILITY_NAMES[short],
      score: scores[short] ?? 10,
      check: signed(mod(scores[short] ?? 10)),
      save: signed(saveBonus(hero, short)),
      isProficient: saveProfs.includes(short),
    })),
    "Abilities and saving throws",
  );
}

/**
 * The built-in skills come first, then the hero's own. Both kinds go through the same two
 * functions, so a custom skill can be marked as trained as well.
 */
function skills(hero: HeroView): Markup {
  const rows = [...Object.keys(SKILLS), ...customSkills(hero)].map((name) => {
    const look = isTrained(hero, name) ? "trained" : "";
    return html`<li class="${look}"><span>${name}</span><b>${signed(skillBonus(hero, name))}</b></li>`;
  });
  return html`
    <h3 class="eyebrow">Skills <small>(bold: proficient)</small></h3>
    <ul class="skill-columns">${rows}</ul>`;
}

/**
 * The most characters of a feature's effect that are shown; the rest is cut off without a mark.
 */
const MOST_EFFECT = 220;

/**
 * A feature with 1 of 3 uses left reads "(1/3)". The double negation turns a maximum of 0 into
 * false, so that no stray 0 is printed.
 */
function feature({ name, usesMax, usesLeft, effect }: Feature): Markup {
  // By whole characters: half of one would show as a box.
  const does = [...effect].slice(0, MOST_EFFECT).join("");
  return html`<li><b>${name}</b>${!!usesMax && ` (${num(usesLeft)}/${usesMax})`}${does && ` — ${does}`}</li>`;
}

/** A hero's numbers and features, to read only; never gold or gear. */
export function statsDialog(id: string): void {
  // The id may come straight from a clicked button; one that matches no hero opens nothing.
  const entry = list(get()).find((one) => one.id === id);
  if (!entry) return;
  const { name, player, companion, view } = entry;
  const { ancestry, classPath } = view.character;
  const kin = [ancestry, classPath].filter(Boolean).join(" ");
  // A player's name takes precedence: a companion with a player is shown as played by them.
  const played = player ? ` · played by ${player}` : companion ? " · companion" : "";
  const casting = spellsBrief(view);
  const title = `${name} — stats`;
  modal({
    title,
    wide: true,
    body: html`
      <div class="hero-stats">
        <p class="who-is">${hexagon(glanceOf(entry), 44)}${kin} · level ${derive(view).char.level}${played}</p>
        ${figures(view)}${abilities(view)}${skills(view)}
        ${casting && html`<h3 class="eyebrow">Spellcasting</h3><p>${casting}</p>`}
        ${view.features.length > 0 && html`<h3 class="eyebrow">Features and traits</h3><ul class="trait-columns">${view.features.map(feature)}</ul>`}
      </div>`,
    actions: [
      {
        label: "Compare the party",
        left: true,
        // Only once this dialog has closed can the next one take the focus.
        onClick: () => queueMicrotask(compareDialog),
      },
      { label: "Close", primary: true },
    ],
  });
}
