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

/** The base values of a settlement, 0 to 100; its buildings add to them. */
export interface HoldingsStats {
  prosperity: number;
  safety: number;
  morale: number;
  renown: number;
}

/** What a building does from its first level on; every level does as much again. */
export interface BuildingGains {
  kind?: string;
  /** Gold pieces a day. */
  upkeep?: number;
  /** Resource key to the amount a day; "gold" is money. */
  produces?: Readonly<Record<string, number>>;
  /** How many people live in it. */
  housing?: number;
  stats?: Readonly<Partial<HoldingsStats>>;
  /** The rest is for a guild, and no level adds to it: a bonus to the rolls of missions, */
  mission?: number;
  /** members at the base learn, */
  train?: boolean;
  /** the injured recover twice as fast, */
  heal?: boolean;
  /** missions take a day less. */
  fast?: boolean;
}

export interface Building extends BuildingGains {
  id: string;
  name: string;
  level?: number;
  /** Whatever isn't "Damaged" is at work. */
  status: string;
  /** What it does, in words. */
  effect?: string;
  notes?: string;
}

export interface ConstructionProject {
  id: string;
  name: string;
  /** The building that gains a level; a new building has none. */
  upgradeOf: string | null;
  /** What the new building will do. */
  template: (BuildingGains & Pick<Building, "effect">) | null;
  daysReq: number;
  daysDone: number;
  status: "Building" | "Complete";
  started: number;
  doneDay?: number;
}

export interface Holdings {
  type: string;
  name: string;
  tier: number;
  population: number;
  stats: HoldingsStats;
  resources: Resource[];
  buildings: Building[];
  projects: ConstructionProject[];
  /** The days that ended and the works begun, newest first. */
  log: { day: number; text: string }[];
}

export interface GuildMember {
  id: string;
  name: string;
  role?: string;
  rank?: string;
  level?: number;
  team?: string;
  status?: string;
  /** Gold pieces a day. */
  wage?: number;
  loyalty?: number;
  gear?: string;
  notes?: string;
  xp?: number;
  joined?: number;
  left?: number;
  /** Days until an injured member is ready again. */
  recover?: number;
  /** Missions that succeeded. */
  missions?: number;
  /** The hero id of the companion this member travels as. */
  inParty?: string;
}

export interface GuildMission {
  id: string;
  title: string;
  difficulty: string;
  daysReq: number;
  daysDone: number;
  reward: number;
  /** For each member sent. */
  xp: number;
  /** The ids of the members sent. */
  members: string[];
  status: string;
  started: number;
  outcome?: string;
}

export interface Guild {
  name: string;
  motto: string;
  reputation: number;
  /** The lowest first. */
  ranks: string[];
  members: GuildMember[];
  missions: GuildMission[];
  charter: { k: string; v: string }[];
}

export interface Venture {
  id: string;
  name: string;
  /** A hero id: whose stored gold a venture with shared books uses. */
  owner?: string;
  [field: string]: unknown;
}
