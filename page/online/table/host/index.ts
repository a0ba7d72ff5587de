import { get } from "../../../campaign/live/open";
import { TW } from "../../../tw";
import type { Clock } from "../clock";
import type { Heard, Line } from "../line";
import { deliver, type GuestMessage, type Hears, readGuest } from "../messages";
import { type Typing, typingSignal } from "../typing";
import * as door from "./door";
import { freeHeroes, unclaimedHeroes } from "./heroes";
import * as requests from "./requests";
import { type Asker, type Guest, type HostTable, tell } from "./table";
import { typingRelay } from "./typing";
import { updates } from "./updates";

export interface HostOptions {
  code: string;
  line: Line;
  clock: Clock;
  changed(): void;
  asked(): void;
  showTyping(typing: Typing): void;
}

/** So many requests are remembered, in case one of them comes a second time. */
const MOST_DONE = 300;

/** The one app at the table that changes the campaign, asks the Game Master and rolls the dice. */
export function hostTable({ code, line, clock, changed, asked, showTyping }: HostOptions) {
  const guests = new Map<string, Guest>();
  const table: HostTable = {
    code,
    line,
    clock,
    changed,
    asked,
    guests,
    campaignId: get().campaign.id,
    pending: [] as readonly Asker[],
  };
  const live = updates(table);
  const relay = typingRelay(table, showTyping);
  const ownName = (): string => TW.cloud?.username?.() || get().character.name;
  const ownTyping = typingSignal(clock, (words) => guests.size && relay.note(ownName(), words));
  const done = new Set<string>();

  /** Does a request once, however often it comes: its answer may have been lost. */
  function once({ id, uid }: Guest, mark: string, work: () => boolean): void {
    const key = `${uid || id} ${mark}`;
    if ((!mark || !done.has(key)) && !work()) return;
    if (!mark) return;
    done.add(key);
    const [oldest] = done;
    if (done.size > MOST_DONE) done.delete(oldest!);
    tell(table, id, "pong", { mark, count: live.sent() });
  }

  /** What only a guest with a hero may ask. */
  const fromPlayer = (guest: Guest): Hears<GuestMessage> => ({
    typing: ({ text }) => relay.note(guest.name, text),
    act: (message) => requests.act(table, guest, message),
    roll: (message) => requests.roll(table, guest, message),
    say(message) {
      relay.done(guest.name);
      once(guest, message.mark, () => requests.say(table, guest, message));
    },
    "hero-change"(message) {
      once(guest, message.mark, () => {
        // The guest's screen shows the change already: a refused one has to go again.
        if (!requests.changeHero(table, guest, message)) live.push(guest.id);
        return true;
      });
    },
  });
  const fromHeroless = (guest: Guest): Hears<GuestMessage> => ({
    hero: ({ hero }) => door.addHero(table, guest, hero),
    claim: ({ heroId }) => door.takeUp(table, guest, heroId),
  });
  const fromGuest = (guest: Guest): Hears<GuestMessage> => ({
    ping: () => tell(table, guest.id, "pong", { count: live.sent() }),
    "dice-style"({ style }) {
      guest.diceStyle = style;
    },
    leave() {
      relay.done(guest.name);
      door.leave(table, guest.id);
    },
    ...(guest.heroId ? fromPlayer(guest) : fromHeroless(guest)),
  });

  function heard({ from, uid, message: told }: Heard): void {
    const message = readGuest(told);
    const guest = guests.get(from);
    // Who holds the code can write any sender into a frame, but not another account.
    if (!message || (guest && guest.uid !== uid)) return;
    if (message.t === "hello") door.hello(table, from, uid, message.name);
    else if (guest && door.isBereft(guest) && message.t !== "leave") {
      door.hello(table, from, uid, guest.name);
    } else if (guest) {
      guest.seen = clock.now();
      deliver(fromGuest(guest), message);
    } else if (message.t === "leave") door.withdraw(table, from, uid);
  }

  line.prepare({ t: "brb" });
  return {
    role: "host" as const,
    table,
    ownName,
    updates: live,

    heard,
    /** The guests may have missed something: their "hello" brings it. */
    here: () => tell(table, "", "host-here"),
    freeHeroes: () => freeHeroes(table),
    unclaimedHeroes: () => unclaimedHeroes(table),
    approve: (id: string, choice?: string) => door.approve(table, id, choice),
    deny: (id: string) => door.deny(table, id),
    kick: (id: string) => door.kick(table, id),
    noteTyping: (text?: string) => ownTyping.note(text),
    doneTyping(name = ownName()): void {
      if (name === ownName()) ownTyping.done();
      relay.done(name);
    },
    typingFrom: (guest: Guest, words: string | undefined) => relay.note(guest.name, words),
    /** Without a goodbye the page goes, and the guests wait for it to come back. */
    stop(goodbye?: object): void {
      live.stop();
      relay.stop();
      line.close(goodbye);
    },
  };
}

export type Host = ReturnType<typeof hostTable>;
