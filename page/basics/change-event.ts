import { report } from "./report";

export interface ChangeEvent<Told extends unknown[] = []> {
  /** Adds a listener for the life of the page. */
  onChange(listener: (...told: Told) => void): void;
  changed(...told: Told): void;
}

/** A module's own event: its listeners run at once, in the order in which they came. */
export function changeEvent<Told extends unknown[] = []>(): ChangeEvent<Told> {
  const listeners: ((...told: Told) => void)[] = [];
  return {
    onChange: (listener) => {
      listeners.push(listener);
    },
    changed: (...told) => {
      for (const listener of listeners) {
        // What has changed stays changed: one listener's fault must not hide it from the others.
        try {
          listener(...told);
        } catch (error) {
          report(error);
        }
      }
    },
  };
}
