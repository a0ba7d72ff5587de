/*
 * Draws the graphics card settings and handles their two boxes. The safer mode comes from the
 * desktop app, whose answer is kept for a short while in a variable that both the drawing and the
 * handler use. The choice for AI voices is an ordinary preference, and changing it loads the voice
 * again.
 */
import { html, type Markup } from "../../basics/markup";
import type { GraphicsState } from "../../campaign/neighbours/desktop/records";
import { isDesktop } from "../../campaign/release";
import { native } from "../../campaign/saves/native";
import { prefs } from "../../campaign/saves/preferences";
import type { FieldTable } from "../../kit/delegate";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { hasVoiceModel } from "../../voice/shown/models";
import { setting } from "./controls";

/**
 * This tells whether the browser offers WebGPU at all, not whether a card has answered.
 */
const hasCard = (): boolean => "gpu" in navigator;

function box(field: string, label: string, note: string, isOn: boolean, isOff = false): Markup {
  return html`
    <label class="setting"><span><b>${label}</b><small>${note}</small></span>
      <input type="checkbox" data-field="${field}"${isOn && html` checked`}${isOff && html` disabled`}></label>`;
}

const FRESH_MS = 10_000;
/** The desktop's switch for a graphics card that makes trouble, and when it was asked for. */
let known: { at: number; state?: GraphicsState } = { at: 0 };

/** A drawing would wait for the answer every time; a crash changes it now and then. */
function graphics(): GraphicsState | undefined {
  // The time starts at 0, so the first drawing always asks. An answer of undefined is kept for ten
  // seconds as well.
  if (Date.now() - known.at > FRESH_MS) {
    known = { at: Date.now(), state: native()?.diagnostics?.().graphics };
  }
  return known.state;
}

function safety(): Markup | false {
  const state = graphics();
  if (!state) return false;
  const { disabled, reason, restartRequired } = state;
  // Parts that don't apply are false or undefined and are filtered out before joining. After a
  // crash with a restart pending, all three sentences stand in the note; otherwise at least the
  // first does.
  const note = [
    "Turns off hardware acceleration after you close and reopen the app.",
    disabled &&
      reason === "graphics-crash" &&
      "Enabled automatically after a graphics-process failure.",
    restartRequired && "Restart needed.",
  ];
  return box("saferGraphics", "Safer graphics mode", note.filter(Boolean).join(" "), disabled);
}

function card(): string {
  if (!hasCard()) return "None the app can use";
  return TW.neuralVoice?.device === "webgpu" ? "Detected and in use" : "Detected";
}

const voices = (): Markup =>
  isDesktop
    ? html`<p class="muted">Desktop narration uses the bundled fast speech engine. No graphics-card setting or download is needed.</p>`
    : box(
        "voiceGpu",
        "Use the graphics card for the AI voices",
        "Recommended — the Game Master speaks almost instantly. Turn off only if voices crackle or the computer gets hot; the processor then does the work (slower).",
        prefs.get().voiceGpu,
        !hasCard(),
      );

/** What a slow or a hot device can be spared; nothing where nothing uses the graphics card. */
export function performance(): Markup {
  return html`
    ${safety()}
    ${hasVoiceModel() && html`${setting("Graphics card", html`<span>${card()}</span>`)}${voices()}`}`;
}

export const performanceFields: FieldTable = {
  async saferGraphics(isOff) {
    try {
      // If the desktop refuses, the await throws before the assignment, so the earlier answer
      // stays known.
      known = { at: Date.now(), state: await native()?.graphics?.setDisabled(isOff === true) };
      toast("Graphics setting saved. Close and reopen the app when ready.", "good");
    } catch {
      toast("Could not save the graphics setting.", "bad");
    }
    // Runs after success and failure alike, so that the box shows the state that is known and not
    // merely the player's click.
    TW.render?.();
  },
  async voiceGpu(isOn) {
    prefs.set({ voiceGpu: isOn === true });
    // The preference is stored before the voice is reset and loaded again. The page is redrawn
    // only once loading succeeds, which lets the card's line change to "Detected and in use".
    TW.neuralVoice?.reset();
    // A voice that doesn't load says so where it is used.
    await TW.neuralVoice?.load().then(TW.render, () => {});
  },
};
