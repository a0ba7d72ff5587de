import type { Loose } from "../../../basics/data";
import { isRecord } from "../../../basics/data";
import { toldOf } from "../../../basics/refusal";
import { commit } from "../../../campaign/live/commit";
import { get, version } from "../../../campaign/live/open";
import type { CampaignState } from "../../../campaign/record";
import { partyLevel } from "../../../rules/heroes/list";
import { activeId, hero } from "../../../rules/heroes/model";
import { eraIn } from "../../../rules/names/pick";
import { add } from "../../../rules/party/add";
import { ensure } from "../../../rules/party/ensure";
import { levelFrom, raiseTo } from "../../../rules/party/raise";
import { TW } from "../../../tw";
import { NAME } from "../fields";
import { forTable } from "./copy";
import { claim, heroesOf, heroFor, heroName, heroOfAccount } from "./heroes";
import { type Asker, type Guest, type HostTable, refuse, tell } from "./table";

/** The accounts that the host sent away since the page was loaded: they have to ask again. */
const removed = new Set<string>();

const note = (text: string, tone: "good" | "" = ""): void => TW.ui?.toast(text, tone);

/** A friend's name as everybody at the table reads it. */
function cleanName(name: string): string {
  const letters = name.replace(/[^\p{L}\p{M}\p{N} '’_-]/gu, "").trim();
  return letters.slice(0, NAME).trim() || "A friend";
}

function welcome(table: HostTable, { id, heroId }: Guest): void {
  const state = get();
  tell(table, id, "welcome", {
    heroId,
    heroName: heroName(heroId),
    hostName: state.character.name,
    campaign: state.campaign.name,
    state: forTable(state),
    count: version(),
  });
}

function askForHero(table: HostTable, guest: Guest, error = ""): void {
  const { campaign } = get();
  tell(table, guest.id, "make-hero", {
    campaign: campaign.name,
    era: eraIn(get()),
    partyLevel: partyLevel(get()),
    error,
    mine: heroesOf(table, guest),
  });
}

/** Lets a guest play, and tells the host. */
function begin(table: HostTable, guest: Guest, heroId: string, how = "joined"): void {
  guest.heroId = heroId;
  welcome(table, guest);
  note(`${guest.name} ${how} as ${heroName(heroId)}`, "good");
  table.changed();
}

function seat(table: HostTable, { id, name, uid }: Omit<Asker, "at">): Guest {
  const guest = { id, name, uid, lastSay: 0, lastAct: 0, seen: table.clock.now() };
  table.guests.set(id, guest);
  return guest;
}

const isPlayable = (id: string): boolean => !!hero(get(), id) || id === activeId(get());

/** The step that brought the guest's hero was taken back: as nobody they would speak for the host's. */
export const isBereft = ({ heroId }: Guest): boolean => !!heroId && !isPlayable(heroId);

const NOT_FREE = "That hero is not free to play. Make a new one, or ask the host.";

/** Somebody is at the door: a guest who missed something, a friend who is back, or somebody new. */
export function hello(table: HostTable, id: string, uid: string, given: string): void {
  const seated = table.guests.get(id);
  if (seated) {
    seated.seen = table.clock.now();
    if (isBereft(seated)) {
      delete seated.heroId;
      refuse(table, seated, NOT_FREE);
      table.changed();
    }
    if (seated.heroId) welcome(table, seated);
    else askForHero(table, seated);
    return;
  }
  if (table.pending.some((asker) => asker.id === id)) {
    // The host may take a while to look up: who waits learns that this is the right door.
    tell(table, id, "pong", {});
    return;
  }
  const player = { id, uid, name: cleanName(given) };
  const heroId = removed.has(uid) ? undefined : heroOfAccount(table, uid);
  if (heroId) {
    for (const [peer, guest] of table.guests) if (guest.uid === uid) table.guests.delete(peer);
    begin(table, seat(table, player), heroId, "is back");
    return;
  }
  table.pending = [...table.pending, { ...player, at: table.clock.now() }];
  table.changed();
  table.asked();
}

function takeAsker(table: HostTable, id: string): Asker | undefined {
  const asker = table.pending.find((one) => one.id === id);
  table.pending = table.pending.filter((one) => one !== asker);
  return asker;
}

/** Lets somebody in, with the hero that the host picked, with their own, or to make one. */
export function approve(table: HostTable, id: string, choice?: string): void {
  const asker = takeAsker(table, id);
  if (!asker) return;
  const chosen = choice === "new" ? undefined : choice || heroFor(table, asker);
  const guest = seat(table, asker);
  if (chosen && isPlayable(chosen)) {
    claim(chosen, asker);
    begin(table, guest, chosen);
    return;
  }
  askForHero(table, guest);
  note(`${guest.name} is making their hero`, "good");
  table.changed();
}

export function deny(table: HostTable, id: string): void {
  if (!takeAsker(table, id)) return;
  tell(table, id, "bye", { why: "The host did not let you in." });
  table.changed();
}

/** Who asked has given up. */
export function withdraw(table: HostTable, id: string, uid: string): void {
  const asker = table.pending.find((one) => one.id === id);
  if (asker?.uid !== uid) return;
  takeAsker(table, id);
  table.changed();
}

/** The guest has gone, or is sent away. */
export function leave(table: HostTable, id: string): void {
  const guest = table.guests.get(id);
  table.guests.delete(id);
  if (guest) note(`${guest.name} left the table`);
  table.changed();
}

export function kick(table: HostTable, id: string): void {
  const { uid } = table.guests.get(id) ?? {};
  if (uid) removed.add(uid);
  tell(table, id, "bye", { why: "The host removed you from the table." });
  leave(table, id);
}

/** A guest takes up a hero that they have played here before. */
export function takeUp(table: HostTable, guest: Guest, heroId: string): void {
  if (heroesOf(table, guest).some(({ id }) => id === heroId)) {
    claim(heroId, guest);
    begin(table, guest, heroId);
    return;
  }
  askForHero(table, guest, NOT_FREE);
}

function makeHero(state: CampaignState, { name, uid }: Guest, choices: Loose): string {
  const { party } = TW;
  ensure(state);
  let id: string;
  if (choices.bring) id = party!.addBrought!(state, choices.bring, name);
  else {
    const level = choices.level === "match" ? partyLevel(state) : levelFrom(choices.level);
    const made = party!.guestHero!(state, choices);
    const startGold = state.meta.openingGold ?? 15;
    id = add(state, { hero: made, player: name, startGold });
    raiseTo(state, id, level);
  }
  if (uid) hero(state, id)!.playerId = uid;
  return id;
}

const FAILED = "That hero could not be made.";

/** Why the hero has to be made again, for the friend who made it. */
function whyNot(error: unknown, { name }: Loose): string {
  const told = toldOf(error, FAILED);
  if (!name || !/already in this party/i.test(told)) return told;
  return `${get().character.name}'s game already has a hero named ${name}. Pick another name, play that hero again if it's yours, or ask the host to remove it.`;
}

/** Makes the hero that a guest has chosen, by the campaign's own rules. */
export function addHero(table: HostTable, guest: Guest, given: unknown): void {
  const choices = isRecord(given) ? given : {};
  if (!TW.party?.guestHero) return;
  try {
    const label = `${guest.name}'s hero joins the party`;
    const id = commit(label, (state) => makeHero(state, guest, choices));
    if (id) begin(table, guest, id);
    else askForHero(table, guest, FAILED);
  } catch (error) {
    askForHero(table, guest, whyNot(error, choices));
  }
}
