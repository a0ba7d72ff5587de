import { whenWhole } from "../kit/whole";
import { TW } from "../tw";
import { tabbedViews } from "./navigation";
import { currentScreen, go } from "./router";
import { undoStep } from "./undo";

const TYPED_IN = "input, textarea, select";
/** These take back what was typed in them by themselves. */
const WRITTEN_IN = "textarea, input:not([type=radio], [type=checkbox], [type=range])";

/** On the Story screen whatever is typed is meant for the story. */
function typeIntoStory(event: KeyboardEvent): boolean {
  if (currentScreen() !== "story" || event.key.length !== 1) return false;
  // The space bar presses the button that has the focus.
  if (event.key === " " && document.activeElement?.matches("button, a, summary, [role]")) {
    return false;
  }
  const box = document.querySelector<HTMLElement>("#view textarea:enabled");
  box?.focus();
  return box !== null;
}

/** The keys of the page itself, outside text boxes and dialogs. */
export function shortcutKey(event: KeyboardEvent): void {
  const { key } = event;
  const isCommand = event.ctrlKey || event.metaKey;
  // A key that is held would take step after step back, and there is no way forward again.
  if (
    event.repeat ||
    event.altKey ||
    document.activeElement?.matches(isCommand ? WRITTEN_IN : TYPED_IN)
  )
    return;
  if (document.querySelector(".modal-back")) return;
  if (isCommand) {
    if (key.toLowerCase() !== "z") return;
    event.preventDefault();
    whenWhole(undoStep);
  } else if (typeIntoStory(event)) {
    // The letter lands in the box that has the focus now.
  } else if (key.toLowerCase() === "r") whenWhole(() => TW.dice?.toggle());
  else if (/^[1-9]$/.test(key)) {
    const one = tabbedViews()[Number(key) - 1];
    if (one) go(one.id);
  }
}

declare module "../tw" {
  interface Modules {
    shortcutKey(event: KeyboardEvent): void;
  }
}

TW.shortcutKey = shortcutKey;
