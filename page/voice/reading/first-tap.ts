import { TW } from "../../tw";
import { neuralVoice } from "../lifelike";
import { canSpeak } from "../shown/narrator";

/* Phones let a page speak by itself only after it has spoken within a touch. */

const TOUCHES = ["touchend", "click"];

function unlock(): void {
  for (const touch of TOUCHES) document.removeEventListener(touch, unlock, true);
  // Neither matters to what was touched.
  try {
    const silent = canSpeak() && new SpeechSynthesisUtterance(" ");
    if (silent) speechSynthesis.speak(Object.assign(silent, { volume: 0 }));
  } catch {}
  try {
    neuralVoice.unlock();
  } catch {}
}

if (TW.lightDevice) for (const touch of TOUCHES) document.addEventListener(touch, unlock, true);
