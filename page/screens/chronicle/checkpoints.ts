/*
 * Lists the checkpoints of the campaign and saves new ones. The list is `revisions` turned newest
 * first and folded into boxes of game time. A click opens a form, whose values go to `save`: that
 * first writes the revision into the campaign and then takes a restorable snapshot.
 * `isAtFriendsTable` stops a guest before the form opens, and is exported so that other actions
 * reserved for the host can ask the same.
 */
import { html, type Markup } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import { isRemote } from "../../campaign/live/guest-view";
import { get } from "../../campaign/live/open";
import { snapshot } from "../../campaign/live/restore-points";
import { markNow } from "../../campaign/migrate";
import type { CampaignState, Revision } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { empty, t } from "../../kit/pieces";
import { TW } from "../../tw";
import { dayNamed, folded } from "./folding";

function card({ rev, session, changes, open }: Revision): Markup {
  return html`
    <article class="checkpoint">
      <h3>${t(rev)}<small>${session}</small></h3>
      ${changes && html`<p>${t(changes)}</p>`}
      ${open && html`<p class="muted"><b>Open:</b> ${t(open)}</p>`}
    </article>`;
}

export function checkpoints({ revisions }: CampaignState): Markup {
  // `folded` wants the newest first, while `save` appends at the end. `toReversed` makes a copy,
  // so drawing leaves the order in the campaign alone.
  const newestFirst = revisions.toReversed().map((one) => ({
    day: dayNamed(one.session) || dayNamed(one.rev),
    // A function, so that a card in a closed box is not built at all.
    body: () => card(one),
  }));
  return html`
    <section class="panel">
      <h2 class="eyebrow">Checkpoints</h2>
      ${revisions.length ? folded(newestFirst, "checkpoint") : empty("No checkpoints yet")}
    </section>`;
}

/**
 * The session is not asked of the caller: it is put together here from the campaign's clock.
 */
function save({ rev, changes, open }: Omit<Revision, "session">): void {
  commit(
    "Checkpoint saved",
    (state) => {
      const { meta } = state;
      // On day 12 at "8:00 a.m." this gives "Day 12, 8:00 a.m.", from which `dayNamed` later reads
      // the 12 that picks the box.
      state.revisions.push({ rev, session: `Day ${meta.day}, ${meta.time}`, changes, open });
      // The text about this session becomes `lastSession`, which the next checkpoint form offers
      // as its starting text.
      Object.assign(meta, { revision: rev, lastSession: changes, sessionMark: markNow(state) });
    },
    { silent: true },
  );
  // Taken after the commit, so that the copy can include the new checkpoint. If it fails, the
  // revision stays in the campaign and only the restorable copy is lacking.
  if (snapshot(`Checkpoint: ${rev}`)) {
    // The point is no part of the campaign, so no change has drawn the list that it stands in.
    TW.render?.();
    toast("Checkpoint saved — restorable from Restore points", "good");
  } else {
    toast(
      "Checkpoint noted, but browser storage is too full for a restorable copy. Export a save!",
      "bad",
    );
  }
}

/** The table's campaign belongs to its host, and so do its restore points. */
export const isAtFriendsTable = (): boolean => {
  // In one's own campaign the answer is false and nothing is shown; for a guest the message comes
  // before the true, so callers simply return.
  if (!isRemote()) return false;
  toast("Only the host can do this: the campaign on screen is theirs.", "bad");
  return true;
};

function openForm(): void {
  if (isAtFriendsTable()) return;
  const { day, time, lastSession, pending } = get().meta;
  form({
    title: "Save a checkpoint",
    fields: [
      { key: "rev", label: "Checkpoint name", required: true, full: true },
      { key: "changes", label: "What changed this session", type: "textarea" },
      { key: "open", label: "Open decisions", type: "textarea" },
    ],
    value: { rev: `Day ${day} — ${time}`, changes: lastSession, open: pending },
    submit: "Save checkpoint",
    onSave: ({ rev, changes, open }) => save({ rev, changes, open }),
  });
}

export const checkpointClicks: ClickTable = { checkpoint: openForm };
