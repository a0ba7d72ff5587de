import { Refusal } from "../../basics/refusal";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import type { ChatRequest, ChatResult, OnText } from "./chat";
import { type ChosenMaster, config, ready } from "./chosen";
import { type Clock, realClock } from "./clock";
import { chat, listModels, OnlyThoughts } from "./connector";
import { patiently } from "./patience";
import { demo } from "./practice";
import type { Configuration } from "./providers";
import { ServiceFailure } from "./service-failure";
import { stoppable } from "./stop";

/** Asked for afresh for every try: the player may have signed in again since the last. */
function withAccount(chosen: ChosenMaster): Configuration & { key: string } {
  const key = TW.cloud?.authToken() ?? "";
  return { ...chosen, key, baseUrl: `${TW.cloud?.server() ?? ""}/api/gm/v1` };
}

/** Thinking counts toward an answer's length: a model that does it needs so many tokens more. */
const ROOM_TO_THINK = 4000;
let isThinker = false;

const withRoom = (request: ChatRequest): ChatRequest =>
  isThinker ? { ...request, maxTokens: request.maxTokens + ROOM_TO_THINK } : request;

async function askAccount(
  chosen: ChosenMaster,
  request: ChatRequest,
  onText: OnText,
  signal: AbortSignal,
  send?: typeof fetch,
): Promise<ChatResult> {
  const account = withAccount(chosen);
  try {
    return await chat(account, withRoom(request), onText, signal, send);
  } catch (error) {
    // Another device may have ended this sign-in: only a new one helps.
    if (error instanceof ServiceFailure && error.status === 401) TW.cloud?.refused(account.key);
    if (isThinker || !(error instanceof OnlyThoughts)) throw error;
    isThinker = true;
    return chat(account, withRoom(request), onText, signal, send);
  }
}

let told = false;

/** A player who expects the real Game Master would take the canned replies for a fault. */
function tellOfPractice(): void {
  if (told || prefs.get().ai.provider === "demo") return;
  told = true;
  const notice =
    "This server has no Game Master yet, so the practice Game Master answers with a few canned replies.";
  TW.ui?.toast(notice, "", { ms: 8000 });
}

const HEALTH_MS = 1500;

/** A server that had no Game Master may have been started again with one. */
async function chosenNow(): Promise<ChosenMaster> {
  const isWanted = prefs.get().ai.provider !== "demo";
  if (isWanted && config().kind === "demo") await TW.cloud?.health?.(HEALTH_MS);
  const { cfg, why } = ready();
  // It was no obstacle to practice.
  if (why) throw new Refusal(why);
  return cfg;
}

/**
 * Sends one request to the Game Master and streams the answer. The signal is the request's
 * handle for its whole life, retries included; only a practice reply can't be stopped. Every
 * failure but a stop carries a whole sentence for the player.
 */
export async function call(
  request: ChatRequest,
  signal: AbortSignal,
  onText?: OnText,
  clock: Clock = realClock,
  send?: typeof fetch,
): Promise<ChatResult> {
  const chosen = await chosenNow();
  if (chosen.kind === "demo") {
    tellOfPractice();
    return demo(request, onText, clock);
  }
  return patiently(
    (hear, end) => askAccount(chosen, request, hear, end, send),
    signal,
    onText,
    clock,
  );
}

/** One short greeting, to see that the Game Master answers. */
export async function test(): Promise<string> {
  const { ok, why } = ready();
  if (!ok) throw new Refusal(why);
  const greeting: ChatRequest = {
    system: "You are a fantasy narrator. Reply with one short sentence only.",
    messages: [{ role: "user", content: "Greet the adventurer in under 15 words." }],
    maxTokens: 60,
    temperature: 0.7,
  };
  const { text } = await call(greeting, stoppable());
  return text.trim().slice(0, 160) || "(empty reply)";
}

/** The models that the Game Master's service offers. */
export async function models(): Promise<string[]> {
  const chosen = config();
  return chosen.kind === "demo" ? [chosen.model] : listModels(withAccount(chosen));
}
