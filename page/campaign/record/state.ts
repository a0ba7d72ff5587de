import type {
  CampaignInfo,
  CampaignMeta,
  CampaignSettings,
  Progression,
  Revision,
  Story,
  TitledText,
} from "./campaign";
import type { Combat, EncounterReceipt, FoePreset } from "./combat";
import type {
  Contract,
  CraftingProject,
  ForgeAsset,
  Guild,
  Holdings,
  Recipe,
  RepairPrice,
  SupplyPrice,
  Venture,
} from "./economy";
import type { HeroSlots } from "./hero";
import type { JournalEntry } from "./logs";
import type { Party } from "./party";
import type { GameMasterPlan, RollRecord, Saga } from "./saga";

/** What the whole party shares. */
export interface SharedState {
  schema: string;
  campaign: CampaignInfo;
  meta: CampaignMeta;
  forge: ForgeAsset[];
  crafting: CraftingProject[];
  contracts: Contract[];
  recipes: Recipe[];
  supplies: SupplyPrice[];
  repairs: RepairPrice[];
  craftRules: string[];
  rules: TitledText[];
  revisions: Revision[];
  journal: JournalEntry[];
  progression: Progression;
  story: Story;
  settings: CampaignSettings;
  holdings?: Holdings;
  guild?: Guild;
  combat: Combat;
  rolls: RollRecord[];
  enemyPresets: FoePreset[];
  saga: Saga;
  party?: Party;
  ventures?: Venture[];
  gmPlan?: GameMasterPlan;
  encounters?: EncounterReceipt[];
  /** Collection name to the ids of removed records, which stay used. */
  retiredRecordIds?: Record<string, string[]>;
  /** Hero id, "/" and item id to the row the item was stacked into; old links name no hero. */
  itemStack?: Record<string, string>;
}

/**
 * A phantom mark, never there at run time: without it a hero view would pass for a whole
 * campaign, and a shared slot replaced on a view never reaches the campaign.
 */
declare const heroView: unique symbol;

/** The whole record of one campaign, stored as one JSON text. */
export interface CampaignState extends HeroSlots, SharedState {
  readonly [heroView]?: undefined;
}

/**
 * One hero's view of the campaign: their own slots, and the shared ones to read and to
 * change inside, never to replace. Every campaign is the view of its hero at the keyboard.
 */
export type HeroView = HeroSlots & Readonly<SharedState> & { readonly [heroView]?: true };
