/*
 * Brings the page from loaded modules to its first screen and ties its parts together. `boot`
 * waits for the browser's store, then `start` loads the campaigns, applies the appearance, picks a
 * screen, attaches the listeners and draws, in that order. What can wait comes after the first
 * draw: the other modules, the news and the notices about saves. A failure on the way is written
 * on the cover, which would otherwise hide it.
 */
import { html } from "../basics/markup";
import { wordsOf } from "../basics/report";
import { shelf } from "../campaign/library/library";
import { load } from "../campaign/library/loading";
import { watchLongTasks } from "../campaign/live/diagnostics";
import { afterChange } from "../campaign/live/events";
import { isLightDevice } from "../campaign/release";
import { webStore } from "../campaign/saves/browser-store";
import { type Appearance, prefs } from "../campaign/saves/preferences";
import { flushSave } from "../campaign/saves/saves";
import { onStatus } from "../campaign/saves/status";
import { draw } from "../kit/draw";
import { toast } from "../kit/notices";
import { onPhoneChange } from "../kit/phone";
import { PLACES } from "../kit/places";
import { announce } from "../kit/views";
import { awaitRest, whenWhole } from "../kit/whole";
import { TW } from "../tw";
import { listenForClicks } from "./clicks";
import { startEmbers } from "./embers";
import { offerFirstCampaign } from "./first-campaign";
import { footer } from "./footer";
import { registerWorker } from "./offline";
import { followOtherWindows } from "./other-windows";
import { type BringRest, fetchRest } from "./rest";
import { chooseFirstScreen, drawHeader, followAddress, render } from "./router";
import { markSeenIfNew } from "./seen-versions";
import { shortcutKey } from "./shortcuts";

const BACKGROUND_MS = 50;
const COVER_MS = 650;
const NEWS_MS = 1100;
/**
 * Both notices come later than `COVER_MS`, so the cover has been told to go before either appears.
 * If both are due, the store's comes 100 ms ahead.
 */
const STORE_NOTICE_MS = 1500;
const LIBRARY_NOTICE_MS = 1600;

function show({ classes, frameWidth }: Appearance): void {
  for (const [name, isOn] of Object.entries(classes)) document.body.classList.toggle(name, isOn);
  document.documentElement.style.setProperty("--frame-w", frameWidth);
}

/** Whatever ends the visit, the last step is written first. */
function saveBeforeLeaving(): void {
  const leave = (): void => {
    flushSave();
    webStore.leave?.();
  };
  // One departure can fire both events, and a visibility change besides, so `leavePage` and
  // `leave` have to bear being called more than once.
  for (const event of ["pagehide", "beforeunload"]) {
    window.addEventListener(event, () => {
      TW.gm?.leavePage();
      leave();
    });
  }
  // A hidden page can be ended without another event, above all on phones, so the save is written
  // now. `leavePage` isn't called, as the player may come back to the same page.
  document.addEventListener("visibilitychange", () => {
    if (document.hidden) leave();
  });
}

function tellWhatHappened(): void {
  if (webStore.failed) {
    const text =
      "Couldn't open your saved games on this device just now. They're safe: close the app fully and open it again.";
    setTimeout(() => toast(text, "bad", { ms: 15_000 }), STORE_NOTICE_MS);
  }
  if (shelf.recovered?.length) {
    const text = `Your campaign list was repaired — found again: ${shelf.recovered.join(", ")}`;
    setTimeout(() => toast(text, "good", { ms: 8000 }), LIBRARY_NOTICE_MS);
  }
}

function listen(): void {
  afterChange((reason) => {
    if (reason !== "roll") render();
  });
  onStatus(drawHeader);
  listenForClicks();
  onPhoneChange(render);
  window.addEventListener("hashchange", followAddress);
  window.addEventListener("keydown", shortcutKey);
  saveBeforeLeaving();
  followOtherWindows();
}

/** After an update, once the player has looked around. */
function tellNews(): void {
  // With a dialog open the news is passed over, not postponed: `start` sets this timer once and
  // nothing here tries again.
  if (!document.querySelector(".modal-back")) TW.whatsNew?.();
}

function start(bringRest: BringRest): void {
  TW.lightDevice = isLightDevice(navigator);
  announce(Object.values(PLACES));
  load();
  TW.cloud?.start();
  prefs.shown = show;
  prefs.apply();
  chooseFirstScreen();
  listen();
  draw(document.getElementById("foot")!, footer());
  TW.dice?.mount();
  setTimeout(() => TW.background?.apply(), BACKGROUND_MS);
  startEmbers();
  render();
  fetchRest(bringRest);
  // It keeps every file, and would fetch them while the player waits for the first.
  whenWhole(registerWorker);
  const cover = document.getElementById("boot")!;
  // The page answers already: a press goes through to it.
  cover.inert = true;
  setTimeout(() => cover.classList.add("done"), COVER_MS);
  const signingIn = TW.cloud?.gate?.().catch(() => {});
  markSeenIfNew();
  // The offer waits until signing in has settled, failed or not. Without a gate `signingIn` is
  // undefined, and `Promise.resolve` lets the offer go ahead. A visit gets either the offer or the
  // news, not both.
  if (shelf.firstRun) void Promise.resolve(signingIn).then(() => whenWhole(offerFirstCampaign));
  else setTimeout(() => whenWhole(tellNews), NEWS_MS);
  tellWhatHappened();
}

/** Runs once, when every module of the first screens is loaded; `bringRest` fetches the others. */
export async function boot(bringRest: BringRest): Promise<void> {
  watchLongTasks();
  awaitRest();
  try {
    // Has to come before `start`, which loads the campaigns and asks whether the store failed. A
    // rejection here is told on the cover just like an error thrown in `start`.
    await webStore.ready;
    start(bringRest);
  } catch (error) {
    // The cover would stay for ever and say nothing.
    const text = `Lanternfall could not start: ${wordsOf(error)}. Your campaigns are safe.`;
    draw(document.getElementById("boot")!, html`<p role="alert">${text}</p>`);
    throw error;
  }
}
