/*
 * Runs the friends window: opens it, draws the body that fits the role and step, and acts on its
 * buttons. A click goes through `CLICKS` to `coop` or `go`, and changes in `coop`, `friends` and
 * `cloud` come back through `redraw`. `shown` and `step` are shared by all of this, and `shown`
 * keeps a second window from opening.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { toldOf } from "../../basics/refusal";
import { prefs } from "../../campaign/saves/preferences";
import { pageClick } from "../../kit/delegate";
import { type ModalAction, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { copy } from "../../kit/files";
import { toast } from "../../kit/notices";
import { owner } from "../../kit/owner";
import { afterTyping } from "../../kit/typing-pause";
import { cloud } from "../../online/cloud";
import { friends } from "../../online/friends";
import { coop } from "../../online/table";
import { TW } from "../../tw";
import { guestBody, hostBody, type Step, startBody } from "./bodies";

const FAULT_MS = 6000;

/** The window while it is open, and what it was drawn for. */
let shown: { root: HTMLElement; role: typeof coop.role; owner: string; close(): void } | undefined;
/**
 * Counts only while there is no role; at a table the role alone picks the body.
 */
let step: Step = "start";

function body(): Markup {
  const { role } = coop;
  const inside = role ? { host: hostBody, guest: guestBody }[role]() : startBody(step);
  return html`<div class="coop-body ${role ?? step}">${inside}</div>`;
}

function leave(notice = ""): false {
  // Set before the table is stopped, because the window that opens for the lost role reads it.
  step = "start";
  coop.stop();
  if (notice) toast(notice);
  // The role has changed: the window has opened again for what comes now.
  return false;
}

const done = { label: "Done", primary: true };

function actions(): ModalAction[] {
  if (coop.role === "host") {
    return [{ label: "End the game", cls: "danger", left: true, onClick: () => leave() }, done];
  }
  if (coop.role !== "guest") return [{ label: "Close" }];
  const onClick = () => leave("You left the table. Your own campaign is back.");
  return [{ label: "Leave", cls: "danger", left: true, onClick }, done];
}

/** Opens the window of the friends. */
export function panel(): void {
  if (shown) return;
  // Not waited for: the window opens with what is known, and `friends.onChange` draws it again.
  void friends.load();
  modal({
    title: "Friends",
    wide: coop.role === "host",
    body: body(),
    actions: actions(),
    onMount(el, close) {
      const root = el.querySelector<HTMLElement>(".modal-body")!;
      shown = { root, role: coop.role, owner: owner(), close };
      // The list of friends is rarely what the player came for: its field would open a phone's keyboard.
      if (!root.querySelector(".join-game")) {
        root.querySelector<HTMLElement>(".large-choice, .btn")?.focus();
      }
    },
    onClose() {
      // Has to be cleared here, or `panel` would return at once when `redraw` closes the window to
      // open it anew.
      shown = undefined;
      if (!coop.role) step = "start";
      TW.render?.();
    },
  });
}

function redraw(): void {
  if (!shown) return;
  const { root, role, close } = shown;
  // A guest who was let in has another campaign on screen, for which the window has to stand.
  const isSame = role === coop.role && (role !== "guest" || shown.owner === owner());
  // The same role is drawn in place. Otherwise the window is closed and opened again, since its
  // width and its actions are set only on opening.
  if (root.isConnected && isSame) {
    draw(root, body());
    return;
  }
  close();
  panel();
}

function go(to: Step): void {
  step = to;
  redraw();
  // Comes after the redraw, which creates the field. Only the "join" step has one; elsewhere this
  // does nothing.
  shown?.root.querySelector<HTMLInputElement>(".join-game input")?.focus();
}

const valueIn = (selector: string): string =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(selector)?.value ?? "";

async function join(): Promise<void> {
  const name = valueIn("#coopName").trim();
  // Saved before joining, so the name is kept even if the join fails.
  prefs.set({ coopName: name });
  await coop.join(valueIn("#coopCode"), name);
}

const CLICKS: Readonly<Record<string, (id: string) => unknown>> = {
  "pick-host": () => go("gm"),
  "pick-join": () => go("join"),
  back: () => go("start"),
  "gm-ai": () => coop.host(),
  copy: () => copy(coop.code, "Code copied", coop.code),
  join,
  allow: (id) => coop.approve(id, valueIn(`[data-hero-pick="${id}"]`) || undefined),
  deny: coop.deny,
  kick: coop.kick,
  make: coop.makeHero,
  reclaim: coop.reclaim,
};

pageClick("data-c", async (name, element) => {
  const button = element as HTMLButtonElement;
  if (button.disabled) return;
  const isSlow = name === "gm-ai" || name === "join";
  // Hosting and joining take a while, so their button is off until they end and a second click
  // can't start them twice.
  button.disabled = isSlow;
  try {
    await own(CLICKS, name)?.(element.dataset.id ?? "");
    if (isSlow) redraw();
  } catch (error) {
    toast(toldOf(error, "That did not work."), "bad", { ms: FAULT_MS });
  } finally {
    button.disabled = false;
  }
});

coop.onChange(() => {
  redraw();
  TW.render?.();
});
friends.onChange(redraw);
cloud.onChange(() => {
  // At a table the role decides what is shown, so a change of account doesn't redraw the window.
  if (!coop.role) redraw();
});

/** Somebody asks to join: the host has to see it. */
export function askApproval(): void {
  // An open window is redrawn at once. Otherwise it waits for a pause in typing and then checks
  // the list again, as nobody may be asking by then.
  if (shown) redraw();
  else afterTyping(() => coop.pending.length && panel());
}
