/*
 * Lists the weapons, armor, offhand pieces and packs of one era as plain data for the starting
 * kits. A chosen piece is looked up in its era's list by position, so putting a row in the middle
 * or reordering rows can change what an existing choice gives.
 */
import { type EraRow, FOCUS, SHIELD } from "./rows";

/**
 * Some of the text is read by code. The words "two-handed" in a weapon's props keep the offhand
 * piece from being equipped, and ammo names the ammunition handed out with the weapon. In the
 * offhand rows, name and k follow the spread so that they replace those of SHIELD or FOCUS.
 */
export const ANCIENT: EraRow = {
  name: "Ancient",
  note: "Bronze and iron city-states, sandals, shields and sailing galleys.",
  weapons: [
    {
      name: "Bronze spear",
      k: "wt",
      props: "1d6 piercing · thrown (range 20/60) · versatile (1d8)",
    },
    { name: "Short sword", k: "wst", props: "1d6 piercing · finesse · light" },
    {
      name: "Recurve bow",
      k: "s",
      props: "1d6 piercing · ammunition (range 80/320) · two-handed",
      ammo: "Arrows",
    },
    { name: "Bronze axe", k: "w", props: "1d8 slashing · versatile (1d10)" },
    {
      name: "Priest's staff",
      k: "m",
      props: "1d6 bludgeoning · versatile (1d8) · spellcasting focus",
    },
    {
      name: "Sling",
      k: "mst",
      props: "1d4 bludgeoning · ammunition (range 30/120)",
      ammo: "Sling stones",
    },
  ],
  armor: [
    {
      name: "Scale armor",
      k: "w",
      props: "AC 14 + DEX (max 2) · medium armor · stealth disadvantage",
    },
    { name: "Linen clothing", k: "mt", props: "AC 10 + DEX · no armor" },
    { name: "Padded armor", k: "st", props: "AC 11 + DEX · light armor · stealth disadvantage" },
    { name: "Bronze cuirass", k: "w", props: "AC 15 + DEX (max 2) · medium armor" },
    { name: "Temple robes", k: "m", props: "AC 10 + DEX · no armor" },
  ],
  offhand: [
    { ...SHIELD, name: "Bronze shield", k: "wt" },
    { ...FOCUS, name: "Sacred amulet", k: "m" },
  ],
  packs: [
    { name: "Traveller pack", k: "st", props: "Satchel, waterskin, blanket, oil lamp, oil, rope" },
    {
      name: "Scholar pack",
      k: "m",
      props: "Satchel, waterskin, blanket, wax tablets, stylus, scroll case",
    },
    {
      name: "Soldier's pack",
      k: "w",
      props: "Satchel, waterskin, bedroll, mess kit, whetstone, rope",
    },
    {
      name: "Temple kit",
      k: "m",
      props: "Satchel, incense, lamp oil, sacred texts, chalk, offering bowl",
    },
  ],
};
