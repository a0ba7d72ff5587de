import { html, type Markup } from "../../basics/markup";
import { draw } from "../../kit/draw";
import { icon } from "../../kit/icons";
import { soundBars } from "../../kit/shared";
import { hasHearingModel } from "./models";

export type TalkState = "off" | "loading" | "listening" | "thinking";

/** What the player sees of voice mode. */
export const talking = {
  state: "off" as TalkState,
  message: "",
  /** A sound reaches the microphone: without it the bars rest, and a dead one is seen at once. */
  isLoud: false,
};

/** The browser's own recogniser of speech. Its types are no standard yet. */
export interface Recognizer extends EventTarget {
  lang: string;
  continuous: boolean;
  interimResults: boolean;
  maxAlternatives: number;
  start(): void;
  stop(): void;
  abort(): void;
}

interface Browser {
  SpeechRecognition?: new () => Recognizer;
  webkitSpeechRecognition?: new () => Recognizer;
}

export function recognizer(): (new () => Recognizer) | undefined {
  const browser = globalThis as Browser;
  return browser.SpeechRecognition ?? browser.webkitSpeechRecognition;
}

/** Whether the player can talk to the Game Master here. */
export const canTalk = (): boolean =>
  hasHearingModel() ? !!navigator.mediaDevices : recognizer() !== undefined;

const LOOKS: Record<TalkState, readonly [label: string, title: string]> = {
  off: ["Talk", "Talk to the Game Master (click, speak, then pause)"],
  loading: ["Loading…", "Getting the voice ears ready…"],
  listening: ["Listening…", "Listening… pause, or click Talk again, to send"],
  thinking: ["Hearing you…", "Turning your words into text…"],
};

const LISTENING_BARS = [0.35, 0.7, 1, 0.6, 0.35];

function face(): Markup {
  const { state, isLoud } = talking;
  const picture = state === "listening" ? soundBars(LISTENING_BARS, 2.5, isLoud) : icon("mic");
  return html`${picture}<span>${LOOKS[state][0]}</span>`;
}

const isOn = (): string => String(talking.state === "listening");
const isBusy = (): string => String(["loading", "thinking"].includes(talking.state));

/** Nothing where nobody listens. */
export function talkButton(): Markup | false {
  if (!canTalk()) return false;
  return html`<button type="button" class="btn ghost talk" data-voice title="${LOOKS[talking.state][1]}" aria-pressed="${isOn()}" aria-busy="${isBusy()}">${face()}</button>`;
}

export function talkStatus(): Markup | false {
  return (
    canTalk() && html`<p class="talk-status" data-talk-status role="status">${talking.message}</p>`
  );
}

/** Shows the change on the button and its line, and draws nothing else. */
export function showTalk(change: Partial<typeof talking>): void {
  Object.assign(talking, change);
  for (const button of document.querySelectorAll<HTMLElement>("[data-voice]")) {
    button.title = LOOKS[talking.state][1];
    button.setAttribute("aria-pressed", isOn());
    button.setAttribute("aria-busy", isBusy());
    draw(button, face());
  }
  for (const line of document.querySelectorAll("[data-talk-status]")) {
    line.textContent = talking.message;
  }
}
