import type { Clock } from "./clock";
import type { Box } from "./sealing";

/** The frame on every link. Whoever passes it on sees who talks to whom, and sealed bytes. */
export interface Envelope extends Box {
  from: string;
  /** The peer it is for; empty for everybody at the table. */
  to: string;
  /** The sender's account, stamped by the game's server and by nobody else. */
  uid?: string;
}

/** A pipe between all apps in one room. It knows nothing of what it carries. */
export interface Link {
  readonly kind: "Lanternfall server" | "online relay" | "this computer only";
  send(envelope: Envelope): void;
  close(): void;
}

/** What a link tells of itself. */
export interface LinkEvents {
  arrived(envelope: unknown): void;
  /** The words that the window of the friends shows. */
  status(words: string): void;
  /** The line is open again after it was gone: what was told meanwhile is missing. */
  reopened(): void;
}

const FIRST_WAIT_MS = 1000;
const LONGEST_WAIT_MS = 15_000;
const MOST_WAITING = 50;
const PATIENCE = 3;
const UNREACHABLE = "can't reach the game server (are you signed in and online?)";

/** A room on the game's server or on a relay. It is opened again until it is closed here. */
export function socketLink(
  address: () => string,
  kind: Link["kind"],
  events: LinkEvents,
  clock: Clock,
): Link {
  let socket: WebSocket | undefined;
  let waiting: string[] = [];
  let isClosed = false;
  let wasOpen = false;
  let failures = 0;
  let wait = FIRST_WAIT_MS;
  let callOff = (): void => {};

  const lost = (): void => {
    if (isClosed) return;
    failures += 1;
    events.status(!wasOpen && failures >= PATIENCE ? UNREACHABLE : "reconnecting");
    callOff = clock.after(wait, connect);
    wait = Math.min(wait * 2, LONGEST_WAIT_MS);
  };
  const opened = (): void => {
    const isBack = wasOpen;
    wasOpen = true;
    failures = 0;
    wait = FIRST_WAIT_MS;
    const kept = waiting;
    waiting = [];
    for (const text of kept) socket?.send(text);
    events.status("connected");
    if (isBack) events.reopened();
  };
  function connect(): void {
    const room = address();
    // None while the player is signed out: a new sign-in brings one.
    if (!room) {
      lost();
      return;
    }
    const mine = new WebSocket(room);
    socket = mine;
    mine.onopen = opened;
    mine.onmessage = ({ data }) => {
      try {
        events.arrived(JSON.parse(String(data)));
      } catch {
        // No frame of ours.
      }
    };
    mine.onerror = () => mine.close();
    mine.onclose = lost;
  }
  connect();
  return {
    kind,
    send(envelope) {
      const text = JSON.stringify(envelope);
      if (socket?.readyState === WebSocket.OPEN) socket.send(text);
      else if (waiting.length < MOST_WAITING) waiting.push(text);
    },
    close() {
      isClosed = true;
      callOff();
      socket?.close();
    },
  };
}

/** Between the windows of one browser, for who has neither account nor relay. */
export function localLink(room: string, events: LinkEvents): Link {
  const channel = new BroadcastChannel(`tw-coop-${room}`);
  channel.onmessage = ({ data }) => events.arrived(data);
  return {
    kind: "this computer only",
    send: (envelope) => channel.postMessage(envelope),
    close: () => channel.close(),
  };
}
