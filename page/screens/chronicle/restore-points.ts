/*
 * Lists the whole-campaign copies kept in this browser, and downloads or restores one. Each button
 * carries the key of its copy, which the click table passes to `takeAway` or `restore`. Both are
 * asynchronous because they may have to ask the player first, and both report failures through
 * `refuse`. Restoring has a fixed order: turn guests away, ask, make sure the same campaign is
 * still open, and only then replace it.
 */
import { html, type Markup } from "../../basics/markup";
import { wholeSave } from "../../campaign/backup/story";
import { restoreSnapshot, snapshots } from "../../campaign/live/restore-points";
import type { CampaignState } from "../../campaign/record";
import { store } from "../../campaign/saves/storage";
import type { ClickTable } from "../../kit/delegate";
import { confirm } from "../../kit/dialogs";
import { download } from "../../kit/files";
import { icon } from "../../kit/icons";
import { refuse, toast } from "../../kit/notices";
import { owner } from "../../kit/owner";
import { empty } from "../../kit/pieces";
import { isAtFriendsTable } from "./checkpoints";

/**
 * An undefined locale means the browser's own way of writing dates.
 */
const saved = new Intl.DateTimeFormat(undefined, { dateStyle: "short", timeStyle: "short" });

function savedAt(at: string): string {
  const moment = new Date(at);
  // A text that is no date gives a time of NaN, and formatting that would throw; the row then just
  // leaves out when it was saved.
  return Number.isNaN(moment.getTime()) ? "" : ` · saved ${saved.format(moment)}`;
}

export function restorePoints(): Markup {
  // Reversed in a copy, so the last of the stored points stands at the top.
  const points = snapshots().toReversed();
  return html`
    <section class="panel">
      <h2 class="eyebrow">Restore points <small>whole-campaign copies in this browser</small></h2>
      ${points.length === 0 && empty("None yet. Saving a checkpoint, or applying a Game Master update, makes one.")}
      <ul class="list restore-points">${points.map(
        ({ key, label, day, time, at }) => html`
          <li>
            <b>${label}</b>
            <button type="button" class="btn ghost icon-only" data-act="snapDl" data-k="${key}" title="Download this restore point"
              aria-label="Download this restore point: Day ${day}, ${time}${savedAt(at)}">${icon("download")}</button>
            <button type="button" class="btn small" data-act="snapRestore" data-k="${key}" aria-label="Restore ${label}, Day ${day}, ${time}${savedAt(at)}">Restore</button>
            <span class="saved-at">Day ${day}, ${time}${savedAt(at)}</span>
          </li>`,
      )}</ul>
    </section>`;
}

/** The file is to be whole wherever it is opened: the oldest story lies outside the point. */
async function takeAway(key: string): Promise<void> {
  // The point may have gone since the list was drawn; the click then does nothing.
  const stored = store.getItem(key);
  if (!stored) return;
  try {
    // Parsing and completing both happen inside the `try`, and the `await` brings a rejected
    // promise into the same `catch`.
    const { text, missing } = await wholeSave(JSON.parse(stored) as CampaignState);
    // The question is put only when something is missing; a complete save is downloaded straight
    // away.
    const isWanted =
      !missing ||
      (await confirm(
        "Some of the oldest story is missing",
        "It is on another device, and will not be in the file. Sync both devices first to have all of it.",
        "Download without it",
      ));
    // The last part of the key names the file: a key ending in ".7" gives a name ending in
    // "-7.json".
    if (isWanted) download(`talewright-restore-${key.split(".").at(-1)}.json`, text);
  } catch (error) {
    refuse(error, "This restore point could not be read.");
  }
}

async function restore(key: string): Promise<void> {
  if (isAtFriendsTable()) return;
  // The fallbacks word the question if the key is no longer in the list; the restoring itself goes
  // by the key.
  const { label = "this snapshot", day = "?" } = snapshots().find((one) => one.key === key) ?? {};
  // Noted before the question, to be compared with the owner after the answer.
  const whose = owner();
  const isWanted = await confirm(
    "Restore this point?",
    `Go back to "${label}" (Day ${day}). Your current campaign is kept as a restore point first, so you can come back.`,
    "Restore",
  );
  // Another campaign may have opened while the question stood there.
  if (!isWanted || owner() !== whose) return;
  try {
    // Success is told only if this didn't throw, and the message offers to undo the step.
    restoreSnapshot(key);
    toast("Restored", "good", { undo: true });
  } catch (error) {
    refuse(error, "This restore point could not be read. Nothing was changed.");
  }
}

export const restoreClicks: ClickTable = {
  snapDl: ({ k = "" }) => takeAway(k),
  snapRestore: ({ k = "" }) => restore(k),
};
