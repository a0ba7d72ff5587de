/*
 * Gathers the functions of this folder into one object and hangs it on TW, where other code can
 * reach them without importing from here. Loading the module does the work: it sets TW.memory and
 * registers the "remember" key, through which the model's entries reach the record.
 */
import { html } from "../../basics/markup";
import { TW } from "../../tw";
import { registerKeys } from "../keys/table";
import { noteLocation } from "./arrival";
import { brief } from "./brief";
import { find, isHero, isPerson, isPlace, isRegular, people, places } from "./contacts";
import { addFact, forget } from "./facts";
import { KEEPER_SYSTEM } from "./instructions";
import { digest, keeperRequest, parseKeeper } from "./keeper";
import { remember } from "./remember";
import { statusOf } from "./status";
import { STATUS } from "./tables";
import { tidy } from "./tidy";
import { here, homeOf, lastPlace, link, region, splitLocation } from "./whereabouts";
import { key, unCode } from "./wording";

/** The places and people of a campaign, and what the story established about them. */
export const memory = {
  STATUS,
  KEEPER_SYSTEM,
  statusOf,
  key,
  unCode,
  isPlace,
  isPerson,
  isRegular,
  isHero,
  places,
  people,
  find,
  splitLocation,
  here,
  homeOf,
  region,
  lastPlace,
  link,
  addFact,
  forget,
  tidy,
  remember,
  noteLocation,
  brief,
  digest,
  keeperRequest,
  parseKeeper,
};

type WorldMemory = typeof memory;

/**
 * Merges the object's own type into the shared interface, so a function added to memory is typed
 * there without a second list.
 */
declare module "../../campaign/neighbours/services" {
  interface Memory extends WorldMemory {}
}

TW.memory = memory;

registerKeys({
  key: "remember",
  taught:
    'list of place entries {"place", "region", "dir", "in", "status", "facts", "replaces"} and person entries {"person", "g", "at", "role", "regular", "offers", "facts", "replaces"}',
  // Each line that remember gives back becomes one entry in the log.
  apply(s, value, log) {
    for (const line of remember(s, value)) log.op(html`${line}`);
  },
});
