/*
 * Gathers what the table can do in one `coop` object, puts it on `TW`, and ties the app's events
 * to the seat that this app holds. The members ask `host()` or `guest()` at the moment of use, so
 * they follow the present role and fall back to an empty value or do nothing without that seat.
 * Changes to the campaign, the Game Master and the dice go to the host's `updates`, while a
 * guest's own changes go through `core.guestCommit`. Loading the module subscribes to all this and
 * starts the attempts to return to a saved table.
 */
import { onChange as onCampaign } from "../../campaign/live/events";
import { get } from "../../campaign/live/open";
import type { CommitOptions, Mutator } from "../../campaign/neighbours";
import { prefs } from "../../campaign/saves/preferences";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { newCode, normalize, validCode } from "./code";
import { cleanWords } from "./fields";
import { BEAT_MS, LOST_MS } from "./guest/host-signs";
import { publicState } from "./host/copy";
import { sendAs } from "./host/keyboard";
import type { Guest as SeatedGuest } from "./host/table";
import { SAY_LENGTH } from "./messages";
import { savedTable } from "./saved";
import { derive, open, seal } from "./sealing";
import {
  codeNow,
  guest,
  host,
  kindNow,
  onChange,
  openTable,
  resume,
  roleNow,
  sitDown,
  statusNow,
  stop,
} from "./seat";
import { draftsNow, showTyping, typingNow } from "./typing-page";
import { where } from "./where";

/**
 * Stands in when nothing is hosted, so that `coop.guests` can be read and looped over without a
 * check.
 */
const nobody: ReadonlyMap<string, SeatedGuest> = new Map();

/** The table of friends: one app hosts the campaign, the others play along. */
export const coop = {
  LIMITS: { sayChars: SAY_LENGTH, sayEveryMs: 3500, nameChars: 32 },
  BEAT_MS,
  LOST_MS,
  newCode,
  normalize,
  validCode,
  derive,
  seal,
  open,
  where,
  onChange,
  publicState,
  sendAs,
  // A getter, like those below: a plain field would keep the value from the moment of loading.
  get role() {
    return roleNow();
  },
  get code() {
    return codeNow();
  },
  get status() {
    return statusNow();
  },
  get transportKind() {
    return kindNow();
  },

  get guests() {
    return host()?.table.guests ?? nobody;
  },
  get pending() {
    return host()?.table.pending ?? [];
  },
  get hostCampaign() {
    return host()?.table.campaignId;
  },
  host: (code?: string) => openTable(code),
  freeHeroes: () => host()?.freeHeroes() ?? [],
  unclaimedHeroes: () => host()?.unclaimedHeroes() ?? [],
  approve: (id: string, heroId?: string) => host()?.approve(id, heroId),
  deny: (id: string) => host()?.deny(id),
  kick: (id: string) => host()?.kick(id),
  // `undefined` stands for typing without words to show and has to stay `undefined`: an empty
  // string would make the relay forget the guest at once.
  hostTypingFrom: (from: SeatedGuest, words?: string) =>
    host()?.typingFrom(from, words === undefined ? undefined : cleanWords(words)),

  get name() {
    return guest()?.seat.name ?? "";
  },
  get making() {
    return guest()?.seat.making;
  },
  get lastHero() {
    return guest()?.seat.lastHero;
  },
  get hostPeer() {
    return guest()?.seat.hostPeer;
  },
  get heroId() {
    return guest()?.seat.heroId;
  },
  get heroName() {
    return guest()?.seat.heroName;
  },
  get campaign() {
    return guest()?.seat.campaign;
  },
  get lastHeard() {
    return guest()?.seat.lastHeard ?? 0;
  },
  get hostLost() {
    return guest()?.seat.hostLost ?? false;
  },
  get waiting() {
    return guest()?.seat.waiting ?? [];
  },
  join: (code: string, name: string) => sitDown(code, name),
  makeHero: () => guest()?.makeHero(),
  reclaim: (heroId: string) => guest()?.reclaim(heroId),
  say: (text: string) => guest()?.say(text),
  act: (button: string, details?: object) => guest()?.act(button, details),
  roll: (turnId: string, index: number) => guest()?.roll(turnId, index),

  stop,
  savedTable,
  resume,
  noteTyping: (text?: string) => (host() ?? guest())?.noteTyping(text),
  doneTyping(name?: string): void {
    // The name counts for the host alone, who can end a guest's typing too; without one, the
    // host's own ends.
    host()?.doneTyping(name);
    guest()?.doneTyping();
  },
  showTyping: () => showTyping(),
  typingNow,
  draftsNow,
  // Drafts arrive as a plain object, the form in which the relay tells them, and become a `Map`
  // again for the page.
  guestTyping: (names: readonly string[], drafts: Readonly<Record<string, string>>) =>
    showTyping({ names, drafts: new Map(Object.entries(drafts)) }),
};

/**
 * `Partial` makes every inherited member optional, so code that goes through the `Coop` interface
 * has to allow for a missing one.
 */
type Table = Partial<Omit<typeof coop, "guests" | "noteTyping">>;

declare module "../../campaign/neighbours/services" {
  interface Coop extends Table {
    /** Shows the host that somebody asks to join. */
    askApproval?: () => void;
  }
}

TW.coop = coop;

const GONE = "You're at the host's table: send your action in the Story.";

// With a guest's seat, its `commit` takes the change and the caller gets the result. Without one,
// a toast appears and the caller gets `undefined`.
core.guestCommit = <Result>(label: string, mutator: Mutator<Result>, _options: CommitOptions) => {
  const table = guest();
  if (table) {
    const result = table.commit(label, mutator);
    // What was ticked or chosen and is the host's alone would go on standing there as if it held.
    TW.render?.();
    return result;
  }
  TW.ui?.toast(GONE, "bad");
  return undefined;
};

const SWITCHED = "The host switched to another campaign, so this game has ended.";
const SWITCHED_HERE =
  "You switched campaigns, so the game with your friends ended. Host again from Friends to play this one together.";

/** A table is one campaign's. */
onCampaign(() => {
  const table = host();
  // The table keeps the id it was opened with, so a change within that campaign passes here and
  // only a switch ends the game.
  if (!table || get().campaign.id === table.table.campaignId) return;
  const hadGuests = table.table.guests.size > 0;
  stop({ why: SWITCHED });
  if (hadGuests) TW.ui?.toast(SWITCHED_HERE, "bad", { ms: 9000 });
});
// The host is looked up at each event, so these subscriptions serve a table opened later too.
// `updates` itself stays silent while no guest is seated.
onCampaign(() => host()?.updates.campaign());
// The Game Master, like the dice below, has to be on `TW` by now: a missing one is skipped and
// never subscribed to here.
TW.gm?.onChange(() => host()?.updates.master());
TW.dice?.onThrow((options, result) => host()?.updates.thrown(options, result));
prefs.onChange(() => guest()?.sendDice());

const FIRST_TRY_MS = 2000;
const NEXT_TRY_MS = 2500;
const MOST_TRIES = 13;

/** The account may still be on its way, and the campaign too. */
function comeBack(tries = MOST_TRIES, wait = FIRST_TRY_MS): void {
  setTimeout(async () => {
    // Stops once a role is held, no table is saved or `resume` succeeds. Otherwise there are 13
    // tries, the first after 2 seconds and each further one 2.5 seconds after the last was
    // answered, so the final one comes after 32 seconds at the earliest.
    if (roleNow() || !savedTable() || (await resume()) || tries <= 1) return;
    comeBack(tries - 1, NEXT_TRY_MS);
  }, wait);
}

globalThis.addEventListener?.("pagehide", () => stop({ unloading: true }));
// A page that was only put aside goes on where it was.
globalThis.addEventListener?.("pageshow", ({ persisted }) => persisted && comeBack());
comeBack();
