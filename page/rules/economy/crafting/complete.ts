/*
 * Closes a crafting job in one go: the last hours pass, material is used up, goods are made, XP is
 * awarded and a receipt is written. The checks on status, quality, numbers and stock come before
 * the clock moves, so a completion that they refuse changes nothing. Material, goods and XP belong
 * to the hero whom the job's plan names, as smithOf finds them, and not to whoever is at the
 * keyboard by then.
 */
import { isNumeric, num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { sameName } from "../../../basics/texts";
import { advance } from "../../../campaign/figures/clock";
import { textOf } from "../../../campaign/figures/collections";
import { isActive } from "../../../campaign/figures/tones";
import type { CampaignState, CraftingProject, HeroView, Item } from "../../../campaign/record";
import { xp as award } from "../../actions/experience";
import { isGiven } from "../../actions/given";
import { hold, releasePlan } from "../../actions/holds";
import { material, newItem } from "../../actions/items";
import { enrich } from "../../gear/enrich";
import { idOf, withHero } from "../../heroes/model";
import { exceeds } from "../booking";
import { jobMaterial, type Material, smithOf } from "./materials";
import { hoursLeft, jobOf } from "./work";

export interface Completion {
  workLeft?: unknown;
  iron?: unknown;
  charcoal?: unknown;
  handles?: unknown;
  xp?: unknown;
  /** Empty when the job leaves nothing behind, like a repair that was handed back. */
  outName?: string;
  outQty?: unknown;
  outLoc?: string;
  note?: string;
}

const MATERIALS: readonly Material[] = ["iron", "charcoal", "handles"];
const NUMBERS = ["workLeft", ...MATERIALS, "xp", "outQty"] as const;
type Numbers = Record<(typeof NUMBERS)[number], number>;

/**
 * Whatever was not given becomes 0, so a completion may name just what it used.
 */
function numbersIn(given: Completion): Numbers {
  const pairs = NUMBERS.map((key) => {
    const value = given[key];
    if (isGiven(value) && (!isNumeric(value) || num(value) < 0)) {
      throw new Refusal("Work, materials, output and XP must be nonnegative numbers.");
    }
    return [key, num(value)];
  });
  const numbers: Numbers = Object.fromEntries(pairs);
  if (!Number.isInteger(numbers.xp)) throw new Refusal("XP must be a whole number.");
  return numbers;
}

function check(state: CampaignState, job: CraftingProject, numbers: Numbers): void {
  const left = hoursLeft(job);
  if (exceeds(numbers.workLeft, left)) {
    throw new Refusal(`Only ${left} work hours remain. Reopen completion to see current progress.`);
  }
  for (const name of MATERIALS) {
    const { item, usable } = jobMaterial(state, job, name);
    // A material of which nothing is used needs no item; otherwise the item must exist, and its
    // free stock plus what this job reserved must cover the amount.
    if (!numbers[name] || (item && !exceeds(numbers[name], usable))) continue;
    throw new Refusal(
      `Not enough ${name} available for this project. Other reservations are protected.`,
    );
  }
}

/** Finishes a job: uses its material up, makes the goods, awards the XP and writes a receipt. */
export function completeCraft(
  state: CampaignState,
  id: string,
  given: Completion,
): CraftingProject {
  const job = jobOf(state, id);
  if (!isActive(job.status) || job.completionReceipt) {
    throw new Refusal("This project is no longer awaiting completion.");
  }
  if (job.plan?.fine && !job.quality?.pass) {
    throw new Refusal("Pass the fine-quality check before completing this project.");
  }
  const numbers = numbersIn(given);
  check(state, job, numbers);
  const used = MATERIALS.map(
    (name) => [jobMaterial(state, job, name).item, numbers[name]] as const,
  );
  // The clock is moved in minutes, so 4.7 hours are 282; this comes before the receipt takes the
  // time.
  if (numbers.workLeft) advance(state, numbers.workLeft * 60);
  const note = textOf(given.note).trim();
  withHero(state, idOf(smithOf(state, job)), (smith) => {
    for (const [item, qty] of used) {
      // check has made sure that there is an item wherever the amount is not 0.
      if (qty) material(smith, { itemId: item!.id, qty: -qty, reason: "Consumed", project: id });
    }
    releasePlan(smith, job);
    makeGoods(smith, job, given, numbers.outQty);
    if (numbers.xp) {
      const activity = `${job.name} completed`;
      award(smith, { activity, smithXP: numbers.xp, relatedId: id, notes: note });
    }
  });
  job.status = "Complete";
  // Hours that were never logged count as done too: 1.5 of 6.2 become 6.2, while more than
  // required stays.
  job.hoursDone = round(Math.max(num(job.hoursReq), num(job.hoursDone)));
  job.completionReceipt = { day: state.meta.day, time: state.meta.time };
  if (note) job.output = [job.output, note].filter(Boolean).join(" · ");
  return job;
}

/**
 * Goods join a stack only if these agree as well as the name; an absent value equals an empty one.
 */
const ALIKE = ["location", "props", "rarity", "unit"] as const;

function makeGoods(
  smith: HeroView,
  { id, contract }: CraftingProject,
  { outName, outLoc }: Completion,
  qty: number,
): void {
  const name = textOf(outName).trim();
  // A job without an output name or quantity ends here, so nothing is held for its order either.
  if (!name || qty <= 0) return;
  const made: Item = {
    id: "",
    name,
    category: "Equipment",
    location: outLoc || "Forge",
    unit: "item",
    reserved: 0,
    props: "",
    status: "Recorded",
    source: `Crafted by ${smith.character.name}; ${id}`,
  };
  // Must run before the search below, which compares props and rarity as enrich leaves them.
  enrich(made);
  const like = smith.items.find(
    (item) =>
      sameName(item.name, name) && ALIKE.every((key) => (item[key] || "") === (made[key] || "")),
  );
  const reason = "Crafted";
  if (like) material(smith, { itemId: like.id, qty, reason, project: id });
  const item = like ?? newItem(smith, { ...made, qty, reason });
  // sameName lets a contract noted as com-004 find COM-004.
  const order = smith.contracts.find((one) => contract && sameName(one.id, contract));
  if (order && isActive(order.status)) hold(smith, item.id, order.id, qty);
}
