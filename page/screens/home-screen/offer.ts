import { note, noted } from "./kept";

/*
 * The browser's own offer to install the page. It comes once and early, perhaps before the other
 * screens have: so this is loaded with the first part, and holds it until the guide asks.
 */

interface InstallOffer extends Event {
  prompt(): Promise<unknown>;
  readonly userChoice: Promise<{ outcome: "accepted" | "dismissed" }>;
}

const KEY = "lanternfall.homeScreen";

let held: InstallOffer | undefined;
let hear: (() => void) | undefined;

export const isDone = (): boolean => noted(KEY) === "done";
export const markDone = (): void => note(KEY, "done");

export const isOffered = (): boolean => held !== undefined;

/** Tells the open guide that an offer has come. */
export function onOffer(listener: (() => void) | undefined): void {
  hear = listener;
}

/** Lets the browser ask, which it does once for each offer; true when the player said yes. */
export async function install(): Promise<boolean> {
  const offer = held;
  held = undefined;
  if (!offer) return false;
  await offer.prompt();
  const { outcome } = await offer.userChoice;
  return outcome === "accepted";
}

addEventListener("beforeinstallprompt", (event) => {
  event.preventDefault();
  held = event as InstallOffer;
  hear?.();
});
addEventListener("appinstalled", markDone);
