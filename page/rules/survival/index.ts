import type { Survival } from "../../campaign/neighbours";
import { TW } from "../../tw";
import { registerKeys } from "../keys/table";
import { header, meters, settings } from "./markup";
import { advance, hasNeeds, needs, setEnabled } from "./needs";
import { rations } from "./rations";
import { consume, fromStory } from "./servings";
import { kind, rationOf } from "./supplies";

/** Hunger and thirst: an optional part of a campaign that tells, and never harms. */
const rules = {
  on: hasNeeds,
  needs,
  advance,
  setEnabled,
  kind,
  rationOf,
  rations,
  consume,
  fromStory,
  meters,
  header,
  settings,
};

type Rules = typeof rules;

declare module "../../campaign/neighbours/rules" {
  // Open: the dialog of the supplies adds itself while it loads.
  interface Survival extends Rules {}
}

export const survival: Survival = rules;

TW.survival = survival;

registerKeys({
  key: "survival",
  taught: '{"drink": 1} or {"eat": 1}, optional "itemId"',
  apply: fromStory,
});
