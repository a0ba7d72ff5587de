import { pageClick } from "../../kit/delegate";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { whenWhole } from "../../kit/whole";
import { gm } from "../../master";
import { TW } from "../../tw";
import { clicks, typing } from "./actions";
import { leaveUndo } from "./box-undo";
import { tellNews } from "./heard";
import { takeUpWords } from "./kept-words";
import { notePlace, restorePlace } from "./log-place";
import { hasMargin } from "./margin/room";
import { knownSheet } from "./margin/sheets";
import { listen } from "./redraw";
import { storyScreen } from "./screen";
import { sendMove, sendTyped } from "./sending";
import "./scene";
import { turnBanner } from "./turn-banner";
import { turnFields } from "./turn-taking";

/** Enter sends, unless a character is still being put together from several keys. */
function sendWithEnter(event: KeyboardEvent): void {
  if (event.key !== "Enter" || event.shiftKey || event.isComposing) return;
  event.preventDefault();
  // A key still held from the button before must not send what stands in the box.
  if (!event.repeat) whenWhole(sendTyped);
}

/**
 * A touch screen would bring up its keyboard, and a selected text would be let go. A part of the
 * page has the focus when the button that had it is gone.
 */
const isElsewhere = (): boolean =>
  matchMedia("(pointer: coarse)").matches ||
  getSelection()?.type === "Range" ||
  !!document.activeElement?.matches(":focus-visible:not([tabindex='-1'])") ||
  !!document.querySelector(".modal-back");

/** The next move can be typed at once; who works with keys stays where they are. */
function offerTyping(box: HTMLTextAreaElement): void {
  if (gm.busy || isElsewhere()) return;
  box.focus({ preventScroll: true });
  box.setSelectionRange(box.value.length, box.value.length);
}

const foot = (): HTMLElement[] => [
  ...document.querySelectorAll<HTMLElement>(".story-column > .alert, .desk"),
];

/**
 * Alerts lie on the desk, which grows with what is typed, and on "Try again", or they would hide it.
 * They alone are told: what the frame hands down has the styles of the whole page looked up again.
 */
const footSize = new ResizeObserver(() => {
  const height = foot().reduce((sum, part) => sum + part.offsetHeight, 0);
  if (height) document.getElementById("alerts")?.style.setProperty("--desk", `${height}px`);
});

function liftAlerts(): void {
  for (const part of foot()) footSize.observe(part);
}

view({
  ...PLACES.story,
  before: notePlace,
  render: (_root, state, figures) => {
    takeUpWords();
    return storyScreen(state, figures);
  },
  drawn: (root, state) => {
    // The frame's foot and its alerts stand elsewhere beside a margin; another screen clears it.
    root.parentElement?.classList.toggle("with-margin", hasMargin());
    restorePlace();
    liftAlerts();
    tellNews(state);
    TW.coop?.showTyping?.();
    const box = document.querySelector<HTMLTextAreaElement>("#storyIn");
    if (!box) return;
    box.onkeydown = (event) => {
      sendWithEnter(event);
      leaveUndo(event);
    };
    offerTyping(box);
  },
  clicks,
  typing,
  done: turnFields,
});

pageClick("data-place", knownSheet);

TW.sendMove = sendMove;
if (TW.party) TW.party.turnBanner = turnBanner;
listen();
