export interface Contract {
  id: string;
  kind?: string;
  client: string;
  status: string;
  objective: string;
  pay: number | null;
  reward?: string;
  acceptedDay?: number | null;
  dueDay?: number | null;
  project?: string;
  notes?: string;
  log?: { day: number; time: string; t: string }[];
  summary?: string;
  doneDay?: number;
  deliveryReceipt?: { day: number; time: string; heroId: string };
}

/** What a planned crafting job set aside. */
export interface CraftPlan {
  iron?: number;
  charcoal?: number;
  handles?: number;
  handleItem?: string;
  released?: boolean;
  [field: string]: unknown;
}

export interface CraftingProject {
  id: string;
  name: string;
  status: string;
  hoursReq: number | null;
  hoursDone: number | null;
  contract?: string;
  plan?: CraftPlan;
  [field: string]: unknown;
}

export interface ForgeAsset {
  id: string;
  name: string;
  type?: string;
  status?: string;
  quality?: string;
  cost?: number | null;
  upkeep?: number | null;
  effect?: string;
  notes?: string;
}

export interface Recipe {
  id: string;
  name: string;
  iron?: number | null;
  charcoal?: number | null;
  handles?: number | null;
  hours?: number | null;
  price?: number | null;
  xp?: number | null;
  notes?: string;
}

export interface SupplyPrice {
  name: string;
  price: number;
  unit: string;
}

export interface RepairPrice {
  name: string;
  hoursMin: number;
  hoursMax: number;
  priceMin: number;
  priceMax: number;
}

export interface Resource {
  key: string;
  name: string;
  qty: number;
  unit: string;
}

export interface Holdings {
  type: string;
  name: string;
  tier: number;
  population: number;
  stats: { prosperity: number; safety: number; morale: number; renown: number };
  resources: Resource[];
  buildings: Record<string, unknown>[];
  projects: Record<string, unknown>[];
  log: { day: number; text: string }[];
}

export interface GuildMember {
  id: string;
  name: string;
  role?: string;
  level?: number;
  status?: string;
  notes?: string;
  /** The hero id of the companion this member travels as. */
  inParty?: string;
  [field: string]: unknown;
}

export interface Guild {
  name: string;
  motto: string;
  reputation: number;
  ranks: string[];
  members: GuildMember[];
  missions: Record<string, unknown>[];
  charter: { k: string; v: string }[];
}

export interface Venture {
  id: string;
  name: string;
  /** A hero id: whose stored gold a venture with shared books uses. */
  owner?: string;
  [field: string]: unknown;
}
