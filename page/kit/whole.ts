import { webStore } from "../campaign/saves/browser-store";
import { TW } from "../tw";

/** The part of the program that follows the first paint, while it is on its way. */
let coming: Promise<void> | undefined;

export const isWhole = (): boolean => !coming;

/**
 * Does the work now, or as soon as every module is here. For what the player didn't press and what
 * leads to a module of `page/later.ts`: a timer, a key, an answer of the server.
 */
export function whenWhole(work: () => void): void {
  if (coming) void coming.then(work);
  else work();
}

let tell: () => void;

/** From here on the rest is awaited, until `restIsHere` is told. */
export function awaitRest(): void {
  coming = new Promise<void>((resolve) => {
    tell = resolve;
  }).then(() => {
    coming = undefined;
  });
  // The player's other campaigns are read meanwhile.
  TW.whole = coming.then(() => webStore.catchUp?.()).catch(() => {});
}

export const restIsHere = (): void => tell();

declare module "../tw" {
  interface Modules {
    /** Resolves once every module and every save is here: what is called from outside the page waits for it. */
    whole: Promise<void>;
  }
}
