import { html } from "../../basics/markup";
import { clamp } from "../../basics/numbers";
import { reducedMotion } from "../../campaign/saves/preferences";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { tellReader } from "../../kit/heard";
import type { Face } from "../../kit/shared/portrait";
import { TW } from "../../tw";
import { narrator } from "../../voice/shown/narrator";
import { type Bar, barView, slideView } from "./drawing";
import type { Slide } from "./slides";
import { readingTime, spoken } from "./words";

declare module "../../campaign/neighbours/services" {
  interface Voice {
    /** Reads with the chosen voice when none is named, and tells when it has come to the end. */
    speak(text: string, pack: undefined, done: () => void): void;
    stop(): void;
  }
}

/** A narrator who never comes to the end holds a slide only so much longer. */
const NARRATOR_MS = 8000;
const AFTER_READING_MS = 900;
const NARRATOR_BEGINS_MS = 600;

const FRAME = html`<div class="recap-stage"></div><div class="recap-bar"></div>`;

const KEYS: Readonly<Record<string, string>> = {
  ArrowRight: "next",
  ArrowLeft: "previous",
  " ": "pause",
};

/** Puts the new slide over the one before, which goes once it is covered. */
function change(stage: HTMLElement, slide: Slide, heroes: readonly Face[]): void {
  const next = document.createElement("section");
  next.className = `recap-slide ${slide.kind}`;
  draw(next, slideView(slide, heroes));
  const before = stage.lastElementChild;
  for (const older of stage.querySelectorAll(".left")) older.remove();
  before?.classList.add("left");
  stage.append(next);
  if (reducedMotion()) before?.remove();
  else next.addEventListener("animationend", () => before?.remove(), { once: true });
}

/** Shows the slides one after the other over the whole window. */
export function show(slides: readonly Slide[], heroes: readonly Face[]): void {
  const bar: Bar = { now: 0, paused: false, muted: false };
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** What comes late for an earlier slide finds another number here. */
  let showing = 0;

  const hush = (): void => {
    clearTimeout(timer);
    TW.voice?.stop();
  };
  const drawBar = (): void => draw(el.querySelector(".recap-bar")!, barView(slides, bar));

  function go(to: number): void {
    bar.now = clamp(to, 0, slides.length - 1);
    hush();
    const slide = slides[bar.now]!;
    change(el.querySelector(".recap-stage")!, slide, heroes);
    drawBar();
    wait(slide, ++showing);
    setTimeout(tell, NARRATOR_BEGINS_MS, slide, showing);
  }

  /** Without a narrator, a screen reader tells the slide. */
  function tell(slide: Slide, token: number): void {
    if (token === showing && !narrator.heard) tellReader(spoken(slide));
  }

  function wait(slide: Slide, token: number): void {
    if (bar.paused) return;
    const on = (): void => {
      if (token !== showing || bar.paused) return;
      if (bar.now + 1 < slides.length) go(bar.now + 1);
      else close();
    };
    const voice = bar.muted || !TW.voice?.ok ? undefined : TW.voice;
    timer = setTimeout(on, readingTime(slide) + (voice ? NARRATOR_MS : 0));
    voice?.speak(spoken(slide), undefined, () => {
      if (token !== showing || bar.paused) return;
      clearTimeout(timer);
      timer = setTimeout(on, AFTER_READING_MS);
    });
  }

  const { el, close } = modal({
    title: "Story recap",
    body: FRAME,
    guard: false,
    tapOutside: false,
    onClose() {
      showing++;
      hush();
    },
  });
  el.classList.add("recap");
  // A press beside the buttons leaves the focus here, where the keys are heard.
  const dialog = el.querySelector("dialog")!;
  dialog.tabIndex = -1;

  const acts = {
    next: () => go(bar.now + 1),
    previous: () => go(bar.now - 1),
    pause() {
      bar.paused = !bar.paused;
      if (!bar.paused) return go(bar.now);
      hush();
      drawBar();
    },
    mute() {
      bar.muted = !bar.muted;
      if (bar.muted) TW.voice?.stop();
      drawBar();
    },
    show: ({ slide }: { slide?: string }) => go(Number(slide)),
    close,
  };
  delegate(el, acts);
  el.addEventListener("keydown", (event) => {
    const act = KEYS[event.key] as keyof typeof acts | undefined;
    const isOnButton = event.target instanceof Element && event.target.matches("button");
    if (!act || (event.key === " " && isOnButton) || event.ctrlKey || event.altKey || event.metaKey)
      return;
    event.preventDefault();
    acts[act]({});
  });
  go(0);
  dialog.focus();
}
