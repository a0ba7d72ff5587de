/*
 * Handles the clicks that build, upgrade, customise and damage buildings. The first three keep the
 * state they began with and end in one shared start function, which compares campaigns before it
 * commits. Damage needs no such state and commits directly. The exported table ties these handlers
 * to the action names in the drawn buttons.
 */
import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { confirm } from "../../kit/dialogs";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { refuse, toast } from "../../kit/notices";
import { gp } from "../../kit/pieces";
import { type BuildingDefinition, catalogueOf } from "../../rules/economy/holdings/catalogue";
import {
  canAfford,
  startConstruction,
  type Upgrade,
  upgradeFor,
} from "../../rules/economy/holdings/construction";
import { customBuilding, toggleDamage } from "../../rules/economy/holdings/editing";

const FAILED = "The work could not be started.";

/** Begins a work in the campaign that the player saw when choosing it. */
function startBuild(seen: CampaignState, definition: BuildingDefinition, upgradeOf?: string): void {
  // A question or form can stay open while another campaign is loaded, and the work would then
  // start in the wrong one. Only the id is compared, so other changes within the same campaign
  // pass this check.
  if (get().campaign.id !== seen.campaign.id) {
    throw new Refusal("The campaign changed. Open construction again.");
  }
  commit("Construction started", (state) => void startConstruction(state, definition, upgradeOf));
}

function build(kind: string): void {
  const state = get();
  const row = catalogueOf(state.holdings?.type ?? "").find((one) => one.kind === kind);
  if (!row) return;
  try {
    // Without a third argument this is a new building; the upgrade below passes the id of the
    // existing one.
    startBuild(state, row);
  } catch (error) {
    refuse(error, FAILED);
  }
}

/**
 * Each good brings its own leading comma, so resources of 10 wood and 5 stone add ", 10 wood, 5
 * stone" after the gold, and a price without goods adds nothing.
 */
function costsOf({ definition, price }: Upgrade): string {
  const goods = Object.entries(price.res).map(([key, amount]) => `, ${amount} ${key}`);
  return `Costs ${gp(price.cost)}${goods.join("")} and ${definition.days} days. Its output, housing and bonuses multiply by the level.`;
}

async function upgrade(id: string): Promise<void> {
  const state = get();
  const { holdings } = state;
  const building = holdings?.buildings.find((one) => one.id === id);
  if (!holdings || !building) return;
  const next = upgradeFor(holdings, building);
  // The price is checked before the question, so the player isn't asked to confirm an upgrade that
  // cannot be paid. A non-empty answer is the reason and goes into the notice.
  const issue = canAfford(state, next.price);
  if (issue) {
    toast(`Upgrade to level ${next.level}: ${issue}`, "bad");
    return;
  }
  const question = `Upgrade ${building.name} to level ${next.level}?`;
  if (!(await confirm(question, costsOf(next), "Upgrade"))) return;
  try {
    startBuild(state, next.definition, id);
  } catch (error) {
    refuse(error, FAILED);
  }
}

const CUSTOM = [
  { key: "name", label: "Building", required: true, placeholder: "e.g. Guild library" },
  { key: "cost", label: "Gold cost", type: "number", default: 50 },
  { key: "wood", label: "Wood", type: "number" },
  { key: "stone", label: "Stone", type: "number" },
  { key: "days", label: "Days to build", type: "number", default: 3 },
  { key: "upkeep", label: "Upkeep (gp/day)", type: "number", default: 1 },
  { key: "housing", label: "Houses (people)", type: "number", default: 0 },
  {
    key: "produces",
    label: "Produces (resource)",
    placeholder: "food, wood, stone, ore, gold…",
  },
  { key: "amount", label: "Amount per day", type: "number" },
  { key: "desc", label: "What it does", type: "textarea" },
] as const satisfies readonly FormField[];

function buildOwn(): void {
  const state = get();
  form({
    title: "Custom building",
    wide: true,
    fields: CUSTOM,
    submit: "Start construction",
    // Uses the state from when the form opened, so the campaign check covers the time spent
    // filling it in. Errors are not caught here and pass on to the form.
    onSave: (values) => startBuild(state, customBuilding(values)),
  });
}

function changeStatus(id: string): void {
  commit("Building status changed", ({ holdings }) => {
    // Looked up by id in the state that the commit hands over, so the change lands there and not
    // in an earlier reading. An unknown id changes nothing.
    const building = holdings?.buildings.find((one) => one.id === id);
    if (building) toggleDamage(building);
  });
}

export const buildingClicks: ClickTable = {
  build: ({ kind = "" }) => build(kind),
  upgrade: ({ id = "" }) => upgrade(id),
  damage: ({ id = "" }) => changeStatus(id),
  custom: buildOwn,
};
