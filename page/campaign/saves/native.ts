import type { Native } from "../neighbours/desktop/requests";

export type { Native };

/** What the desktop's main process offers the page; nothing in a browser. */
export function native(): Partial<Native> | undefined {
  return (globalThis as { twNative?: Partial<Native> }).twNative;
}
