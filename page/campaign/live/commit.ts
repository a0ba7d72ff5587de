import { TW } from "../../tw";
import { shelf } from "../library/library";
import { migrate } from "../migrate";
import type { CommitOptions, Mutator } from "../neighbours";
import type { CampaignState } from "../record";
import { persist, persistSoon } from "../saves/saves";
import { track } from "./diagnostics";
import { type ChangeReason, emit } from "./events";
import { commitAsGuest } from "./guest-step";
import { open, setState, stateText, touched, writeStep } from "./open";
import { popUndo, pushUndo } from "./undo";

/** Runs a mutator on the live state; when it throws, or leaves what can't be written, all is as before. */
function change<Result>(before: string, mutator: Mutator<Result>): Result {
  const outer = open.changing;
  open.changing = true;
  touched();
  try {
    const result = mutator(open.state);
    open.changing = outer;
    touched();
    writeStep();
    return result;
  } catch (error) {
    open.changing = outer;
    setState(JSON.parse(before) as CampaignState);
    throw error;
  }
}

/**
 * The only way campaign data changes: one labelled step, whole or not at all. The mutator
 * must be done when it returns; what it changes after an `await` is outside the step.
 */
export function commit<Result>(
  label: string,
  mutator: Mutator<Result>,
  options: CommitOptions = {},
): Result | undefined {
  if (open.remote) return commitAsGuest(label, mutator, options);
  const before = stateText();
  track(label);
  const result = change(before, mutator);
  if (!options.noUndo) pushUndo(label, before);
  open.version += 1;
  persistSoon();
  emit(options.why ?? "commit");
  if (!options.silent) TW.ui?.toast(label, "good", { undo: true });
  return result;
}

/** Takes the newest step back; its label, or null when nothing was undone. */
export function undo(): string | null {
  if (TW.gm?.busy) {
    TW.ui?.toast("The Game Master is answering. Undo once the reply is in.", "bad");
    return null;
  }
  return takeBack();
}

/** The same for a reply that makes way for another, while the Game Master is at work. */
export function takeBack(): string | null {
  const entry = popUndo();
  if (!entry) return null;
  const before = migrate(JSON.parse(entry.data) as CampaignState);
  before.campaign.name = entry.name ?? before.campaign.name;
  makeOpen(before, "undo");
  return entry.label;
}

/**
 * Makes another state the open campaign, as one step that can be undone. It stays the campaign that
 * the account and the player know: an older state may have the permanent id of another one by now.
 */
export function replace(next: CampaignState, label: string): void {
  const migrated = migrate(next);
  const { uid, name } = open.state.campaign;
  pushUndo(label, stateText());
  Object.assign(migrated.campaign, { id: shelf.library.active, uid, name });
  makeOpen(migrated, "replace");
}

/**
 * A finished new state takes the old one's place: written at once, then told. An update waits
 * for the next write, since the player is to read the reply that it came with first.
 */
export function makeOpen(state: CampaignState, reason: ChangeReason): void {
  setState(state);
  open.version += 1;
  if (reason === "update") persistSoon();
  else persist();
  emit(reason);
}
