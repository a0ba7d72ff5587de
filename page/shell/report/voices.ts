/*
 * Gathers the voice settings and the last known state of the voice engine into one line of the
 * report.
 */
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";

/** Why a player hears nothing, or hears it late. */
export function voices(): string {
  const { voiceEngine, voicePack, voiceVolume, voiceGpu } = prefs.get();
  // The empty object stands in until the voice module is there; each value then falls back to its
  // word below, such as "idle".
  const { device, lastAudio, lastTiming, lastStatus, lastError } = TW.neuralVoice ?? {};
  // These keys are printed as they stand, in this order.
  const told = {
    engine: voiceEngine,
    pack: voicePack,
    volume: voiceVolume,
    "GPU requested": voiceGpu,
    device: device || "not ready",
    audio: JSON.stringify(lastAudio ?? null),
    scheduling: JSON.stringify(lastTiming ?? null),
    status: lastStatus || "idle",
    error: lastError || "none",
    preview: TW.voicePacks?.message ?? "unavailable",
  };
  const parts = Object.entries(told).map(([name, value]) => `${name}=${value}`);
  return `Voice diagnostics: ${parts.join(", ")}`;
}
