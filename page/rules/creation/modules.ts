/**
 * Lists the parts of the program that a campaign can switch on, each with an id, a label, an icon
 * and a short description. The array is the single source: the union of ids is derived from it, so
 * a new entry extends the type as well. Campaigns store the ids, which makes them the lasting part
 * of an entry, while labels and descriptions are only text.
 */
export const MODULES = [
  {
    id: "survival",
    label: "Survival · hunger & thirst",
    icon: "heart",
    desc: "Per-hero food and water reserves, game-time needs and supply consumption",
  },
  {
    id: "character",
    label: "Character sheet",
    icon: "user",
    desc: "Abilities, rolls, HP, features, conditions, level-ups",
  },
  {
    id: "combat",
    label: "Combat tracker",
    icon: "swords",
    desc: "Initiative, foes, HP, turn order, ammo",
  },
  {
    id: "inventory",
    label: "Inventory & armory",
    icon: "bag",
    desc: "Everything owned, with storage areas like an armory or vault",
  },
  {
    id: "gold",
    label: "Gold & treasury",
    icon: "coins",
    desc: "Every coin in and out, carried vs. stored",
  },
  {
    id: "progression",
    label: "XP & levels",
    icon: "trophy",
    desc: "Character XP plus an optional custom skill track (like Smithing)",
  },
  {
    id: "business",
    label: "Workshop / business",
    icon: "anvil",
    desc: "Recipes, crafting jobs, orders — a forge, tavern, apothecary…",
  },
  {
    id: "contracts",
    label: "Contracts & quests",
    icon: "scroll",
    desc: "Jobs, commissions and quests with pay and deadlines",
  },
  {
    id: "holdings",
    label: "Town / base builder",
    icon: "home",
    desc: "Buildings & facilities, resources, population, construction",
  },
  {
    id: "guild",
    label: "Guild / organization",
    icon: "shield",
    desc: "Members, ranks, missions, reputation, charter rules",
  },
  {
    id: "world",
    label: "People & places",
    icon: "map",
    desc: "NPCs, locations, traders and their stock",
  },
  {
    id: "ventures",
    label: "Ventures & crews",
    icon: "coins",
    desc: "Businesses you run: the people you hire, their stock, treasury and daily books",
  },
] as const satisfies readonly Module[];

/**
 * Only checks the entries. The list itself keeps its narrower literal types through "as const";
 * annotated as Module[], its ids would be plain strings.
 */
interface Module {
  id: string;
  label: string;
  icon: string;
  desc: string;
}

/**
 * A draft holds its modules as plain strings, so renaming an id here raises no type error where
 * code asks for "business" by name.
 */
export type ModuleId = (typeof MODULES)[number]["id"];
