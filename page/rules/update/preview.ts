import { html } from "../../basics/markup";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../../campaign/figures/collections";
import { makeOpen } from "../../campaign/live/commit";
import { track } from "../../campaign/live/diagnostics";
import { get, openCopy, stateText } from "../../campaign/live/open";
import { snapshot } from "../../campaign/live/restore-points";
import { pushUndo } from "../../campaign/live/undo";
import { migrate } from "../../campaign/migrate";
import type { AppliedUpdate, CampaignState } from "../../campaign/record";
import { validate } from "../continuity/validate";
import { invalid } from "../gear/placing";
import { list } from "../heroes/list";
import { activeId, hero, withHero } from "../heroes/model";
import type { LogLine } from "../keys/table";
import { switchTo } from "../party/keyboard";
import { applyUpdate, assertUpdate } from "./apply";
import { fingerprint } from "./fingerprint";

export interface Preview {
  log: LogLine[];
  /** The campaign with the update applied; good only until the open one changes. */
  next: CampaignState;
  fp: string;
  /** The earlier time the same update was applied. */
  duplicate: AppliedUpdate | null;
}

const MOST_REMEMBERED = 80;
const NO_LABEL = "Game Master update";

/** Applies an update to a copy of the open campaign, as the hero who asked for it. */
export function previewUpdate(update: unknown, { asHero }: { asHero?: string } = {}): Preview {
  assertUpdate(update);
  const open = get();
  const playing = activeId(open);
  const owner = asHero || playing;
  if (owner !== playing && !hero(open, owner)) {
    throw new Refusal(
      "The hero who owns this update is no longer in the party. Restore that hero before applying it.",
    );
  }
  const fp = fingerprint(update);
  const uid = textOf(update.updateId) || null;
  const { appliedUpdates } = open.meta;
  const duplicate = appliedUpdates.find((old) => old.fp === fp || (uid && old.uid === uid)) ?? null;
  const next = openCopy();
  if (owner !== playing) switchTo(next, owner);
  const log = [...applyUpdate(next, update), ...putAwayMisfits(next)];
  validate(open, next);
  if (owner !== playing) switchTo(next, playing);
  const label = textOf(update.summary) || NO_LABEL;
  const applied = { fp, uid, at: new Date().toISOString(), day: next.meta.day, label };
  next.meta.appliedUpdates = [...next.meta.appliedUpdates, applied].slice(-MOST_REMEMBERED);
  return { log, next, fp, duplicate };
}

/** Gear that was given away, used up or stored is worn no longer. */
function putAwayMisfits(next: CampaignState): LogLine[] {
  return list(next).flatMap(({ id, name }) =>
    withHero(next, id, (view) =>
      invalid(view)
        // An item in a slot that it can't go in is a mistake of the update's: it is refused.
        .filter(({ reason }) => reason !== "wrong slot")
        .map(({ slot, id: itemId, item, reason }) => {
          delete view.character.equipped[slot];
          return { text: html`${name}: unequipped ${item?.name ?? itemId} (${reason})` };
        }),
    ),
  );
}

/** Makes a previewed campaign the open one, as one step that can be undone. */
export function commitUpdate(next: CampaignState, label: string = NO_LABEL): void {
  validate(get(), next);
  const migrated = migrate(next);
  track(`Update applied: ${label}`);
  snapshot(`Before: ${label}`);
  pushUndo(label, stateText());
  makeOpen(migrated, "update");
}
