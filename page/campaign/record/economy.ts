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
  recipeId?: string;
  count?: number;
  iron?: number;
  charcoal?: number;
  handles?: number;
  xp?: number;
  fine?: boolean;
  batch?: boolean;
  /** Whose material it is: who sits at the keyboard may change before the job is done. */
  hero?: string;
  ironItem?: string;
  charcoalItem?: string;
  handleItem?: string;
  released?: boolean;
  [field: string]: unknown;
}

export interface CraftingProject {
  id: string;
  name: string;
  kind?: string;
  status: string;
  /** The materials, in words. */
  reqs?: string;
  output?: string;
  hoursReq: number | null;
  hoursDone: number | null;
  contract?: string;
  plan?: CraftPlan;
  /** The last fine-quality check; none after a rework. */
  quality?: { total: number; pass: boolean; day: number } | null;
  completionReceipt?: { day: number; time: string };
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
  xp?: string | number;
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
  /** Two devices may each have built a farm under one id; older ones have none. */
  uid?: string;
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
  /** The building that it becomes takes it over. */
  uid?: string;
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

/** Somebody whom the player chose to hire. */
export interface CrewMember {
  id: string;
  name: string;
  role: string;
  team: string;
  /** Gold pieces a day. */
  wage: number;
  level: number;
  status: string;
  /** What they are good at; it names the skill track that they level. */
  skill: string;
  hired: number;
  notes: string;
  /** The day on which they departed. */
  left?: number;
  /** The present wage counts from this day on; what was earned before is in the arrears. */
  wageFrom?: number;
  arrears?: number;
  /** Skill-track id to their own XP. */
  trackXP?: Record<string, number>;
  xpNotes?: { day: number; t: string }[];
}

/** A row of a venture's own books. */
export interface VentureEntry {
  id: string;
  day: number;
  desc: string;
  change: number;
  category: string;
}

/** What a venture earns or costs every day. */
export interface DailyLine {
  id: string;
  name: string;
  change: number;
  /** The present amount counts from this day on. */
  from: number;
  arrears?: number;
  /** Removed: it goes once its arrears are settled. */
  ended?: true;
}

/** Money of a module's screen that could not be booked yet. */
export interface UnpaidEntry {
  day: number;
  desc: string;
  category: string;
  change: number;
  /** The event that it stands for, so that it is neither noted nor paid twice. */
  id?: string;
}

/** What kind of thing the goods are: it comes from a hero's bag and goes back with them. */
export interface GoodsKind {
  category?: string;
  props?: string;
  rarity?: string;
  survivalKind?: string;
}

export interface VentureGoods {
  id: string;
  name: string;
  unit: string;
  /** Of one unit, in gold pieces; 0 where nobody valued it. */
  value: number;
  meta?: GoodsKind;
}

export interface VentureStockRow {
  id: string;
  day: number;
  stockId: string;
  qty: number;
  reason: string;
}

export type VentureLink = "business" | "guild" | "holdings";

/** A business or organisation that the player runs or backs. */
export interface Venture {
  id: string;
  name: string;
  kind: string;
  tie: string;
  /** The module whose screen it serves; empty for one that stands for itself. */
  link: VentureLink | "";
  /** Its own treasury, or the stored gold of its owner. */
  books: "own" | "shared";
  /** A hero id: whose stored gold a venture with shared books uses. */
  owner?: string;
  location: string;
  notes: string;
  active: boolean;
  staff: CrewMember[];
  ledger: VentureEntry[];
  stock: VentureGoods[];
  stockLog: VentureStockRow[];
  daily: DailyLine[];
  moduleAccruals: UnpaidEntry[];
  /** Wages and daily lines are settled up to this day; it never falls. */
  paidThrough: number;
  created: number;
}
