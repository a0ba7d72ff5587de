import { entryOf, library } from "../campaign/library/library";
import { toast } from "../kit/notices";
import { TW } from "../tw";

const FIRST_MS = 150;
const AGAIN_MS = 400;

/** Opens the wizard for a new player, once no other window stands before the page. */
export function offerFirstCampaign(): void {
  setTimeout(offer, FIRST_MS);
}

async function offer(): Promise<void> {
  // Who got in with a new password finds their campaigns a moment later.
  await TW.cloud?.whenSynced?.();
  // The account may have brought campaigns meanwhile, and opened one.
  if (!entryOf(library().active)?.placeholder) return;
  if (document.querySelector(".modal-back")) {
    setTimeout(offer, AGAIN_MS);
    return;
  }
  toast("Welcome to Lanternfall! Start by creating your campaign.", "good");
  TW.campaigns?.wizard?.();
}
