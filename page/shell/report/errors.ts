/*
 * Catches errors and promise rejections that nothing handled, along with whatever other modules
 * pass to noteError, and keeps them in one array that TW shares.
 */
import { wordsOf } from "../../basics/report";
import { TW } from "../../tw";

export interface NotedError {
  at: number;
  msg: string;
}

/** The newest errors of the page first, until it closes. */
export const errors: NotedError[] = TW.errors ?? [];

const MOST = 15;
const LONGEST = 400;

export function noteError(message: unknown): void {
  errors.unshift({ at: Date.now(), msg: String(message).slice(0, LONGEST) });
  // The minimum matters: setting the length to MOST outright would fill a shorter list up with
  // empty slots.
  errors.length = Math.min(errors.length, MOST);
}

addEventListener("error", ({ message, filename, lineno }) => {
  noteError(`${message} @ ${filename.split("/").at(-1)}:${lineno || "?"}`);
});
addEventListener("unhandledrejection", ({ reason }) => noteError(`Promise: ${wordsOf(reason)}`));

declare module "../../tw" {
  interface Modules {
    errors: NotedError[];
    noteError(message: unknown): void;
  }
}

TW.errors = errors;
TW.noteError = noteError;
