import type { Markup } from "../../basics/markup";
import type { DiceOutcome } from "../figures/rolls";
import type { CampaignState, HeroSheet } from "../record";

/* What is asked of the page. */

export type Tone = "good" | "bad" | "";

export interface NoticeOptions {
  /** Adds an Undo button while a step can be undone. */
  undo?: boolean;
  ms?: number;
}

export interface Interface {
  toast(message: string, tone?: Tone, options?: NoticeOptions): void;
}

/** What the screens give the party. */
export interface PartyMarkup {
  /** A chip for each hero, to hand the keyboard over. */
  chips?(state: CampaignState): Markup;
  turnBanner?(state: CampaignState): Markup;
  /** The heroes side by side; who plays alone is invited to bring friends. */
  panel?(state: CampaignState): Markup;
  /** Opens the dialog that adds a hero; a click on `data-party-add` does the same. */
  addDialog?(): unknown;
}

/** Whose look is asked for: a hero's sheet, or as much as is known of a hero being made. */
export interface PortraitSubject
  extends Partial<Pick<HeroSheet, "name" | "ancestry" | "classPath">> {
  portrait?: HeroSheet["portrait"] | null;
  /** Of a hero being made: everybody else lives in the era of the campaign. */
  era?: string;
}

/** The looks of the heroes; it answers the clicks on `data-portrait-edit` itself. */
export interface Portrait {
  /**
   * The hero's face in its frame, so many pixels wide; the style is a class of the caller's, the
   * colour the light on the face.
   */
  badge(hero: PortraitSubject, size: number, style?: string, color?: string): Markup;
  /** The same look as a square picture. */
  svg(hero: PortraitSubject, size?: number): Markup;
}

/** The dialogs through which the player drives the actions of play. */
export interface Flows {
  /** Writes a rolled death save onto the hero's sheet. */
  recordDeathSave(roll: Pick<DiceOutcome, "total" | "natural">, heroId?: string): void;
}

/** The whole story as a book to keep. */
export interface Storybook {
  download(): Promise<void>;
}

/** A prompt that has the story drawn. */
export interface Comic {
  panel(): void;
}

/** The slideshow of a session's highlights. */
export interface Recap {
  play(span?: { whole?: boolean }): number;
}
