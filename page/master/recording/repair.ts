import { isRecord } from "../../basics/data";
import { commit } from "../../campaign/live/commit";
import type { CampaignState, GameMasterTurn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { stillCurrent } from "../current";
import { split } from "../reply/split";
import { call } from "../service/calls";
import type { ChatRequest, ChatResult } from "../service/chat";
import { config } from "../service/chosen";
import { replyOf } from "../turns";
import type { Draft } from "./draft";
import { applyWaiting, park } from "./landing";
import { knownKeys, lessons } from "./lessons";
import { readBlock } from "./reading";
import { noteRefusal } from "./refusal";
import { afresh, needsRepair, STILL_REFUSED, unrepaired } from "./unrepaired";

const SYSTEM =
  "You fix JSON. Reply with ONLY one fenced code block tagged tolve-update containing valid strict JSON (double quotes, no comments, no trailing commas). Keep the same content and meaning; do not add or remove changes.";
const ASKED = "This tolve-update block could not be parsed. Return the corrected block only.";
function request(turn: GameMasterTurn): ChatRequest {
  const { badBlock, pending, refused, text } = turn;
  // The app's own key is written afresh when the answer is read.
  const { heroDamage: _, ...changes } = isRecord(pending) ? pending : {};
  const fault = `The app refused this tolve-update block: ${refused}`;
  const asked = badBlock
    ? [ASKED, knownKeys()]
    : [
        fault,
        "Return the corrected block only, in these shapes:",
        ...lessons(turn, changes),
        `\nThe story it came with:\n${text}`,
      ];
  const block = `\`\`\`tolve-update\n${badBlock ?? JSON.stringify(changes)}\n\`\`\``;
  const content = `${asked.join("\n")}\n\n${block}`;
  return { system: SYSTEM, messages: [{ role: "user", content }], maxTokens: 1200, temperature: 0 };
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
