import { type EraRow, FOCUS, SHIELD } from "./rows";

export const INDUSTRIAL: EraRow = {
  name: "Industrial",
  note: "Steam, railways and early electrical technology. Weapons use house rules.",
  weapons: [
    {
      name: "Revolver",
      k: "wst",
      props: "1d10 piercing · ammunition (range 40/120) · firearm",
      ammo: "Revolver cartridges",
    },
    { name: "Truncheon", k: "mt", props: "1d4 bludgeoning · light" },
    {
      name: "Hunting rifle",
      k: "s",
      props: "1d12 piercing · ammunition (range 100/300) · two-handed · firearm",
      ammo: "Rifle cartridges",
    },
    {
      name: "Shotgun",
      k: "w",
      props: "1d10 piercing · ammunition (range 30/90) · two-handed · firearm",
      ammo: "Shotgun shells",
    },
    { name: "Sabre", k: "w", props: "1d8 slashing" },
    { name: "Walking cane", k: "m", props: "1d4 bludgeoning · light" },
  ],
  armor: [
    { name: "Reinforced coat", k: "st", props: "AC 12 + DEX · light armor" },
    { name: "Work clothes", k: "mt", props: "AC 10 + DEX · no armor" },
    { name: "Protective vest", k: "w", props: "AC 13 + DEX (max 2) · medium armor" },
    { name: "Scholar's suit", k: "m", props: "AC 10 + DEX · no armor" },
  ],
  offhand: [
    { ...SHIELD, name: "Steel shield", k: "w" },
    { ...FOCUS, name: "Occult lens", k: "m" },
  ],
  packs: [
    {
      name: "Expedition pack",
      k: "wst",
      props: "Backpack, blanket, canteen, lantern, oil, compass, repair tools",
    },
    {
      name: "Medic pack",
      k: "t",
      props: "Satchel, canteen, blanket, bandages, soap, medical notebook; no automatic healing",
    },
    {
      name: "Laboratory satchel",
      k: "m",
      props: "Satchel, notebook, chemical reagents, glass vials, magnifying lens, candles",
    },
  ],
};
