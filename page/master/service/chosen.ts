import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { NO_ANSWER } from "./no-answer";
import { type Configuration, PROVIDERS, type ProviderId } from "./providers";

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
  /** No server is known, which can have changed by the next try. */
  isOffline: boolean;
}

export function ready(): Readiness {
  const cfg = config();
  const isOffline = cfg.kind !== "demo" && !TW.cloud?.server();
  const isSignedOut = cfg.kind !== "demo" && !isOffline && !TW.cloud?.signedIn();
  const why = (isOffline && NO_ANSWER.offline) || (isSignedOut && NO_ANSWER.signedOut) || "";
  return { ok: !why, cfg, why, isOffline };
}
