/*
 * Gathers the venture rules into one object and makes it reachable as TW.ventures. Importing this
 * module has effects of its own: it sets that property and registers venturesKey. Helpers left out
 * of the object, such as dismiss and isUnsettled, have to be imported from their own modules.
 */
import { TW } from "../../../tw";
import { registerKeys } from "../../keys/table";
import { moduleBalance, modulePost, moveGold, post } from "./books";
import { brief } from "./brief";
import { upsertStaff } from "./crew";
import { awardCrew, memberTracks } from "./crew-tracks";
import { dailyChange } from "./daily";
import { onHand, treasury } from "./logs";
import { migrate } from "./migrate";
import { moveStock } from "./moving-stock";
import { dailyNet, lineDays, memberDays, owed, paid, teams, wagesPerDay } from "./owed";
import { bookEntries, ownerExists, ownerId, ownerName } from "./owner";
import { blank, find, forLink, list } from "./records";
import { settle, settleAll } from "./settle";
import { stockChange, stockValue } from "./stock";
import { KINDS, STATUSES, TIES } from "./tables";
import { applyUpdate, venturesKey } from "./update";

/** The businesses and organisations that the player runs or backs: crew, stock, money. */
export const ventures = {
  KINDS,
  STATUSES,
  TIES,
  list,
  find,
  forLink,
  blank,
  migrate,
  treasury,
  paid,
  wagesPerDay,
  dailyNet,
  teams,
  memberDays,
  lineDays,
  owed,
  ownerId,
  ownerExists,
  ownerName,
  bookEntries,
  post,
  modulePost,
  moduleBalance,
  dailyChange,
  moveGold,
  settle,
  settleAll,
  upsertStaff,
  awardCrew,
  memberTracks,
  onHand,
  stockValue,
  stockChange,
  moveStock,
  applyUpdate,
  brief,
};

/**
 * Taken from the object itself, so a function added above is typed for users of the interface
 * without a second declaration.
 */
type VentureRules = typeof ventures;

declare module "../../../campaign/neighbours/rules" {
  // Declaration merging adds these members to the Ventures interface of the other module, at no
  // cost at run time.
  interface Ventures extends VentureRules {}
}

TW.ventures = ventures;

registerKeys(venturesKey);
