/*
 * Answers presses, typing and votes in the boxes of polls. The listeners for forms sit on the
 * document, so a box that is drawn anew needs none of its own. Typing goes into the drafts and
 * opening or cancelling a change stays on this page, while votes and closings go to the server
 * first and are shown once it has answered.
 */
import { isRecord } from "../../basics/data";
import { pageClick } from "../../kit/delegate";
import { confirm } from "../../kit/dialogs";
import { refuse, toast } from "../../kit/notices";
import { cloud } from "../../online/cloud";
import { compose } from "./compose";
import { dropDraft, given, keepDraft } from "./drafts";
import { asker, type Poll, polls } from "./list";
import { refresh, show } from "./show";

const FAILED = "The server did not answer.";

const find = (id: string): Poll | undefined => polls.list.find((poll) => String(poll.id) === id);

function change(id: string, changing: boolean): void {
  const poll = find(id);
  if (!poll) return;
  poll.changing = changing;
  // Dropped both ways: the form opens with the vote as it was cast, and cancelling throws away
  // what was typed.
  dropDraft(poll.id);
  show();
}

async function closePoll(id: string): Promise<void> {
  const text = "Voting stops; everyone sees the results.";
  if (!(await confirm("Close this poll?", text, "Close it"))) return;
  try {
    await cloud.call("POST", `/api/polls/${id}/close`);
    // Forced, since a list fetched less than five seconds ago would otherwise be kept and still
    // show the poll as open.
    await refresh(true);
  } catch (error) {
    refuse(error, FAILED);
  }
}

async function vote(form: HTMLFormElement): Promise<void> {
  const mine = given(form);
  // The first option is choice 0, so a test for a falsy value would turn it away.
  if (mine.choice === undefined) {
    toast("Pick one of the choices first.", "bad");
    return;
  }
  const id = Number(form.dataset.poll);
  const account = asker();
  const button = form.querySelector<HTMLButtonElement>("[type=submit]")!;
  button.disabled = true;
  try {
    const answer = await cloud.call("POST", `/api/polls/${id}/vote`, mine);
    // Another account has signed in meanwhile, and this vote must not enter its list.
    if (account !== asker()) return;
    const poll = isRecord(answer) ? (answer.poll as Poll) : undefined;
    // Comes after the server's answer, so a failed vote keeps its draft. Left in place, the draft
    // would hide the new vote when the form is next opened.
    dropDraft(id);
    // The server's poll takes the place of the local one, and the local changing mark goes with
    // it, so the card turns from form to results.
    if (poll) polls.list = polls.list.map((one) => (one.id === id ? poll : one));
    toast("Thanks! Your vote is in.", "good");
    show();
  } catch (error) {
    refuse(error, FAILED);
  } finally {
    button.disabled = false;
  }
}

const formOf = ({ target }: Event): HTMLFormElement | null =>
  target instanceof Element ? target.closest<HTMLFormElement>("form[data-poll]") : null;

/** Polls answer wherever a box of them stands. */
export function listen(): void {
  pageClick("data-poll-new", compose);
  pageClick("data-poll-close", closePoll);
  pageClick("data-poll-change", (id) => change(id, true));
  pageClick("data-poll-cancel", (id) => change(id, false));
  document.addEventListener("submit", (event) => {
    const form = formOf(event);
    if (!form) return;
    // Without this the browser would send the form itself and leave the page.
    event.preventDefault();
    void vote(form);
  });
  document.addEventListener("input", (event) => {
    const form = formOf(event);
    if (form) keepDraft(form);
  });
}
