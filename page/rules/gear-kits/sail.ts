import { type EraRow, FOCUS, SHIELD } from "./rows";

export const SAIL: EraRow = {
  name: "Age of Sail",
  note: "Sailing ships, flintlocks and trade routes. Firearm statistics are house rules.",
  weapons: [
    { name: "Cutlass", k: "wt", props: "1d6 slashing · finesse · light" },
    {
      name: "Flintlock pistol",
      k: "wst",
      props: "1d10 piercing · ammunition (range 30/90) · loading · firearm",
      ammo: "Pistol cartridges",
    },
    {
      name: "Musket",
      k: "s",
      props: "1d12 piercing · ammunition (range 40/120) · loading · two-handed · firearm",
      ammo: "Musket cartridges",
    },
    { name: "Boarding axe", k: "w", props: "1d8 slashing · versatile (1d10)" },
    { name: "Sword cane", k: "m", props: "1d6 piercing · finesse" },
    { name: "Rapier", k: "ws", props: "1d8 piercing · finesse" },
  ],
  armor: [
    { name: "Buff coat", k: "st", props: "AC 12 + DEX · light armor" },
    { name: "Sailor clothes", k: "mt", props: "AC 10 + DEX · no armor" },
    { name: "Breastplate", k: "w", props: "AC 14 + DEX (max 2) · medium armor" },
    { name: "Scholar's coat", k: "m", props: "AC 10 + DEX · no armor" },
  ],
  offhand: [
    { ...SHIELD, name: "Buckler", k: "wt" },
    { ...FOCUS, name: "Brass talisman", k: "m" },
  ],
  packs: [
    {
      name: "Sailor pack",
      k: "wst",
      props: "Sea bag, hammock, waterskin, rope, lantern, oil, repair needle",
    },
    {
      name: "Navigator pack",
      k: "mt",
      props: "Satchel, waterskin, blanket, compass, chart case, ink and pen",
    },
    {
      name: "Occult satchel",
      k: "m",
      props: "Satchel, almanac, star charts, candles, chalk, curio box",
    },
  ],
};
