/*
 * Runs one player's side of a shared table. Messages from the host come in through `heard`, which
 * checks the account and then passes them to the seat, the local copy of the campaign or the
 * screen. What the player does goes out over the line: story lines and hero changes through a
 * queue that holds on to them, lighter signs directly. The helpers built here all work on one
 * mutable seat, so a change made by one is seen by the others. Much of the code turns on
 * `seat.heroId`: while it is unset, the player is not yet playing.
 */
import { copied, type Loose } from "../../../basics/data";
import type { Mutator } from "../../../campaign/neighbours";
import type { Heard } from "../line";
import {
  deliver,
  type Hears,
  type HostMessage,
  LABEL_LENGTH,
  playerName,
  readHost,
  SAY_LENGTH,
} from "../messages";
import { SILENCE, typingSignal } from "../typing";
import { copies } from "./copies";
import { heroToCome } from "./hero-to-come";
import { hostSigns } from "./host-signs";
import { ground, ownChange } from "./own-hero";
import { keptRequests } from "./requests";
import { type AtTable, type GuestOptions, LONG_MS, type Seat, type Told } from "./seat";

const LEAVE = { t: "leave" };
const MOST_WAITING = 5;
const WAITING_LENGTH = 120;
/** A draft lives 45 seconds at the host's. */
const DRAFTS_MS = 46_500;

const NOT_SEATED = "You're at the host's table: send your action in the Story.";
const HOSTS = "That's the host's to change. Your own hero's sheet, look and gear are yours.";
const IN_LINE = "Got it: the Game Master answers it right after this reply.";

const emptySeat = ({ code, name, clock }: GuestOptions): Seat => ({
  code,
  name: playerName(name),
  lastHeard: clock.now(),
  hostLost: false,
  waiting: [],
  heroId: undefined,
  heroName: undefined,
  campaign: undefined,
  hostPeer: undefined,
  making: undefined,
  lastHero: undefined,
});

/** A player at a friend's table: sees the host's campaign, asks, and changes their own hero. */
export function guestTable(options: GuestOptions) {
  const { line, clock, screen, back, changed } = options;
  const seat = emptySeat(options);
  /** Anybody who holds the code could answer in the host's place, but not under their account. */
  let hostAccount = back?.host ?? "";
  let sentDice = "";
  let offDrafts: (() => void) | undefined;

  const send: AtTable["send"] = (t, fields = {}) => line.send("", { t, ...fields });
  const remember = (): void => {
    if (seat.heroId) options.remember({ host: hostAccount, kept: requests.all() });
  };
  // `remember` reads `requests` and is passed in before that constant is set. This works because
  // building the queue never calls `changed`; only its later methods do.
  const requests = keptRequests({
    clock,
    send,
    changed: remember,
    isHostThere: () => !!seat.heroId && !seat.hostLost,
    before: back?.kept ?? [],
  });
  const hello = (): void => send("hello", { name: seat.name });
  // The seat is shared by reference, so it has to be changed in place. Replacing it would leave
  // the helpers below with the old one.
  const at: AtTable = { ...options, seat, requests, send, hello, wait };
  const campaign = copies(at);
  const hero = heroToCome(at);
  const host = hostSigns(at);
  const ownTyping = typingSignal(clock, (text) => seat.heroId && send("typing", { text }));

  /** A reply that broke off with the host's line would be waited for on this screen for ever. */
  const quiet = (): void => screen.master(false, "", "");

  function sendDice(): void {
    const style = screen.diceStyle();
    const told = JSON.stringify(style);
    if (!seat.heroId || !style || told === sentDice) return;
    sentDice = told;
    send("dice-style", { style });
  }

  // The newest five stay: a sixth line pushes out the first. The words are cut to 120 characters
  // for display only; the request keeps its longer text.
  function wait(text: string): void {
    const others = seat.waiting.filter((words) => words !== text);
    seat.waiting = [...others, text.slice(0, WAITING_LENGTH)].slice(-MOST_WAITING);
    changed();
  }

  function bye(why: string): void {
    at.stop();
    screen.tell(why, "bad", LONG_MS);
  }

  function welcome(from: string, message: Told<"welcome">): void {
    const { heroId, heroName, campaign: name } = message;
    // Both comparisons need the old seat, so they come before the assignments. A welcome from the
    // same peer for the same hero, as after a `hello` for a missed copy, refreshes the campaign
    // without announcing the player again.
    const isNewApp = seat.hostPeer !== from;
    const isNew = isNewApp || seat.heroId !== heroId;
    Object.assign(seat, { heroId, heroName, campaign: name, hostPeer: from });
    Object.assign(seat, { making: undefined, lastHero: undefined });
    hero.shut();
    quiet();
    at.status("playing");
    if (!campaign.welcome(message, isNewApp)) return;
    // The style is sent only when its JSON text differs from the last one, so the memory is
    // emptied for a new host app, which would otherwise not be told an unchanged style.
    if (isNewApp) sentDice = "";
    sendDice();
    remember();
    if (isNew) screen.tell(`You joined ${name} as ${heroName}`, "good");
    changed();
  }

  function asked(message: Told<"make-hero">, wasLost: boolean): void {
    if (seat.heroId) {
      // An older question that comes last.
      if (!wasLost && campaign.hasHero()) return;
      // Their campaign has lost the hero.
      seat.heroId = undefined;
      screen.home();
    }
    hero.asked(message);
  }

  const fromHost: Hears<HostMessage> = {
    pong({ mark, count }) {
      requests.answered(mark);
      // A copy was lost on the way, or the hero.
      if (seat.heroId && (campaign.isBehind(count) || !campaign.hasHero())) hello();
    },
    brb: host.restarting,
    typing({ who, drafts }) {
      // Each message restarts the timer. If no other follows within 46.5 seconds, 1.5 more than a
      // draft lives at the host's, the names and drafts are cleared.
      offDrafts?.();
      offDrafts = clock.after(DRAFTS_MS, () => screen.typing(SILENCE));
      screen.typing({ names: who, drafts });
    },
    queued({ text }) {
      wait(text);
      screen.tell(IN_LINE, "good");
    },
    notice({ text, mark, again }) {
      // With `again` the request stays in the queue and is marked to go once more. Without it the
      // refusal is final and the request is dropped.
      if (again) requests.tooSoon(mark);
      else requests.answered(mark, true);
      screen.tell(text, "bad");
    },
    bye: ({ why }) => bye(why),
    state(message) {
      if (!seat.heroId) return;
      campaign.state(message);
      if (!campaign.hasHero()) hello();
    },
    gm: ({ busy, stream, error }) => seat.heroId && screen.master(busy, stream, error),
    dice: ({ o, res }) => seat.heroId && screen.dice(o, res),
  };

  function heard({ from, uid, message: told }: Heard): void {
    const message = readHost(told);
    if (!message || (hostAccount && uid !== hostAccount)) return;
    const isGreeting = message.t === "welcome" || message.t === "make-hero";
    const isHost = from === seat.hostPeer;
    // Taken before `host.heard()` runs, so that `asked` judges by how things stood before this
    // message.
    const wasLost = seat.hostLost;
    // The first greeting fixes the account, unless one was brought back from before a reload. From
    // then on other accounts are dropped above, while the same account may return under a new
    // peer.
    if (isGreeting) hostAccount ||= uid;
    if (isGreeting || isHost) host.heard();
    if (message.t === "welcome") welcome(from, message);
    else if (message.t === "make-hero") asked(message, wasLost);
    else if (message.t === "host-here") seat.heroId && hello();
    else if (isHost) deliver(fromHost, message);
    else if (message.t === "pong" && !seat.heroId) host.atTheDoor();
    // A refusal comes before the host is known.
    else if (message.t === "bye" && !seat.heroId) bye(message.why);
  }

  line.prepare(LEAVE);
  return {
    role: "guest" as const,
    seat,
    heard,
    /** What was told while the line was gone is missing. */
    reopened: () => (seat.heroId || seat.making) && hello(),
    makeHero: hero.make,
    reclaim: hero.reclaim,
    say(words: string): void {
      const text = words.slice(0, SAY_LENGTH);
      if (seat.hostLost) wait(text);
      requests.add({ t: "say", fields: { text }, text, known: campaign.known(text) });
    },
    roll: (turnId: string, i: number) => send("roll", { turnId, i }),
    // Rolls and presses are sent once and not kept, unlike the requests added in `say` and
    // `commit`.
    act: (what: string, d: object = {}) => send("act", { what, d }),
    /** A step made on the host's campaign: their app makes it, for this player's hero alone. */
    commit<Result>(label: string, mutator: Mutator<Result>): Result | undefined {
      const { heroId } = seat;
      if (!heroId) {
        screen.tell(NOT_SEATED, "bad");
        return undefined;
      }
      // The mutator works on a copy, so a refused step leaves the shown campaign as it was, and
      // both states are there to compare. If a sheet field goes from 12 to 9, `char` holds the 9
      // and the ground is `[[],[12]]`, taken from the state before the step.
      const before = screen.shown();
      const draft = copied(before);
      const result = mutator(draft);
      const change = ownChange(before, draft, heroId);
      // A step that changed nothing ends here too, with the same words.
      if (!change) {
        screen.tell(HOSTS);
        return undefined;
      }
      const fields = { label: String(label).slice(0, LABEL_LENGTH), change };
      const stands = ground(before, heroId, change);
      requests.add({ t: "hero-change", fields, text: "", known: [], ground: stands });
      // The player sees the result at once, before the host has answered.
      screen.show(draft as unknown as Loose, heroId, false);
      return result;
    },
    sendDice,
    noteTyping: ownTyping.note,
    doneTyping(): void {
      ownTyping.done();
      if (seat.heroId) send("typing", { text: "" });
    },
    /** The page itself goes, or only the player. */
    leave(isUnloading = false): void {
      for (const stop of [host.stop, requests.stop, offDrafts, hero.shut]) stop?.();
      quiet();
      screen.home();
      line.close(isUnloading ? undefined : LEAVE);
    },
  };
}

export type Guest = ReturnType<typeof guestTable>;
