import type { CampaignState } from "../../campaign/record";
import { gm } from "../../master";
import { bindGrip, fitStory } from "./log-size";
import { memory } from "./memory";

/** Nearer to its end than this, the story has been read to the end. */
const AT_END = 90;
/** Further away the reader is looking something up, and is left alone. */
const LOOKING_BACK = 160;
const JUMP_SHOWS = 300;

const logNow = (): HTMLElement | null => document.getElementById("storyLog");

const toEnd = (log: HTMLElement): number => log.scrollHeight - log.scrollTop - log.clientHeight;

function showJump(log: HTMLElement, away = toEnd(log)): void {
  const jump = document.querySelector<HTMLElement>("[data-act=jumpDown]");
  if (jump) jump.hidden = away < JUMP_SHOWS;
}

export function scrollToEnd(log = logNow()): void {
  if (!log) return;
  log.scrollTop = log.scrollHeight;
  showJump(log, 0);
}

const typingRow = (): Element | null => document.querySelector(".composer");

function seesTypingRow(): boolean {
  const row = typingRow()?.getBoundingClientRect();
  return !!row && row.top < innerHeight && row.bottom > 0;
}

/** Where the reader was before the story is drawn again. */
let place = { story: "", atEnd: true, top: 0, seesTypingRow: false };

export function notePlace({ campaign, saga }: CampaignState): void {
  const log = logNow();
  const isSame = log && place.story === campaign.id;
  place = {
    story: campaign.id,
    atEnd: memory.stick || !isSame || toEnd(log) < AT_END,
    top: log?.scrollTop ?? 0,
    seesTypingRow: seesTypingRow(),
  };
  // The reply is in; this drawing still shows its end.
  if (!gm.busy && saga.turns.at(-1)?.role === "gm") memory.stick = false;
}

function onScroll(log: HTMLElement): void {
  const away = toEnd(log);
  if (away > LOOKING_BACK) memory.stick = false;
  showJump(log, away);
}

/** In a low window the page is scrolled until the typing box is in view, and no further. */
export function showTypingBox(): void {
  typingRow()?.scrollIntoView({ block: "end", behavior: "instant" });
}

export function restorePlace(): void {
  const log = logNow();
  if (!log) return;
  fitStory();
  // Dice that are owed and moves that wait would push it out of the window.
  if (!log.onscroll || place.seesTypingRow) showTypingBox();
  if (place.atEnd) scrollToEnd(log);
  else {
    log.scrollTop = place.top;
    showJump(log);
  }
  log.onscroll = () => onScroll(log);
  const grip = document.querySelector<HTMLElement>("[data-story-grip]");
  if (grip) bindGrip(grip, log);
}

/** Runs work that makes the story longer or the log smaller; who was at its end stays there. */
export function keepingEnd(work: () => void, within = AT_END): void {
  const log = logNow();
  const follows = log && (memory.stick || toEnd(log) < within);
  work();
  if (follows) scrollToEnd(log);
  else if (log) showJump(log);
}

/** While a reply is written, the log follows whoever isn't looking something up. */
export const following = (work: () => void): void => keepingEnd(work, LOOKING_BACK);
