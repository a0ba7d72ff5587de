/** How the Game Master is reached and behaves. */
export interface GameMasterPreferences {
  /** "demo" is the practice Game Master; every other value means the account's service. */
  provider: string;
  /** An update is applied when its reply ends; otherwise it waits for the player. */
  autoApply: boolean;
  suggestions: boolean;
  autoRoll: boolean;
  /** Story turns sent with each request. */
  history: number;
  maxTokens: number;
  temperature: number;
  /** The player's own words on the Game Master's style. */
  style: string;
}

/**
 * The settings of one device. A module that keeps further ones extends this interface:
 *
 *     declare module "./preference-defaults" {
 *       interface Preferences { coopName?: string }
 *     }
 */
export interface Preferences {
  mode: "visual" | "imagination";
  /** The drifting sparks behind the screens. */
  embers: boolean;
  worldMap: boolean;
  dice3d: boolean;
  diceTheme: string;
  diceSound: boolean;
  diceVolume: number;
  /** Seconds that landed dice stay in view. */
  diceHold: number;
  diceFont: string;
  readAloud: boolean;
  /** The system voice of the "custom" voice pack; empty means the pack's own. */
  voice: string;
  voiceRate: number;
  voicePack: string;
  /** Every speaking character gets a voice of its own. */
  voiceCast: boolean;
  /** Hands-free: listen again after each reply was read. */
  voiceAuto: boolean;
  voiceEngine: "lifelike" | "classic";
  voiceVolume: number;
  voiceGpu: boolean;
  music: boolean;
  musicVolume: number;
  sfx: boolean;
  sfxVolume: number;
  ambience: boolean;
  ambienceVolume: number;
  textSize: "s" | "m" | "l" | "xl";
  /** "forge", "scene", "plain", "custom", or "art:" and a scene name. */
  bg: string;
  bgImage: string;
  /** 0 to 0.8. */
  bgDim: number;
  ai: GameMasterPreferences;
  /** "wide", "full", a number of pixels, or anything else for the normal width. */
  pageWidth?: string | number;
}

export const DEFAULTS: Readonly<Preferences> = {
  mode: "visual",
  embers: true,
  worldMap: true,
  dice3d: true,
  diceTheme: "hoard",
  diceSound: true,
  diceVolume: 0.6,
  diceHold: 2.6,
  diceFont: "classic",
  readAloud: true,
  voice: "",
  voiceRate: 1,
  voicePack: "storyteller",
  voiceCast: true,
  voiceAuto: false,
  voiceEngine: "lifelike",
  voiceVolume: 1,
  voiceGpu: true,
  music: false,
  musicVolume: 0.35,
  sfx: true,
  sfxVolume: 0.6,
  ambience: false,
  ambienceVolume: 0.5,
  textSize: "m",
  bg: "forge",
  bgImage: "",
  bgDim: 0,
  ai: {
    provider: "tolve",
    autoApply: true,
    suggestions: true,
    autoRoll: false,
    history: 14,
    maxTokens: 900,
    temperature: 0.85,
    style: "",
  },
};
