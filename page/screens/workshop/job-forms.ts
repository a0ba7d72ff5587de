/*
 * Opens the dialogs that complete a craft job and that add or edit one by hand. complete first
 * settles the fine-quality rule: a missing roll stops it and a failed one leads to askRework, so
 * the form opens only for jobs past both gates. Its values start from the job's plan and go on
 * saving to completeCraft, which works out the change inside commit. editCraft writes the fields
 * straight into the record instead, and gives up the plan's hold when the new status is not an
 * active one.
 */
import { fmtDuration } from "../../campaign/figures/clock";
import { nextRecordId } from "../../campaign/figures/ids";
import { isActive } from "../../campaign/figures/tones";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, CraftingProject } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { releasePlan } from "../../rules/actions/holds";
import { completeCraft } from "../../rules/economy/crafting/complete";
import { jobMaterial } from "../../rules/economy/crafting/materials";
import { hoursLeft, jobOf } from "../../rules/economy/crafting/work";
import { remove } from "../../rules/update/records";
import { LOCATIONS } from "../play/words";
import { askRework } from "./job-steps";

function completionFields(state: CampaignState, job: CraftingProject): FormField[] {
  // Counted in hours, while fmtDuration is given minutes: 1.5 hours left are passed on as 90.
  const left = hoursLeft(job);
  const onHand = (material: "iron" | "charcoal" | "handles"): string =>
    `${qty(jobMaterial(state, job, material).onHand)} on hand`;
  // as const keeps the type a literal; a plain string would no longer fit FormField once spread
  // into the fields.
  const number = { type: "number" } as const;
  return [
    {
      key: "workLeft",
      label: "Remaining work hours (the clock advances by this)",
      ...number,
      step: 0.25,
      full: true,
      help: left
        ? `${fmtDuration(left * 60)} of work is still logged as undone. Set 0 only if that time already passed in play.`
        : "All hours already logged.",
    },
    { key: "iron", label: `Iron consumed (lb) — ${onHand("iron")}`, ...number },
    { key: "charcoal", label: `Charcoal consumed (lb) — ${onHand("charcoal")}`, ...number },
    { key: "handles", label: `Handles used — ${onHand("handles")}`, ...number },
    { key: "xp", label: "Smithing XP earned", ...number },
    {
      key: "outName",
      label: "Finished goods name (blank = no item, e.g. delivered repair)",
      full: true,
    },
    { key: "outQty", label: "Quantity made", ...number },
    { key: "outLoc", label: "Store at", type: "select", options: LOCATIONS },
    { key: "note", label: "Notes (quality roll, time, etc.)", type: "textarea" },
  ];
}

export function complete(id: string): void {
  const state = get();
  const job = jobOf(state, id);
  const { name, plan, quality } = job;
  // The two checks on quality depend on their order: this one takes the job without a roll, so the
  // next can only meet a failed one. Jobs that aren't planned as fine pass both.
  if (plan?.fine && !quality) {
    toast("Roll the fine-quality check (DC 13) on the job card first", "bad");
    return;
  }
  // Nothing is completed on this path. The player may add rework and has to press Complete again
  // after a new roll.
  if (plan?.fine && !quality?.pass) {
    void askRework(job);
    return;
  }
  // A custom project has no plan and a recipe may have been deleted, so this can be undefined. The
  // goods name then starts blank, which the form explains as making no item.
  const recipe = state.recipes.find((one) => one.id === plan?.recipeId);
  // Defaults for a job without a plan: no materials, no XP, one piece. A fine plan for 2 of a
  // recipe named "Knife" fills in "Knife (fine)" and 2.
  const { iron = 0, charcoal = 0, handles = 0, xp = 0, count = 1 } = plan ?? {};
  form({
    title: `Complete ${name}`,
    wide: true,
    submit: "Complete project",
    fields: completionFields(state, job),
    value: {
      workLeft: hoursLeft(job),
      iron,
      charcoal,
      handles,
      xp,
      outQty: count,
      outName: recipe ? `${recipe.name}${plan?.fine ? " (fine)" : ""}` : "",
      outLoc: "Forge",
    },
    // Only the id goes into the commit, not the job read above, because the state may have moved
    // on while the dialog was open.
    onSave: (values) => {
      commit(`${name} complete!`, (now) => completeCraft(now, id, values));
    },
  });
}

const FIELDS = [
  { key: "name", label: "Project", required: true, full: true },
  {
    key: "kind",
    label: "Kind",
    options: [
      "Crafting",
      "Batch",
      "Commission",
      "Repair",
      "Ore research",
      "Forge upgrade",
      "Salvage",
      "Project",
    ],
  },
  {
    key: "status",
    label: "Status",
    options: ["Proposed", "Queued", "In progress", "Complete", "Abandoned"],
  },
  { key: "hoursReq", label: "Hours required", type: "number" },
  { key: "hoursDone", label: "Hours done", type: "number" },
  { key: "contract", label: "Related contract" },
  { key: "reqs", label: "Requirements / materials", type: "textarea" },
  { key: "output", label: "Output / effect", type: "textarea" },
] as const satisfies readonly FormField[];

export function editCraft(id = ""): void {
  if (id) {
    editRow(({ crafting }) => crafting.find((job) => job.id === id), {
      title: `Edit ${id}`,
      wide: true,
      step: "Project updated",
      fields: FIELDS,
      // The changes must go in first, since isActive has to judge the new status and not the old
      // one.
      write(job, changed, now) {
        Object.assign(job, changed);
        if (!isActive(job.status)) releasePlan(now, job);
      },
      remove: { step: `Deleted ${id}`, run: (now) => remove(now, "crafting", id) },
    });
    return;
  }
  form({
    title: "New project",
    wide: true,
    fields: FIELDS,
    value: { status: "Proposed", kind: "Project", hoursDone: 0 },
    onSave: (values) => {
      // The id is drawn from the same state that receives the row, and it comes after the spread
      // so that no form value can replace it.
      commit("Project added", (now) => {
        now.crafting.push({ ...values, id: nextRecordId(now, "crafting", "CRAFT") });
      });
    },
  });
}
