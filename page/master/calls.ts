import { Refusal } from "../basics/refusal";
import { prefs } from "../campaign/saves/preferences";
import { TW } from "../tw";
import type { ChatRequest, ChatResult, OnText } from "./chat";
import { type Clock, realClock } from "./clock";
import { chat, listModels } from "./connector";
import { patiently } from "./patience";
import { demo } from "./practice";
import { type Configuration, PROVIDERS, type ProviderId } from "./providers";
import { stoppable } from "./stop";

export interface ChosenMaster extends Configuration {
  name: string;
  kind: "openai" | "demo";
  needsKey: false;
}

/** The Game Master that answers now. A server without one leaves the practice one. */
export function config(): ChosenMaster {
  const practice = prefs.get().ai.provider === "demo" || TW.cloud?.hasMaster() === false;
  const provider: ProviderId = practice ? "demo" : "tolve";
  const { name, kind, model } = PROVIDERS[provider];
  return { provider, kind, model, name, baseUrl: "", needsKey: false };
}

export interface Readiness {
  ok: boolean;
  cfg: ChosenMaster;
  /** What the player has to do first; empty when ready. */
  why: string;
}

export function ready(): Readiness {
  const cfg = config();
  let why = "";
  if (cfg.kind !== "demo") {
    if (!TW.cloud?.server()) {
      why = "The Lanternfall Game Master needs the internet. Connect and try again.";
    } else if (!TW.cloud.signedIn()) {
      why =
        "Sign in to your Lanternfall account (Settings → Account) and the Game Master is ready: nothing else to set up.";
    }
  }
  return { ok: !why, cfg, why };
}

/** Asked for afresh for every try: the player may have signed in again since the last. */
function withAccount(chosen: ChosenMaster): Configuration {
  const key = TW.cloud?.authToken() ?? "";
  return { ...chosen, key, baseUrl: `${TW.cloud?.server() ?? ""}/api/gm/v1` };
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
  const chosen = config();
  if (chosen.kind === "demo") {
    tellOfPractice();
    return demo(request, onText, clock);
  }
  return patiently(
    (hear, end) => chat(withAccount(chosen), request, hear, end, send),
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
