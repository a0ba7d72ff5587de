import { own } from "../../basics/data";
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
import { left } from "../actions/items";
import { validate } from "../continuity/validate";
import { invalid } from "../gear/placing";
import { isWorn, takeOff } from "../gear/taking-off";
import { list } from "../heroes/list";
import { activeId, hero, view, withHero } from "../heroes/model";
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
  const log = [...applyUpdate(next, update), ...wornAway(open, next), ...putAwayMisfits(next)];
  validate(open, next);
  if (owner !== playing) switchTo(next, playing);
  const label = textOf(update.summary) || NO_LABEL;
  const applied = { fp, uid, at: new Date().toISOString(), day: next.meta.day, label };
  next.meta.appliedUpdates = [...next.meta.appliedUpdates, applied].slice(-MOST_REMEMBERED);
  return { log, next, fp, duplicate };
}

/** Tells what was worn before, and of which nothing is left. */
function wornAway(open: CampaignState, next: CampaignState): LogLine[] {
  return list(open).flatMap(({ id, view: { character, itemNames } }) => {
    if (id !== activeId(next) && !hero(next, id)) return [];
    const now = view(next, id);
    const gone = [...new Set(Object.values(character.equipped))].filter(
      (itemId) => itemId && !isWorn(now, itemId) && left(now, itemId) <= 0,
    );
    return gone.map((itemId) => ({
      text: html`${now.character.name}: unequipped ${own(itemNames, itemId) ?? itemId} (none remaining)`,
    }));
  });
}

/** Gear that was given away or stored is worn no longer. */
function putAwayMisfits(next: CampaignState): LogLine[] {
  return list(next).flatMap(({ id, name }) =>
    withHero(next, id, (view) =>
      invalid(view)
        // An item in a slot that it can't go in is a mistake of the update's: it is refused.
        .filter(({ reason }) => reason !== "wrong slot")
        .map(({ id: itemId, item, reason }) => {
          takeOff(view, itemId);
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
