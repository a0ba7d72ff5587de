/*
 * Shows the guide for putting the page on the Home Screen and decides whether it is due. The
 * browser found at opening picks the steps, and the player can switch to another one, which
 * redraws only the dialog's body. An install offer from the browser can arrive while the guide is
 * open and triggers the same redraw.
 */
import { html, type Markup } from "../../basics/markup";
import { isDesktop } from "../../campaign/release";
import { delegate } from "../../kit/delegate";
import { type Dialog, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { type Browser, browserOf, isApple } from "./device";
import { movedHome } from "./moved";
import { install, isDone, isOffered, markDone, onOffer } from "./offer";
import { phone } from "./pictures";
import { WAYS } from "./steps";

const TABS: readonly Browser[] = ["ios-safari", "ios-chrome", "android-chrome", "samsung"];

/** The page runs from the Home Screen. */
export function homeScreenInstalled(): boolean {
  // Safari on iOS reports this through a property of its own; the display-mode query covers other
  // browsers.
  const isAlone = "standalone" in navigator && navigator.standalone === true;
  return isAlone || matchMedia("(display-mode: standalone)").matches;
}

/** The guide should open by itself. */
export function homeScreenDue(): boolean {
  if (isDesktop || homeScreenInstalled() || !browserOf(navigator)) return false;
  return !movedHome() && !isDone();
}

function body(shown: Browser): Markup {
  const { tab, steps } = WAYS[shown];
  // A browser without a button of its own, such as "ios-other", can name another entry in its tab,
  // and that button is then marked as pressed.
  const marked = tab in WAYS ? tab : shown;
  // An iPhone keeps the sign-in of its Home Screen apart from the browser's.
  const then = isApple(navigator)
    ? "Then open Lanternfall from your Home Screen and sign in there. An iPhone keeps the Home Screen app separate from Safari."
    : "Then open Lanternfall from your Home Screen.";
  return html`
    <p>Put Lanternfall on your Home Screen and it opens full screen like an app, with your own icon. It takes three taps:</p>
    <button type="button" class="btn ember install" data-act="install"${!isOffered() && html` hidden`}>Install Lanternfall</button>
    <div class="choices browsers" role="group" aria-label="Your browser">${TABS.map(
      (one) =>
        html`<button type="button" class="btn small" aria-pressed="${String(one === marked)}" data-act="browser" data-browser="${one}">${WAYS[one].tab}</button>`,
    )}</div>
    <ol class="taps">${steps.map(
      ({ picture, caption, text }, index) =>
        html`<li><i aria-hidden="true">${index + 1}</i>${phone(picture, caption)}<p>${text}</p></li>`,
    )}</ol>
    <p class="muted">${then}</p>`;
}

/** Shows how the page gets onto the Home Screen; forced when the player asked for it. */
export function homeScreenGuide(force = false): Dialog | undefined {
  if (isDesktop) return undefined;
  // An unrecognised browser gets the Safari steps, which matters when the player opens the guide
  // by hand.
  let shown = browserOf(navigator) ?? "ios-safari";
  const dialog = modal({
    title: "Add Lanternfall to your Home Screen",
    wide: true,
    guard: false,
    tapOutside: false,
    body: body(shown),
    actions: [
      { label: force ? "Close" : "Later" },
      { label: "I've added it", primary: true, onClick: markDone },
    ],
    // Takes back the redraw registered below, so none is left behind for a closed dialog.
    onClose: () => onOffer(undefined),
  });
  const { el, close } = dialog;
  el.classList.add("modal-top", "home-screen");
  const redraw = (): void => draw(el.querySelector(".modal-body")!, body(shown));
  // The install button stays hidden until there is an offer, so a later one needs a redraw to
  // reveal it.
  onOffer(redraw);
  delegate(el, {
    browser({ browser }) {
      shown = browser as Browser;
      redraw();
    },
    async install() {
      // Calls the imported function, not this handler, as a method's name is not in scope in its
      // own body. If the install does not go through, the guide stays open and is not marked as
      // done.
      if (!(await install())) return;
      markDone();
      close();
    },
  });
  return dialog;
}
