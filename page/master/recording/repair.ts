import { commit } from "../../campaign/live/commit";
import type { CampaignState, GameMasterTurn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { call } from "../calls";
import type { ChatRequest, ChatResult } from "../chat";
import { stillCurrent } from "../current";
import { split } from "../reply/split";
import { replyOf } from "../turns";
import { type Draft, draftOf } from "./draft";
import { applyWaiting, notApplied, park } from "./landing";
import { GARBLED, readBlock } from "./reading";

const SYSTEM =
  "You fix JSON. Reply with ONLY one fenced code block tagged tolve-update containing valid strict JSON (double quotes, no comments, no trailing commas). Keep the same content and meaning; do not add or remove changes.";
const ASKED = "This tolve-update block could not be parsed. Return the corrected block only.";
const LOST =
  "The Game Master’s update was garbled and could not be repaired, so your sheet did not change. Tell the GM what changed, or edit it on the sheet.";

const request = (block: string): ChatRequest => ({
  system: SYSTEM,
  messages: [{ role: "user", content: `${ASKED}\n\n\`\`\`tolve-update\n${block}\n\`\`\`` }],
  maxTokens: 1200,
  temperature: 0,
});

/** The reply as if its update had never been garbled. */
function afresh({ badBlock: _garbled, warnings = [], ...turn }: GameMasterTurn): Draft {
  return draftOf({ ...turn, warnings: warnings.filter((warning) => warning !== GARBLED) });
}

/** The reply whose update stays unreadable. */
function unrepaired(turn: GameMasterTurn): Draft {
  const draft = afresh(turn);
  draft.turn.warnings.push(LOST);
  return draft;
}

/** A repair ended with the page that waited for it: no reply promises another. */
export function giveUpRepairs({ saga }: CampaignState): void {
  for (const [place, turn] of saga.turns.entries()) {
    if (turn.role === "gm" && turn.badBlock) saga.turns[place] = unrepaired(turn).turn;
  }
}

function mended(turn: GameMasterTurn, answer: ChatResult | null): Draft {
  const draft = afresh(turn);
  if (answer) readBlock(draft, split(answer.text).block ?? answer.text);
  return answer && !draft.turn.badBlock ? draft : unrepaired(turn);
}

/** Asks once for a garbled update again; its changes then take the road of every other reply. */
export async function repair({ id, badBlock }: GameMasterTurn, signal: AbortSignal): Promise<void> {
  const isOpen = stillCurrent();
  const answer = await call(request(badBlock!), signal).catch(() => null);
  const turn = isOpen() ? replyOf(id) : undefined;
  if (!turn || turn.badBlock !== badBlock) return;

  const draft = mended(turn, answer);
  // Part of the reply's own step: undoing the changes must not bring the garbled block back.
  const folded = { noUndo: true };
  park({ ...draft, usage: answer?.usage }, "GM update repaired", folded);
  const parked = replyOf(id);
  if (!parked?.pending || !prefs.get().ai.autoApply) return;
  try {
    applyWaiting(parked, "story turn");
  } catch (error) {
    const warning = notApplied(error);
    commit("GM update repaired", (state) => replyOf(id, state)?.warnings?.push(warning), {
      silent: true,
      ...folded,
    });
  }
}
