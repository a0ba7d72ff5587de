import { isRecord } from "../../basics/data";
import { commit } from "../../campaign/live/commit";
import type { CampaignState, GameMasterTurn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { stillCurrent } from "../current";
import { split } from "../reply/split";
import { call, config } from "../service/calls";
import type { ChatRequest, ChatResult } from "../service/chat";
import { replyOf } from "../turns";
import { type Draft, draftOf } from "./draft";
import { applyWaiting, park } from "./landing";
import { knownKeys, lessons } from "./lessons";
import { GARBLED, readBlock } from "./reading";
import { noteRefusal, REFUSED } from "./refusal";

const SYSTEM =
  "You fix JSON. Reply with ONLY one fenced code block tagged tolve-update containing valid strict JSON (double quotes, no comments, no trailing commas). Keep the same content and meaning; do not add or remove changes.";
const ASKED = "This tolve-update block could not be parsed. Return the corrected block only.";
const LOST =
  "The Game Master’s update was garbled and could not be repaired, so your sheet did not change. Tell the GM what changed, or edit it on the sheet.";
const STILL_REFUSED =
  "The app could not record these changes, so your sheet did not change. Tell the GM what changed, or edit it on the sheet.";

function request(turn: GameMasterTurn): ChatRequest {
  const { badBlock, pending, refused, text } = turn;
  // The app's own key is written afresh when the answer is read.
  const { heroDamage: _, ...changes } = isRecord(pending) ? pending : {};
  const fault = `The app refused this tolve-update block: ${refused}`;
  const asked = badBlock
    ? [ASKED, knownKeys()]
    : [
        ...[fault, "Return the corrected block only, in these shapes:", ...lessons(turn, changes)],
        `\nThe story it came with:\n${text}`,
      ];
  const block = `\`\`\`tolve-update\n${badBlock ?? JSON.stringify(changes)}\n\`\`\``;
  const content = `${asked.join("\n")}\n\n${block}`;
  return { system: SYSTEM, messages: [{ role: "user", content }], maxTokens: 1200, temperature: 0 };
}

/** Whether the reply's update is still to be asked for again. */
export const needsRepair = ({ badBlock, warnings = [] }: GameMasterTurn): boolean =>
  !!badBlock || warnings.includes(REFUSED);

/** The reply as if its update had never had a fault. */
function afresh({ badBlock: _, refused: __, warnings = [], ...turn }: GameMasterTurn): Draft {
  const lasting = warnings.filter((warning) => warning !== GARBLED && warning !== REFUSED);
  return draftOf({ ...turn, warnings: lasting });
}

/** The reply whose update stays as it was: what was refused can only be ignored. */
function unrepaired(turn: GameMasterTurn): Draft {
  const draft = afresh(turn);
  if (turn.refused) draft.turn.refused = turn.refused;
  draft.turn.warnings.push(turn.badBlock ? LOST : STILL_REFUSED);
  return draft;
}

/** A repair ended with the page that waited for it: no reply promises another. */
export function giveUpRepairs({ saga }: CampaignState): void {
  for (const [place, turn] of saga.turns.entries()) {
    if (turn.role === "gm" && needsRepair(turn)) saga.turns[place] = unrepaired(turn).turn;
  }
}

function mended(turn: GameMasterTurn, answer: ChatResult | null): Draft {
  if (!answer) return unrepaired(turn);
  const draft = afresh(turn);
  delete draft.turn.pending;
  readBlock(draft, split(answer.text).block ?? answer.text);
  if (draft.turn.badBlock) return unrepaired(turn);
  // What the nets found in the story they find again.
  draft.turn.warnings = [...new Set(draft.turn.warnings)];
  return draft;
}

/**
 * Asks once more for an update that could not be read or was refused; its changes then take the
 * road of every other reply.
 */
export async function repair(
  asked: GameMasterTurn,
  signal: AbortSignal,
  isWanted = prefs.get().ai.autoApply,
): Promise<void> {
  const { id, badBlock, refused } = asked;
  const isOpen = stillCurrent();
  // The practice Game Master would send a canned scene as the corrected changes.
  const isReal = config().kind !== "demo";
  const answer = isReal ? await call(request(asked), signal).catch(() => null) : null;
  const turn = isOpen() ? replyOf(id) : undefined;
  if (!turn || !needsRepair(turn) || turn.badBlock !== badBlock || turn.refused !== refused) return;

  // Part of the reply's own step: undoing the changes must not bring the fault back.
  const folded = { noUndo: true };
  park({ ...mended(turn, answer), usage: answer?.usage }, "GM update repaired", folded);
  const parked = replyOf(id);
  if (!parked?.pending || parked.refused || !isWanted) return;
  try {
    applyWaiting(parked, "story turn");
  } catch (error) {
    const note = (state: CampaignState): void =>
      noteRefusal(replyOf(id, state)!, error, STILL_REFUSED);
    commit("GM update repaired", note, { silent: true, ...folded });
  }
}
