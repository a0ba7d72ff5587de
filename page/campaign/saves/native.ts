/**
 * What the desktop's main process offers the page. A module that uses a member adds it:
 *
 *     declare module "./native" {
 *       interface Native { openDataFolder(): void }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: every module adds its own member.
export interface Native {}

/** Nothing in a browser. */
export function native(): Partial<Native> | undefined {
  return (globalThis as { twNative?: Partial<Native> }).twNative;
}
