/*
 * Shows how the desktop program's update gets on: a bar while it downloads or waits, a cover over
 * the page while it installs. Each piece of news from the main process first decides whether new
 * moves are held back and is then painted. The player's presses on the bar come back through one
 * delegated click handler. In a browser there is no updater, so nothing is listened to, but the
 * drawing functions are still put on TW.
 */
import { html, type Markup } from "../../basics/markup";
import type { UpdateState } from "../../campaign/neighbours/desktop/records";
import { native } from "../../campaign/saves/native";
import { flushSave } from "../../campaign/saves/saves";
import { saving } from "../../campaign/saves/status";
import { pageClick } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { icon } from "../../kit/icons";
import { toast } from "../../kit/notices";
import { live, show } from "../../master/live";
import { TW } from "../../tw";
import { detail, meter } from "./progress";

const PAUSE = "Lanternfall is about to restart with its update. Your move can wait until then.";
const BY_ITSELF = "Lanternfall restarts by itself when it's ready.";

/** The player chose Later: it installs when the program closes. */
let isHidden = false;

const found = (id: string): HTMLElement | null => document.getElementById(id);

function lines(title: string, label: string, part: Markup, note: Markup): Markup {
  return html`
    <p>${icon("download")}<b>${title}</b><span>${label}</span></p>
    ${part}
    ${note}`;
}

function content(update: UpdateState): Markup {
  const isDownloading = update.state === "downloading";
  // A download that gives no number yet counts as 0, and 41.6 is shown as 42. Outside a download
  // the value is undefined, and the meter gets no number.
  const percent = isDownloading ? Math.round(update.percent ?? 0) : undefined;
  const told = detail(update);
  // This comes first because it holds both during a download and between downloads. It offers no
  // buttons, as the restart comes by itself.
  if (update.catchingUp) {
    return lines(
      isDownloading ? "Getting the newest version" : "Checking for anything newer",
      percent ? `${percent}%` : "",
      meter(percent),
      html`<small>${isDownloading && told && `${told} · `}${BY_ITSELF}</small>`,
    );
  }
  if (isDownloading) {
    const note = html`<small>${told || "Starting…"} · You can keep playing.</small>`;
    return lines("Downloading the update", `${percent}%`, meter(percent), note);
  }
  // Whatever is left is shown as ready; paint has dealt with "idle" and "installing" before it
  // gets here.
  return lines(
    "Update ready",
    "100%",
    meter(100),
    html`
      <div>
        <button type="button" class="btn ember small" data-update="now">Restart to update</button>
        <button type="button" class="btn ghost small" data-update="later">Later</button>
      </div>`,
  );
}

function drawBar(update: UpdateState): void {
  let bar = found("update-bar");
  // The bar is made once and then redrawn in place, so later news changes the same status element
  // instead of adding another.
  if (!bar) {
    bar = document.createElement("section");
    bar.id = "update-bar";
    bar.setAttribute("role", "status");
    document.body.append(bar);
  }
  // While a newer version is still being looked for, a finished download doesn't count as ready.
  bar.classList.toggle("ready", update.state === "ready" && !update.catchingUp);
  draw(bar, content(update));
}

function drawCover(): void {
  found("update-bar")?.remove();
  // News may come more than once during the installation; the cover that is already open stays.
  if (found("update-cover")) return;
  const cover = document.createElement("dialog");
  cover.id = "update-cover";
  cover.setAttribute("role", "alertdialog");
  cover.setAttribute("aria-labelledby", "update-cover-title");
  // Escape would give back a page whose program is about to close.
  cover.setAttribute("closedby", "none");
  // Keys and clicks inside the cover stop here, so handlers further up the page, such as the
  // delegated clicks, don't hear them.
  for (const event of ["keydown", "click"]) {
    cover.addEventListener(event, (press) => press.stopPropagation());
  }
  document.body.append(cover);
  draw(
    cover,
    html`
      <div class="panel">
        ${icon("download")}
        <h2 id="update-cover-title">Installing the update</h2>
        ${meter()}
        <p>Lanternfall closes for a moment and opens again by itself, usually within a minute. Your campaigns are saved.</p>
        <small>Please don't open it again while it installs.</small>
      </div>`,
  );
  // A dialog can be opened this way only once it is in the document. It then makes the rest of the
  // page inert.
  cover.showModal();
}

/** Brings bar and cover in line with what the main process told. */
function paint(update?: UpdateState): void {
  // Asked before isHidden is looked at: Later puts away the bar, but not the cover.
  if (update?.state === "installing") {
    drawCover();
    return;
  }
  // Any other state takes the cover away again, so the page comes back if the installation doesn't
  // go through.
  found("update-cover")?.remove();
  if (!update || update.state === "idle" || isHidden) found("update-bar")?.remove();
  else drawBar(update);
}

/** Fetching a newer version may take minutes: a reply that began meanwhile would be cut off. */
function holdMoves({ state, catchingUp }: UpdateState): void {
  const pause = catchingUp || state === "installing" ? PAUSE : "";
  // News of a download comes often; the live state is touched only when the text really changes.
  // An empty text lifts the pause.
  if (pause !== live.pause) show({ pause });
}

function later(): void {
  // Set before painting, and nothing here sets it back: later news leaves the bar hidden for as
  // long as this page lives.
  isHidden = true;
  paint();
  toast("It will install the next time you close Lanternfall.");
}

function restart(button: HTMLElement): void {
  // A restart now would cut the reply off.
  if (TW.gm?.busy) {
    toast("The Game Master is still answering. Restart when the reply is done.", "bad");
    return;
  }
  // Saving has to come before the status is read, or the check below would judge an older save.
  flushSave();
  // The notice about the save has said why.
  if (!saving.status.ok && !saving.paused) return;
  // Keeps a second press from asking for the installation again. The attribute is used because the
  // parameter is a plain HTMLElement, which has no disabled property.
  button.setAttribute("disabled", "");
  button.textContent = "Restarting…";
  native()?.update?.install();
}

const updateUI = { detail, meter, paint };

declare module "../../tw" {
  interface Modules {
    /** How the desktop program's own update gets on. */
    updateUI: typeof updateUI;
  }
}

TW.updateUI = updateUI;

const updates = native()?.update;
if (updates) {
  const hear = (update: UpdateState): void => {
    holdMoves(update);
    paint(update);
  };
  pageClick("data-update", (wish, button) => (wish === "later" ? later() : restart(button)));
  // Listening starts before the current state is asked for, so a change between the two isn't
  // missed.
  updates.onChange(hear);
  try {
    hear(updates.state());
  } catch {
    // The first news from the main process shows it.
  }
}
