/*
 * Asks before deleting a campaign, with a text that fits the case, then deletes it and has the
 * page drawn anew. An unknown id ends it silently, and a no changes nothing.
 */
import { entryOf, library } from "../../campaign/library/library";
import { confirm } from "../../kit/dialogs";
import { refuse, toast } from "../../kit/notices";
import { core } from "../../rules/core";
import { TW } from "../../tw";

/** Asks, and deletes the campaign on a yes. */
export async function confirmDelete(id: string): Promise<void> {
  const entry = entryOf(id);
  if (!entry) return;
  const { name = id } = entry;
  const account = TW.cloud?.signedIn() ? " and from your account" : "";
  // Counted before the deletion, so a single entry means that none will be left.
  const only =
    library().campaigns.length < 2
      ? " This is your only campaign, so you will start fresh and set up a new one."
      : "";
  const text = `It disappears from your campaign list${account}. A last copy is kept in the save storage, but you should Export it first if you might want it back.${only}`;
  if (!(await confirm(`Delete "${name}"?`, text, "Delete", "danger"))) return;
  try {
    // Of `core`: the account deletes its copy there as well.
    core.deleteCampaign(id);
    toast(`Deleted "${name}"`);
  } catch (error) {
    refuse(error, "The campaign could not be deleted.");
  }
  // Drawn after a failure too, but not after a no.
  TW.render?.();
}
