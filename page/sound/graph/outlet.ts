import { TW } from "../../tw";
import { addRoom, type Bus, type Mix, mixer } from "./mixer";

/** What is heard of an audio graph just now. */
export interface Level {
  rms: number;
  peak: number;
  state: AudioContextState;
}

export interface Outlet {
  /** False where the device has no sound, and then for good. */
  readonly available: boolean;
  /** Whether its clock runs: what is timed meanwhile would all sound at once afterwards. */
  readonly isRunning: boolean;
  /** A sound waits for the page's first press, which browsers ask for: more would burst out with it. */
  readonly isWaiting: boolean;
  /** Makes the audio graph when it is first needed; nothing where there can't be one. */
  open(): Bus | undefined;
  /** Notes sound until that moment of the graph's clock: so long it stays awake. */
  until(time: number): void;
  /** Something plays until further notice. */
  hold(isHeld: boolean): void;
  /** Nothing before the graph is made. */
  level(): Level | null;
}

const MARGIN_MS = 100;

/**
 * An audio graph on the speakers that the player chose. Awake it costs a good part of a processor,
 * so it sleeps whenever nothing sounds, and while the page is hidden.
 */
export function outlet(mix: Mix): Outlet {
  let isBroken = false;
  let context: AudioContext | undefined;
  let mixed: ReturnType<typeof mixer> | undefined;
  let isHeld = false;
  let quietAt = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  /** Wakes the graph or lets it sleep, as it should be now. */
  function settle(): void {
    if (!context) return;
    clearTimeout(timer);
    const seconds = quietAt - context.currentTime;
    if (document.hidden || !(isHeld || seconds > 0)) {
      context.suspend().catch(() => {});
      return;
    }
    // Whatever its state says: it may be falling asleep. Before the first press it is refused.
    context.resume().catch(() => {});
    if (!isHeld) timer = setTimeout(settle, seconds * 1000 + MARGIN_MS);
  }

  function make(): void {
    try {
      context = new AudioContext();
      TW.audioOut?.track(context);
      mixed = mixer(context, mix);
      // It takes a while to work out, and the first blow must not wait for its echo.
      setTimeout(addRoom, 0, mixed, mix.room);
    } catch {
      isBroken = true;
      return;
    }
    // It was woken or put to sleep by somebody else, such as a call on a phone.
    context.addEventListener("statechange", settle);
    // Browsers allow sound from the first press on.
    document.addEventListener("pointerdown", settle, { passive: true });
    document.addEventListener("keydown", settle);
    document.addEventListener("visibilitychange", settle);
  }

  return {
    get available() {
      return "AudioContext" in globalThis && !isBroken;
    },
    get isRunning() {
      return context?.state === "running";
    },
    get isWaiting() {
      const isUntouched = navigator.userActivation?.hasBeenActive === false;
      return isUntouched && context?.state === "suspended" && quietAt > context.currentTime;
    },
    open() {
      if (!mixed && this.available) make();
      return mixed;
    },
    until(time) {
      quietAt = Math.max(quietAt, time + mix.room.seconds);
      settle();
    },
    hold(held) {
      isHeld = held;
      settle();
    },
    level() {
      if (!context || !mixed) return null;
      const samples = new Float32Array(mixed.meter.fftSize);
      mixed.meter.getFloatTimeDomainData(samples);
      const squares = samples.reduce((sum, sample) => sum + sample * sample, 0);
      const peak = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
      return { rms: Math.sqrt(squares / samples.length), peak, state: context.state };
    },
  };
}
