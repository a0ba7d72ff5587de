/**
 * The table of modules. Each module exports one namespace object and hangs it here
 * under its name, and extends `Modules` with its own type, so that the table imports
 * nobody. What lies below is imported; what lies beside or above, and everything that
 * may be missing, is asked for here at call time: `TW.gm?.busy`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: every module adds its own member.
export interface Modules {}

export const TW: Partial<Modules> = {};
