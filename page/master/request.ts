import { num } from "../basics/numbers";
import { get } from "../campaign/live/open";
import type { CampaignState, Turn } from "../campaign/record";
import { prefs } from "../campaign/saves/preferences";
import { names } from "../rules/names";
import { TW } from "../tw";
import { brief } from "./brief";
import { campaignNotes } from "./campaign-notes";
import { standingInstructions } from "./instructions";
import { appliedReceipt } from "./receipts";
import { clean } from "./reply/split";
import { GO_ON } from "./service/body";
import type { ChatMessage, ChatRequest } from "./service/chat";
import { playersWords, withoutTags } from "./tags";
import { played } from "./turns";

const NO_SUGGESTIONS = `THE PLAYERS TURNED SUGGESTIONS OFF: never offer choices. Send no "options" and never list possible actions in the narration; end on what is happening or an open question.`;

const FEWEST_TURNS = 4;
/** So many turns more may wait for the summary: should it fail, the request stops growing. */
const LATE_TURNS = 10;

/** How many of the latest turns go along with every request. */
export function recentTurns(): number {
  return Math.max(FEWEST_TURNS, Math.floor(num(prefs.get().ai.history)) || 14);
}

function replyLength(maxTokens: number): string {
  if (maxTokens <= 500) return "Keep replies short: one or two paragraphs.";
  if (maxTokens < 1600) return "Replies: two to four paragraphs.";
  return "Replies may be rich: up to five paragraphs when the moment deserves it.";
}

const mostTokens = (): number => num(prefs.get().ai.maxTokens) || 900;

/** All that the Game Master knows beside the latest turns. */
export function systemPrompt(): string {
  const state = get();
  const { suggestions, style } = prefs.get().ai;
  // Asked for, not imported: the summary asks this file how many turns go along.
  const summary = TW.gm?.memory(state);
  const hasWorkshop = state.campaign.modules.includes("business");
  const parts = [
    standingInstructions(),
    replyLength(mostTokens()),
    suggestions === false && NO_SUGGESTIONS,
    style && `THE PLAYER'S WISHES FOR YOUR STYLE: ${withoutTags(style)}`,
    ...campaignNotes(state).map(withoutTags),
    summary && `STORY SO FAR (summary of earlier play):\n${withoutTags(summary)}\n`,
    brief({ plan: true, recipes: hasWorkshop, forge: hasWorkshop, history: 4 }),
    `\n${names.forPrompt(state)}`,
  ];
  return parts.filter(Boolean).join("\n");
}

/**
 * The latest turns as messages: all that the summary doesn't hold yet. The first one stays
 * the same until the summary moves on, so that the service reads the rest only once.
 */
export function history({ saga }: CampaignState): ChatMessage[] {
  const { turns, summarizedUpTo } = saga;
  const latest = turns.length - recentTurns();
  const first = Math.max(0, latest - LATE_TURNS, Math.min(summarizedUpTo, latest));
  return played(turns.slice(first)).map(message);
}

/**
 * Several services refuse a request whose last word is the Game Master's own, or in which it
 * speaks twice in a row: after a reply that was cut off, it is asked to go on.
 */
function inTurns(messages: readonly ChatMessage[]): ChatMessage[] {
  return messages.flatMap((message, place) => {
    const isAnswered = messages[place + 1]?.role === "user";
    return message.role === "user" || isAnswered ? message : [message, GO_ON];
  });
}

function message(turn: Turn): ChatMessage {
  if (turn.role === "gm") {
    return { role: "assistant", content: clean(turn.text) + appliedReceipt(turn) };
  }
  if (turn.role !== "player" || turn.system) {
    // The app's own message begins with its tag; a name in it may hold another.
    const { text } = turn;
    return { role: "user", content: text.slice(0, 1) + withoutTags(text.slice(1)) };
  }
  const { heroName, player } = turn;
  const by = player ? ` (played by ${player})` : "";
  const speaker = heroName ? `[${playersWords(heroName + by)}] ` : "";
  return { role: "user", content: speaker + playersWords(turn.text) };
}

/** Asks for the next turn of the open campaign's story. */
export function storyRequest(): ChatRequest {
  const messages = inTurns(history(get()));
  return {
    system: systemPrompt(),
    messages: messages.length ? messages : [{ role: "user", content: "Begin." }],
    maxTokens: mostTokens(),
    temperature: num(prefs.get().ai.temperature) || 0.85,
  };
}
