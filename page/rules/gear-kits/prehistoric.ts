import { type EraRow, FOCUS, SHIELD } from "./rows";

export const PREHISTORIC: EraRow = {
  name: "Prehistoric",
  note: "Stone, bone and hide; no metalworking or firearms.",
  weapons: [
    {
      name: "Stone spear",
      k: "wt",
      props: "1d6 piercing · thrown (range 20/60) · versatile (1d8)",
    },
    { name: "Wooden club", k: "t", props: "1d4 bludgeoning · light" },
    {
      name: "Hunting bow",
      k: "s",
      props: "1d6 piercing · ammunition (range 80/320) · two-handed",
      ammo: "Stone-tipped arrows",
    },
    { name: "Stone maul", k: "w", props: "1d10 bludgeoning · heavy · two-handed" },
    {
      name: "Shaman's staff",
      k: "m",
      props: "1d6 bludgeoning · versatile (1d8) · spellcasting focus",
    },
    { name: "Bone knife", k: "ms", props: "1d4 piercing · finesse · light · thrown (range 20/60)" },
  ],
  armor: [
    { name: "Hide armor", k: "wt", props: "AC 12 + DEX (max 2) · medium armor" },
    { name: "Fur clothing", k: "mt", props: "AC 10 + DEX · no armor" },
    { name: "Layered hide", k: "st", props: "AC 11 + DEX · light armor" },
    { name: "Bone-plated hide", k: "w", props: "AC 14 + DEX (max 2) · medium armor" },
    { name: "Shaman's furs", k: "m", props: "AC 10 + DEX · no armor" },
  ],
  offhand: [
    { ...SHIELD, name: "Hide shield", k: "wt" },
    { ...FOCUS, name: "Spirit totem", k: "m" },
  ],
  packs: [
    {
      name: "Forager pack",
      k: "st",
      props: "Hide bag, waterskin, flint, cord, bone needle, sleeping hide",
    },
    {
      name: "Trail pack",
      k: "st",
      props: "Hide bag, waterskin, cord, fire-making stones, shelterskin, sling stones",
    },
    {
      name: "Hunting party pack",
      k: "w",
      props: "Hide bag, waterskin, cord, flint, spare spear heads, smoked meat",
    },
    {
      name: "Shaman's pouch",
      k: "m",
      props: "Herb pouch, bone charms, ochre, waterskin, fire stones",
    },
  ],
};
