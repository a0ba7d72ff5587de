import { isRecord, type Loose } from "../../basics/data";
import { report } from "../../basics/report";
import type { Clock } from "./clock";
import { newPeer } from "./code";
import type { Envelope, Link, LinkEvents } from "./links";
import type { Box } from "./sealing";

/** Seals what this app says and opens what the others said. */
export interface Cipher {
  seal(message: object): Promise<Box>;
  open(box: Box): Promise<unknown>;
}

/** One message on its arrival, and who sent it. */
export interface Heard {
  from: string;
  /** The account that the game's server vouches for; empty on every other link. */
  uid: string;
  message: Loose;
}

export interface LineEvents {
  heard(heard: Heard): void;
  status(words: string): void;
  reopened(): void;
}

/** This app's place at one table: whole messages out and in, each in its order. */
export interface Line {
  readonly peer: string;
  readonly kind: Link["kind"];
  /** To one peer, or with an empty name to everybody. */
  send(to: string, message: object): void;
  /**
   * Seals what will be said when the page goes: by then there is no time to wait for it.
   */
  prepare(lastWord: object): void;
  /** Hears nothing from now on. The goodbye still leaves; without one, what was prepared does. */
  close(goodbye?: object): void;
}

/** The goodbye is on its way for so long. */
const GOODBYE_MS = 300;

const isText = (value: unknown): value is string => typeof value === "string";

function isEnvelope(value: unknown): value is Envelope {
  return isRecord(value) && [value.from, value.iv, value.ct].every(isText);
}

export function openLine(
  cipher: Cipher,
  link: (events: LinkEvents) => Link,
  events: LineEvents,
  clock: Clock,
): Line {
  const peer = newPeer();
  let isClosed = false;
  /** Boxes open side by side, but their messages are dealt with one after the other. */
  let inbox: Promise<void> = Promise.resolve();
  let outbox: Promise<void> = Promise.resolve();
  let lastWord: Envelope | undefined;

  const arrived = (envelope: unknown): void => {
    if (isClosed || !isEnvelope(envelope) || envelope.from === peer) return;
    const { from, to } = envelope;
    if (to && to !== peer) return;
    // What a relay or another window writes there is the sender's own word.
    const isStamped = pipe.kind === "Lanternfall server" && isText(envelope.uid);
    const uid = isStamped ? envelope.uid! : "";
    // Another table's key or a damaged box: nothing for this table.
    const opening = cipher.open(envelope).catch(() => undefined);
    inbox = inbox
      .then(async () => {
        const message = await opening;
        if (!isClosed && isRecord(message)) events.heard({ from, uid, message });
      })
      .catch(report);
  };
  const pipe = link({
    arrived,
    status: (words) => !isClosed && events.status(words),
    reopened: () => !isClosed && events.reopened(),
  });
  const post = (to: string, message: object): Promise<void> => {
    const sealing = cipher.seal(message).catch(report);
    outbox = outbox
      .then(async () => {
        const box = await sealing;
        if (box) pipe.send({ from: peer, to, ...box });
      })
      .catch(report);
    return outbox;
  };
  return {
    peer,
    kind: pipe.kind,
    send(to, message) {
      if (!isClosed) void post(to, message);
    },
    prepare(message) {
      void cipher.seal(message).then((box) => {
        lastWord = { from: peer, to: "", ...box };
      }, report);
    },
    close(goodbye) {
      if (isClosed) return;
      isClosed = true;
      if (!goodbye && lastWord) pipe.send(lastWord);
      const said = goodbye ? post("", goodbye) : Promise.resolve();
      void said.then(() => clock.after(GOODBYE_MS, () => pipe.close()));
    },
  };
}
