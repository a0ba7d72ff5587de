/*
 * Draws everything about the voice that tells the story, and handles its buttons. The drawing
 * reads preferences and the speech parts of TW afresh each time, leaving out what isn't available;
 * handlers store a choice, act on those parts and redraw where the markup has to change. The list
 * of system voices may arrive late, so a one-time listener redraws the screen when it comes.
 */
import { own } from "../../../basics/data";
import { html, type Markup } from "../../../basics/markup";
import type { Voice, VoicePack } from "../../../campaign/neighbours";
import { prefs } from "../../../campaign/saves/preferences";
import type { ClickTable, FieldTable } from "../../../kit/delegate";
import { icon } from "../../../kit/icons";
import { voiceBars } from "../../../kit/shared";
import { TW } from "../../../tw";
import { narrator } from "../../../voice/shown/narrator";
import { choices } from "../choices";
import { range, tickBox } from "../controls";

/* Who tells the story, and how. */

/** The pack whose voice the player picks from the system's own. */
const OWN_PACK = "custom";
/**
 * With fewer recordings than this, the text under the test buttons doesn't claim that the previews
 * are complete.
 */
const ALL_RECORDINGS = 8;

/**
 * Holds both plain narration and a line marked with a speaker, so one test covers the two.
 */
const SAMPLE =
  "The tavern falls quiet as you step inside. [[Borin|m|adult|gruff]]“Welcome, traveller.”";

const DEVICES: Record<string, string> = {
  "native-cpu": "using the fast desktop narrator",
  webgpu: "running on your graphics card (fast)",
  wasm: "running on your processor",
  "wasm-lite": "the phone-sized voice, running on this device",
};

const ENGINES = [
  ["lifelike", "Lifelike (AI voices on this PC)"],
  ["classic", "Classic (Windows voices, instant)"],
] as const;

const readAloud = tickBox({ key: "readAloud" });
const handsFree = tickBox({ key: "voiceAuto" });
const characters = tickBox({ key: "voiceCast" });
/**
 * This slider goes past full volume, up to 1.5, unlike those of music, effects and ambience, which
 * end at 1.
 */
const volume = range({ key: "voiceVolume", label: "Volume", most: 1.5 });
const speed = range({ key: "voiceRate", label: "Speed", least: 0.7, most: 1.4 });

const ticked = (box: () => Markup, label: string, note: string): Markup => html`
  <div class="channel">
    <label class="check">${box()}<b>${label}</b></label>
    <small>${note}</small>
  </div>`;

/**
 * Where the speech is recognised decides what the player is told about privacy, so the two texts
 * must stay true to `isLocal`.
 */
function talking(): Markup | false {
  const { voiceMode } = TW;
  if (!voiceMode?.available()) return false;
  const listener = voiceMode.isLocal()
    ? "Your voice is turned into text on this computer: nothing is recorded or uploaded."
    : "Your browser turns your voice into text: its maker may hear it.";
  return html`
    <div class="callout talking">
      ${icon("mic")}
      <p><b>Voice mode.</b> <small>On the Story screen press Talk, next to Send, then speak and pause: it sends by itself, and the answer is read aloud. Say “roll”, “repeat” or “stop”. ${listener}</small></p>
      <div>
        <label class="check">${handsFree()}Hands-free</label>
        <small class="hands-free">Listens again by itself after each reply; “stop listening” turns it off.</small>
      </div>
    </div>`;
}

function engines(): Markup | false {
  const { neuralVoice } = TW;
  if (!neuralVoice?.available()) return false;
  const { voiceEngine } = prefs.get();
  // A device that isn't in the table, or none so far, reads as "getting ready…". The text is used
  // only in the note for the lifelike voices.
  const device = own(DEVICES, neuralVoice.device ?? "") ?? "getting ready…";
  const note =
    voiceEngine === "classic"
      ? "The built-in Windows voices: instant, but robotic."
      : `Natural-sounding voices made on this computer — free and offline · ${device}.`;
  const options = ENGINES.map(([engine, label]) => ({
    label,
    hook: html`data-act="voiceEngine" data-engine="${engine}"`,
    on: engine === voiceEngine,
  }));
  return html`<div class="engines"><b>Voices</b>${choices("Voices", options)}<small>${note}</small></div>`;
}

/**
 * Chosen and heard are separate: `aria-pressed` follows the stored pack, while the bars are told
 * whether this pack is the one being heard. A preview can therefore mark a card that isn't chosen.
 */
function card({ id, name, desc, pitch, rate }: VoicePack, chosen: string): Markup {
  const look = id === OWN_PACK ? icon("user") : voiceBars(pitch, rate, id === narrator.heard);
  // Two buttons side by side: one within the other is none for a screen reader.
  return html`
    <div class="voice-card" data-heard-as="${id}">
      <button type="button" class="press-plate" aria-pressed="${String(id === chosen)}" data-act="voicePack" data-pack="${id}">${look}<span><b>${name}</b><small>${desc}</small></span></button>
      <button type="button" class="btn ghost" data-act="hearPack" data-pack="${id}" title="Hear ${name}" aria-label="Hear ${name}">${icon("play")}</button>
    </div>`;
}

/**
 * If the stored voice isn't in the list, no option is marked and the browser shows the first one,
 * "Default", whose value is the empty text.
 */
const systemVoices = (voice: Voice): Markup => html`
  <label>Voice <select data-field="systemVoice">
    <option value="">Default</option>
    ${voice.voices().map(({ name }) => html`<option value="${name}"${name === prefs.get().voice && html` selected`}>${name}</option>`)}
  </select></label>`;

const narrators = (voice: Voice): Markup => html`
  <h3 class="eyebrow">Voice pack — the Game Master's personality</h3>
  <div class="voice-cards" role="group" aria-label="Voice packs">${voice.packs.map((pack) => card(pack, voice.pack().id))}</div>`;

function tests(): Markup {
  const { voicePacks } = TW;
  // Without any voice packs the count is 0, so the sentence about the previews is left out.
  const isWhole = Object.keys(voicePacks?.files ?? {}).length >= ALL_RECORDINGS;
  return html`
    <div class="row voice-tests">
      <button type="button" class="btn small" data-act="testVoice">Test voice</button>
      <button type="button" class="btn small" data-act="testReading">Test story reading</button>
      <button type="button" class="btn ghost small" data-act="stopVoice">Stop</button>
      <p data-voice-status aria-live="polite">${voicePacks?.message ?? "Choose a voice to test."}</p>
    </div>
    <small>${isWhole && "All eight voice previews are included in the app. "}Test story reading checks the voice used for new Game Master replies.</small>`;
}

/** Nothing while the page has no voices at all. */
export function voices(): Markup | false {
  // There are three outcomes: false without a voice part, a short message when neither packs nor
  // system voices can be used, and otherwise the full set of controls. Packs alone are enough for
  // the last.
  const { voice, voicePacks } = TW;
  if (!voice) return false;
  if (!voicePacks && !voice.ok) {
    return html`<p>This system has no built-in text-to-speech voices.</p>`;
  }
  return html`
    ${ticked(readAloud, "Read the Game Master’s replies aloud", "Uses the included voice packs — free and offline. Every reply also has a ▶ button.")}
    ${talking()}
    ${engines()}
    ${narrators(voice)}
    <div class="reading">
      ${ticked(characters, "Character voices", "Every character keeps a voice of their own for the whole campaign. Off, the narrator reads everything.")}
      <div class="row voice-dials">
        ${prefs.get().voicePack === OWN_PACK && systemVoices(voice)}
        <label>Volume ${volume()}</label>
        <label>Speed ${speed()}</label>
      </div>
    </div>
    ${tests()}`;
}

export const voiceClicks: ClickTable = {
  voiceEngine({ engine }) {
    // Anything but "classic" is stored as "lifelike", so no other text from the page gets into the
    // preferences.
    prefs.set({ voiceEngine: engine === "classic" ? "classic" : "lifelike" });
    TW.render?.();
  },
  // Choosing a pack also plays it, and the redraw moves the mark to its card. When the player's
  // own pack is chosen, the list of system voices appears as well.
  voicePack({ pack = "" }) {
    prefs.set({ voicePack: pack });
    TW.voicePacks?.preview(pack);
    TW.render?.();
  },
  // Plays the pack without storing it, so the chosen one stays as it was.
  hearPack: ({ pack }) => TW.voicePacks?.preview(pack),
  testVoice: () => TW.voicePacks?.preview(),
  // Goes through the same `speak` that takes story text, not through a pack's preview as the other
  // test does.
  testReading() {
    TW.voicePacks?.status("Starting story reading…");
    TW.voice?.speak(SAMPLE);
  },
  stopVoice() {
    TW.voice?.stop();
    TW.voicePacks?.status("Stopped.");
  },
};

export const voiceFields: FieldTable = {
  systemVoice: (name) => prefs.set({ voice: String(name ?? "") }),
};

/**
 * Shared by all calls: the section is reported as seen after each redraw, and without this flag
 * every redraw could add another listener.
 */
let isWaiting = false;

/** Some browsers know their voices only a while after they were asked. */
export function awaitVoices(section: HTMLElement): void {
  const list = section.querySelector("[data-field=systemVoice]");
  // A count of 1 means that only "Default" is in the list. If the list isn't drawn, because
  // another pack is chosen, the count is undefined and nothing is awaited.
  if (isWaiting || list?.childElementCount !== 1 || !("speechSynthesis" in window)) return;
  isWaiting = true;
  const come = (): void => {
    // Cleared before the redraw, because that redraw leads back here and must be able to wait
    // again if the list is still empty.
    isWaiting = false;
    // The voices may come after the player has gone to another screen, which needs no redraw for
    // them.
    if (location.hash.startsWith("#/settings")) TW.render?.();
  };
  // With `once` the browser removes the listener after the first event, in step with the flag.
  speechSynthesis.addEventListener("voiceschanged", come, { once: true });
}
