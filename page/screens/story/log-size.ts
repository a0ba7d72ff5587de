import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The height in pixels to which the player dragged the story. */
    storyHeight?: number | null;
  }
}

const LEAST_DRAGGED = 220;
const LEAST_FITTED = 260;
/** The whole column goes into the window when that leaves the story so much. */
const ENOUGH = 340;
const BELOW_COLUMN = 24;
const BELOW_DOCK = 34;
const DOCK_OVERLAP = 2;
/** In lower windows the dock scrolls away with the page. */
const DOCK_STAYS = 640;

/** What the story was given last: a redraw begins with it, so that the log never jumps. */
let height = 0;

export function logHeight(): number {
  return height;
}

function setHeight(log: HTMLElement, pixels: number): void {
  height = pixels;
  log.style.height = `${pixels}px`;
}

/** How much of the window's top the dock covers; a phone's tabs scroll away. */
function frozenTop(): number {
  const dock = document.getElementById("topdock");
  if (!dock || innerHeight < DOCK_STAYS) return 0;
  const hidden = parseFloat(getComputedStyle(dock).top) || 0;
  return dock.offsetHeight + hidden - DOCK_OVERLAP;
}

const heightOf = (id: string): number => document.getElementById(id)?.offsetHeight ?? 0;

/** Over the foot of the window lie an alert and a phone's navigation. */
const foot = (): number => heightOf("alerts") + (TW.isPhone?.() ? heightOf("nav") : 0);

/** The height at which the typing box below the story stays in view. */
function fitted(log: HTMLElement, column: HTMLElement): number {
  const { top, height: whole } = column.getBoundingClientRect();
  const room = innerHeight - foot() - (whole - log.offsetHeight);
  const fitsAll = Math.floor(room - (top + scrollY) - BELOW_COLUMN);
  if (fitsAll >= ENOUGH) return fitsAll;
  return Math.max(LEAST_FITTED, Math.floor(room - frozenTop() - BELOW_DOCK));
}

/** Sizes the story to the window, or to the player's own height. */
export function fitStory(): void {
  const log = document.getElementById("storyLog");
  const column = log?.closest<HTMLElement>(".story-column");
  if (!log || !column) return;
  const dragged = prefs.get().storyHeight ?? 0;
  setHeight(log, dragged >= LEAST_DRAGGED ? dragged : fitted(log, column));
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
