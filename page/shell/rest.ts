import { report } from "../basics/report";
import { toast } from "../kit/notices";
import { restIsHere, whenWhole } from "../kit/whole";
import { TW } from "../tw";
import { holdPresses, letPressesGo } from "./hold";

/** Fetches `page/later.ts`. */
export type BringRest = () => Promise<unknown>;

const HIDDEN_MS = 500;
const PAUSE_MS = 3000;

/** The part that follows the first paint could not be fetched so far. */
export const rest = { isMissing: false };

let bring: BringRest;

/** A page in the background is never painted. */
const painted = (): Promise<unknown> =>
  new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, HIDDEN_MS);
  });

const arrives = (): Promise<boolean> =>
  bring().then(
    () => true,
    (error) => {
      if (!rest.isMissing) report(error);
      return false;
    },
  );

async function arrival(): Promise<void> {
  await painted();
  while (!(await arrives())) {
    rest.isMissing = true;
    TW.render?.();
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
  rest.isMissing = false;
}

/** The rest of the program comes by itself, and is asked for until it is here. */
export function fetchRest(from: BringRest): void {
  bring = from;
  holdPresses();
  void arrival().then(restIsHere);
  whenWhole(() => {
    // On the page as it was pressed, before it is drawn anew.
    letPressesGo();
    TW.render?.();
  });
}

/**
 * A new release may have replaced the files while this page was open, and some browsers never ask
 * twice for a file that failed: a new page has all of them. Without a server there is none.
 */
export async function loadAnew(): Promise<void> {
  const answer = await fetch("files.json", { cache: "no-store" }).catch(() => undefined);
  if (answer?.ok) location.reload();
  else toast("The server can't be reached just now. Lanternfall keeps trying.", "bad");
}
