/*
 * Carries a craft job through its steps between start and completion: logging hours, rolling for
 * quality, adding rework and abandoning. Each step words its notice from the current state and
 * then hands the job's id to a rule inside commit. Rework and abandoning wait for a confirmation
 * first.
 */
import { num } from "../../basics/numbers";
import { fmtDuration } from "../../campaign/figures/clock";
import { derive } from "../../campaign/figures/derive";
import { signed } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CraftingProject } from "../../campaign/record";
import { confirm } from "../../kit/dialogs";
import { form } from "../../kit/forms";
import { refuse, toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { materialStock, smithOf } from "../../rules/economy/crafting/materials";
import {
  abandon,
  hoursToLog,
  jobOf,
  logWork,
  noteQuality,
  QUALITY_DC,
  rework,
} from "../../rules/economy/crafting/work";
import { TW } from "../../tw";

/** A press on a card of a job that is gone by now is answered in words. */
function orTell(step: () => unknown): void {
  // Only errors thrown while step runs are caught here; a rejected promise would slip past, so
  // steps have to be synchronous.
  try {
    step();
  } catch (error) {
    refuse(error, "The project could not be changed.");
  }
}

function log(id: string, asked: number): void {
  const job = jobOf(get(), id);
  const hours = hoursToLog(job, asked);
  // Nothing is committed when no hours can be logged, so the clock stands still as well.
  if (hours <= 0) {
    toast("All hours are logged — use Complete", "bad");
    return;
  }
  // hoursToLog may grant less than was asked. If 4 hours are asked and 1.5 granted, the notice
  // mentions the early finish and only 1.5 are logged.
  const early = hours < asked ? " (job finished early)" : "";
  commit(`${job.name}: +${fmtDuration(hours * 60)}${early}`, (now) => logWork(now, id, hours));
}

export const work = (id: string, hours: number): void => orTell(() => log(id, hours));

export function customWork(id: string): void {
  form({
    title: "Log work hours",
    fields: [
      {
        key: "hours",
        label: "Hours worked (clock advances too)",
        type: "number",
        step: 0.25,
        full: true,
      },
    ],
    value: { hours: 2 },
    submit: "Log",
    // An error from log isn't caught here but goes on to the form that called onSave.
    onSave: ({ hours }) => log(id, num(hours)),
  });
}

export function checkQuality(id: string): void {
  const bonus = signed(derive(get()).smithCheck);
  const label = "Fine-quality finish (DC 13)";
  const result = TW.dice?.roll({ expr: `1d20${bonus}`, label });
  // Without a roll no quality is noted, and a fine job stays barred from completion.
  if (!result) return;
  const { total } = result;
  // A total equal to QUALITY_DC passes.
  const how = total >= QUALITY_DC ? "passed" : "failed";
  orTell(() => commit(`Quality ${total} vs DC 13 — ${how}`, (now) => noteQuality(now, id, total)));
}

export async function askRework(job: CraftingProject): Promise<void> {
  const { id, name } = job;
  const { free } = materialStock(smithOf(get(), job), "charcoal");
  const isSure = await confirm(
    "Quality check failed — rework",
    `Campaign rule: a failed fine-quality finish needs 2 more hours and 1 lb charcoal, then a retest (no extra XP). Free charcoal: ${qty(free)} lb.`,
    "Add rework to the job",
  );
  // The job passed in may be out of date once the player has answered, so the rule looks it up
  // again by id.
  if (isSure) orTell(() => commit(`${name}: rework added`, (now) => rework(now, id)));
}

export async function askAbandon(id: string): Promise<void> {
  const { name, hoursDone, hoursReq } = jobOf(get(), id);
  const isSure = await confirm(
    `Abandon ${name}?`,
    `The job stops where it is (${num(hoursDone)} of ${num(hoursReq)} hr). Reserved materials are released back to free stock; nothing is consumed.`,
    "Abandon job",
    "danger",
  );
  if (isSure) orTell(() => commit(`${name} abandoned`, (now) => abandon(now, id)));
}
