import { type Run, runs } from "../../basics/runs";
import { owner } from "../../kit/owner";

export const mode = {
  /** The next reply answers what the player said: it is read aloud in any case. */
  expect: false,
};

export const turns = runs();

/** A turn ends with the next one, and when another campaign or hero comes. */
export function bound(run: Run): Run {
  const whose = owner();
  return {
    get current() {
      return run.current && owner() === whose;
    },
  };
}

/** A phone opens the story without its address. */
export const isStoryShown = (): boolean =>
  document.getElementById("view")?.dataset.view === "story";
