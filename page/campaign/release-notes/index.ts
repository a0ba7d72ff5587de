import { TW } from "../../tw";
import type { ReleaseNotes } from "./entry";
import { FROM_33 } from "./from-33";
import { FROM_50 } from "./from-50";
import { FROM_60 } from "./from-60";
import { FROM_71 } from "./from-71";
import { FROM_83 } from "./from-83";

export type { ReleaseNotes } from "./entry";

/**
 * Newest first. Every version gets an entry of its own before it ships, and a note is written
 * when what it tells of is built.
 */
export const WHATS_NEW_LOG: readonly ReleaseNotes[] = [
  ...FROM_83,
  ...FROM_71,
  ...FROM_60,
  ...FROM_50,
  ...FROM_33,
];

declare module "../../tw" {
  interface Modules {
    WHATS_NEW_LOG: typeof WHATS_NEW_LOG;
  }
}

TW.WHATS_NEW_LOG = WHATS_NEW_LOG;
