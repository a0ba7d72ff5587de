import { onChange } from "../../campaign/live/events";
import { get } from "../../campaign/live/open";
import { TW } from "../../tw";
import { bridge } from "./bridge";
import { ensure, fetchWithNote, ready } from "./download";
import { eraOf } from "./manifest";
import { erasFor, forState } from "./wanted";

/** The studio's drawings of other eras, which come when somebody needs them. */
const appearancePacks = { eraOf, erasFor, ready, ensure, fetchWithNote, forState };

declare module "../../tw" {
  interface Modules {
    appearancePacks: typeof appearancePacks;
  }
}

TW.appearancePacks = appearancePacks;

function check(): void {
  const state = get();
  // Before a campaign is open nobody wears anything.
  if (state.campaign) for (const era of forState(state)) void fetchWithNote(era);
}

const AFTER_START_MS = 3000;
let seen = "";

function checkIfOther(): void {
  const { campaign } = get();
  const now = `${campaign?.name}|${(campaign?.setting || undefined)?.era}`;
  if (now === seen) return;
  seen = now;
  check();
}

/** The pieces whose packs are on their way: a second press would put an extra on and off again. */
const waiting = new Set<string>();
let isReplaying = false;

async function pickWhenHere(dialog: Element, key: string, value: string, era: string) {
  const piece = `${key}.${value}`;
  const find = () =>
    dialog.querySelector<HTMLElement>(
      `[data-appearance-key="${key}"][data-appearance-value="${value}"]`,
    );
  const mark = (isComing: boolean): void => {
    const button = find();
    button?.classList.toggle("appearance-downloading", isComing);
    if (isComing) button?.setAttribute("aria-busy", "true");
    else button?.removeAttribute("aria-busy");
  };
  waiting.add(piece);
  mark(true);
  const isHere = await fetchWithNote(era);
  waiting.delete(piece);
  mark(false);
  if (!isHere || !dialog.isConnected) return;
  isReplaying = true;
  find()?.click();
  isReplaying = false;
}

/** On the desktop a piece is put on once its drawings are here. */
function holdPick(event: MouseEvent): void {
  if (!bridge() || isReplaying || !(event.target instanceof Element)) return;
  const button = event.target.closest<HTMLElement>("[data-appearance-key][data-appearance-value]");
  const { appearanceKey: key = "", appearanceValue: value = "" } = button?.dataset ?? {};
  const eras = eraOf(key, value);
  if (!button || !eras.length || eras.some(ready)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  if (waiting.has(`${key}.${value}`)) return;
  void pickWhenHere(button.closest(".modal-back") ?? document.body, key, value, eras[0]!);
}

export function startPacks(): void {
  setTimeout(check, AFTER_START_MS);
  onChange(checkIfOther);
  document.addEventListener("click", holdPick, true);
}
