import { isKeyOf } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { library } from "../../campaign/library/library";
import { isRemote } from "../../campaign/live/guest-view";
import { delegate } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { findFocus } from "../../kit/focus";
import { toast } from "../../kit/notices";
import { crest } from "../../kit/pieces";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import { fieldBlock } from "./fields";
import { errorLine, send } from "./sending";
import { TABS, type Tab, type TabName } from "./tabs";

const FOCUS_MS = 30;
const WELCOME_MS = 9000;

/** The window while it is on screen; once the player is in, `leave` takes it away. */
let shown: { working: boolean; leave(): void } | undefined;

function content(current: TabName): Markup {
  const { title, intro, fields, help, button, note }: Tab = TABS[current];
  const tabs = Object.entries(TABS).map(([name, { label }]) => {
    const isOn = name === current;
    return html`<button type="button" role="tab" class="btn ${isOn && "on"}" aria-selected="${String(isOn)}" data-act="tab" data-tab="${name}">${label}</button>`;
  });
  return html`
    <header>
      ${crest(64)}
      <h1 id="sign-in-title">${title}</h1>
      <p class="prose">${intro()}</p>
    </header>
    <div>
      <div class="choices" role="tablist">${tabs}</div>
      <form class="account-form" novalidate>
        ${fields.map((name) => fieldBlock(name, help?.[name]))}
        ${errorLine}
        <button class="btn primary">${button}</button>
      </form>
      <p class="muted">${note()}</p>
    </div>`;
}

/** The card on its backdrop, over everything that is on the page by now. */
function cover(): { card: HTMLElement; uncover(): void } {
  // Notices stay within hearing; dialogs that open later lie above.
  const covered = document.querySelectorAll<HTMLElement>("body > :not(.toasts, [inert])");
  const back = document.createElement("div");
  // As a dialog's backdrop it keeps shortcuts and news quiet.
  back.className = "modal-back sign-in";
  document.body.append(back);
  draw(back, html`<dialog open aria-modal="true" aria-labelledby="sign-in-title"></dialog>`);
  for (const element of covered) element.inert = true;
  const uncover = (): void => {
    back.remove();
    for (const element of covered) element.inert = false;
    findFocus();
  };
  return { card: back.querySelector("dialog")!, uncover };
}

function open(done: () => void): void {
  const { card, uncover } = cover();
  let current: TabName = "signUp";

  const show = (name: TabName): void => {
    current = name;
    draw(card, content(name), { screen: name });
    setTimeout(() => {
      // Whoever types already is not taken away from there.
      if (!card.querySelector("form :focus")) card.querySelector("input")?.focus();
    }, FOCUS_MS);
  };

  const leave = (): void => {
    shown = undefined;
    uncover();
    TW.render?.();
    done();
  };
  const state = { working: false, leave };
  shown = state;

  const enter = async (): Promise<void> => {
    const tab: Tab = TABS[current];
    const main = card.querySelector("form button")!;
    const { active } = library();
    state.working = true;
    main.textContent = tab.working;
    const isIn = await send(card, async (given) => {
      await tab.enter(given);
      if (!TW.cloud?.whenSynced) return;
      main.textContent = "Bringing in your campaigns…";
      await TW.cloud.whenSynced();
    });
    state.working = false;
    if (isIn) {
      leave();
      // Whoever finds the campaigns of the account was greeted with them.
      if (library().active === active) toast(tab.welcome(), "good", { ms: WELCOME_MS });
    } else main.textContent = tab.button;
  };

  delegate(card, {
    tab: ({ tab }) => {
      if (isKeyOf(TABS, tab) && tab !== current) show(tab);
    },
  });
  card.addEventListener("submit", (event) => {
    event.preventDefault();
    void enter();
  });
  show(current);
}

/** The player got in another way: with a new password, for example, or in another tab. */
cloud.onChange(() => {
  if (shown && !shown.working && cloud.signedIn()) shown.leave();
});

const isNeeded = (): boolean => cloud.server() !== "" && !cloud.signedIn() && !isRemote() && !shown;

/**
 * The window in which a signed-out player gets in before play. "offline" when the server doesn't
 * answer: the game then goes on without it.
 */
export async function gate(): Promise<"in" | "offline"> {
  await cloud.whenProbed();
  if (!isNeeded()) return "in";
  if (!(await cloud.health())) return "offline";
  if (isNeeded()) await new Promise<void>(open);
  return "in";
}
