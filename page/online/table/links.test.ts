/*
 * Checks two layers of the connection without a network. The first test drives `socketLink` with a
 * fake socket and a clock moved by hand, through failed attempts, a full queue and a final close.
 * The second gives `openLine` a slow cipher and a handmade link, and looks at the order and the
 * filtering of messages.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { Time } from "../../../tests/fixtures/friends-table";
import { type Cipher, openLine } from "./line";
import { type Envelope, type LinkEvents, socketLink } from "./links";

/** A socket that opens and closes when the test says so. */
class TestSocket {
  static readonly OPEN = 1;
  /**
   * Every attempt to connect adds a socket, so the last entry is the current one and the length
   * counts the attempts.
   */
  static all: TestSocket[] = [];
  readyState = 0;
  sent: string[] = [];
  onopen = (): void => {};
  onclose = (): void => {};
  constructor() {
    TestSocket.all.push(this);
  }
  send(text: string): void {
    this.sent.push(text);
  }
  open(): void {
    // Set before the handler runs, so that whatever is sent from `onopen` already finds the socket
    // open.
    this.readyState = 1;
    this.onopen();
  }
  close(): void {
    this.readyState = 3;
    this.onclose();
  }
}

const frame = (to: string): Envelope => ({ from: "a", to, iv: "", ct: "", z: 0 });

test("a lost line is opened again, keeps 50 frames, and says that it was gone", async () => {
  const time = new Time();
  vi.stubGlobal("WebSocket", TestSocket);
  onTestFinished(() => void vi.unstubAllGlobals());
  const told: string[] = [];
  const events: LinkEvents = {
    arrived: () => {},
    status: (words) => void told.push(words),
    reopened: () => void told.push("reopened"),
  };
  const link = socketLink(() => "ws://x", "Lanternfall server", events, time.clock());
  for (const wait of [1000, 2000, 4000]) {
    TestSocket.all.at(-1)!.close();
    await time.pass(wait);
  }
  expect(told).toEqual(["reconnecting", "reconnecting", expect.stringMatching(/^can't reach/)]);
  // With no socket open, frames 0 to 49 are kept, and 50 and 51 are dropped: the oldest win.
  for (let count = 0; count < 52; count++) link.send(frame(String(count)));
  TestSocket.all.at(-1)!.open();
  expect(TestSocket.all.at(-1)!.sent.map((text) => JSON.parse(text).to)).toEqual(
    Array.from({ length: 50 }, (_, count) => String(count)),
  );
  TestSocket.all.at(-1)!.close();
  await time.pass(1000);
  TestSocket.all.at(-1)!.open();
  // The first opening counts as "connected" alone, even after failed attempts; "reopened" needs a
  // line that had been open before.
  expect(told.slice(3)).toEqual(["connected", "reconnecting", "connected", "reopened"]);
  const { length } = TestSocket.all;
  link.close();
  await time.pass(60_000);
  expect(TestSocket.all).toHaveLength(length);
});

test("messages keep their order, however long each takes to be sealed and opened", async () => {
  const sent: Envelope[] = [];
  const heard: unknown[] = [];
  let events: LinkEvents;
  // The long message takes 30 ms and the short one almost none, so without a queue the short one
  // would overtake it.
  const slow = (text: string): Promise<unknown> =>
    new Promise((done) => setTimeout(done, text.length > 20 ? 30 : 0));
  const cipher: Cipher = {
    async seal(message) {
      const ct = JSON.stringify(message);
      await slow(ct);
      return { iv: "", ct, z: 0 };
    },
    async open({ ct }) {
      await slow(ct);
      return JSON.parse(ct);
    },
  };
  const line = openLine(
    cipher,
    (told) => {
      // `openLine` calls this at once, so `events` is set before the test delivers anything.
      events = told;
      return {
        kind: "online relay",
        send: (envelope) => void sent.push(envelope),
        close: () => {},
      };
    },
    {
      heard: ({ uid, message }) => void heard.push([uid, message.t]),
      status: () => {},
      reopened: () => {},
    },
    new Time().clock(),
  );
  line.send("", { t: "long", text: "x".repeat(50) });
  line.send("b", { t: "short" });
  await vi.waitFor(() => expect(sent.map(({ to }) => to)).toEqual(["", "b"]));

  // The sender is changed to "b" because a line ignores frames from its own peer.
  const arriving = sent.map((envelope) => ({ ...envelope, from: "b", to: "", uid: "forged" }));
  // The last four must be dropped: one for another peer, one from this peer itself, one that is
  // nothing, and one without its box.
  for (const envelope of [...arriving, { ...arriving[0], to: "c" }, sent[0], null, { from: "b" }]) {
    events!.arrived(envelope);
  }
  // Opening this one throws, which must neither reach `heard` nor stop the inbox.
  events!.arrived({ ...arriving[0], ct: "no JSON" });
  // Only the game's server vouches for an account.
  await vi.waitFor(() => expect(heard).toHaveLength(2));
  expect(heard).toEqual([
    ["", "long"],
    ["", "short"],
  ]);
});
