import { own } from "../../../basics/data";
import { html, type Markup, nothing } from "../../../basics/markup";
import { ABILITIES, SKILLS } from "../../../campaign/figures/skills";
import { isPhone } from "../../../kit/phone";
import { emblem, foldOut, type PickPlate, pickPlates } from "../../../kit/shared";
import { BACKGROUNDS } from "../../../rules/creation/backgrounds";
import { DRAGON_COLORS, DRAGONS, type DragonColor } from "../../../rules/creation/dragons";
import { MIXED } from "../../../rules/creation/mixed-heritage";
import { OTHER } from "../../../rules/creation/own-rulebook";
import { QUICK_HEROES } from "../../../rules/creation/quick-heroes";
import { LINEAGES, SPECIES } from "../../../rules/creation/species";
import { speciesTag } from "../../../rules/creation/traits";
import type { Answers, HeroForm } from "../answers";
import { chips, unpicked } from "../chips";
import { edits } from "../controls";
import { READY_MADE, smallFace } from "../faces";
import { madeFrom } from "../hero";
import { list, named, tick } from "../pieces";
import { traitsPanel } from "../trait-cards";
import { mixedHeritage, ownSpecies } from "./own-species";
import type { Lack, Step } from "./step";

/** On a phone the first few are enough to begin with. */
const FEW = 4;

function readyMade({ showsAll }: Answers): Markup {
  const shown = isPhone() && !showsAll ? QUICK_HEROES.slice(0, FEW) : QUICK_HEROES;
  const card = ({ label, blurb, hero }: (typeof QUICK_HEROES)[number], index: number): Markup => {
    const { species, cls } = hero;
    return html`
      <button type="button" class="pick-plate" data-act="readyMade" data-index="${index}">
        ${smallFace(`ready-${index}`, READY_MADE[index]!)}
        <span><b>${label}</b><small>${species} ${cls}</small><small class="faint">${blurb}</small></span>
      </button>`;
  };
  return html`
    <h3>New to tabletop RPGs? Start with a ready-made hero</h3>
    <p class="muted">One click fills everything — you can still change any of it.</p>
    <div class="pick-plates ready-made">${shown.map(card)}</div>
    ${
      shown.length < QUICK_HEROES.length &&
      html`<button type="button" class="btn" data-act="showAll">Show all ${QUICK_HEROES.length}</button>`
    }`;
}

function background({ background: chosen }: HeroForm): Markup {
  const skills = own(BACKGROUNDS, chosen) ?? [];
  const choices = named(Object.keys(BACKGROUNDS));
  const note = `Skills: ${skills.join(", ")}`;
  return list("Background", edits("hero", "background"), chosen, choices, note);
}

function speciesPlates(hero: HeroForm): Markup {
  const { cls, species } = madeFrom(hero);
  const face = (id: string, of = id): Markup =>
    smallFace(id, { species: of, cls: cls.name, dragon: hero.dragon });
  const plates: PickPlate[] = Object.keys(SPECIES).map((name) => ({
    value: name,
    title: name,
    note: speciesTag(name),
    picture: face(name),
  }));
  plates.push(
    {
      value: MIXED,
      title: "Mixed heritage",
      note: "Two species in one family",
      picture: face(
        MIXED,
        species.key === MIXED ? species.name : `${hero.mixed.a}-${hero.mixed.b}`,
      ),
    },
    {
      value: OTHER,
      title: "Other",
      note: "A species from your own rulebooks",
      picture: emblem("book"),
    },
  );
  return pickPlates({
    label: "Species",
    field: edits("hero", "species"),
    chosen: [hero.species],
    plates,
  });
}

function lineage({ species, lineage: isOn }: HeroForm): Markup | false {
  const row = own(LINEAGES, species);
  if (!row) return false;
  const bonus = Object.entries(row.bonus).map(([ability, by]) => `+${by} ${ability}`);
  const name = row.name.charAt(0).toUpperCase() + row.name.slice(1);
  return tick(
    html`<b>${name}</b>`,
    edits("hero", "lineage"),
    isOn,
    `${bonus.join(", ")} · ${row.traits}`,
  );
}

function dragons({ dragon }: HeroForm): Markup {
  const plates = Object.entries(DRAGONS).map(([value, [damage, breath]]) => ({
    value,
    title: value,
    note: `${damage} · ${breath.split(",")[0]}`,
    picture: html`<i class="scale-color" style="--scale: ${DRAGON_COLORS[value as DragonColor]}"></i>`,
  }));
  return html`
    <h3>Dragon ancestry — your breath weapon and resistance</h3>
    ${pickPlates({ label: "Dragon ancestry", field: edits("hero", "dragon"), chosen: [dragon], plates, width: "11rem" })}`;
}

function halfElf(hero: HeroForm): Markup {
  const abilities = ABILITIES.filter((ability) => ability !== "CHA");
  return html`
    <div class="half-elf">
      <h3>Half-elf: +1 to two abilities (not CHA)</h3>${chips(hero, "flex", "Two abilities", abilities)}
      <h3>Skill Versatility: two extra skills</h3>${chips(hero, "extraSkills", "Two extra skills", Object.keys(SKILLS))}
    </div>`;
}

/** What each species asks besides. */
const QUESTIONS: Readonly<Record<string, (hero: HeroForm) => Markup>> = {
  [MIXED]: mixedHeritage,
  [OTHER]: ownSpecies,
  Dragonborn: dragons,
  "Half-Elf": halfElf,
};

/** The species' card, with the switch that changes what it says at its foot. */
function speciesCard(hero: HeroForm): Markup {
  return html`${traitsPanel(hero.species, "", hero.drawbacks, "species")}
    ${tick("Use drawbacks", edits("hero", "drawbacks"), hero.drawbacks, "optional house rule — species and class weaknesses apply")}`;
}

function check({ hero }: Answers): Lack | false {
  const { name, species, flex, extraSkills, customSpecies, mixed } = hero;
  if (!name.trim()) return { text: "Give your hero a name first", at: "#wizard-name" };
  if (species === "Half-Elf" && (flex.length < 2 || extraSkills.length < 2)) {
    const text = "Half-elf: pick two abilities and two extra skills";
    return { text, at: unpicked(flex.length < 2 ? "flex" : "extraSkills") };
  }
  if (species === OTHER && !customSpecies.name.trim()) {
    const text = "Give the species a name (the one from your book)";
    return { text, at: "[data-record=species][data-key=name]" };
  }
  const isOne = species === MIXED && mixed.a === mixed.b;
  return isOne && { text: "Pick two different parent species", at: "[data-key=b]" };
}

function kin(hero: HeroForm): Markup {
  const card = { key: "species", title: "What this species means", body: speciesCard(hero) };
  return html`
    <h3>Species</h3>
    ${speciesPlates(hero)}
    ${lineage(hero)}
    ${own(QUESTIONS, hero.species)?.(hero)}
    ${isPhone() && foldOut(card)}`;
}

export const origin: Step = {
  title: "Origin",
  isHeros: true,
  isLong: true,
  about: ({ hero }) => (isPhone() ? nothing : html`${background(hero)}${speciesCard(hero)}`),
  draw: (answers) => html`
    ${readyMade(answers)}
    ${isPhone() && background(answers.hero)}
    ${!answers.isTurning && kin(answers.hero)}`,
  check,
};
