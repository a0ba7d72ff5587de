import { changeEvent } from "../basics/change-event";
import { isRecord, type Loose } from "../basics/data";
import { toldOf } from "../basics/refusal";
import { get } from "../campaign/live/open";
import { TW } from "../tw";
import { cloud } from "./cloud";

/** Another player, as the server tells of them. */
export interface Friend {
  id: string;
  name: string;
  badge: string;
  /** Only known of friends. */
  online: boolean;
}

/** An invitation to a friend's table. */
export interface Invite {
  /** The inviter's account. */
  from: string;
  name: string;
  code: string;
  campaign: string;
  at: number;
}

export interface FriendsRecord {
  friends: readonly Friend[];
  /** Who would like to be a friend. */
  incoming: readonly Friend[];
  /** Who was asked and hasn't answered. */
  outgoing: readonly Friend[];
  invites: readonly Invite[];
}

const rows = (value: unknown): Loose[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const text = (value: unknown): string => (typeof value === "string" ? value : "");

const people = (value: unknown): Friend[] =>
  rows(value).map(({ id, name, badge, online }) => ({
    id: text(id),
    name: text(name),
    badge: text(badge),
    online: online === true,
  }));

function read(answer: unknown): FriendsRecord {
  const told = isRecord(answer) ? answer : {};
  return {
    friends: people(told.friends),
    incoming: people(told.incoming),
    outgoing: people(told.outgoing),
    invites: rows(told.invites).map(({ from, name, code, campaign, at }) => ({
      from: text(from),
      name: text(name),
      code: text(code),
      campaign: text(campaign),
      at: Number(at) || 0,
    })),
  };
}

const NOBODY: FriendsRecord = { friends: [], incoming: [], outgoing: [], invites: [] };

const { onChange, changed } = changeEvent();
const FAULT_MS = 6000;

/** Asks the server; the newest answer is the record, and the same again draws nothing anew. */
async function load(): Promise<FriendsRecord> {
  if (!cloud.signedIn() || !cloud.server()) return friends.data;
  const { user } = cloud;
  try {
    const data = read(await cloud.call("GET", "/api/friends"));
    // The answer may be another account's by now.
    if (cloud.user?.id !== user?.id) return friends.data;
    const isNews = JSON.stringify(data) !== JSON.stringify(friends.data);
    Object.assign(friends, { data, loaded: true, error: "" });
    if (isNews) changed();
  } catch (error) {
    friends.error = toldOf(error, "Your friends could not be loaded.");
  }
  friends.offerInvites?.();
  return friends.data;
}

/** Does it at the server, says so, and loads the record again; false when it was refused. */
async function act(
  path: string,
  body: object,
  told: (answer: unknown) => string,
): Promise<boolean> {
  try {
    const notice = told(await cloud.call("POST", path, body));
    if (notice) TW.ui?.toast(notice, "good");
  } catch (error) {
    TW.ui?.toast(toldOf(error, "That did not work."), "bad", { ms: FAULT_MS });
    return false;
  }
  await load();
  return true;
}

const howAdded = (answer: unknown): string =>
  isRecord(answer) && answer.status === "friends"
    ? "You’re friends now!"
    : "Friend request sent. They’ll see it next time they open Lanternfall.";

/** Whom the player knows here, who is online, and who invites them to a table. */
export const friends = {
  data: NOBODY,
  loaded: false,
  error: "",
  onChange,
  load,
  add: (username: string) => act("/api/friends", { username }, howAdded),
  accept: (id: string) => act("/api/friends/accept", { id }, () => "Friend added"),
  /** Declines a request, takes one back, or ends a friendship. */
  remove: (id: string) => act("/api/friends/remove", { id }, () => ""),
  async invite(to: string): Promise<void> {
    const { coop } = TW;
    if (coop?.role !== "host") {
      TW.ui?.toast("Host a game first: Friends → Host a game.", "bad");
      return;
    }
    const body = { to, code: coop.code, campaign: get().campaign.name };
    await act("/api/invites", body, () => "Invite sent: it pops up on their screen");
  },
  /** Shows the player an invite that they haven't seen. */
  offerInvites: undefined as (() => void) | undefined,
};

declare module "../tw" {
  interface Modules {
    friends: typeof friends;
  }
}

TW.friends = friends;

const FIRST_MS = 3000;
const EVERY_MS = 45_000;

setTimeout(load, FIRST_MS);
setInterval(() => document.hidden || void load(), EVERY_MS);

let account = cloud.user?.id;
cloud.onChange(() => {
  if (cloud.user?.id !== account) {
    account = cloud.user?.id;
    // One player's friends are none of the next one's on this device.
    Object.assign(friends, { data: NOBODY, loaded: false });
    changed();
  }
  if (!friends.loaded) void load();
});
