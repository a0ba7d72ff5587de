import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The height in pixels to which the player dragged the story. */
    storyHeight?: number | null;
  }
}

const LEAST_DRAGGED = 220;

/** The player's own height; 0 while the story takes what the window has. */
export function draggedHeight(): number {
  const height = prefs.get().storyHeight ?? 0;
  return height >= LEAST_DRAGGED ? height : 0;
}

const setHeight = (log: HTMLElement, pixels: number): void => {
  log.style.height = pixels ? `${pixels}px` : "";
  log.parentElement?.classList.toggle("dragged", !!pixels);
};

/** Sizes the story to the window, which its layout does by itself, or to the player's own height. */
export function fitStory(): void {
  const log = document.getElementById("storyLog");
  if (log) setHeight(log, draggedHeight());
}

/** The grip under the story makes it taller or shorter; pressed twice it fits the window again. */
export function bindGrip(grip: HTMLElement, log: HTMLElement): void {
  grip.onpointerdown = (event) => {
    event.preventDefault();
    const before = log.offsetHeight;
    const from = before - event.clientY;
    grip.setPointerCapture?.(event.pointerId);
    const drag = ({ clientY }: PointerEvent): void =>
      setHeight(log, Math.max(LEAST_DRAGGED, Math.round(from + clientY)));
    const end = (): void => {
      grip.onpointermove = grip.onpointerup = grip.onpointercancel = null;
      const after = Math.round(log.offsetHeight);
      // A mere press is no wish for just this height.
      if (after !== before) prefs.set({ storyHeight: after });
    };
    grip.onpointermove = drag;
    grip.onpointerup = grip.onpointercancel = end;
  };
  grip.ondblclick = () => {
    prefs.set({ storyHeight: null });
    fitStory();
  };
}

declare module "../../tw" {
  interface Modules {
    fitStory: typeof fitStory;
  }
}

TW.fitStory = fitStory;
