import { html, type Markup } from "../../basics/markup";
import { prefs } from "../../campaign/saves/preferences";
import { canPickIn, found, micId } from "./devices";
import { canPickOut } from "./registry";

function options(word: string, devices: readonly MediaDeviceInfo[], chosen: string): Markup {
  const isMissing = chosen && !devices.some(({ deviceId }) => deviceId === chosen);
  return html`
    <option value="">System default</option>
    ${devices.map(
      ({ deviceId, label }, index) =>
        html`<option value="${deviceId}"${deviceId === chosen && html` selected`}>${label || `${word} ${index + 1}`}</option>`,
    )}
    ${isMissing && html`<option value="${chosen}" selected>Your chosen ${word.toLowerCase()} (not plugged in now)</option>`}`;
}

/** Where sound comes out and which microphone listens; nothing where neither can be chosen. */
export function settings(): Markup {
  const canHear = canPickIn();
  const canChoose = canPickOut();
  if (!canChoose && !canHear) return html``;
  const { outs, ins, named, error } = found;
  return html`
    <h3 class="eyebrow">Speakers and microphone</h3>
    <div class="speakers" data-audio-devices>
      ${canChoose && html`<label>Sound comes out of<select id="aud_out" data-audio-out>${options("Speakers", outs, prefs.get().audioOut ?? "")}</select></label>`}
      ${canHear && html`<label>Microphone<select id="aud_in" data-audio-in>${options("Microphone", ins, micId())}</select></label>`}
      <span class="device-tests">
        ${!named && html`<button type="button" class="btn small" data-audio-names title="Asks to use the microphone once, so the computer will tell us the device names">Show device names</button>`}
        <button type="button" class="btn small" data-sfx="coins">Test sound</button>
      </span>
    </div>
    <p class="muted">${error && `${error} `}Voice, music, effects and dice all play through the speakers you choose; Talk listens on this microphone.</p>`;
}
