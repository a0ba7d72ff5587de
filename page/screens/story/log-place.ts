import type { CampaignState } from "../../campaign/record";
import { gm } from "../../master";
import { bindGrip } from "./dragged-height";
import { memory } from "./memory";

/** Nearer to its end than this, the story has been read to the end. */
const AT_END = 90;
/** Further away the reader is looking something up, and is left alone. */
const LOOKING_BACK = 160;
const JUMP_SHOWS = 300;
/** What a letter takes to read, in milliseconds. */
const READING_MS = 35;

const logNow = (): HTMLElement | null => document.getElementById("storyLog");

const toEnd = (log: HTMLElement): number => log.scrollHeight - log.scrollTop - log.clientHeight;

function showJump(log: HTMLElement, away = toEnd(log)): void {
  const jump = document.querySelector<HTMLElement>("[data-act=jumpDown]");
  const isNear = away < JUMP_SHOWS;
  // Set to the same again, the browser would look up its styles once more.
  if (jump && jump.hidden !== isNear) jump.hidden = isNear;
}

/** As it was seen last: a log that grows smaller has moved away from its end by then. */
let isAtEnd = true;
/** How far the reader was from the end then. */
let away = 0;
/** How wide it was then: in another width its words lie elsewhere. */
let width = 0;

export function scrollToEnd(log = logNow()): void {
  if (!log) return;
  log.scrollTop = log.scrollHeight;
  isAtEnd = true;
  isHeld = false;
  away = 0;
  showJump(log, 0);
}

const typingRow = (): Element | null => document.querySelector(".desk");

function seesTypingRow(): boolean {
  const row = typingRow()?.getBoundingClientRect();
  return !!row && row.top < innerHeight && row.bottom > 0;
}

/** Where the reader was before the story is drawn again. */
let place = { story: "", atEnd: true, top: 0, seesTypingRow: false };

/** The newest reply, and how long its reader needs by this device's clock. */
let newest = { at: 0, readBy: 0 };

/** The reader was at the end, and reads on while others' moves stand below. */
let isHeld = false;

/** The moves that waited for a reply's end, and those of friends, would push it away unread. */
function isUnread({ turns }: CampaignState["saga"]): boolean {
  const reply = turns.findLast(({ role }) => role === "gm");
  if (reply && reply.at > newest.at) {
    newest = { at: reply.at, readBy: Date.now() + reply.text.length * READING_MS };
  }
  // The one before a reply that was taken back has long been read.
  const isNewest = reply?.at === newest.at;
  return isNewest && turns.at(-1)?.role === "player" && Date.now() < newest.readBy;
}

export function notePlace({ campaign, saga }: CampaignState): void {
  const log = logNow();
  const isSame = log && place.story === campaign.id;
  // A phone that is turned draws the story anew before the log could follow its reader.
  const wasTurned = isAtEnd && log?.clientWidth !== width;
  const wasAtEnd = isHeld || wasTurned || (!!log && toEnd(log) < AT_END);
  isHeld = isUnread(saga) && wasAtEnd && !memory.stick;
  place = {
    story: campaign.id,
    atEnd: memory.stick || !isSame || (wasAtEnd && !isHeld),
    top: log?.scrollTop ?? 0,
    seesTypingRow: seesTypingRow(),
  };
  // The reply is in; this drawing still shows its end.
  if (!gm.busy && saga.turns.at(-1)?.role === "gm") memory.stick = false;
}

function onScroll(log: HTMLElement): void {
  away = toEnd(log);
  isAtEnd = away < AT_END;
  if (Math.abs(log.scrollTop - place.top) > 2) isHeld = false;
  if (away > LOOKING_BACK) memory.stick = false;
  showJump(log, away);
}

/** The window and the desk change the log's size: who was at its end stays there. */
const resized = new ResizeObserver(([entry]) => {
  const log = entry!.target as HTMLElement;
  width = log.clientWidth;
  if (isAtEnd) scrollToEnd(log);
  else showJump(log);
});

/**
 * While a reply is written, the log follows whoever isn't looking something up. Asked right after
 * each piece, the browser would have to lay out the page at once, and again for what follows: the
 * observer is called when it has done so by itself, still before anything is painted.
 */
const grown = new ResizeObserver(() => {
  const log = logNow();
  if (!log || !gm.busy) return;
  const hasRead = isHeld && Date.now() > newest.readBy;
  if (memory.stick || away < LOOKING_BACK || hasRead) scrollToEnd(log);
  else showJump(log);
});

/** In a low window the page is scrolled until the typing box is in view, and no further. */
export function showTypingBox(): void {
  const row = typingRow();
  const { top = 0, bottom = 0 } = row?.getBoundingClientRect() ?? {};
  if (top < 0 || bottom > innerHeight) row?.scrollIntoView({ block: "end", behavior: "instant" });
}

export function restorePlace(): void {
  const log = logNow();
  if (!log) return;
  // Dice that are owed and moves that wait would push it out of the window.
  if (!log.onscroll || place.seesTypingRow) showTypingBox();
  if (place.atEnd) scrollToEnd(log);
  else {
    log.scrollTop = place.top;
    isAtEnd = false;
    away = toEnd(log);
    showJump(log, away);
  }
  resized.observe(log);
  grown.disconnect();
  const page = log.querySelector(".page.now");
  if (page) grown.observe(page);
  log.onscroll = () => onScroll(log);
  const grip = document.querySelector<HTMLElement>("[data-story-grip]");
  if (grip) bindGrip(grip, log);
}
