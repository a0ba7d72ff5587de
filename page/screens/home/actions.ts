/*
 * Ties the names of the Hub's buttons to what a click does. Most go through play(), which looks up
 * TW.flows at the moment of the click and does nothing while it isn't there.
 */
import type { Flows } from "../../campaign/neighbours";
import { dice } from "../../dice";
import type { ClickHandler, ClickTable, Hooks } from "../../kit/delegate";
import { TW } from "../../tw";
import { hideSteps } from "./getting-started";
import { editLeftOff } from "./left-off";

/** Opens a dialog of play. */
const play =
  (open: (flows: Flows, data: Hooks) => unknown): ClickHandler =>
  (data) =>
    TW.flows && open(TW.flows, data);

/**
 * A pip gives a use back or spends one: full, it passes -1 to featureUse, otherwise 1.
 */
export const clicks: ClickTable = {
  dmg: play((flows) => flows.hp("damage")),
  heal: play((flows) => flows.hp("heal")),
  gold: play((flows) => flows.gold()),
  short: play((flows) => flows.shortRest()),
  long: play((flows) => flows.longRest()),
  item: play((flows) => flows.itemEvent()),
  xp: play((flows) => flows.xp()),
  journal: play((flows) => flows.journal()),
  pip: play((flows, { feature, full }) => flows.featureUse(Number(feature), full ? -1 : 1)),
  roll20: () => dice.roll({ label: "d20", expr: "1d20" }),
  editNow: editLeftOff,
  tourDone: hideSteps,
};
