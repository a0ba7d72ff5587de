import type { Contact, SellerStock } from "./world";

export type CampaignFormat = "standard" | "custom";

export interface CampaignInfo {
  id: string;
  /** Permanent: the account matches campaigns across devices by it, never by name. */
  uid: string;
  name: string;
  format: CampaignFormat;
  preset: string;
  modules: string[];
  labels: { business: string; track: string; contracts?: string };
  setting: { era?: string; world?: string; town?: string; tone?: string } | "";
  color: string;
  /** The player's own instructions for the Game Master. */
  guide?: string;
  created: string;
}

/** An update of the Game Master that was applied: the same one never counts twice. */
export interface AppliedUpdate {
  /** The update's fingerprint. */
  fp: string;
  uid: string | null;
  at: string;
  day: number;
  label: string;
}

/** Where the logs stood when the current play session began. */
export interface SessionMark {
  ledger: number;
  xp: number;
  mat: number;
  journal: number;
  day: number;
  time: string;
  at: string;
  heroes?: Record<string, { ledger: number; xp: number; mat: number }>;
}

export interface CampaignMeta {
  campaign: string;
  revision: string;
  stage: string;
  day: number;
  time: string;
  location: string;
  situation: string;
  nextAction: string;
  pending: string;
  threats: string;
  npcs: string;
  companions: string;
  unresolved: string;
  lastSession: string;
  headline: string;
  openingGold: number;
  goldCarried: number;
  goldNote?: string;
  appliedUpdates: AppliedUpdate[];
  sessionMark?: SessionMark;
  savedAt?: string;
}

/** A title and a text: rule rows, charter rules, notes. */
export interface TitledText {
  k: string;
  v: string;
}

export interface Revision {
  rev: string;
  session: string;
  changes: string;
  open: string;
}

export interface LevelRow {
  level: number;
  xp: number;
}

export interface TrackLevelRow extends LevelRow {
  bonus: number;
  unlock: string;
}

export interface SkillTrack {
  id: string;
  name: string;
  max: number;
  base: number;
  step: number;
  desc: string;
  milestones: { level: number; unlock: string }[];
}

export interface Progression {
  charLevels: LevelRow[];
  smithLevels: TrackLevelRow[];
  notes: TitledText[];
  tracks: SkillTrack[];
}

export interface Story {
  profile: Record<string, string>;
  contacts: Contact[];
  sellerStock: SellerStock[];
  layout: { area: string; position?: string; [field: string]: unknown }[];
  setting: string[];
}

export type DeathRule = "standard" | "respawn";

export interface CampaignSettings {
  embers: boolean;
  resources: { iron: string; charcoal: string; food: string; handles: string };
  /** Whose item each of them names: the same id is another thing in another hero's bag. */
  resourceOwners?: Record<string, string>;
  rulesVersion: number;
  appRules?: boolean;
  deathRule?: DeathRule;
  relaxedRests?: boolean;
  combatXPMode?: "split" | "full";
}
