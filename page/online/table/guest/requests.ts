import type { Clock } from "../clock";
import { newPeer } from "../code";
import type { FROM_GUEST } from "../messages";

/** A request that must not be lost: it is kept until the host has it. */
export interface Kept {
  mark: string;
  t: keyof typeof FROM_GUEST & ("say" | "hero-change");
  fields: object;
  /** The line, for one of the story. */
  text: string;
  /** The turns with the same words that stood in the story already. */
  known: readonly string[];
  /** What a change of the hero was made on. */
  ground?: string;
  at: number;
  /** The host's app has it. */
  isTaken?: boolean;
  /** It goes once more, as soon as the host is there. */
  isDue?: boolean;
}

/** The host takes one line of each guest in so much time. */
const APART_MS = 3700;
/** An answer that is out for so long was lost, or the request was. */
const OVERDUE_MS = 12_000;
/** By then a line that was taken has been told, or taken back. */
const FORGOTTEN_MS = 15 * 60_000;

interface KeptOptions {
  clock: Clock;
  send(t: Kept["t"], fields: object): void;
  isHostThere(): boolean;
  changed(): void;
  /** From before a reload. */
  before: readonly Kept[];
}

/** What is on its way to the host: sent again after a break of the line, and counted once there. */
export function keptRequests({ clock, send, isHostThere, changed, before }: KeptOptions) {
  let kept: readonly Kept[] = before;
  let lastSay = Number.NEGATIVE_INFINITY;
  /** Only a host who answers requests knows one that comes twice. */
  let answers = false;
  let off: (() => void) | undefined;

  const keep = (next: readonly Kept[]): void => {
    if (next.length === kept.length) return;
    kept = next;
    changed();
  };
  const transmit = (one: Kept): void => {
    one.isDue = false;
    one.at = clock.now();
    if (one.t === "say") lastSay = one.at;
    send(one.t, { ...one.fields, mark: one.mark });
  };
  const pump = (): void => {
    off?.();
    off = undefined;
    while (isHostThere()) {
      const next = kept.find(({ isDue }) => isDue);
      if (!next) return;
      const wait = next.t === "say" ? lastSay + APART_MS - clock.now() : 0;
      if (wait > 0) {
        off = clock.after(wait, pump);
        return;
      }
      transmit(next);
    }
  };
  return {
    add(request: Pick<Kept, "t" | "fields" | "text" | "known" | "ground">): void {
      const one: Kept = { ...request, mark: newPeer(), at: clock.now() };
      keep([...kept, one]);
      if (isHostThere()) transmit(one);
      else one.isDue = true;
    },
    /** It came too soon: it goes once more, a little later. */
    tooSoon(mark: string): void {
      const one = kept.find((request) => request.mark === mark);
      if (one) Object.assign(one, { isTaken: false, isDue: true });
      pump();
    },
    /** The host has it, or has refused it. */
    answered(mark: string, isRefused = false): void {
      if (!mark) return;
      const one = kept.find((request) => request.mark === mark);
      if (one) one.isTaken = true;
      // A line is only safe once it stands in the story.
      if (isRefused || one?.t === "hero-change") keep(kept.filter((other) => other !== one));
    },
    /** Forgets what `isDone` finds in the story or can't go any more. */
    settle(isDone: (request: Kept) => boolean): void {
      keep(kept.filter((request) => !isDone(request)));
    },
    /** The host is back; an app that began anew knows nothing of what waited there. */
    again(isNewApp: boolean, isAnswering: boolean): void {
      answers = isAnswering;
      for (const one of kept) {
        if (isNewApp) one.isTaken = false;
        one.isDue ||= !one.isTaken;
      }
      pump();
    },
    beat(): void {
      const now = clock.now();
      keep(kept.filter(({ isTaken, at }) => !isTaken || now - at < FORGOTTEN_MS));
      for (const one of kept) {
        one.isDue ||= answers && !one.isTaken && now - one.at > OVERDUE_MS;
      }
      pump();
    },
    all: () => kept,
    stop: () => off?.(),
  };
}

export type Requests = ReturnType<typeof keptRequests>;
