import type { CampaignState, VentureLink } from "../../../campaign/record";
import { FIRST_ID } from "../../../campaign/saves/keys";

/* What the forms offer. The records store whatever text they are given. */

export const KINDS = [
  "Forge",
  "Shop",
  "Guild",
  "Town",
  "Base",
  "Tavern",
  "Farm",
  "Mine",
  "Caravan",
  "Crew",
  "Trading partner",
  "Other",
] as const;

/** Every status but the last one is paid. */
export const STATUSES = ["Working", "Off duty", "On assignment", "Injured", "Departed"] as const;

export const TIES = ["Owned", "Partner", "Investment", "Patron"] as const;

interface Linked {
  link: VentureLink;
  /** False while the module has no record to be served. */
  isThere(state: CampaignState): boolean;
  name(state: CampaignState): string;
  kind(state: CampaignState): string;
  notes: string;
}

/** The venture that each module's screen books through, in the order in which they are made. */
export const LINKED: readonly Linked[] = [
  {
    link: "business",
    isThere: () => true,
    name: ({ campaign: { id, labels } }) =>
      id === FIRST_ID ? "The Iron Wumple" : labels.business || "Business",
    kind: () => "Forge",
    notes: "Your workshop. Hire smiths and apprentices here; wages come out of your gold.",
  },
  {
    link: "guild",
    isThere: ({ guild }) => !!guild,
    name: ({ guild }) => guild!.name,
    kind: () => "Guild",
    notes:
      "Guild staff you employ (cooks, quartermaster, armorer…). Adventurers and their teams live on the Guild screen.",
  },
  {
    link: "holdings",
    isThere: ({ holdings }) => !!holdings,
    name: ({ holdings }) => holdings!.name,
    kind: ({ holdings }) => (holdings!.type === "base" ? "Base" : "Town"),
    notes: "People you hire for the settlement — merchants, builders, guards.",
  },
];
