/*
 * Draws the job planner and starts the job it describes. The player's choices live in memory();
 * planner combines them with the campaign state, has forgePlan work out the amounts and startIssue
 * the reason not to start, and draws both. A changed choice is written to memory and, except for
 * the contract text, redraws the planner element alone. start passes the same choices to
 * startProject inside commit. The data-act and data-field names in the markup have to match the
 * keys of plannerClicks and plannerFields.
 */
import { html, type Markup } from "../../basics/markup";
import { round } from "../../basics/numbers";
import { fmtDuration } from "../../campaign/figures/clock";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Recipe } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { refuse } from "../../kit/notices";
import { empty, gp, qty, t } from "../../kit/pieces";
import { actionButton, dials, gauge } from "../../kit/shared";
import { type Material, slotItem } from "../../rules/economy/crafting/materials";
import { forgePlan, type JobPlan, startIssue } from "../../rules/economy/crafting/plan";
import { startProject } from "../../rules/economy/crafting/start";
import { materialForm } from "./material-form";
import { chosenRecipe, memory } from "./memory";

function controls(state: CampaignState, recipe: Recipe, plan: JobPlan): Markup {
  // The tick shows the remembered choice, while the plan decides whether it can be changed. A
  // batch tick therefore stays visible, but disabled, when the plan doesn't allow batch work.
  const tick = (field: string, label: string, isOn: boolean, isOff: boolean): Markup => html`
    <label class="check"><input type="checkbox" data-field="${field}"${isOn && html` checked`}${isOff && html` disabled`}>${label}</label>`;
  return html`
    <div class="planner-pick">
      <select data-field="recipe" aria-label="Recipe">${state.recipes.map(
        ({ id, name }) =>
          html`<option value="${id}"${id === recipe.id && html` selected`}>${id} · ${name}</option>`,
      )}</select>
      <div class="stepped" role="group" aria-label="How many">
        <button type="button" data-act="less" aria-label="One less">−</button>
        <input type="number" min="1" data-field="count" aria-label="How many" value="${plan.n}">
        <button type="button" data-act="more" aria-label="One more">+</button></div>
    </div>
    <div class="row">
      ${tick("batch", "Batch (−20% time)", memory().batch, !plan.batchOk)}
      ${tick("fine", "Fine quality", memory().fine, !plan.fineOk)}</div>`;
}

function figures(recipe: Recipe, plan: JobPlan): Markup {
  // batch means the rate is in use, batchOk only that it is allowed, so the note tells apart used,
  // available and not possible.
  const { batch, batchOk, fine, hours, xp, cost, value, profit } = plan;
  return dials([
    {
      label: "Work time",
      figure: fmtDuration(hours * 60),
      note: batch ? "Batch rate" : batchOk ? "Batch available" : "Single-item rate",
    },
    {
      label: "Smithing XP",
      figure: `+${xp}`,
      note: fine ? "Fine ×1.4" : `${recipe.xp ?? 0} each`,
    },
    { label: "Material cost", figure: gp(cost), note: "at supply prices" },
    {
      label: "Sale value",
      figure: gp(value),
      note: html`<span class="${profit < 0 ? "bad" : "good"}">Profit ${gp(profit)}</span> · not a guaranteed buyer`,
    },
  ]);
}

interface Need {
  name: string;
  need: number;
  free: number;
  unit?: string;
  /** A material without an item of its own can't be counted until the player names it. */
  slot?: Material;
}

function need(state: CampaignState, { name, need: wanted, free, unit = "", slot }: Need): Markup {
  // Handles have no slot and shrink to "none" when the plan wants none. Iron and charcoal keep
  // their gauge even at zero.
  if (!wanted && !slot)
    return html`<div class="gauge"><p><b>none</b> <small>${name}</small></p></div>`;
  // The button to name an item appears only for a slot material that is wanted and has no item
  // yet. Handles never get it.
  const isUnnamed = slot && wanted > 0 && !slotItem(state, slot);
  return html`
    <div>${gauge({
      value: wanted,
      // An empty shelf shows as a full red bar.
      most: Math.max(free, 1e-6),
      figure: `${qty(wanted)}${unit}`,
      unit: `${name} / ${qty(free)} free`,
      isLimit: true,
    })}
    ${isUnnamed && actionButton({ label: `Which is your ${name}?`, press: html`data-act="material" data-slot="${slot}"`, look: "ghost" }, "small")}</div>`;
}

function needs(state: CampaignState, plan: JobPlan): Markup {
  const { iron, charcoal, handles, haveIron, haveCoal, haveHandles } = plan;
  const all: readonly Need[] = [
    { name: "iron", need: iron, free: haveIron, unit: " lb", slot: "iron" },
    { name: "charcoal", need: charcoal, free: haveCoal, unit: " lb", slot: "charcoal" },
    { name: "handles", need: handles, free: haveHandles },
  ];
  return html`<div class="planner-needs">${all.map((one) => need(state, one))}</div>`;
}

/**
 * Drawn only when the plan has handles to buy. The tick comes from memory, and startIssue receives
 * it too, so clearing it can change whether the job may start.
 */
function buying({ buyHandles: count, seller, handlePrice, sellerHandles }: JobPlan): Markup {
  // Rounding removes the residue of decimal arithmetic, such as 3 × 0.1 giving
  // 0.30000000000000004.
  const price = gp(round(count * handlePrice));
  // A seller whose stock is not a finite number gets no count in the label.
  const there = Number.isFinite(sellerHandles) ? ` · ${qty(sellerHandles)} in her stock` : "";
  const what = count === 1 ? "handle" : "handles";
  return html`
    <label class="check"><input type="checkbox" data-field="buyHandles"${memory().buyHandles && html` checked`}>Buy ${qty(count)} ${what} from ${seller} when starting (${price}${there})</label>`;
}

/** What making something takes and yields, before anything is committed. */
export function planner(state: CampaignState): Markup {
  const recipe = chosenRecipe(state);
  if (!recipe) return empty("No recipes yet. Add one in the recipe book below.");
  const plan = forgePlan(recipe, memory().count, memory(), state);
  // One text does two things: it disables the start button and is printed below it as the reason.
  const issue = startIssue(plan, memory().buyHandles);
  return html`
    ${controls(state, recipe, plan)}
    ${figures(recipe, plan)}
    ${needs(state, plan)}
    ${plan.buyHandles > 0 && buying(plan)}
    <p class="planner-quality"><b>Quality</b> ${plan.check}${recipe.notes && html` · ${t(recipe.notes)}`}</p>
    <div class="planner-start">
      <input data-field="contract" aria-label="Related contract (optional)" placeholder="Related contract (optional) e.g. COM-013" value="${memory().contract}">
      ${actionButton({ label: "Start project & reserve materials", look: issue ? undefined : "ember", disabled: !!issue, press: html`data-act="start"` })}
      ${issue && html`<p class="bad">${issue}</p>`}
    </div>`;
}

/** The planner alone: the rest of the screen doesn't follow every choice. */
function redraw(): void {
  // The element is absent while the planner isn't on the page; the choice is kept in memory all
  // the same.
  const root = document.getElementById("planner");
  if (root) draw(root, planner(get()));
}

function setCount(count: number): void {
  // Brings any input to a whole number of at least 1: 2.7 becomes 2, while 0, -3 and NaN all
  // become 1. The inner "|| 1" is needed for NaN, which Math.max would pass on.
  memory().count = Math.max(1, Math.floor(count) || 1);
  redraw();
}

function start(): void {
  const recipe = chosenRecipe(get());
  if (!recipe) return;
  const { count } = memory();
  try {
    // memory().recipe is an id but startProject is given the record, so recipe has to follow the
    // spread. It is looked up again in the state being changed, with the one found before as a
    // fallback.
    commit(`Started ${recipe.name} ×${count}`, (now) =>
      startProject(now, { ...memory(), recipe: chosenRecipe(now) ?? recipe }),
    );
  } catch (error) {
    refuse(error, "The project could not be started.");
  }
}

export const plannerClicks: ClickTable = {
  // At a count of 1 this asks for 0, which setCount turns back into 1.
  less: () => setCount(memory().count - 1),
  more: () => setCount(memory().count + 1),
  // The cast relies on need, which writes data-slot only from a Material.
  material: ({ slot }) => materialForm(slot as Material),
  start,
};

const keep =
  (key: "recipe" | "batch" | "fine" | "buyHandles") =>
  (value: unknown): void => {
    // The value is stored as it comes, without conversion, so ticks must arrive as booleans and
    // the recipe as its id.
    Object.assign(memory(), { [key]: value });
    redraw();
  };

export const plannerFields: FieldTable = {
  recipe: keep("recipe"),
  batch: keep("batch"),
  fine: keep("fine"),
  buyHandles: keep("buyHandles"),
  // A cleared field gives Number("") = 0 and so falls back to 1.
  count: (value) => setCount(Number(value)),
  // No redraw follows; the text only has to be in memory by the time start reads it.
  contract: (value) => {
    memory().contract = String(value).trim();
  },
};
