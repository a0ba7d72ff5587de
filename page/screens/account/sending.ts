import { html } from "../../basics/markup";
import { toldOf } from "../../basics/refusal";
import { toast } from "../../kit/notices";
import { type Given, readForm } from "./fields";

const FAILED = "That did not work.";

export const errorLine = html`<p class="form-error" role="alert"></p>`;

/**
 * Runs what the form in `root` is for, with what it holds. Every button there rests meanwhile, so
 * that one press gives one request. False after a failure: it is told, and what was typed stays.
 */
export async function send(
  root: HTMLElement,
  work: (given: Given) => Promise<unknown>,
): Promise<boolean> {
  const line = root.querySelector(".form-error")!;
  const buttons = root.querySelectorAll("button");
  const pressed = document.activeElement;
  line.textContent = "";
  for (const button of buttons) button.disabled = true;
  try {
    await work(readForm(root.querySelector("form")!));
    return true;
  } catch (error) {
    const told = toldOf(error, FAILED);
    line.textContent = told;
    // The player closed the dialog without waiting for its end.
    if (!root.isConnected) toast(told, "bad");
    return false;
  } finally {
    for (const button of buttons) button.disabled = false;
    // A button that rests lets go of the focus; after a failure the player goes on from it.
    const isLost = !!line.textContent && !root.contains(document.activeElement);
    if (isLost && pressed instanceof HTMLElement) pressed.focus();
  }
}
