/*
 * Plays a bundled sample of a narrator and tells the player how it goes. Addresses gathered at
 * build time are merged with those a global may supply; the caller picks one and passes it in with
 * its pack. One player, one timer and one run are shared by the module, and the audio's callbacks
 * check their run first, so events from a stopped sample change nothing.
 */
import { clamp, num } from "../../basics/numbers";
import { wordsOf } from "../../basics/report";
import { runs } from "../../basics/runs";
import { isDesktop } from "../../campaign/release";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { fallSilent, speakUp } from "../reading/aside";
import { tell } from "../shown/narrator";
import type { Pack } from "./packs";

/* A recording of each narrator, where the build has one. */

const NAMES: Record<string, string> = {
  chronicler: "01-The-Chronicler.wav",
  storyteller: "02-The-Storyteller.wav",
  sage: "03-The-Old-Sage.wav",
  dread: "04-The-Dread-Lord.wav",
  herald: "05-The-Royal-Herald.wav",
  bard: "06-The-Tavern-Bard.wav",
  fey: "07-The-Fey-Queen.wav",
  witch: "08-The-Witch-of-the-Wood.wav",
};

const built: Record<string, string> = import.meta.glob("../../assets/voice-packs/*.wav", {
  eager: true,
  query: "?url",
  import: "default",
});

/**
 * A name whose file is not in the build drops out here, so a lookup by its id finds nothing and
 * the caller can speak instead.
 */
const found = Object.entries(NAMES).flatMap(([id, name]) => {
  const address = built[`../../assets/voice-packs/${name}`];
  return address ? [[id, address]] : [];
});

/** The recordings that are there, by the pack's id; a build may name others. */
export function files(): Readonly<Record<string, string>> {
  const { TW_VOICE_PREVIEWS } = globalThis as { TW_VOICE_PREVIEWS?: Record<string, string> };
  // The global's entries come last and win over built ones with the same id; when it is undefined,
  // spreading it adds nothing.
  return { ...Object.fromEntries(found), ...TW_VOICE_PREVIEWS };
}

const PATIENCE_MS = 12_000;
const WHERE_TO_LOOK = {
  light: "Tap the screen once, check the volume and that silent mode is off.",
  desktop: "Check the app volume and Windows output device.",
  other: "Check the volume and the chosen speakers.",
};

function notStarted(): string {
  const device = (TW.lightDevice && "light") || (isDesktop && "desktop") || "other";
  return `Playback did not start. ${WHERE_TO_LOOK[device]}`;
}

const previews = runs();
let player: HTMLAudioElement | undefined;
let patience: ReturnType<typeof setTimeout> | undefined;

export const isPlaying = (): boolean => player !== undefined;

export function stopRecording(): void {
  previews.end();
  clearTimeout(patience);
  // With no player the music is left as it is; whoever needs it restored regardless calls
  // fallSilent too.
  if (!player) return;
  player.pause();
  player.removeAttribute("src");
  player = undefined;
  fallSilent();
}

/**
 * Earlier sound has to be stopped by the caller beforehand, as preview does: this replaces the
 * reference to a player without pausing it.
 */
export function playRecording({ id, name }: Pack, address: string): void {
  const mine = previews.begin();
  const volume = clamp(num(prefs.get().voiceVolume), 0, 1);
  if (volume === 0) {
    tell("Voice volume is muted. Raise Volume to hear the test.");
    return;
  }
  const audio = new Audio(new URL(address, document.baseURI).href);
  player = TW.audioOut?.track(audio) ?? audio;
  audio.volume = volume;

  function fail(detail: string): void {
    // An error event, the timer and a rejected play can all report the same failure. The first one
    // stops the recording and so ends the run, and the player sees one notice.
    if (!mine.current) return;
    stopRecording();
    const message = `Could not play the bundled voice: ${detail || "Playback failed"}`;
    tell(message, detail);
    toast(message, "bad", { ms: 9000 });
  }

  audio.onplaying = () => {
    if (!mine.current) return;
    // Music steps back only now that there is sound, not while the file is opening.
    clearTimeout(patience);
    speakUp(id);
    tell(`Playing ${name} — bundled voice preview.`);
  };
  audio.onended = () => {
    if (!mine.current) return;
    stopRecording();
    tell(`${name} preview finished. Use Test story reading to check live narration.`);
  };
  audio.onerror = () => fail(`Audio error ${audio.error?.code ?? "unknown"}`);
  tell(`Opening ${name}…`);
  patience = setTimeout(() => fail(notStarted()), PATIENCE_MS);
  audio.play().catch((error) => fail(wordsOf(error)));
}
