import type { Figures } from "../../campaign/figures/derive";
import type { BriefOptions } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";

/** What a section of the brief may tell of. */
export interface Subject {
  /** The campaign as it is described: without gear that nobody has confirmed. */
  state: CampaignState;
  /** Those of the hero at the keyboard. */
  figures: Figures;
  options: Required<BriefOptions>;
}

/** One section of the brief, line by line; none when its subject isn't there. */
export type Section = (subject: Subject) => string[];

type Part = string | false | 0 | null | undefined;

/** Only those that say something. */
export function told(...parts: readonly Part[]): string[] {
  return parts.filter((part): part is string => !!part);
}

/** One line of those that say something. */
export function inline(...parts: readonly Part[]): string {
  return told(...parts).join(" · ");
}
