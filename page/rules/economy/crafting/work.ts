import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { advance } from "../../../campaign/figures/clock";
import { journal } from "../../../campaign/figures/journal";
import type { CampaignState, CraftingProject } from "../../../campaign/record";
import { releasePlan } from "../../actions/holds";
import { jobMaterial } from "./materials";
import { reserve } from "./start";

const MINUTES = 60;
export const QUALITY_DC = 13;

/** The job as it is by now. */
export function jobOf({ crafting }: CampaignState, id: string): CraftingProject {
  const job = crafting.find((one) => one.id === id);
  if (!job) throw new Refusal("This project was removed. Reopen the forge.");
  return job;
}

export const hoursLeft = ({ hoursReq, hoursDone }: CraftingProject): number =>
  round(Math.max(0, num(hoursReq) - num(hoursDone)));

/** How many of the asked hours there is work for; a job without required hours takes any. */
export function hoursToLog(job: CraftingProject, asked: number): number {
  return round(Math.max(0, job.hoursReq ? Math.min(asked, hoursLeft(job)) : asked));
}

/** Works on a job: the clock moves as long. */
export function logWork(state: CampaignState, id: string, hours: number): void {
  const job = jobOf(state, id);
  job.hoursDone = round(num(job.hoursDone) + hours);
  advance(state, hours * MINUTES);
}

/** Writes down a fine-quality check. */
export function noteQuality(state: CampaignState, id: string, total: number): void {
  const job = jobOf(state, id);
  const pass = total >= QUALITY_DC;
  job.quality = { total, pass, day: state.meta.day };
  const result = pass ? "passed." : "failed (rework needed).";
  journal(state, `${id} quality check`, `Fine-quality finish: ${total} vs DC 13 — ${result}`);
}

/** After a failed check: two hours and a pound of charcoal more, then another check. */
export function rework(state: CampaignState, id: string): void {
  const job = jobOf(state, id);
  job.hoursReq = round(num(job.hoursReq) + 2);
  job.quality = null;
  job.status = "In progress — rework";
  if (job.plan) {
    const { item } = jobMaterial(state, job, "charcoal");
    job.plan.charcoal = num(job.plan.charcoal) + 1;
    if (item) job.plan.charcoalItem ??= item.id;
    if (!job.plan.released) reserve(item, 1);
  }
  const text = "Fine-quality check failed; +2 hr and 1 lb charcoal before a retest.";
  journal(state, `${id} rework`, text);
}

/** Stops a job; its materials are free again. */
export function abandon(state: CampaignState, id: string): void {
  const job = jobOf(state, id);
  job.status = "Abandoned";
  releasePlan(state, job);
  const hours = `${num(job.hoursDone)}/${num(job.hoursReq)} hr`;
  journal(state, `Abandoned ${id}`, `${job.name} stopped at ${hours}. Materials released.`);
}
