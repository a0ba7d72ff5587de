import { TW } from "../../tw";
import type { CampaignState } from "../record";

/** Lets every module that is there bring its own part of the record up to date. */
export function migrateModules(state: CampaignState): void {
  TW.migrateVentures?.(state);
  TW.items?.migrate(state);
  TW.gm?.cleanSaved(state);
  TW.plan?.ensure(state);
  TW.equipment?.migrate(state);
  TW.spells?.migrate(state);
  TW.party?.migrate(state);
  try {
    TW.memory?.tidy(state);
  } catch {
    // It tidies again on the next load.
  }
  removeReceipts(state);
}

const RECEIPT = /APP RESULT|ROLLS? MADE IN THE APP/i;

/** Old replies hold copies of the app's own messages, which the model would imitate again. */
function removeReceipts({ saga }: CampaignState): void {
  const { gm } = TW;
  if (!gm) return;
  for (const turn of saga.turns) {
    if (turn.role === "gm" && RECEIPT.test(turn.text)) {
      turn.text = gm.stripReceipts(turn.text) || turn.text;
    }
  }
}
