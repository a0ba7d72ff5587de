import { type EraRow, FOCUS, SHIELD } from "./rows";

export const MEDIEVAL: EraRow = {
  name: "Medieval",
  note: "Classic fantasy equipment: castles, steel, bows and adventuring packs.",
  weapons: [
    { name: "Longsword", k: "wt", props: "1d8 slashing · versatile (1d10)" },
    { name: "Dagger", k: "mst", props: "1d4 piercing · finesse · light · thrown (range 20/60)" },
    {
      name: "Shortbow",
      k: "s",
      props: "1d6 piercing · ammunition (range 80/320) · two-handed",
      ammo: "Arrows",
    },
    { name: "Greataxe", k: "w", props: "1d12 slashing · heavy · two-handed" },
    { name: "Warhammer", k: "w", props: "1d8 bludgeoning · versatile (1d10)" },
    { name: "Quarterstaff", k: "mt", props: "1d6 bludgeoning · versatile (1d8)" },
    {
      name: "Longbow",
      k: "s",
      props: "1d8 piercing · ammunition (range 150/600) · heavy · two-handed",
      ammo: "Arrows",
    },
    {
      name: "Light crossbow",
      k: "mst",
      props: "1d8 piercing · ammunition (range 80/320) · loading · two-handed",
      ammo: "Crossbow bolts",
    },
  ],
  armor: [
    { name: "Chain mail", k: "w", props: "AC 16 · heavy armor · stealth disadvantage" },
    { name: "Travelling clothes", k: "mt", props: "AC 10 + DEX · no armor" },
    { name: "Leather armor", k: "st", props: "AC 11 + DEX · light armor" },
    {
      name: "Scale mail",
      k: "wt",
      props: "AC 14 + DEX (max 2) · medium armor · stealth disadvantage",
    },
    { name: "Mage's robes", k: "m", props: "AC 10 + DEX · no armor" },
    { name: "Studded leather", k: "s", props: "AC 12 + DEX · light armor" },
  ],
  offhand: [
    { ...SHIELD, name: "Shield", k: "wt" },
    {
      ...FOCUS,
      name: "Arcane focus (crystal orb)",
      k: "m",
      props: "Spellcasting focus for arcane spells; no combat use",
    },
    {
      ...FOCUS,
      name: "Holy symbol",
      k: "mt",
      props: "Spellcasting focus for divine spells; no combat use",
    },
  ],
  packs: [
    {
      name: "Explorer's pack",
      k: "wst",
      props: "Backpack, bedroll, tinderbox, torches, waterskin, rope",
    },
    {
      name: "Scholar's pack",
      k: "m",
      props: "Backpack, blanket, notebook, ink, pen, candle, waterskin",
    },
    {
      name: "Dungeoneer's pack",
      k: "ws",
      props: "Backpack, crowbar, hammer, pitons, torches, tinderbox, waterskin, rope",
    },
    { name: "Arcane kit", k: "m", props: "Component pouch, spellbook, ink, quill, candles, chalk" },
  ],
};
