import { flushSave } from "../../campaign/saves/saves";
import { gm } from "../../master";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import { keepWords } from "./kept-words";
import { patchLive } from "./live";
import { showTypingBox } from "./log-place";
import { onRoom } from "./margin/room";

const SETTLED_MS = 120;

/** A phone opens the story without its address. */
const isShown = (): boolean => document.getElementById("view")?.dataset.view === "story";

/** How the Game Master was when the screen last heard of it. */
let before = { busy: false, waiting: 0, isTold: false };
let isPatching = false;

/** Words arrive faster than the page is painted: one frame shows all that came since the last. */
function patchSoon(): void {
  if (isPatching) return;
  isPatching = true;
  requestAnimationFrame(() => {
    isPatching = false;
    patchLive();
  });
}

/** The player reads the finished reply first; writing a long campaign takes longer than a frame. */
function writeAfterPaint(): void {
  requestAnimationFrame(() => setTimeout(flushSave));
}

function onMaster(): void {
  const now = { busy: gm.busy, waiting: gm.queue.length, isTold: !!gm.stream };
  const isSameReply = now.busy && before.busy && now.waiting === before.waiting;
  const isAnswered = before.busy && !now.busy;
  if (now.waiting !== before.waiting) keepWords();
  // The dice that a reply answers would lie over its words.
  if (isAnswered || (now.isTold && !before.isTold)) TW.dice3d?.makeRoom?.();
  before = now;
  if (!isShown()) return;
  if (isSameReply && document.getElementById("storyLive")) patchSoon();
  else TW.render?.();
  if (isAnswered) writeAfterPaint();
}

let settling: ReturnType<typeof setTimeout> | undefined;

/** The keyboard of a phone may take half of the window. */
function onResized(): void {
  if (document.activeElement?.id === "storyIn") showTypingBox();
}

export function listen(): void {
  gm.onChange(onMaster);
  // Whether the Game Master can answer hangs on the account and its server.
  cloud.onChange(() => {
    if (isShown()) TW.render?.();
    // Moves that waited while nobody was signed in.
    gm.flushQueue();
  });
  onRoom(() => {
    if (isShown()) TW.render?.();
  });
  window.addEventListener("resize", () => {
    clearTimeout(settling);
    settling = setTimeout(onResized, SETTLED_MS);
  });
}
