import { html, type Markup, nothing } from "../basics/markup";
import { report, wordsOf } from "../basics/report";
import { perfNote } from "../campaign/live/diagnostics";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { reducedMotion } from "../campaign/saves/preferences";
import { draw, drawStill } from "../kit/draw";
import { focusScreen } from "../kit/focus";
import { isPhone } from "../kit/phone";
import { drawView, type View, viewName, views, visibleViews } from "../kit/views";
import { TW } from "../tw";
import { isInCall, tellAlert } from "./alert-word";
import { alerts } from "./alerts";
import { header } from "./header";
import { skin } from "./look/skin";
import { markFrame } from "./marks";
import { navigation } from "./navigation";
import { noteShown } from "./phone-groups";
import { phoneLayout } from "./phone-layout";
import { keepOneRow } from "./tab-room";

let current = "home";

export function currentScreen(): string {
  return current;
}

/** The registered screen that the page's address names. */
function screenOfAddress(): string | undefined {
  const id = /^#\/(\w+)/.exec(location.hash)?.[1];
  return views.find((one) => one.id === id)?.id;
}

/** The screen of an address that names none. */
function startScreen(): string {
  return isPhone() ? "story" : "home";
}

export function chooseFirstScreen(): void {
  current = screenOfAddress() ?? startScreen();
}

export function go(id: string): void {
  if (id !== current) {
    current = id;
    // Before it is drawn: the Story screen then has its typing box take over.
    focusScreen();
    location.hash = `#/${id}`;
    scrollTo({ top: 0, behavior: reducedMotion() ? "instant" : "smooth" });
  }
  render();
}

/** The player changed the address, or went back. */
export function followAddress(): void {
  const id = location.hash ? screenOfAddress() : startScreen();
  if (!id || id === current) return;
  current = id;
  focusScreen();
  render();
}

type Part = (state: CampaignState, screen: string) => void;

const drawPart = (id: string, markup: Markup): void =>
  drawStill(document.getElementById(id)!, markup);

/** The header alone, when nothing but the saving has moved on. */
export function drawHeader(): void {
  if (get().campaign) drawPart("hdr", header(get(), current));
}

/** What stands around every screen. */
const FRAME: readonly Part[] = [
  () => TW.campaigns?.renderTabs?.(),
  (state, screen) => drawPart("hdr", header(state, screen)),
  (_state, screen) => drawPart("nav", navigation(screen)),
  () => isPhone() || keepOneRow(document.getElementById("nav")!),
  (state, screen) => drawPart("alerts", isInCall(state, screen) ? nothing : alerts(state)),
];

function drawFrame(state: CampaignState, screen: string): void {
  for (const part of FRAME) {
    // One part's fault takes neither the others along nor the screen.
    try {
      part(state, screen);
    } catch (error) {
      report(error);
    }
  }
}

function layOut(content: HTMLElement, screen: string): void {
  markFrame(content, screen);
  if (!isPhone()) return;
  noteShown(screen);
  try {
    phoneLayout(content, screen);
  } catch (error) {
    console.error(error);
  }
}

function crashPanel(error: unknown): Markup {
  const details = (error instanceof Error && error.stack) || wordsOf(error);
  return html`
    <section class="panel">
      <div class="eyebrow">Something broke on this screen</div>
      <pre>${details}</pre>
      <p class="muted">Your data is safe. A test report tells the makers what happened here.</p>
      <button type="button" class="btn" data-report>Test report</button>
    </section>`;
}

function drawScreen(one: View): void {
  const root = document.getElementById("view")!;
  const begun = performance.now();
  try {
    drawView(root, one, (content) => layOut(content, one.id));
  } catch (error) {
    console.error(error);
    TW.noteError?.(`Screen ${one.id} crashed: ${wordsOf(error)}`);
    draw(root, crashPanel(error), { screen: one.id });
  }
  perfNote("render", performance.now() - begun);
}

/** Brings the whole page in line with the open campaign. */
export function render(): void {
  const state = get();
  // Modules that load early may ask before a campaign is open.
  if (!state.campaign) return;
  const one = visibleViews().find(({ id }) => id === current) ?? views[0]!;
  current = one.id;
  one.before?.(state);
  drawFrame(state, current);
  skin.page(current);
  document.getElementById("view")!.ariaLabel = viewName(one);
  drawScreen(one);
  tellAlert(state);
  const mark = TW.unseenReply ? "✦ " : "";
  document.title = `${mark}${viewName(one)} · ${state.campaign.name} · Lanternfall`;
}

declare module "../tw" {
  interface Modules {
    /** Shows another screen. */
    go(id: string): void;
  }
}

TW.go = go;
TW.render = render;
