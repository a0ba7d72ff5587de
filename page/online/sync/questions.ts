import { html } from "../../basics/markup";
import { entryOf } from "../../campaign/library/library";
import { type Dialog, modal } from "../../kit/dialogs";
import { toast } from "../../kit/notices";
import { onChange, session } from "../session";

const FIRST_MS = 1200;
const EVERY_MS = 3000;
const MOST_TRIES = 40;

const player = (): unknown => session.user?.id;

/** Asked about since the page was loaded: a question closed without an answer waits until the next time. */
const asked = new Set<string>();
const markOf = (id: string): string => `${player()} ${id}`;

/** The question on screen, and the player whom it is for. */
let open: { dialog: Dialog; whose: unknown } | undefined;

/** Who signs in on a shared device is asked nothing about another player's campaigns. */
onChange(() => {
  if (open && open.whose !== player()) open.dialog.close();
});

/** Another dialog is never covered: the question waits its turn. */
function whenFree(ask: () => void, tries = MOST_TRIES, wait = FIRST_MS, whose = player()): void {
  setTimeout(() => {
    if (whose !== player()) return;
    if (!document.querySelector(".modal-back")) ask();
    else if (tries > 0) whenFree(ask, tries - 1, EVERY_MS, whose);
  }, wait);
}

export interface Answers {
  keepHere(ids: readonly string[]): void;
  putBack(ids: readonly string[]): void;
}

function question(
  title: string,
  text: string,
  ids: readonly string[],
  { keepHere, putBack }: Answers,
): void {
  const one = ids.length === 1;
  const way = one
    ? "Put it back to keep it in sync with your other devices, or keep it only here."
    : "Put them back to keep them in sync with your other devices, or keep them only here.";
  const dialog = modal({
    title,
    body: html`<p class="prose">${text}</p><p class="prose">${way}</p>`,
    guard: false,
    tapOutside: false,
    onClose: () => {
      open = undefined;
    },
    actions: [
      {
        label: one ? "Keep it only here" : "Keep them only here",
        left: true,
        onClick: () => keepHere(ids),
      },
      {
        label: one ? "Put it back in my account" : "Put them back in my account",
        primary: true,
        onClick: () => putBack(ids),
      },
    ],
  });
  open = { dialog, whose: player() };
}

export function askGone(id: string, answers: Answers): void {
  if (asked.has(markOf(id))) return;
  asked.add(markOf(id));
  whenFree(() => {
    const entry = entryOf(id);
    if (!entry) return;
    const name = entry.name || id;
    const text = `“${name}” (Day ${entry.day || "?"}) was deleted from your Lanternfall account on another device, maybe while tidying up copies. This device still has all of it.`;
    question("A campaign was removed from your account", text, [id], answers);
  });
}

/** Once for all: nobody deletes most of their campaigns at one time, but a server can lose them. */
export function askAllGone(ids: readonly string[], answers: Answers): void {
  if (ids.every((id) => asked.has(markOf(id)))) return;
  for (const id of ids) asked.add(markOf(id));
  whenFree(() => {
    const here = ids.filter(entryOf);
    if (!here.length) return;
    const names = here.map((id) => `“${entryOf(id)?.name || id}”`).join(", ");
    const text = `Your Lanternfall account no longer has ${here.length} of the campaigns that this device kept in it: ${names}. This device still has all of them, and nothing here was changed.`;
    question("Most campaigns are missing from your account", text, here, answers);
  });
}

export function welcome(count: number): void {
  const what = count === 1 ? "Your campaign is here" : `Your ${count} campaigns are here`;
  toast(`Welcome back! ${what} — opened the one you played last.`, "good", { ms: 6000 });
}
