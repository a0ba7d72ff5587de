import type { Loose } from "../../basics/data";
import { textOf } from "../figures/collections";
import type { Attack, CampaignState } from "../record";
import { FIRST_ID } from "../saves/keys";

/**
 * The first campaign was played before the record named its own kind, modules and material
 * slots. A save without them is that campaign, or a copy of it.
 */
export const firstCampaign = (): Loose => ({
  id: FIRST_ID,
  name: "The Iron Wumple",
  format: "custom",
  preset: "forge",
  modules: [
    "character",
    "combat",
    "inventory",
    "gold",
    "progression",
    "business",
    "contracts",
    "world",
  ],
  color: "",
  setting: "",
});

export const FIRST_LABELS = { business: "Forge", track: "Smithing" };

export const FIRST_RESOURCES = {
  iron: "MT-001",
  charcoal: "MT-002",
  food: "EQ-009",
  handles: "",
};

/** The attacks of its hero, whose sheet held none of them. */
export const firstAttacks = (): Attack[] => [
  {
    name: "Maul",
    bonus: 5,
    damage: "2d6+3",
    type: "bludgeoning",
    heavyHammer: true,
    notes: "Two-handed, heavy. Heavy Hammer Training rerolls one damage die showing 1 each turn.",
  },
  {
    name: "Goblin small crossbow",
    bonus: 2,
    damage: "1d6",
    type: "piercing",
    notes: "Range 60/240 ft, loading, two-handed. Carried, not equipped.",
  },
  {
    name: "Hunting knife",
    bonus: 5,
    damage: "1d4+3",
    type: "piercing",
    notes: "Ordinary utility knife (improvised as dagger).",
  },
];

export const FIRST_SKILLS = ["Athletics", "Investigation", "Nature", "Perception", "Survival"];
export const FIRST_SAVES = ["STR", "CON"];

/** What is known of people and places today, by what an old save still says of them. */
const CONTACTS = [
  {
    id: "LOC-003",
    field: "relationship",
    old: "combat pending",
    now: "Cleared Day 7 — both goblins defeated, camp searched",
  },
  {
    id: "LOC-004",
    field: "relationship",
    old: "alerted",
    now: "Cleared Day 9 — boss and both guards defeated",
  },
  {
    id: "NPC-008",
    field: "status",
    old: "offer pending",
    now: "Day 4 boar offer lapsed (boar sold whole to Tobin). Day 10: bought 2 goblin knives for 1.5 gp.",
  },
] as const;

/** Corrects its story where the save was taken before the facts were; other campaigns have none. */
export function mendFirstCampaign(state: CampaignState): void {
  const { rules, story, meta, ledger, character } = state;
  for (const rule of rules) {
    if (rule.k !== "Crafting and economy") continue;
    rule.v = rule.v.replace(/8-hour workday/i, "elapsed-time tracking with no daily work-hour cap");
  }
  for (const line of story.sellerStock) {
    if (line.qty !== 30 || !/bessa/i.test(line.seller)) continue;
    if (!/workable iron/i.test(line.item)) continue;
    line.qty = 4;
    line.notes = "Day 22 retail stock per Bessa (30 lb at opening; bought down since)";
  }
  for (const { id, field, old, now } of CONTACTS) {
    const contact = story.contacts.find((one) => one.id === id);
    if (contact && textOf(contact[field]).includes(old)) contact[field] = now;
  }
  if (!meta.goldCarried && ledger.at(-1)?.id === "D22-RESTOREPAY") meta.goldCarried = 18;
  for (const attack of character.attacks) {
    if (attack.name.includes("crossbow") && !attack.ammo) attack.ammo = "EQ-014";
  }
}
