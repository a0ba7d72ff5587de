import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { SKILLS, type SkillName } from "../../campaign/figures/skills";
import { type SwitchChip, switchChips } from "../../kit/shared";
import { newHero } from "../../rules/creation/new-hero";
import type { HeroForm } from "./answers";

interface Row {
  /** How many may be picked; a further pick drops the oldest. */
  most(hero: HeroForm): number;
  chosen(hero: HeroForm): readonly string[];
  set(hero: HeroForm, picks: readonly string[]): void;
  /** One is always picked: pressing it again keeps it. */
  isSingle?: true;
}

export const skillPicks = (hero: HeroForm): number => newHero(hero).cls.row.n;

const picksOf = (key: "flex" | "extraSkills" | "skills" | "expertise", most: Row["most"]): Row => ({
  most,
  chosen: (hero) => hero[key],
  set(hero, picks) {
    hero[key] = picks;
  },
});

/** The rows of chips, by the word that their chips carry. */
const ROWS = {
  flex: picksOf("flex", () => 2),
  extraSkills: picksOf("extraSkills", () => 2),
  skills: picksOf("skills", skillPicks),
  expertise: picksOf("expertise", () => 2),
  giftsA: {
    most: () => 2,
    chosen: ({ mixed }) => mixed.giftsA,
    set: ({ mixed }, picks) => Object.assign(mixed, { giftsA: picks }),
  },
  giftsB: {
    most: () => 2,
    chosen: ({ mixed }) => mixed.giftsB,
    set: ({ mixed }, picks) => Object.assign(mixed, { giftsB: picks }),
  },
  terrain: {
    most: () => 1,
    chosen: ({ choice }) => (choice.second ? [choice.second] : []),
    set: ({ choice }, [second]) => Object.assign(choice, { second }),
    isSingle: true,
  },
  dragon: {
    most: () => 1,
    chosen: ({ dragon }) => [dragon],
    set: (hero, [dragon]) => Object.assign(hero, { dragon }),
    isSingle: true,
  },
} satisfies Record<string, Row>;

export type RowName = keyof typeof ROWS;
const rowOf = (name: string): Row | undefined => own<Row>(ROWS, name);

export function toggle(hero: HeroForm, name: string, value: string): void {
  const row = rowOf(name);
  if (!row) return;
  const chosen = row.chosen(hero);
  const others = chosen.filter((one) => one !== value);
  if (others.length === chosen.length) row.set(hero, [...others, value].slice(-row.most(hero)));
  else if (!row.isSingle) row.set(hero, others);
  keepSkills(hero);
}

const trained = (hero: HeroForm): readonly string[] => newHero(hero).trained;

/** Twice the same skill would be one skill less. */
function knownElsewhere(hero: HeroForm, row: RowName): readonly string[] {
  if (row === "skills") return [...trained(hero), ...hero.extraSkills];
  return row === "extraSkills" ? [...trained(hero), ...hero.skills] : [];
}

function keepExpertise(hero: HeroForm): void {
  const { skills } = newHero(hero);
  hero.expertise = hero.expertise.filter((skill) => skills.includes(skill));
}

/** After another background, species or class: what it trains, or no longer offers, is picked anew. */
export function keepSkills(hero: HeroForm): void {
  const known = trained(hero);
  const isNew = (skill: string): boolean => !known.includes(skill);
  hero.extraSkills = hero.extraSkills.filter(isNew);
  hero.skills = hero.skills.filter(isNew).slice(-skillPicks(hero));
  keepExpertise(hero);
}

/** A row of chips for the values, each with what stands small beside it. */
export function chips(
  hero: HeroForm,
  name: RowName,
  label: string,
  values: readonly string[],
): Markup {
  const chosen = ROWS[name].chosen(hero);
  const known = knownElsewhere(hero, name);
  return switchChips(
    label,
    values.map(
      (value): SwitchChip => ({
        label: value,
        aside: own<string>(SKILLS, value as SkillName),
        isOn: chosen.includes(value) || known.includes(value),
        isOff: known.includes(value),
        press: html`data-act="toggle" data-row="${name}" data-value="${value}"`,
      }),
    ),
  );
}

/** The first chip of that row that isn't picked yet. */
export const unpicked = (row: RowName): string =>
  `[data-row=${row}][aria-pressed=false]:not(:disabled)`;
