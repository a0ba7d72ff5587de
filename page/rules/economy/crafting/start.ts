/*
 * Turns a job order into a project under way. The order is planned and checked first, then the job
 * is recorded, missing handles are bought, and iron, charcoal and handles are reserved on their
 * stock items. The job's own plan keeps the amounts and the ids of those items, so that later
 * steps can find what was set aside.
 */
import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { counted } from "../../../basics/texts";
import { nextRecordId, seqId } from "../../../campaign/figures/ids";
import type { CampaignState, CraftingProject, Item, Recipe } from "../../../campaign/record";
import { gold } from "../../actions/gold";
import { itemOf, material, registerItem } from "../../actions/items";
import { activeId } from "../../heroes/model";
import { purseFor } from "../booking";
import { materialStock, nameMaterial, slotItem } from "./materials";
import { forgePlan, handleSeller, type JobOptions, type JobPlan, startIssue } from "./plan";

export const HANDLE_NAME = "Hardwood tool handle";

export interface JobOrder extends JobOptions {
  recipe: Recipe;
  count: number;
  /** The id of a related contract. */
  contract?: string;
  buyHandles?: boolean;
}

/** Starts a planned job: buys the missing handles and reserves the material, all in one. */
export function startProject(state: CampaignState, order: JobOrder): CraftingProject {
  // The order serves as the plan's options too, since it carries fine and batch. Nothing has been
  // changed up to the refusal below, so a refused order leaves no trace.
  const plan = forgePlan(order.recipe, order.count, order, state);
  // Buying is agreed to unless the order says false; leaving it out means yes.
  const issue = startIssue(plan, order.buyHandles !== false);
  if (issue) throw new Refusal(issue);
  const job = newJob(state, order, plan);
  state.crafting.push(job);
  // Handles are fetched only when the recipe needs some, and bought here, before the reservations
  // are made.
  const stock = {
    ironItem: slotItem(state, "iron"),
    charcoalItem: slotItem(state, "charcoal"),
    handleItem: plan.handles ? handlesFor(state, job, plan) : undefined,
  };
  // Stores the ids as ironItem, charcoalItem and handleItem in the plan; a material without a
  // stock item gets no entry.
  for (const [key, item] of Object.entries(stock)) if (item) job.plan![key] = item.id;
  reserve(stock.ironItem, plan.iron);
  reserve(stock.charcoalItem, plan.charcoal);
  reserve(stock.handleItem, plan.handles);
  return job;
}

/**
 * Adds to what other jobs hold: two jobs of 3 lb leave 6 lb reserved. Without an item or an amount
 * it does nothing.
 */
export function reserve(item: Item | undefined, qty: number): void {
  if (item && qty) item.reserved = round(num(item.reserved) + qty, 3);
}

/**
 * Builds the record only; the caller adds it to the state. Both the count and the amounts are
 * copied from the plan, so a later change to the recipe doesn't reach a job under way.
 */
function newJob(state: CampaignState, order: JobOrder, plan: JobPlan): CraftingProject {
  const { recipe, contract = "" } = order;
  const { n, iron, charcoal, handles, xp, fine, batch, hours } = plan;
  return {
    id: nextRecordId(state, "crafting", "CRAFT"),
    name: `${recipe.name}${n > 1 ? ` ×${n}` : ""}${fine ? " (fine)" : ""}`,
    kind: batch ? "Batch" : "Crafting",
    status: "In progress",
    reqs: `${iron} lb iron; ${charcoal} lb charcoal${handles ? `; ${counted(handles, "handle")}` : ""}`,
    output: `${n} × ${recipe.name}; +${xp} smith XP`,
    hoursReq: round(hours),
    hoursDone: 0,
    contract,
    plan: {
      recipeId: recipe.id,
      count: n,
      iron,
      charcoal,
      handles,
      xp,
      fine,
      batch,
      hero: activeId(state),
    },
  };
}

/** The stock of handles, with those that had to be bought for this job. */
function handlesFor(state: CampaignState, job: CraftingProject, plan: JobPlan): Item {
  // With one free handle and three needed, two are bought. If there is no stock item yet, an entry
  // is registered first, so the purchase has an id to go to.
  const { buyHandles: bought, seller, handlePrice } = plan;
  const item =
    materialStock(state, "handles").item ??
    registerItem(state, {
      id: seqId(Object.keys(state.itemNames), "EQ"),
      name: HANDLE_NAME,
      category: "Other",
      location: "Forge",
      unit: "item",
      source: `${seller}, ${handlePrice} gp each`,
    });
  nameMaterial(state, "handles", item.id);
  if (bought > 0) buy(state, job, plan, item.id);
  return itemOf(state, item.id)!;
}

function buy(
  state: CampaignState,
  job: CraftingProject,
  { buyHandles: qty, seller, handlePrice }: JobPlan,
  itemId: string,
): void {
  const evidence = `Bought from ${seller} for this job`;
  material(state, { itemId, qty, reason: "Purchased", project: job.id, evidence });
  const price = round(qty * handlePrice);
  // Handles without a price still enter the stock, but no gold entry is written.
  if (price) {
    gold(state, {
      category: "Purchase",
      desc: `${qty} tool ${qty === 1 ? "handle" : "handles"} for ${job.id}`,
      change: -price,
      relatedId: itemId,
      purse: purseFor(state, -price),
    });
  }
  // The trader's stock shrinks by what was sold and stops at zero; without a listed trader there
  // is nothing to reduce.
  const line = handleSeller(state);
  if (line) line.qty = Math.max(0, num(line.qty) - qty);
}
