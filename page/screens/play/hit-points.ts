/*
 * Changes a hero's hit points and exhaustion, and keeps notes on their conditions. The hit point
 * dialog gathers an amount and a source and hands them to changeHitPoints, which can also be
 * called directly with a hero's id. That function cleans the amount and refuses the dead before it
 * commits, so a refused or empty change leaves no step behind.
 */
import { own, safeKey } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { EXHAUSTION, isDead } from "../../campaign/figures/conditions";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { applyHp, beyondReach } from "../../rules/actions/hit-points";
import { activeId, view, withHero } from "../../rules/heroes/model";

export type HpKind = "damage" | "heal" | "temp";

export interface HpChange {
  kind: HpKind;
  /** As a form gives it; nothing and less than 0 are 0. */
  amount: number | null;
  source?: string;
  critical?: boolean;
}

/** One step that hurts or heals a hero of the party; false when there is nothing to change. */
export function changeHitPoints(
  heroId: string,
  { kind, amount: given, source, critical }: HpChange,
  label: (amount: number) => string,
): boolean {
  // An amount of 2.6 becomes 3, while -4 becomes 0 and ends in false on the next line.
  const amount = Math.max(0, Math.round(num(given)));
  if (!amount) return false;
  const hero = view(get(), heroId);
  // Otherwise the step would be told as done, though it changes nothing.
  if (kind !== "temp" && isDead(hero)) {
    throw new Refusal(beyondReach(hero.character.name, kind));
  }
  // The commit looks the hero up again in the state it is given; the view read above serves just
  // for the check.
  commit(label(amount), (state) =>
    withHero(state, heroId, (own) => applyHp(own, kind, amount, source, { critical })),
  );
  return true;
}

/**
 * Wording by kind of change. The label functions name the committed step, such as "Took 5 damage",
 * and the other texts dress the form.
 */
const WORDS = {
  damage: {
    title: "Take damage",
    submit: "Apply damage",
    submitLook: "danger",
    placeholder: "Goblin boss hammer",
    label: (amount: number) => `Took ${amount} damage`,
  },
  heal: {
    title: "Heal",
    submit: "Apply",
    submitLook: undefined,
    placeholder: "Second Wind",
    label: (amount: number) => `Healed ${amount} HP`,
  },
  temp: {
    title: "Temporary HP",
    submit: "Apply",
    submitLook: undefined,
    placeholder: "Second Wind",
    label: (amount: number) => `${amount} temp HP`,
  },
} as const;

const AMOUNT = {
  key: "amount",
  label: "Amount",
  type: "number",
  step: 1,
  placeholder: "0",
} as const;
/**
 * Added to the form for damage alone. Healing and temporary hit points have no such box, so the
 * comparison with true in onSave gives false for them.
 */
const CRITICAL = {
  key: "critical",
  label: "Critical hit (two failures if already at 0 HP)",
  type: "check",
  full: true,
} as const satisfies FormField;

/** Asks for damage, healing or temporary hit points of the hero at the keyboard. */
export function hp(kind: HpKind = "damage"): void {
  const state = get();
  const { name, hp: points, tempHp } = state.character;
  // What remains in look is the title and the submit texts, which the form takes as they are;
  // placeholder and label are needed elsewhere.
  const { placeholder, label, ...look } = WORDS[kind];
  const shield = num(tempHp) > 0 ? ` and ${tempHp} temp HP` : "";
  const source = { key: "source", label: "Source (optional, goes in the journal)", placeholder };
  form({
    ...look,
    help: `${name} has ${points.cur}/${points.max} HP${shield}.`,
    fields: [AMOUNT, ...(kind === "damage" ? [CRITICAL] : []), { ...source, full: true }],
    onSave: (values) =>
      changeHitPoints(
        activeId(state),
        {
          kind,
          amount: num(values.amount),
          source: String(values.source),
          critical: values.critical === true,
        },
        label,
      ),
  });
}

/** Moves the hero's exhaustion by one level. */
export function exhaustion(step: 1 | -1): void {
  const before = num(get().character.exhaustion);
  // The length of EXHAUSTION is the highest level, so the lookup at level - 1 stays inside the
  // list: level 1 reads entry 0, and level 0 reads none.
  const level = Math.min(EXHAUSTION.length, Math.max(0, before + step));
  if (level === before) return;
  const label = level ? `Exhaustion ${level}: ${EXHAUSTION[level - 1]}` : "Exhaustion cleared";
  commit(label, ({ character }) => {
    character.exhaustion = level;
  });
}

/** Asks how long a condition lasts, or where it comes from. */
export function conditionNote(condition: string): void {
  // Reading, writing and deleting must share this key, or a saved note would not be found again.
  // The plain condition name is still what the hero's list is searched for.
  const key = safeKey(condition);
  editRow(({ character }) => (character.conditions.includes(condition) ? character : undefined), {
    title: `${condition} — duration / source`,
    fields: [
      {
        key: "note",
        label: 'e.g. "until end of next turn", "1 hour (goblin poison)"',
        full: true,
      },
    ],
    submit: "Save note",
    step: `${condition} note saved`,
    silent: true,
    value: ({ conditionNotes = {} }) => ({ note: own(conditionNotes, key) }),
    write(character, { note }) {
      // A hero without notes gets the map here. An empty note deletes its entry, so no blank ones
      // pile up.
      character.conditionNotes ??= {};
      if (note) character.conditionNotes[key] = note;
      else delete character.conditionNotes[key];
    },
  });
}
