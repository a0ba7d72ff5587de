import { own } from "../../../basics/data";
import { html, type Markup } from "../../../basics/markup";
import { SKILLS } from "../../../campaign/figures/skills";
import { isPhone } from "../../../kit/phone";
import { emblem, foldOut, type PickPlate, pickPlates } from "../../../kit/shared";
import { CLASS_CHOICES } from "../../../rules/creation/class-choices";
import { CLASS_EASE, CLASSES } from "../../../rules/creation/classes";
import { DRAGONS } from "../../../rules/creation/dragons";
import { OTHER } from "../../../rules/creation/own-rulebook";
import { classTag } from "../../../rules/creation/traits";
import type { Answers, HeroForm } from "../answers";
import { chips, skillPicks, unpicked } from "../chips";
import { edits } from "../controls";
import { madeFrom } from "../hero";
import { box } from "../pieces";
import { traitsPanel } from "../trait-cards";
import { ownClass } from "./own-class";
import type { Lack, Step } from "./step";

const EASE = {
  Easy: html`<span class="good">Great first hero</span>`,
  Medium: html`<span class="faint">Some experience helps</span>`,
  Complex: html`<span class="faint">For experienced players</span>`,
};

function classPlates({ cls }: HeroForm): Markup {
  const plates = Object.entries(CLASSES).map(
    ([name, { die, saves }]): PickPlate => ({
      value: name,
      title: name,
      aside: `d${die} · ${saves.join("/")}`,
      note: html`${classTag(name)}<br>${EASE[own(CLASS_EASE, name) ?? "Medium"]}`,
      picture: emblem(name)!,
    }),
  );
  plates.push({
    value: OTHER,
    title: "Other",
    note: "A class from your own rulebooks",
    picture: emblem("book")!,
  });
  return pickPlates({
    label: "Class",
    field: edits("hero", "cls"),
    chosen: [cls],
    plates,
    width: "14rem",
  });
}

function levelOneChoice(hero: HeroForm): Markup | undefined {
  const row = own(CLASS_CHOICES, hero.cls);
  if (!row) return undefined;
  const plates = Object.entries(row.options).map(([value, note]) => ({
    value,
    title: value,
    note,
  }));
  const chosen = madeFrom(hero).choice;
  return html`
    <h3>${row.label}</h3>
    ${pickPlates({ label: row.label, field: edits("choice", "main"), chosen: [chosen], plates, width: "17rem" })}
    ${
      chosen === "Draconic Bloodline" &&
      html`<h3>Dragon ancestor</h3>${chips(hero, "dragon", "Dragon ancestor", Object.keys(DRAGONS))}`
    }`;
}

const count = (picked: number, most: number): Markup =>
  html`<b class="${picked < most && "missing"}">(${picked}/${most})</b>`;

function needed(hero: HeroForm): Markup {
  const { cls, skills } = madeFrom(hero);
  const most = skillPicks(hero);
  const offered = cls.row.skills === "any" ? Object.keys(SKILLS) : cls.row.skills;
  const row = own(CLASS_CHOICES, hero.cls);
  return html`

      <h3>Class skills — pick ${most} ${count(hero.skills.length, most)}</h3>
      ${chips(hero, "skills", "Class skills", offered)}
      ${
        row?.options2 &&
        html`<h3>${row.label2} ${count(hero.choice.second ? 1 : 0, 1)}</h3>${chips(hero, "terrain", row.label2!, row.options2)}`
      }
      ${
        cls.key === "Rogue" &&
        html`<h3>Expertise — double proficiency in two of your skills ${count(hero.expertise.length, 2)}</h3>
          ${skills.length ? chips(hero, "expertise", "Expertise", skills) : html`<p class="muted">Pick your skills first.</p>`}`
      }`;
}

const classCard = ({ cls, drawbacks }: HeroForm): Markup =>
  traitsPanel("", cls, drawbacks, "class");

function check({ hero }: Answers): Lack | false {
  const { cls, customClass, skills, expertise, choice } = hero;
  const most = skillPicks(hero);
  if (cls === OTHER && !customClass.name.trim()) {
    const text = "Give the class a name (the one from your book)";
    return { text, at: "[data-record=class][data-key=name]" };
  }
  if (skills.length < most) {
    const text = `Pick ${most} class skills (${skills.length} so far)`;
    return { text, at: unpicked("skills") };
  }
  if (cls === "Rogue" && expertise.length < 2) {
    return { text: "Rogue: pick two skills for Expertise", at: unpicked("expertise") };
  }
  const isLost = cls === "Ranger" && !choice.second;
  return isLost && { text: "Ranger: pick a favored terrain", at: unpicked("terrain") };
}

export const classStep: Step = {
  title: "Class",
  isHeros: true,
  about({ hero }) {
    const { die, saves, weapon } = madeFrom(hero).cls.row;
    return html`
      ${!isPhone() && classCard(hero)}
      <p class="class-figures">Hit die d${die} · Saves ${saves.join(", ")} · Starting weapon ${weapon[0]} (${weapon[1]})</p>`;
  },
  draw: ({ hero }) => html`
    ${classPlates(hero)}
    ${hero.cls === OTHER && ownClass(hero)}
    ${levelOneChoice(hero)}
    ${
      hero.cls === "Cleric" &&
      box({
        label: "Your deity or faith",
        press: edits("hero", "faith"),
        value: hero.faith,
        placeholder: "e.g. the Forge Father, the Dawn Mother",
      })
    }
    ${isPhone() && foldOut({ key: "class", title: "What this class means", body: classCard(hero) })}`,
  needs: ({ hero }) => needed(hero),
  check,
};
