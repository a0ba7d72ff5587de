/*
 * Holds the two tables that answer the story screen: `clicks` for its buttons and `typing` for the
 * move box. Most clicks turn the text of data attributes into a turn id and an index and pass them
 * to `gm`, which does the work. What belongs to the screen alone, such as the draft or a hidden
 * recap offer, is kept in the shared `memory`, and a handler that changes it may have to ask for a
 * new drawing itself.
 */
import { num } from "../../basics/numbers";
import { entryOf, library } from "../../campaign/library/library";
import { get } from "../../campaign/live/open";
import { prefs } from "../../campaign/saves/preferences";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { form } from "../../kit/forms";
import { gm } from "../../master";
import { replyOf } from "../../master/turns";
import { TW } from "../../tw";
import { CONTINUE, putMovesAway } from "./composer";
import { keepWords } from "./kept-words";
import { scrollToEnd } from "./log-place";
import { loreCard } from "./lore";
import { marginClicks } from "./margin/actions";
import { heroSheet, knownSheet } from "./margin/sheets";
import { memory } from "./memory";
import { afterNewest } from "./newest-first";
import { optionsOf } from "./options";
import { rollPicker } from "./roll-picker";
import { follow, sendMove, sendTyped, tryAgain } from "./sending";

function showAll(): void {
  // `stick` is turned off along with it, as the reader is going to the top of the log. The drawing
  // comes before the scroll so that the earlier turns are there to scroll to.
  Object.assign(memory, { showAll: true, stick: false });
  TW.render?.();
  document.getElementById("storyLog")?.scrollTo({ top: 0 });
}

function editAmount(turnId: string, index: number): void {
  // The reply or its proposal may be gone by the time of the press; then no form opens.
  const proposal = replyOf(turnId)?.booksCheck?.[index];
  if (!proposal) return;
  form({
    title: "How much changed hands?",
    fields: [
      {
        key: "amount",
        label: "Gold (gp): + received, − paid. 5 gp 3 sp = 5.3",
        type: "number",
        step: 0.01,
      },
    ],
    value: { amount: proposal.amount },
    submit: "Record it",
    onSave: ({ amount }) => {
      // Zero is refused, since no gold would have moved. A negative amount is a payment and
      // passes: −5.3 is recorded as 5 gp 3 sp paid.
      if (!num(amount)) return false;
      gm.fixBooks(turnId, index, true, num(amount));
      return true;
    },
  });
}

const REFLEX_MS = 400;
/**
 * One clock for items, counts and books together, as an answer to one kind can bring up a question
 * of another.
 */
let answered = 0;

/** The second press of a double click would answer the next question, which has moved up by then. */
function answerOnce(answer: () => void): void {
  const isReflex = performance.now() - answered < REFLEX_MS;
  // An ignored press restarts the wait too. After an answer at 1000 ms, presses at 1300 and 1600
  // are both dropped, and one at 2000 counts again.
  answered = performance.now();
  if (!isReflex) answer();
}

/** A new player's first campaign is still to be made; at a friend's table the host has one. */
function begin(): void {
  const isStarter = entryOf(library().active)?.placeholder && !TW.coop?.role;
  if (isStarter) TW.campaigns?.wizard?.();
  else afterNewest(() => gm.begin());
}

const RECAP =
  '(Out of character) It has been a while since we last played. Give me a short "Previously on…" recap of the story so far — a few sentences — then remind me where I am and what is going on right now. Do not advance time or make anything new happen yet.';

function hideResume(): void {
  // Keeping the campaign's id instead of a plain yes leaves the offer open in other campaigns.
  memory.resumeHidden = get().campaign.id;
}

function askRecap(): void {
  // If the message isn't sent, the offer stays on the screen for another try.
  if (!gm.send(RECAP)) return;
  hideResume();
  follow();
}

const WAIT_AND_SEE = "(I wait and see what happens next.)";

/** What the screen's buttons do: the turn in `t`, a place in a list in `i`, an answer in `k`. */
export const clicks: ClickTable = {
  begin,
  send: sendTyped,
  stop: () => gm.abort(),
  retryErr: tryAgain,
  quick: ({ q = "" }) => {
    putMovesAway();
    // "Continue" is no move of the hero's, so a waiting message goes out in its place; the other
    // quick moves are sent as they read.
    if (q !== CONTINUE) sendMove(q);
    else afterNewest(() => gm.send(WAIT_AND_SEE) && follow());
  },
  // The button carries only a position, and the options are worked out again at the press. A
  // position that no longer exists gives an empty move.
  opt: ({ i }) => sendMove(optionsOf(get())[num(i)] ?? ""),
  rollPick: () => {
    putMovesAway();
    rollPicker();
  },
  roll: ({ t = "", i }) => gm.roll(t, num(i)),
  rollInsp: ({ t = "", i }) => gm.roll(t, num(i), { insp: true }),
  sendRolls: ({ t = "" }) => gm.sendRolls(t),
  apply: ({ t = "" }) => gm.applyPending(t),
  dismiss: ({ t = "" }) => gm.dismissPending(t),
  fixItem: ({ t = "", id = "", k = "" }) => answerOnce(() => gm.fixItem(t, id, k)),
  fixCount: ({ t = "", id = "", k = "" }) => answerOnce(() => gm.fixCount(t, id, k)),
  // Only "yes" accepts the proposal; any other answer, or none, turns it down.
  fixBooks: ({ t = "", i, k }) => answerOnce(() => gm.fixBooks(t, num(i), k === "yes")),
  editBooks: ({ t = "", i }) => editAmount(t, num(i)),
  retry: () => afterNewest(() => gm.rewrite()),
  speak: ({ t = "" }) => TW.voice?.toggle(gm.clean(replyOf(t)?.text ?? "")),
  storyWide: () => {
    prefs.set({ storyWide: !prefs.get().storyWide });
    TW.render?.();
  },
  lore: ({ lore = "" }) => loreCard(lore),
  recap: () => afterNewest(askRecap),
  resumeHide: () => {
    hideResume();
    TW.render?.();
  },
  ...marginClicks,
  heroSheet: ({ id = "" }) => heroSheet(id),
  knownSheet,
  // Called through an arrow so that the button's data doesn't arrive as an argument.
  jumpDown: () => scrollToEnd(),
  showAll,
  chapters: () => TW.chapters?.browse(),
};

export const typing: FieldTable = {
  draft: (value) => {
    memory.draft = String(value);
    // From here on Ctrl+Z in the box is left to the browser; see `leaveUndo`.
    memory.isWritten = true;
    keepWords();
    // A draft of nothing but spaces counts as no typing, so the others at the table are told that
    // it has ended.
    if (memory.draft.trim()) TW.coop?.noteTyping?.(memory.draft);
    else TW.coop?.doneTyping?.();
  },
};
