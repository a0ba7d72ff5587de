/*
 * Links a control to the answer it edits. The markup from edits carries a record word and a key;
 * write uses them to find the object and store the value, and follow then looks up what else must
 * change. That order matters, since the follow-up reads the new value from the answers.
 */
import { own } from "../../basics/data";
import { html } from "../../basics/markup";
import type { Given, Hooks } from "../../kit/delegate";
import type { Press } from "../../kit/shared";
import { DRAGON_COLORS } from "../../rules/creation/dragons";
import { PRESETS } from "../../rules/creation/presets";
import { SPECIES } from "../../rules/creation/species";
import type { Answers } from "./answers";
import { keepSkills } from "./chips";
import { beginMethod, dealAgain } from "./scores";

/** The records that hold the answers, by the word that their controls carry. */
const RECORDS = {
  // Functions rather than kept references, because a record can be replaced: a new class, for
  // instance, gives the hero a fresh choice object.
  campaign: (answers: Answers) => answers,
  hero: ({ hero }: Answers) => hero,
  species: ({ hero }: Answers) => hero.customSpecies,
  class: ({ hero }: Answers) => hero.customClass,
  mixed: ({ hero }: Answers) => hero.mixed,
  choice: ({ hero }: Answers) => hero.choice,
};

type RecordName = keyof typeof RECORDS;
/**
 * Limits the key to those of the named record, so a misspelt one fails to compile.
 */
type KeyOf<Name extends RecordName> = keyof ReturnType<(typeof RECORDS)[Name]> & string;

/** What makes a control edit that answer. */
export function edits<Name extends RecordName>(record: Name, key: KeyOf<Name>): Press {
  return html`data-field="answer" data-record="${record}" data-key="${key}"`;
}

/** What else an answer changes, once it is given. */
const FOLLOWS: Readonly<Record<string, (answers: Answers) => void>> = {
  "campaign preset"(answers) {
    // The preset's modules replace any switched by hand, but its track label fills only an empty
    // name.
    const { modules, labels } = PRESETS[answers.preset];
    answers.modules = modules;
    answers.trackName ||= labels?.track ?? "";
  },
  "hero species"({ hero }) {
    // The cleared picks go first, so that keepSkills checks the remaining skills against the new
    // species alone.
    Object.assign(hero, { flex: [], extraSkills: [] });
    keepSkills(hero);
  },
  "hero cls"(answers) {
    Object.assign(answers.hero, { skills: [], expertise: [], choice: {} });
    dealAgain(answers);
  },
  "hero background": ({ hero }) => keepSkills(hero),
  "hero method": beginMethod,
  "hero dragon"({ hero }) {
    // Only a designed portrait needs recolouring; without one, the preview takes its colour from
    // the dragon.
    const skin = own<string>(DRAGON_COLORS, hero.dragon);
    if (hero.portrait && skin) hero.portrait = { ...hero.portrait, skin };
  },
  "class main": dealAgain,
  "class skills": ({ hero }) => keepSkills(hero),
  "mixed a"({ hero: { mixed } }) {
    // If the second parent is now the same species, it moves to the first other one listed and
    // loses its gifts too.
    mixed.giftsA = [];
    if (mixed.b !== mixed.a) return;
    mixed.b = Object.keys(SPECIES).find((species) => species !== mixed.a)!;
    mixed.giftsB = [];
  },
  "mixed b"({ hero: { mixed } }) {
    mixed.giftsB = [];
  },
};

/** Writes what is typed or chosen; an emptied number box holds no 0, but nothing. */
export function write(answers: Answers, value: Given, { record = "", key = "" }: Hooks): void {
  // An unknown record word writes nothing. Only null and undefined become "", so false and 0 are
  // kept.
  const target = own<(answers: Answers) => object>(RECORDS, record)?.(answers);
  if (target) Object.assign(target, { [key]: value ?? "" });
}

/**
 * An answer without an entry, such as "hero name", has no follow-up.
 */
export function follow(answers: Answers, { record, key }: Hooks): void {
  own(FOLLOWS, `${record} ${key}`)?.(answers);
}
