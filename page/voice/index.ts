/*
 * Gathers the voice modules into five objects and hangs them on the shared table, where other
 * modules ask for them at call time. Importing it also starts the reader and the first-tap module
 * and registers the click that begins talking. The types are taken from the objects themselves, so
 * a changed member changes what other modules see.
 */
import { TW } from "../tw";
import { act } from "./mode/act";
import { load, transcribe } from "./mode/ears";
import { withoutNoise } from "./mode/noise";
import { mode } from "./mode/state";
import { cancel, goOn, talk } from "./mode/turns";
import { gender, pick, voices } from "./packs/installed";
import { PACKS, packOf } from "./packs/packs";
import { files, isPlaying, stopRecording } from "./packs/recordings";
import { isLifelike, preview, request, speak, speakSystem, stop, toggle } from "./reading/aloud";
import { sys } from "./reading/system";
import "./reading/reader";
import "./reading/first-tap";
import { pageClick } from "../kit/delegate";
import { neuralVoice } from "./lifelike";
import { fix } from "./repair/fix";
import { phrases } from "./repair/phrases";
import { soundKey } from "./repair/sound-key";
import { vocabulary } from "./repair/vocabulary";
import { hasHearingModel } from "./shown/models";
import { canSpeak, narrator, tell } from "./shown/narrator";
import { canTalk, talkButton, talking, talkStatus } from "./shown/talk";
import { speechBoundary } from "./words/boundary";
import { clean } from "./words/speakable";

/** Reads aloud, one text at a time. */
const voice = {
  ok: canSpeak(),
  sys,
  voices,
  clean,
  packs: PACKS,
  gender,
  // Takes no argument, so whatever a caller passes doesn't reach packOf.
  pack: () => packOf(),
  pick,
  lifelike: isLifelike,
  speak,
  speakSystem,
  // A getter, so each reading asks anew; a plain property would keep the value from loading, as ok
  // above does.
  get request() {
    return request();
  },
  stop,
  toggle,
  speechBoundary,
};

/** How each narrator sounds, and the line that says what they do. */
const voicePacks = {
  get files() {
    return files();
  },
  get message() {
    return narrator.message;
  },
  get error() {
    return narrator.error;
  },
  status: tell,
  stop: stopRecording,
  speaking: isPlaying,
  preview,
};

/** The player talks to the Game Master. */
const voiceMode = {
  get state() {
    return talking.state;
  },
  get msg() {
    return talking.message;
  },
  get expect() {
    return mode.expect;
  },
  available: canTalk,
  /** The browser's own recogniser may send what it hears to its maker. */
  isLocal: hasHearingModel,
  button: talkButton,
  status: talkStatus,
  talk,
  cancel,
  load,
  transcribe,
  clean: withoutNoise,
  // Hands goOn along, so that act needn't import the turns itself.
  act: (text: string) => act(text, goOn),
  after: goOn,
};

const voiceFix = { fix, vocabulary, key: soundKey, phrases };

type Neural = typeof neuralVoice;
type ReadAloud = typeof voice;
type Packs = typeof voicePacks;
type Talking = typeof voiceMode;

declare module "../campaign/neighbours/services" {
  // The omitted members are still on the object, but their types don't come from here.
  interface Voice extends Omit<ReadAloud, "pack" | "packs" | "voices"> {}
  interface VoicePacks extends Packs {}
  interface NeuralVoice extends Omit<Neural, "device" | "load"> {}
  interface VoiceMode extends Talking {}
}

declare module "../tw" {
  interface Modules {
    voiceFix: typeof voiceFix;
  }
}

// Hangs up the objects themselves, so their getters stay live; spreading them into new objects
// would freeze the values.
Object.assign(TW, { voice, voicePacks, neuralVoice, voiceMode, voiceFix });

// The wrapper keeps the click's arguments away from talk.
pageClick("data-voice", () => talk());
