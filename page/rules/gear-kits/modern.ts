import { type EraRow, FOCUS, SHIELD } from "./rows";

export const MODERN: EraRow = {
  name: "Modern",
  note: "Contemporary survival equipment. Armor and firearms use abstract house rules, not real-world ratings.",
  weapons: [
    {
      name: "AR-15",
      k: "ws",
      props: "1d12 piercing · ammunition (range 100/300) · two-handed · firearm",
      ammo: "Rifle ammunition",
    },
    { name: "Utility knife", k: "mst", props: "1d4 piercing · finesse · light" },
    {
      name: "Service pistol",
      k: "wst",
      props: "1d10 piercing · ammunition (range 40/120) · firearm",
      ammo: "Pistol ammunition",
    },
    {
      name: "Pump shotgun",
      k: "w",
      props: "1d10 piercing · ammunition (range 30/90) · two-handed · firearm",
      ammo: "Shotgun shells",
    },
    {
      name: "Compound crossbow",
      k: "s",
      props: "1d8 piercing · ammunition (range 80/320) · two-handed",
      ammo: "Crossbow bolts",
    },
    { name: "Collapsible baton", k: "mt", props: "1d4 bludgeoning · light" },
  ],
  armor: [
    { name: "Protective vest", k: "ws", props: "AC 14 + DEX (max 2) · medium armor" },
    { name: "Outdoor clothes", k: "mt", props: "AC 10 + DEX · no armor" },
    { name: "Plate carrier", k: "w", props: "AC 16 · heavy armor · stealth disadvantage" },
  ],
  offhand: [
    { ...SHIELD, name: "Ballistic shield", k: "w" },
    { ...FOCUS, name: "Occult focus (engraved pendant)", k: "m" },
  ],
  packs: [
    {
      name: "Survival pack",
      k: "wst",
      props:
        "Backpack, sleeping bag, canteen, flashlight, spare batteries, radio, first-aid supplies; no automatic healing",
    },
    {
      name: "Recon pack",
      k: "s",
      props: "Backpack, canteen, flashlight, spare batteries, binoculars, compass",
    },
    {
      name: "Researcher's bag",
      k: "m",
      props: "Laptop bag, notebooks, flashlight, spare batteries, old books, chalk, candles",
    },
  ],
};
