/*
 * Corrects the class of a starting hero in two forms: the first asks for the class, the second for
 * the choices that this class brings. The owner read when the first form opens travels along as
 * `started` and is compared before the second form opens and again when it is saved, because the
 * campaign or hero may change while a form waits. The answers are gathered into one request, which
 * the class rules apply inside a single named step with a restore point.
 */
import { get } from "../../campaign/live/open";
import { tryThenCommit } from "../../campaign/live/trial";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { owner } from "../../kit/owner";
import { classRepair } from "../../rules/class-repair";
import { skillPool } from "../../rules/class-repair/request";
import { CLASS_CHOICES } from "../../rules/creation/class-choices";
import { CLASSES, type ClassName } from "../../rules/creation/classes";

const SKILL = "skill";

/** Asks for the class that a hero of level one should have had, and then for its choices. */
export function openClassRepair(): void {
  const started = owner();
  form({
    title: "Correct starting class",
    help: "Level-one classic classes, including custom campaigns. This rebuilds class mechanics while preserving gear, XP, gold and ability scores. It does not grant new starting equipment.",
    fields: [
      { key: "classPath", label: "Correct class", type: "select", options: Object.keys(CLASSES) },
    ],
    value: { classPath: get().character.classPath },
    // The cast holds because the select offers just the keys of CLASSES.
    onSave({ classPath }) {
      // Only once this form has closed can the next one take the focus.
      queueMicrotask(() => confirm(classPath as ClassName, started));
    },
  });
}

/**
 * Besides answering, this tells the player, so callers stop without a message of their own.
 */
function isStale(started: string): boolean {
  if (owner() === started) return false;
  toast("The campaign or hero changed. Reopen class correction.", "bad");
  return true;
}

/**
 * The keys given here are the ones that onSave in confirm reads back, so both must change
 * together.
 */
function questions(className: ClassName): FormField[] {
  const options = skillPool(className);
  // A class with n = 2 gets skill0 and skill1, which start at the first and second option rather
  // than both at the same one.
  const asked: FormField[] = Array.from({ length: CLASSES[className].n }, (_, index) => ({
    key: SKILL + index,
    label: `Class skill ${index + 1}`,
    type: "select",
    options,
    default: options[index],
  }));
  // A class may have no row, and a row may have no second label; the questions are then left out
  // and their values stay undefined in the request.
  const row = CLASS_CHOICES[className];
  if (row) {
    const main = Object.keys(row.options);
    asked.push({ key: "main", label: row.label, type: "select", options: main });
  }
  if (row?.label2) {
    asked.push({ key: "second", label: row.label2, type: "select", options: row.options2 });
  }
  if (className === "Rogue") {
    asked.push({ key: "expertise", label: "Two Expertise skills, separated by a comma" });
  }
  return asked;
}

function confirm(classPath: ClassName, started: string): void {
  if (isStale(started)) return;
  const fields = questions(classPath);
  form({
    title: `Confirm ${classPath} choices`,
    help: "Background skills are retained from the recorded background. Review any additional custom skill training afterwards. Armor class is recalculated from gear.",
    fields,
    // The owner is checked again since this form may have been open for a while; a stale one stops
    // here before a request is built.
    onSave(values) {
      if (isStale(started)) return false;
      // The skills are found by the key prefix, so no other question's key may begin with it.
      const request = {
        classPath,
        skills: fields.filter(({ key }) => key.startsWith(SKILL)).map(({ key }) => values[key]),
        choice: { main: values.main, second: values.second },
        expertise: namesIn(values.expertise),
      };
      tryThenCommit("Corrected starting class", (state) => classRepair.apply(state, request), {
        point: {
          label: "Before class correction",
          refusal: "Could not create a restore point.",
        },
      });
      return true;
    },
  });
}

/**
 * " Acrobatics , Athletics," gives two names. A class that isn't asked for Expertise has no value
 * here and gives an empty list.
 */
const namesIn = (text: unknown): string[] =>
  String(text ?? "")
    .split(",")
    .map((name) => name.trim())
    .filter(Boolean);
