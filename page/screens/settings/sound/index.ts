import { html } from "../../../basics/markup";
import { pageClick } from "../../../kit/delegate";
import { TW } from "../../../tw";
import type { Section } from "../section";
import { channels } from "./channels";
import { awaitVoices, voiceClicks, voiceFields, voices } from "./voices";

const WARM = {
  color: "var(--accent-text)",
  backgroundColor: "color-mix(in srgb, var(--ember) 26%, transparent)",
};

/** A sound that was pressed is heard even where effects are turned off: so long its button glows. */
pageClick("data-sfx", (name, button) => {
  const seconds = TW.sfx?.play(name, true) ?? 0;
  button.animate([WARM, WARM], seconds * 1000);
});

/** Chooses what surrounds the story, and who tells it. */
export const soundSection: Section = {
  id: "sound",
  title: "Voice & sound",
  draw() {
    const told = voices();
    return html`
      <div class="sound-page">
        <div class="surroundings">${TW.audioOut?.settings()}${channels()}</div>
        ${told && html`<div class="telling">${told}</div>`}
      </div>`;
  },
  seen: awaitVoices,
  clicks: voiceClicks,
  done: voiceFields,
};
