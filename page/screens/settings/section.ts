import type { Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import type { IconName } from "../../kit/icons";

/**
 * One section of the Settings screen. Each subject writes its own, in its own folder, and puts
 * it into the list of `sections.ts`.
 */
export interface Section {
  id: string;
  /** The title's words choose the page that the section stands on: see `pages.ts`. */
  title: string;
  /** Stands before the title. */
  icon?: IconName;
  /** In small letters after the title. */
  subtitle?(state: CampaignState): string;
  /** Shown always, unless this says no. */
  shown?(): boolean;
  /** What stands under the title. */
  draw(state: CampaignState): Markup;
  /** Runs when the player sees the section, again after each redraw: for what is drawn late. */
  seen?(section: HTMLElement): void;
  /** What the section's own `data-act` elements do, and its `data-field` controls. */
  clicks?: ClickTable;
  typing?: FieldTable;
  done?: FieldTable;
}
