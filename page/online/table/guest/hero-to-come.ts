import type { Loose } from "../../../basics/data";
import type { AtTable, Told } from "./seat";

/** Between being let in and playing: the hero is made, or taken up again. */
export function heroToCome(at: AtTable) {
  const { seat, screen } = at;
  let close: (() => void) | undefined;

  const sent = (t: "hero" | "claim", fields: object): void => {
    at.status("joining with your hero");
    at.send(t, fields);
    at.changed();
  };
  function done(choices: Loose): void {
    close = undefined;
    seat.lastHero = choices;
    sent("hero", { hero: choices });
  }
  function left(): void {
    if (!close) return;
    close = undefined;
    at.stop();
    screen.tell("You left the game.");
  }
  /** The builder isn't needed any more: the table goes on, or is over. */
  function shut(): void {
    const closing = close;
    close = undefined;
    closing?.();
  }
  function make(): void {
    const { making, heroId, lastHero } = seat;
    if (heroId || !making || close) return;
    close = screen.build({ making, done, left, ...(lastHero && { prefill: lastHero }) });
    // It is told once.
    if (close) seat.making = { ...making, error: "" };
  }
  return {
    make,
    shut,
    asked({ t: _, ...making }: Told<"make-hero">): void {
      seat.making = making;
      at.status("making your hero");
      at.changed();
      // The builder would hide the player's own heroes, and closing it leaves the table.
      if (making.mine.length && !making.error) screen.choose();
      else make();
    },
    reclaim(heroId: string): void {
      if (!seat.heroId && seat.making) sent("claim", { heroId });
    },
  };
}
