import { prefs } from "../../campaign/saves/preferences";
import { pageClick } from "../../kit/delegate";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { canPickIn, found, list, micConstraints, micId } from "./devices";
import { settings } from "./markup";
import { applyAll, canPickOut, track } from "./registry";

/** The one place that knows the chosen speakers and microphone. */
const speakers = {
  get outs() {
    return found.outs;
  },
  get ins() {
    return found.ins;
  },
  get named() {
    return found.named;
  },
  get error() {
    return found.error;
  },
  canPickOut,
  canPickIn,
  micId,
  track,
  applyAll,
  micConstraints,
  async list(askNames = false): Promise<object> {
    await list(askNames);
    return speakers;
  },
  settings,
};

type Speakers = typeof speakers;

declare module "../../campaign/neighbours/services" {
  interface AudioOut extends Speakers {}
}

function chooseSpeakers(id: string): void {
  prefs.set({ audioOut: id });
  const where = id
    ? "Sound now plays through the speakers you chose."
    : "Sound follows the system default.";
  toast(where, "good");
}

function chooseMicrophone(id: string): void {
  prefs.set({ audioIn: id });
  toast("Talk will listen on this microphone.", "good");
}

document.addEventListener("change", ({ target }) => {
  if (!(target instanceof HTMLSelectElement)) return;
  if (target.matches("[data-audio-out]")) chooseSpeakers(target.value);
  if (target.matches("[data-audio-in]")) chooseMicrophone(target.value);
});

// Another window may choose as well.
prefs.onChange(applyAll);

pageClick("data-audio-names", async () => {
  await list(true);
  TW.render?.();
});

/** Something was plugged in or out: what was sent elsewhere meanwhile comes back to its speakers. */
async function meetDevices(): Promise<void> {
  await list();
  applyAll();
  if (location.hash.startsWith("#/settings")) TW.render?.();
}

if (canPickIn()) {
  void list();
  navigator.mediaDevices.addEventListener("devicechange", meetDevices);
}

TW.audioOut = speakers;
