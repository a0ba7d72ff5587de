/*
 * Puts the page's dialogs on the equipment object of the rules, which can thus call them without
 * importing the page, and has changes of the campaign searched for flagged gear. It works by being
 * imported; nothing is exported.
 */
import { onChange } from "../../campaign/live/events";
import { equipment } from "../../rules/gear";
import { tryEquip } from "./equipping";
import { review } from "./placement-review";
import { askSlot, noticeFlagged } from "./slot-question";

const dialogs = { askSlot, tryEquip, review };

type Dialogs = typeof dialogs;

declare module "../../campaign/neighbours/rules" {
  // The rules are there before the page's dialogs are.
  interface Equipment extends Partial<Dialogs> {}
}

Object.assign(equipment, dialogs);

onChange(noticeFlagged);
