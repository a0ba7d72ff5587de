import { TW } from "../tw";
import { onAlert } from "./alert-actions";
import { alertSheet } from "./alert-word";
import { putAside, showWaiting } from "./alerts";
import { timeModal } from "./clock-dialog";
import { moreSheet } from "./navigation";
import { openCampaign } from "./opening";
import { targetOf } from "./phone-groups";
import { showList, toggleFold } from "./phone-layout";
import { currentScreen, go, render } from "./router";
import { undoStep } from "./undo";

/** What the page's own elements do when they are pressed, wherever they stand. */
const HOOKS: Readonly<Record<string, (value: string) => unknown>> = {
  "data-alert": onAlert,
  "data-alert-aside": (key) => {
    putAside(key);
    render();
  },
  "data-alert-more": () => {
    showWaiting();
    render();
  },
  "data-alert-sheet": alertSheet,
  "data-report": () => TW.reportModal?.(),
  "data-coop": () => TW.coop?.panel?.(),
  "data-camp": openCampaign,
  "data-camp-new": () => TW.campaigns?.wizard?.(),
  "data-camp-manage": () => TW.campaigns?.manage?.(),
  "data-goto": go,
  "data-time": timeModal,
  "data-undo": undoStep,
  "data-pgroup": (group) => go(targetOf(group, currentScreen()) ?? currentScreen()),
  "data-pmore": moreSheet,
  "data-homescreen": () => TW.homeScreenGuide?.(true),
  "data-showall": (key) => {
    showList(key);
    render();
  },
};

const names = Object.keys(HOOKS);
const anyHook = names.map((name) => `[${name}]`).join();

/** Controls in a section's heading that have a purpose of their own. */
const OWN_PURPOSE = "a, input, select, label, summary, button:not(.fold-toggle)";

function onClick(event: MouseEvent): void {
  // A button of the screen that stands on a card which leads elsewhere has taken its click.
  if (event.defaultPrevented || !(event.target instanceof Element)) return;
  const element = event.target.closest(anyHook);
  const name = names.find((one) => element?.hasAttribute(one));
  if (element && name) {
    event.preventDefault();
    HOOKS[name]!(element.getAttribute(name)!);
    return;
  }
  const heading = event.target.closest(".panel.fold > .eyebrow");
  if (heading && !event.target.closest(OWN_PURPOSE)) toggleFold(heading.parentElement!);
}

/** A picture that can't be loaded takes its place away, or its whole frame. */
function onBrokenPicture({ target }: Event): void {
  if (!(target instanceof HTMLImageElement)) return;
  const { dropOnError } = target.dataset;
  if (dropOnError === undefined) return;
  const frame = dropOnError === "parent" ? target.parentElement : target;
  frame?.remove();
}

export function listenForClicks(): void {
  document.body.addEventListener("click", onClick);
  window.addEventListener("error", onBrokenPicture, true);
}
