import { html, type Markup } from "../basics/markup";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { tellReader } from "../kit/heard";
import { isPhone } from "../kit/phone";
import { unseen } from "../kit/shared/press";
import { sheet } from "../kit/sheet";
import { TW } from "../tw";
import { alert, openAlerts } from "./alerts";

/** On a phone a story that has begun tells of an alert on its desk: a bar would cover the tale. */
export const isInCall = (state: CampaignState, screen: string): boolean =>
  isPhone() && screen === "story" && state.saga.turns.length > 0;

let heard = "";

/** A screen reader says a new alert once, after what the screen itself has to tell. */
export function tellAlert(state: CampaignState): void {
  const [first] = openAlerts(state);
  if (first && first.text !== heard) tellReader(first.text);
  heard = first?.text ?? "";
}

/** The most urgent alert as a word to press; a wide window shows its bar. */
function alertWord(state: CampaignState): Markup | false {
  const [first, ...others] = isPhone() ? openAlerts(state) : [];
  if (!first) return false;
  const more = others.length > 0 && html` <small>+${others.length}${unseen(" more")}</small>`;
  return html`
    <button type="button" class="alert-word ${first.tone}" data-alert-sheet title="${first.text}"><span>${first.word}</span>${more}</button>`;
}

/** The alerts in full, with their buttons. */
export function alertSheet(): void {
  sheet({
    title: "What needs you now",
    body: () => html`<div class="alert-sheet">${openAlerts(get()).map((one) => alert(one))}</div>`,
  });
}

declare module "../tw" {
  interface Modules {
    /** The most urgent alert as a word that opens its buttons, on a phone; else false. */
    alertWord: typeof alertWord;
  }
}

TW.alertWord = alertWord;
