import type { CampaignState, HeroView } from "../record";
import type { Comic, Flows, Interface, Portrait, Recap, Storybook } from "./page";
import type {
  Campaigns,
  Equipment,
  HoldingsFigures,
  Items,
  Names,
  Spells,
  StartingGear,
  Survival,
  Textfix,
  Ventures,
} from "./rules";
import type {
  Ambience,
  AudioOut,
  Chapters,
  Cloud,
  Coop,
  Dice,
  GameMaster,
  Memory,
  NeuralVoice,
  Plan,
  Polls,
  SoundEffects,
  Voice,
  VoiceMode,
  VoicePacks,
} from "./services";

export type * from "./core";
export type * from "./page";
export type * from "./rules";
export type * from "./services";

/**
 * What the low floors ask of modules beside and above them, through `TW` at call time.
 * Each interface holds just that; the module itself extends it with its other members:
 *
 *     declare module "../campaign/neighbours/page" {
 *       interface Interface { modal(options: ModalOptions): Dialog }
 *     }
 */
declare module "../../tw" {
  interface Modules {
    ui: Interface;
    gm: GameMaster;
    dice: Dice;
    plan: Plan;
    memory: Memory;
    equipment: Equipment;
    items: Items;
    spells: Spells;
    startingGear: StartingGear;
    campaigns: Campaigns;
    ventures: Ventures;
    /** Every campaign that comes in has right ventures, before their other rules are here. */
    migrateVentures(state: CampaignState): CampaignState;
    names: Names;
    /** The figures of a campaign with holdings. */
    holdingsInfo(state: HeroView): HoldingsFigures;
    textfix: Textfix;
    survival: Survival;
    coop: Coop;
    cloud: Cloud;
    flows: Flows;
    /** The address of a picture for the current scene; empty when there is none. */
    sceneArt(state: CampaignState): string;
    polls: Polls;
    audioOut: AudioOut;
    ambience: Ambience;
    sfx: SoundEffects;
    portrait: Portrait;
    voice: Voice;
    voiceMode: VoiceMode;
    voicePacks: VoicePacks;
    neuralVoice: NeuralVoice;
    chapters: Chapters;
    storybook: Storybook;
    comic: Comic;
    recap: Recap;
    /** Opens the form of the player's own instructions to the Game Master. */
    editGuide(): unknown;
    /** Opens the form of a new skill track; with the key of one, it changes that. */
    trackForm(state?: CampaignState, key?: string): unknown;
    /** Shows how the page gets onto a phone's home screen. */
    homeScreenGuide(force?: boolean): unknown;
    /** True when the page runs from there. */
    homeScreenInstalled(): boolean;
    /** Tells a player who looks elsewhere that a reply has come. */
    attention(): void;
    /** The page's title says that one came. */
    unseenReply: boolean;
    /** Sends a move as if it were typed, and leaves the typing box alone. */
    sendMove(text: string): boolean;
    /** Redraws the whole page. */
    render(): void;
    /** One day of the holdings and the guild, run for each midnight the clock passes. */
    dayTick(state: HeroView): string[];
  }
}
