import { html, type Markup } from "../../basics/markup";
import { isDesktop } from "../../campaign/release";
import { modal } from "../../kit/dialogs";
import { TW } from "../../tw";
import { note, noted } from "./kept";

/** Where the game lives now, "https://…" without a slash at its end, and the host that it left. */
export const HOME: string = import.meta.env.VITE_HOME ?? "";
const OLD_HOST: string = import.meta.env.VITE_OLD_HOST ?? "";

const KEY = "lanternfall.movedNote";
/** So long the saves may take to reach the account before the page leaves. */
const SYNC_MS = 8000;
const FIRST_MS = 2500;
const AGAIN_MS = 3000;
const MOST_TRIES = 20;

/** The page was opened under its old address. */
export function movedHome(): boolean {
  if (isDesktop || !HOME || !OLD_HOST) return false;
  return location.hostname.toLowerCase().replace(/^www\./, "") === OLD_HOST.toLowerCase();
}

function body(signedIn: boolean): Markup {
  const first = signedIn
    ? "We save your campaigns to your account first (it takes a second)."
    : "Sign in here first, so your campaigns are saved to your account.";
  return html`
    <p>Play at <b>${TW.HOME!.replace(/^https?:\/\//, "")}</b> from now on. This old address keeps working for a while, but new updates and fixes arrive there first.</p>
    <ol class="moved-steps">
      <li>${first}</li>
      <li>Open the new address and sign in with the same account: your campaigns come with you.</li>
      <li>On a phone, tap <b>Share → Add to Home Screen</b> there, and remove the old icon.</li>
    </ol>`;
}

async function leave(button: HTMLButtonElement): Promise<void> {
  button.disabled = true;
  button.textContent = "Saving…";
  if (TW.cloud?.signedIn()) {
    const patience = new Promise((resolve) => setTimeout(resolve, SYNC_MS));
    await Promise.race([TW.cloud.sync?.(), patience]).catch(() => {});
  }
  location.assign(`${TW.HOME}/`);
}

function open(force: boolean): void {
  if (!movedHome()) return;
  const today = new Date().toISOString().slice(0, 10);
  if (!force && noted(KEY) === today) return;
  // Before it opens: a note that is closed at once counts for the day.
  note(KEY, today);
  const signedIn = TW.cloud?.signedIn() ?? false;
  const { el } = modal({
    title: "Lanternfall has a new home",
    guard: false,
    body: body(signedIn),
    actions: [
      { label: "Later" },
      {
        label: signedIn ? "Save and open the new address" : "Open the new address",
        primary: true,
        onClick(root) {
          void leave(root.querySelector<HTMLButtonElement>(".actions .primary")!);
          return false;
        },
      },
    ],
  });
  el.classList.add("modal-top");
}

export const showMoved = (): void => open(true);

/** Tells it once a day, when no other window is open; after a minute over whatever is. */
export function tellMoved(tries = 0): void {
  setTimeout(
    () => {
      // Also who hasn't signed in yet is told.
      const isBusy = document.querySelector(".modal-back:not(.sign-in)") !== null;
      if (isBusy && tries < MOST_TRIES) tellMoved(tries + 1);
      else open(false);
    },
    tries ? AGAIN_MS : FIRST_MS,
  );
}
