import { clamp, num } from "../../basics/numbers";
import type { Run } from "../../basics/runs";
import { isDesktop } from "../../campaign/release";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { pick, voices } from "../packs/installed";
import type { Pack } from "../packs/packs";
import { files } from "../packs/recordings";
import { canSpeak, tell } from "../shown/narrator";
import { pieces } from "../words/pieces";
import { clean } from "../words/speakable";
import { fallSilent, speakUp } from "./aside";
import type { Narration } from "./narration";

/* The voices that the device has by itself. */

/** Whose voices they are, as it stands in sentences. */
export const sys = (): string => (isDesktop ? "Windows" : "your device's");

const NO_VOICE = isDesktop
  ? "No offline Windows voice is installed on this computer."
  : "No built-in voice is available on this device.";

let hasComplained = false;

/** Many devices have no voice: only who asks for one is told so each time. */
function complain(isAsked: boolean): void {
  tell(NO_VOICE);
  if (isAsked || !hasComplained) toast(NO_VOICE, "bad", { ms: 6000 });
  hasComplained = true;
}

export interface Reading {
  pack: Pack;
  run: Run;
  onDone: () => void;
  /** The player pressed for it. */
  isAsked: boolean;
}

const SILENT: Narration = { push: () => {}, finish: () => {} };

/** Reads with the device's voices: the narrator's, and a second one for whoever is quoted. */
export function systemNarration({ pack, run, onDone, isAsked }: Reading): Narration {
  if (!canSpeak()) {
    const previews = Object.keys(files()).length > 0;
    const more = previews ? " The bundled voice previews can still be played." : "";
    tell(`${isDesktop ? "Windows speech" : "Speech"} is unavailable here.${more}`);
    return SILENT;
  }
  const { voiceRate, voiceVolume, voiceCast } = prefs.get();
  // Some browsers forget an utterance that nothing holds, and with it that it has ended.
  const waiting = new Set<SpeechSynthesisUtterance>();
  let isWhole = false;
  let isMute = false;
  let speakers: { narrator: SpeechSynthesisVoice; others: SpeechSynthesisVoice } | undefined;

  /** With the first words: a browser that was just opened finds its voices after a second or two. */
  function choose(): typeof speakers {
    const narrator = pick(pack.want, undefined, pack.slot, pack.accent);
    if (narrator) {
      return { narrator, others: pick(pack.cast.want, narrator, pack.slot + 1) ?? narrator };
    }
    isMute = true;
    complain(isAsked);
    return undefined;
  }

  function endIfDone(): void {
    if (!isWhole || isMute || waiting.size || !run.current) return;
    fallSilent();
    tell("Story narration finished.");
    onDone();
  }

  function say(words: string, isQuote: boolean): void {
    const { pitch, rate } = isQuote ? pack.cast : pack;
    const utterance = new SpeechSynthesisUtterance(words);
    const voice = speakers![isQuote ? "others" : "narrator"];
    Object.assign(utterance, {
      voice,
      lang: voice.lang,
      pitch: clamp(pitch, 0.1, 2),
      rate: clamp(rate * (num(voiceRate) || 1), 0.5, 1.8),
      volume: clamp(num(voiceVolume), 0, 1),
    });
    utterance.onstart = () => {
      if (!run.current) return;
      speakUp(pack.id);
      tell(`Playing ${sys()} narration.`);
    };
    utterance.onend = utterance.onerror = () => {
      waiting.delete(utterance);
      endIfDone();
    };
    waiting.add(utterance);
    speechSynthesis.speak(utterance);
  }

  return {
    push(text) {
      if (!run.current || isMute) return;
      speakers ??= choose();
      if (!speakers) return;
      const manner = { hasCast: voiceCast, pauses: !!pack.pause };
      for (const { words, isQuote } of pieces(clean(text), manner)) say(words, isQuote);
    },
    finish() {
      isWhole = true;
      endIfDone();
    },
  };
}

export function silenceSystem(): void {
  if (canSpeak()) speechSynthesis.cancel();
}

// Browsers look for their voices once they are asked, and have none to give at first.
voices();
