import { own } from "../../basics/data";
import { type Run, runs } from "../../basics/runs";
import { prefs } from "../../campaign/saves/preferences";
import { available, cancelBelow } from "../lifelike/engine";
import { isPerforming, type Performance, perform, stopPerforming } from "../lifelike/playing";
import { type Pack, packOf } from "../packs/packs";
import { files, playRecording, stopRecording } from "../packs/recordings";
import { canSpeak, tell } from "../shown/narrator";
import { fallSilent } from "./aside";
import type { Narration } from "./narration";
import { silenceSystem, sys, systemNarration } from "./system";

/* One reading at a time: any later one, and any stop, makes all earlier speech mute. */

const readings = runs();

export const request = (): number => readings.count;

export function stop(): void {
  readings.end();
  stopRecording();
  stopPerforming();
  cancelBelow(request());
  silenceSystem();
  fallSilent();
}

export const isLifelike = (): boolean => prefs.get().voiceEngine !== "classic" && available();

const hasLifelike = (pack: Pack): pack is Performance["pack"] => isLifelike() && !!pack.kv;

export interface Wish {
  /** The pack's id; the chosen one without it. */
  pack?: string | null | undefined;
  onDone?: (() => void) | undefined;
  /** The player pressed for it. */
  isAsked: boolean;
  /** The text comes in one piece. */
  isWhole: boolean;
}

/** Begins to read a text. */
export function narrate({ pack: id, onDone, isAsked, isWhole }: Wish): Narration & { run: Run } {
  stop();
  const run = readings.begin();
  const pack = packOf(id);
  const reading = { pack, run, onDone: () => onDone?.(), isAsked };
  if (!hasLifelike(pack)) return { run, ...systemNarration(reading) };
  const fallBack = (text: string): void => tellWhole(systemNarration(reading), text);
  const wanted = { ...reading, pack, token: request(), isWhole, fallBack, stop };
  return { run, ...perform(wanted) };
}

function tellWhole(narration: Narration, text: string): void {
  narration.push(text);
  narration.finish();
}

/** Reads aloud what the player pressed for; who waits for the end goes on by itself. */
export function speak(text: string, pack?: string | null, onDone?: () => void): void {
  tellWhole(narrate({ pack, onDone, isAsked: !onDone, isWhole: true }), text);
}

/** Reads what came by itself: a device without voices complains of it once. */
export function speakByItself(text: string, onDone?: () => void): void {
  tellWhole(narrate({ onDone, isAsked: false, isWhole: true }), text);
}

/** Reads with the device's own voices, whatever else there is. */
export function speakSystem(text: string, pack?: string, onDone?: () => void): void {
  stop();
  const reading = { pack: packOf(pack), run: readings.begin(), isAsked: true };
  tellWhole(systemNarration({ ...reading, onDone: () => onDone?.() }), text);
}

export const isSpeaking = (): boolean => (canSpeak() && speechSynthesis.speaking) || isPerforming();

/** Begins to read, or stops whatever is being read. */
export function toggle(text: string): void {
  if (isSpeaking()) stop();
  else speak(text);
}

const WELCOME = "Welcome, traveller. Your story is ready.";

/** Lets a narrator be heard: its recording, or a few words of its own. */
export function preview(id?: string): void {
  stop();
  const pack = packOf(id);
  const address = own(files(), pack.id);
  if (address) {
    playRecording(pack, address);
    return;
  }
  tell(`Testing ${sys()} voice…`);
  speak(WELCOME, pack.id);
}
