import { html, type Markup } from "../../basics/markup";
import { playingBars } from "../../kit/shared";

/** The one line that says what the narrator does, wherever it stands. */
export const narrator = {
  message: "Choose a voice and press Test voice.",
  error: "",
  /** The pack that is heard just now; empty when none is. */
  heard: "",
};

/** Whether the device can speak by itself. */
export const canSpeak = (): boolean => "speechSynthesis" in globalThis;

/** On Story only what is heard or has failed is worth a line. */
const isQuiet = (): boolean => !narrator.heard && !narrator.error;

export function narratorLine(): Markup {
  return html`<p class="narrator ${narrator.heard && "heard"}" data-narrator${isQuiet() && html` hidden`}>${playingBars()}<span data-voice-status aria-live="polite">${narrator.message}</span></p>`;
}

function show(): void {
  for (const line of document.querySelectorAll("[data-voice-status]")) {
    line.textContent = narrator.message;
  }
  for (const line of document.querySelectorAll<HTMLElement>("[data-narrator]")) {
    line.hidden = isQuiet();
    line.classList.toggle("heard", !!narrator.heard);
  }
  for (const card of document.querySelectorAll<HTMLElement>("[data-heard-as]")) {
    const isHeard = card.dataset.heardAs === narrator.heard;
    card.querySelector(".sound-bars")?.classList.toggle("heard", isHeard);
  }
}

export function tell(message: string, error = ""): void {
  Object.assign(narrator, { message, error });
  show();
}

/** The pack of that id is heard from now on; without one, nobody is. */
export function hear(pack = ""): void {
  if (narrator.heard === pack) return;
  narrator.heard = pack;
  show();
}
