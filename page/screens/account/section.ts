/*
 * Describes the account's entry in Settings, whose content `panel` draws.
 */
import type { Section } from "../settings/section";
import { panel } from "./panel";
import { words } from "./words";

export const accountSection: Section = {
  id: "account",
  title: words.section,
  icon: "user",
  draw: panel,
};
