/*
 * Lists the chapters that have left the save, and opens one of them for reading. `browse` draws
 * the list from `saga.archive`; a press on Read hands a place in that list to `openChapter`, which
 * reads the turns by campaign id and chapter name and passes them to `show`. Places count from 0
 * in the code and from 1 on the screen.
 */
import { html, type Markup } from "../../basics/markup";
import { read } from "../../campaign/chapters/reading";
import { get } from "../../campaign/live/open";
import type { Chapter, Turn } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { prose } from "../story/prose";

const CLOSE = [{ label: "Close" }];
const ELSEWHERE = "That chapter is on another device: it arrives with the next sync.";

function moment(turn: Turn): Markup | false {
  const { role, text } = turn;
  // System turns are left out whatever their role, so this test comes first.
  if ("system" in turn && turn.system) return false;
  if (role === "player") return html`<p class="muted"><b>You:</b> ${text}</p>`;
  if (role === "gm") return prose(text);
  // Only a mark at the very start is replaced: "[ROLL RESULTS] 17" reads "🎲 17". Other roles keep
  // their text as it is.
  return html`<p>${role === "roll" ? text.replace(/^\[ROLL RESULTS\]\s*/, "🎲 ") : text}</p>`;
}

function show(number: number, turns: readonly Turn[]): void {
  modal({
    title: `Chapter ${number}`,
    wide: true,
    guard: false,
    body: html`<div class="story older-story">${turns.map(moment)}</div>`,
    actions: CLOSE,
  });
}

async function openChapter(id: string, place: number, name: string): Promise<void> {
  // A read that fails and a chapter that isn't there both end in the same message.
  const chapter = await read(id, name).catch(() => null);
  if (chapter) show(place + 1, chapter.turns);
  else toast(ELSEWHERE, "bad");
}

function line({ fromDay, toDay, turns }: Chapter, place: number): Markup {
  // Days 4 to 4 read "Day 4", and 4 to 6 read "Day 4–6".
  const days = fromDay === toDay ? fromDay : `${fromDay}–${toDay}`;
  return html`
    <li><span><b>Chapter ${place + 1}</b> · Day ${days} · ${turns} moments</span>
      <button type="button" class="btn small" data-act="read" data-place="${place}" aria-label="Read chapter ${place + 1}">Read</button></li>`;
}

/** The window of the chapters that have left the save. */
function browse(): void {
  const { campaign, saga } = get();
  // The buttons carry places in this very array, so the handler below must look them up here and
  // not in a fresh `get()`.
  const list = saga.archive?.list ?? [];
  modal({
    title: "Older story",
    wide: true,
    guard: false,
    body: html`
      <p class="muted">Your earlier adventures, kept in chapters so the game stays quick. Nothing is ever deleted.</p>
      <ul class="list chapter-list">${list.map(line)}</ul>`,
    actions: CLOSE,
    onMount: (root) =>
      delegate(root, {
        async read({ place }, element) {
          const button = element as HTMLButtonElement;
          // Keeps a second press from opening the chapter twice. A failed read is caught in
          // `openChapter`, so the button still comes back.
          button.disabled = true;
          await openChapter(campaign.id, Number(place), list[Number(place)]!.name);
          button.disabled = false;
        },
      }),
  });
}

// `TW.chapters` has to be set before this module runs, or there is nothing to add to.
if (TW.chapters) TW.chapters.browse = browse;
