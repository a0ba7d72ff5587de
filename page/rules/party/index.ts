/*
 * Gathers the party's rules into one object, puts it on `TW` and registers the update keys through
 * which a reply changes the party. Both happen on import, so a module or test that needs them has
 * to import this one first. The handlers of the keys come from the neighbouring modules and are
 * only wired up here.
 */
import type { PartyMarkup } from "../../campaign/neighbours";
import { HERO_KEYS } from "../../campaign/record";
import { TW } from "../../tw";
import { COLORS, color } from "../heroes/colors";
import { label, list, nextUp, partyLevel } from "../heroes/list";
import { activeId, campaignOf, hero, idOf, on, packOf, view, withHero } from "../heroes/model";
import { registerKeys } from "../keys/table";
import { add } from "./add";
import { setAway } from "./away";
import { brief } from "./brief";
import { readClass, readSpecies } from "./companion-reading";
import { applyCompanions } from "./companion-updates";
import { addCompanion } from "./companions";
import { ensure } from "./ensure";
import { give, transfer } from "./gifts";
import { applyGifts, applyUpdate } from "./hero-updates";
import { guestLock, switchTo, switchUI } from "./keyboard";
import { canRemove, remove, removePlayerHero } from "./leaving";
import { splitLoot } from "./loot";
import { migrate } from "./migrate";
import { byName } from "./names";
import { raiseTo } from "./raise";
import { HERO_UPDATE_KEYS } from "./update-keys";
import { dismiss, setPresence } from "./whereabouts";

/**
 * The heroes of a campaign. The one at the keyboard has the campaign's own slots, so every
 * rule works on them unchanged; the others are parked and reached through `withHero`.
 */
export const party = {
  COLORS,
  HERO_KEYS,
  HERO_UPDATE_KEYS,
  color,
  on,
  ensure,
  migrate,
  hero,
  packOf,
  activeId,
  idOf,
  view,
  withHero,
  list,
  label,
  switchTo,
  switchUI,
  partyLevel,
  nextUp,
  guestLock,
  byName,
  add,
  raiseTo,
  canRemove,
  removePlayerHero,
  remove,
  setAway,
  give,
  transfer,
  splitLoot,
  applyUpdate,
  brief,
  readSpecies,
  readClass,
  addCompanion,
  setPresence,
  dismiss,
  applyCompanions,
};

/**
 * Adds `party` to the modules that `TW` is typed with. Because the type is taken from the object
 * itself, a function added above is known to callers without a second entry here.
 */
declare module "../../tw" {
  interface Modules {
    party: typeof party & PartyMarkup;
  }
}

TW.party = party;

// The handlers work on a whole campaign, so each `apply` passes its state through `campaignOf`
// first.
registerKeys(
  {
    key: "companions",
    taught:
      'list of {"name", "species", "class", "subclass", "kind", "level", "role", "notes", "abilities": {six scores}, "skills": [names]}; {"name", "present": false, "location", "assignment"}; {"name", "present": true}; {"name", "leave": true}',
    apply: (state, value, log) => applyCompanions(campaignOf(state), value, log),
  },
  {
    key: "give",
    taught:
      'list of {"from": exact hero name, "to": exact hero name, "itemId": the giver\'s item id, "qty"}',
    apply: (state, value, log) => applyGifts(campaignOf(state), value, log),
  },
  {
    key: "heroes",
    taught: '{"<hero name>": {"character": {…}, …}}',
    // Only this key hands on the block it stands in. `applyUpdate` compares it with the changes of
    // the hero at the keyboard, so that gold told both beside "heroes" and under that hero's name
    // is booked once.
    apply: (state, value, log, block) => applyUpdate(campaignOf(state), value, log, block),
  },
);
