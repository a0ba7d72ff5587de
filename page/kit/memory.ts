import { TW } from "../tw";

declare module "../tw" {
  interface Modules {
    /** What each screen remembers between two drawings; a screen may set another's and go there. */
    vs: Record<string, object>;
  }
}

const memories: Record<string, object> = {};
TW.vs = memories;

/** A screen's passing state: made from the defaults once, then changed in place, never saved. */
export function vs<State extends object>(name: string, defaults: State): State {
  memories[name] ??= { ...defaults };
  return memories[name] as State;
}
