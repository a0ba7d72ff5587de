import { report } from "../../basics/report";
import type { Draft } from "../recording/draft";
import { heroDamage } from "./hero-damage";

/**
 * Nets catch what a reply tells and its update forgot. Each looks at the draft and adds to its
 * turn or its changes; a later one sees what the earlier ones have mended.
 */
const NETS: readonly ((draft: Draft) => void)[] = [heroDamage];

/** A net that fails has found nothing: it must not cost the player the reply. */
export const nets = NETS.map((net) => (draft: Draft): void => {
  try {
    net(draft);
  } catch (error) {
    report(error);
  }
});
