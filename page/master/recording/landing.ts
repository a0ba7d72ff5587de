import { isRecord } from "../../basics/data";
import { plain } from "../../basics/markup";
import { textOf } from "../../campaign/figures/collections";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CommitOptions } from "../../campaign/neighbours";
import type { CampaignState, Change, GameMasterTurn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { view } from "../../rules/heroes/model";
import type { LogLine } from "../../rules/keys/table";
import { byName } from "../../rules/party/names";
import { befell } from "../../rules/update/befell";
import { commitUpdate, previewUpdate } from "../../rules/update/preview";
import { recount } from "../nets/counts-told";
import { noteStep } from "../own-steps";
import { countTokens, ownerOf } from "../turns";
import { asTold } from "./as-told";
import { type Draft, draftOf, type Reply } from "./draft";
import { AppliedBefore, noteRefusal } from "./refusal";

/** Puts a turn into the story, in the place of its older self if it has one. */
function put(state: CampaignState, { turn, usage }: Draft): void {
  const { saga, meta } = state;
  const place = saga.turns.findIndex(({ id }) => id === turn.id);
  const to = place < 0 ? saga.turns.length : place;
  // An old reply that is applied today was told where the party was then.
  if (to >= saga.turns.length - 1) turn.loc = meta.location || "";
  saga.turns[to] = turn;
  if (usage) countTokens(saga, usage);
}

/** What a turn keeps of the log; the checkpoint has a place of its own. */
function linesOf(log: readonly LogLine[]): { changes: string[]; warnings: string[] } {
  const lines = (warn: boolean): string[] =>
    log.filter((line) => !!line.warn === warn).map(({ text }) => plain(text));
  const changes = lines(false).filter((line) => !line.startsWith("Checkpoint saved"));
  return { changes, warnings: lines(true) };
}

/** The figures that the log's lines know, each with its line. */
const glancesOf = (log: readonly LogLine[]): Change[] =>
  log.flatMap(({ text, glance }) => (glance ? { ...glance, words: plain(text) } : []));

/** A hero who is renamed by the changes still owes the rolls that use the old name. */
function followNames({ rolls }: Reply, next: CampaignState): Reply["rolls"] {
  return rolls.map((roll) => {
    const owing = roll.hero && !byName(next, roll.hero) && byName(get(), roll.hero);
    return owing ? { ...roll, hero: view(next, owing.id).character.name } : roll;
  });
}

/**
 * The one road from a reply's changes to the sheet: with the reply, after its repair, and when
 * the player presses Apply. One step that can be undone; what it throws has changed nothing.
 */
function apply(draft: Draft, usualLabel: string): void {
  const { turn } = draft;
  const changes = asTold(turn, draft.changes);
  const updateId = turn.updateId || `GM-${turn.id}`;
  const asHero = ownerOf(get(), turn) ?? undefined;
  const { log, next, duplicate } = previewUpdate({ ...changes, updateId }, { asHero });
  if (duplicate) throw new AppliedBefore(updateId, duplicate);
  const lines = linesOf(log);
  const glances = [...(turn.glances ?? []), ...befell(get(), next), ...glancesOf(log)];
  const applied = {
    ...turn,
    rolls: followNames(turn, next),
    changes: [...turn.changes, ...lines.changes],
    warnings: [...turn.warnings, ...lines.warnings],
    ...(glances.length && { glances }),
  };
  recount(applied, changes, next);
  put(next, { ...draft, turn: applied });
  commitUpdate(next, `GM: ${textOf(changes.summary) || usualLabel}`);
  noteStep(turn.id);
}

/** Applies the changes that wait on a turn. */
export function applyWaiting({ pending, ...turn }: GameMasterTurn, usualLabel: string): void {
  if (isRecord(pending)) apply(draftOf(turn, pending), usualLabel);
}

/** Brings a turn into the story, with its changes waiting on it. */
export function park(draft: Draft, label: string, options: CommitOptions = {}): void {
  const { turn, changes } = draft;
  if (Object.keys(changes).length) turn.pending = changes;
  commit(label, (state) => put(state, draft), { silent: true, ...options });
}

/** Brings a new reply into the story, as one step with its changes. */
export function land(draft: Draft): void {
  const { turn, changes } = draft;
  if (Object.keys(changes).length && prefs.get().ai.autoApply) {
    try {
      apply(draft, "story turn");
      return;
    } catch (error) {
      noteRefusal(turn, error);
    }
  }
  park(draft, "Game Master replied");
  noteStep(turn.id);
}
