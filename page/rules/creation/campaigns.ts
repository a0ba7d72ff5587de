/*
 * Gathers the tables and builders of hero and campaign creation into one object and publishes it
 * as TW.campaigns. The type of that object is merged into the shared Campaigns interface, so code
 * that reaches it through TW sees the same members with their exact types. Publishing happens
 * while the module loads, so it must be loaded before anything reads these members from TW.
 */
import type { Campaigns } from "../../campaign/neighbours";
import { TW } from "../../tw";
import { armorClass } from "./armor";
import { BACKGROUNDS } from "./backgrounds";
import { CLASS_CHOICES } from "./class-choices";
import { CLASS_EASE, CLASSES } from "./classes";
import { DRAGON_COLORS, DRAGONS } from "./dragons";
import { applyDrawbacks } from "./drawbacks";
import { newGuild } from "./guild";
import { HOLDING_TIERS, newHoldings } from "./holdings";
import { profFor, TRACK_XP, XP_TABLE } from "./levels";
import { MIXED, mixedSpecies, parentGifts } from "./mixed-heritage";
import { MODULES } from "./modules";
import { CUSTOM_ARMOR, CUSTOM_WEAPONS, customClass, customSpecies, OTHER } from "./own-rulebook";
import { ALIGNMENTS, PERSONA } from "./persona";
import { PRESETS } from "./presets";
import { QUICK_HEROES } from "./quick-heroes";
import { POINT_COST, STANDARD_ARRAY, suggestOrder } from "./scores";
import { LINEAGES, SPECIES } from "./species";
import { classTag, speciesTag, TRAITS } from "./traits";

/**
 * The shorthand keys are the names callers use on TW.campaigns, so renaming an import here also
 * renames a public member.
 */
const creation = {
  MODULES,
  PRESETS,
  XP_TABLE,
  TRACK_XP,
  STANDARD_ARRAY,
  HOLDING_TIERS,
  profFor,
  newHoldings,
  newGuild,
  CLASSES,
  SPECIES,
  BACKGROUNDS,
  LINEAGES,
  DRAGONS,
  DRAGON_COLORS,
  CLASS_CHOICES,
  ALIGNMENTS,
  PERSONA,
  POINT_COST,
  CLASS_EASE,
  QUICK_HEROES,
  OTHER,
  MIXED,
  CUSTOM_WEAPONS,
  CUSTOM_ARMOR,
  TRAITS,
  speciesTag,
  classTag,
  armorClass,
  applyDrawbacks,
  customSpecies,
  mixedSpecies,
  parentGifts,
  customClass,
  suggestOrder,
};

/**
 * Taken from the object itself, so a member added above reaches the interface without a second
 * declaration.
 */
type Creation = typeof creation;

declare module "../../campaign/neighbours/rules" {
  // Open: the wizard and the campaign tabs add their own members while they load.
  interface Campaigns extends Creation {}
}

/**
 * This is the same object under the wider type, not a copy, so members added later through
 * TW.campaigns show up here too. A member declared elsewhere as required would break this
 * assignment at compile time, because creation does not hold it.
 */
export const campaigns: Campaigns = creation;

TW.campaigns = campaigns;
