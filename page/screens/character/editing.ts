/*
 * Holds the forms for the character, a feature and an attack, and the rules that turn their values
 * into sheet data. Editing goes through editRow, which is given the fields, a way to show the row
 * and a way to write the changes back; adding goes through form and commit, which push a new
 * object. Adding and editing share one write function for features and one for attacks, so both
 * treat blank boxes alike. The character form also has to keep scores, armor class and pools in
 * step.
 */
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { derive } from "../../campaign/figures/derive";
import { ABILITIES, ABILITY_NAMES, skillAbility } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { normalizeUses } from "../../campaign/migrate/hero";
import type {
  Ability,
  Attack,
  CampaignState,
  Feature,
  HeroSheet,
  Pool,
} from "../../campaign/record";
import { editRow, rowByName } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { qty } from "../../kit/pieces";
import { known } from "../../rules/actions/given";
import { keepingArmor, setAC } from "../../rules/gear/armor-class";
import { withNewScores } from "../../rules/gear/new-scores";

/* The three forms of the sheet. */

const CHARACTER: readonly FormField[] = [
  { key: "name", label: "Name", required: true },
  { key: "title", label: "Title / nickname" },
  { key: "ancestry", label: "Ancestry" },
  { key: "classPath", label: "Class / path" },
  { key: "background", label: "Background" },
  { key: "level", label: "Character level", type: "number" },
  ...ABILITIES.map((key) => ({ key, label: ABILITY_NAMES[key], type: "number" as const })),
  { key: "maxHp", label: "Max HP", type: "number" },
  { key: "ac", label: "Armor class", type: "number" },
  { key: "speed", label: "Speed (ft)", type: "number" },
  { key: "initiative", label: "Initiative bonus", type: "number" },
  { key: "proficiency", label: "Proficiency bonus", type: "number" },
  { key: "hitDie", label: "Hit die", placeholder: "d10" },
  { key: "maxDice", label: "Hit Dice total", type: "number" },
  { key: "saveProfs", label: "Save proficiencies (comma list)", placeholder: "STR, CON" },
  { key: "skillProfs", label: "Skill proficiencies (comma list)", full: true },
  {
    key: "customSkills",
    label:
      "Your own skills and the ability each uses (e.g. Fishing: WIS, Brewing: INT). They show under Skills and can be rolled.",
    full: true,
  },
  { key: "goal", label: "Current goal", full: true },
];

/**
 * Trims the parts and drops empty ones, so a trailing comma or a missing value adds nothing to a
 * list.
 */
const pieces = (text: unknown, between: RegExp = /,/): string[] =>
  String(text ?? "")
    .split(between)
    .map((piece) => piece.trim())
    .filter(Boolean);

/**
 * A blank or zero maximum is ignored. What is left is only ever lowered: at 28 of 30, a new
 * maximum of 20 gives 20 of 20, and one of 40 gives 28 of 40.
 */
function setMost(pool: Pool, most: unknown): void {
  if (!num(most)) return;
  pool.max = num(most);
  pool.cur = Math.min(pool.cur, pool.max);
}

/** "Fishing: WIS, Brewing=int; Sailing" */
export function ownSkills(state: CampaignState, text: string): Record<string, Ability> {
  // The usual ability is looked up on a copy without own skills, so an earlier choice for the same
  // name cannot answer for an entry that no longer states one.
  const blank = { ...state, character: { ...state.character, customSkills: {} } };
  const found = pieces(text, /[,;\n]/).flatMap((piece) => {
    // A name runs up to a colon or equals sign, and the word after it must be 3 to 12 letters.
    // "Fishing: 5" therefore fails as a whole and is dropped, while "Sailing" matches with an
    // empty word.
    const [, named, word = ""] = /^([^:=]+?)\s*(?:[:=]\s*([a-z]{3,12}))?$/i.exec(piece) ?? [];
    if (!named) return [];
    const name = named.charAt(0).toUpperCase() + named.slice(1);
    // The first three letters decide, so "wisdom", "wis" and "WIS" all give WIS. A word that fits
    // no ability falls through to skillAbility.
    const chosen = ABILITIES.find((ability) => ability === word.slice(0, 3).toUpperCase());
    return [[name, chosen ?? skillAbility(blank, name)] as const];
  });
  // If a name is written twice, the later entry wins.
  return Object.fromEntries(found);
}

/** What the form writes in its own way; everything else is written as it is. */
const WRITTEN: Readonly<
  Record<string, (sheet: HeroSheet, given: unknown, state: CampaignState) => void>
> = {
  ...Object.fromEntries(
    ABILITIES.map((key) => [
      key,
      (sheet: HeroSheet, given: unknown) => {
        // A blank or zero score becomes 10, so a score of 0 cannot be stored from here.
        sheet.abilities[key] = num(given) || 10;
      },
    ]),
  ),
  maxHp: ({ hp }, given) => setMost(hp, given),
  maxDice: ({ hitDice }, given) => setMost(hitDice, given),
  saveProfs: (sheet, given) => {
    // Upper case is needed because the ability dials compare these entries with keys such as STR;
    // "str, con" is stored as STR and CON.
    sheet.saveProfs = pieces(String(given).toUpperCase());
  },
  skillProfs: (sheet, given) => {
    sheet.skillProfs = pieces(given);
  },
  customSkills: (sheet, given, state) => {
    sheet.customSkills = ownSkills(state, String(given));
    const isKnown = (name: string): boolean =>
      sheet.skillProfs.some((known) => sameName(known, name));
    // Own skills become proficient too. Names already listed are left out by sameName, so that
    // saving again does not add them twice.
    sheet.skillProfs.push(...Object.keys(sheet.customSkills).filter((name) => !isKnown(name)));
  },
};

export function editCharacter(): void {
  editRow(({ character }) => character, {
    title: "Edit character",
    step: "Character updated",
    wide: true,
    fields: CHARACTER,
    // The form is flat, so scores are lifted out of abilities and pools are shown by their
    // maximum. Lists become the same comma text that the writers in WRITTEN take apart again, for
    // example "Fishing: WIS, Brewing: INT".
    value: (sheet) => ({
      ...sheet,
      ...sheet.abilities,
      maxHp: sheet.hp.max,
      maxDice: sheet.hitDice.max,
      saveProfs: sheet.saveProfs.join(", "),
      skillProfs: sheet.skillProfs.join(", "),
      customSkills: Object.entries(sheet.customSkills ?? {})
        .map((pair) => pair.join(": "))
        .join(", "),
    }),
    write(sheet, changed, state) {
      const writeEach = (): void => {
        for (const [key, given] of Object.entries(changed)) {
          // An emptied number box keeps the figure.
          if (given === null) continue;
          // Keys without a writer of their own, such as goal or speed, land on the sheet under the
          // same name.
          if (Object.hasOwn(WRITTEN, key)) WRITTEN[key]!(sheet, given, state);
          else Object.assign(sheet, { [key]: given });
        }
      };
      // All changes are written inside one withNewScores call, so several scores changed together
      // count as one step.
      const writeAll = (): void => withNewScores(state, writeEach);
      // A typed armor class has to be on the sheet before setAC reads it there, hence the order.
      // Without one, the same writes run inside keepingArmor instead.
      if (typeof changed.ac === "number") {
        writeAll();
        setAC(state, sheet.ac);
      } else keepingArmor(state, writeAll);
    },
  });
}

const FEATURE = [
  { key: "name", label: "Name", required: true },
  {
    key: "type",
    label: "Source",
    type: "datalist",
    options: ["Ancestry", "Class", "Background", "Feat", "Smithing level", "Item"],
  },
  { key: "effect", label: "Effect", type: "textarea" },
  { key: "usesMax", label: "Uses (blank = unlimited)", type: "number" },
  { key: "usesLeft", label: "Uses remaining", type: "number" },
  {
    key: "recovery",
    label: "Recovery",
    type: "datalist",
    options: [
      "Short / long rest",
      "Long rest",
      "Permanent",
      "At will",
      "Each turn",
      "Downtime",
      "Project dependent",
    ],
  },
  {
    key: "status",
    label: "Status",
    type: "datalist",
    options: ["Confirmed", "Unlocked", "Proposed"],
  },
  { key: "notes", label: "Notes", type: "textarea" },
] as const satisfies readonly FormField[];

/** Boxes left empty would show a new feature as used up until the next load. */
export function writeFeature(feature: Feature, changed: object): void {
  // Normalizing comes after the merge because it has to see the new maximum and remainder
  // together: with 4 of 5 left, a new maximum of 3 and a blank remainder end as 3 of 3.
  normalizeUses(Object.assign(feature, changed));
}

export function addFeature(): void {
  form({
    title: "New feature",
    wide: true,
    fields: FEATURE,
    value: { status: "Unlocked" },
    onSave: (values) =>
      commit(`Added ${values.name}`, ({ features }) => {
        // Starts empty and is pushed only after writeFeature has filled it and settled its uses.
        const feature = {} as Feature;
        writeFeature(feature, values);
        features.push(feature);
      }),
  });
}

export function editFeature(place: number): void {
  // Read once on opening, so the title and the step labels keep the old name even if the form
  // changes it.
  const name = get().features[place]?.name ?? "";
  editRow(
    rowByName(({ features }) => features, place),
    {
      title: `Edit ${name}`,
      step: `Updated ${name}`,
      wide: true,
      fields: FEATURE,
      write: writeFeature,
      remove: {
        step: `Removed ${name}`,
        // The place is looked up at the moment of removal and not taken from when the form was
        // opened.
        run: ({ features }, feature) => features.splice(features.indexOf(feature), 1),
      },
    },
  );
}

const NO_AMMUNITION = { value: "", label: "— none —" };

function attackFields() {
  // Worked out each time a form opens, so the choices follow what is on hand now. Any item on hand
  // is offered, not just ammunition.
  const shots = derive()
    .items.filter(({ onHand }) => onHand > 0)
    .map(({ id, name, onHand }) => ({ value: id, label: `${id} · ${name} (${qty(onHand)})` }));
  return [
    { key: "name", label: "Name", required: true },
    { key: "bonus", label: "To-hit bonus", type: "number" },
    { key: "damage", label: "Damage dice", placeholder: "2d6+3" },
    {
      key: "type",
      label: "Damage type",
      type: "datalist",
      options: ["bludgeoning", "piercing", "slashing", "fire", "cold"],
    },
    {
      key: "heavyHammer",
      label: "Reroll one damage 1 (Heavy Hammer)",
      type: "select",
      options: ["No", "Yes"],
    },
    {
      key: "ammo",
      label: "Uses ammunition (one per attack)",
      type: "select",
      options: [NO_AMMUNITION, ...shots],
    },
    { key: "notes", label: "Notes", type: "textarea" },
  ] as const satisfies readonly FormField[];
}

/** What the form's words mean on the sheet. */
function writeAttack(attack: Attack, { heavyHammer, ammo, ...changed }: Record<string, unknown>) {
  // An emptied number box keeps the figure.
  Object.assign(attack, known(changed));
  // The select speaks in Yes and No while the sheet holds a boolean; editAttack turns it back for
  // display. An undefined value means the field was not given and leaves the flag alone.
  if (heavyHammer !== undefined) attack.heavyHammer = heavyHammer === "Yes";
  // An undefined ammo fails both tests, so the attack keeps the link it had.
  if (ammo) attack.ammo = String(ammo);
  else if (ammo === "") delete attack.ammo;
}

export function addAttack(): void {
  form({
    title: "New attack",
    wide: true,
    fields: attackFields(),
    value: { bonus: 0, damage: "1d6" },
    onSave: (values) =>
      commit(`Saved ${values.name}`, ({ character }) => {
        // The starting bonus stays when the bonus box is emptied, so a new attack has a number to
        // roll with.
        const attack = { bonus: 0 } as Attack;
        writeAttack(attack, values);
        character.attacks.push(attack);
      }),
  });
}

export function editAttack(place: number): void {
  const name = get().character.attacks[place]?.name ?? "";
  editRow(
    rowByName(({ character }) => character.attacks, place),
    {
      title: `Edit ${name}`,
      step: `Saved ${name}`,
      wide: true,
      fields: attackFields(),
      value: (attack) => ({ ...attack, heavyHammer: attack.heavyHammer ? "Yes" : "No" }),
      write: writeAttack,
      remove: {
        step: `Removed ${name}`,
        // As with features, the row is found by identity when it is removed, not by its earlier
        // index.
        run: ({ character: { attacks } }, attack) => attacks.splice(attacks.indexOf(attack), 1),
      },
    },
  );
}
