/*
 * Gathers engine, playing state and audio stage into one object, and asks for a warm-up on import.
 */
import { available, engine, failedHere, load, markFailed, reset, warm, warmUpSoon } from "./engine";
import { isPerforming, last } from "./playing";
import { openStage } from "./stage";

/** Voices that are made on this device. */
export const neuralVoice = {
  available,
  failedHere,
  markFailed,
  load,
  reset,
  warm,
  // Getters, since these values change after import and a plain property would keep the first one.
  get device() {
    return engine.device;
  },
  get broken() {
    return engine.broken;
  },
  get lastError() {
    return engine.lastError;
  },
  get lastStatus() {
    return engine.lastStatus;
  },
  get lastTiming() {
    return last.timing;
  },
  get lastAudio() {
    return last.audio;
  },
  speaking: isPerforming,
  unlock(): void {
    if (available()) openStage();
  },
};

warmUpSoon();
