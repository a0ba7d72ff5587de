import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { activeId } from "../../rules/heroes/model";
import { addChanges } from "../../rules/keys/entries";
import { byName, isActing } from "../../rules/party/names";
import { HERO_UPDATE_KEYS } from "../../rules/party/update-keys";
import { itemMeant } from "../../rules/update/item-keys";
import { ownerOf } from "../turns";
import type { Draft } from "./draft";

/*
 * Whose a change is stands under "heroes". Models say it in other places too, and everything that
 * stands beside "heroes" is for whoever acts: Tobb's wound would be theirs, and his name as well.
 */

/** Who may be meant: a reply tells of the party, and calls the hero whose reply it is "you". */
interface Party {
  state: CampaignState;
  owner: PartyEntry | undefined;
  /** Those in the scene. */
  here: readonly PartyEntry[];
}

export function partyOf({ turn }: Draft): Party {
  const state = get();
  const ownerId = ownerOf(state, turn) ?? activeId(state);
  const heroes = list(state);
  const here = heroes.filter(({ away, present }) => !away && present);
  return { state, owner: heroes.find(({ id }) => id === ownerId), here };
}

function meant({ state, owner }: Party, said: unknown): PartyEntry | undefined {
  const name = textOf(said);
  return byName(state, name) ?? (isActing(name) ? owner : undefined);
}

const ALL =
  /^(?:all|each|every(?:one|body)?|(?:all |the |whole |entire )*(?:party|group|heroes)|each hero)$/i;

/** The same where a name may stand for everybody who is there. */
function allMeant(party: Party, said: unknown): readonly PartyEntry[] {
  const one = meant(party, said);
  if (one) return [one];
  return ALL.test(textOf(said).trim()) ? party.here : [];
}

/** Adds changes to those of one hero, beside what the reply tells of them already. */
export function giveTo(update: Loose, { name }: PartyEntry, changes: Loose): void {
  if (!Object.keys(changes).length) return;
  const heroes: Loose = isRecord(update.heroes) ? update.heroes : {};
  const own: Loose = isRecord(heroes[name]) ? { ...heroes[name] } : {};
  addChanges(own, changes);
  update.heroes = { ...heroes, [name]: own };
}

/** Each hero's part stands under their full name; what is told of nobody known stays as it is. */
function heroes(update: Loose, party: Party): void {
  const told = isRecord(update.heroes) ? Object.entries(update.heroes) : [];
  if (told.length) update.heroes = {};
  for (const [name, changes] of told) {
    const whose = isRecord(changes) ? allMeant(party, name) : [];
    for (const hero of whose) giveTo(update, hero, changes as Loose);
    if (!whose.length) update.heroes = { ...(update.heroes as Loose), [name]: changes };
  }
}

/** "character": {"name": "Tobb", …} speaks of Tobb; a name that nobody has yet is a new one. */
function sheet(update: Loose, party: Party): void {
  const { character } = update;
  const whose = isRecord(character) && meant(party, character.name);
  if (!whose) return;
  const { name: _, ...changes } = character;
  delete update.character;
  if (!Object.keys(changes).length) return;
  if (whose.id === party.owner?.id) update.character = changes;
  else giveTo(update, whose, { character: changes });
}

const ROWS = ["gold", "xp", "items", "newItems", "move", "features"];

/** {"hero": "Tobb", "change": -5}, as rolls say it. */
function rows(update: Loose, party: Party): void {
  for (const key of ROWS.filter((one) => has(update, one))) {
    const own = listOf(update[key]).filter((row) => {
      if (!isRecord(row)) return true;
      const { hero, owner, ...change } = row;
      // An award has no name of its own; a thing has.
      const whose = meant(party, hero || owner || (key === "xp" && row.name));
      if (!whose || whose.id === party.owner?.id) return true;
      giveTo(update, whose, { [key]: [change] });
      return false;
    });
    if (own.length) update[key] = own;
    else delete update[key];
  }
}

/** A companion who is there already is hurt, paid and equipped like any hero. */
function companions(update: Loose, party: Party): void {
  if (!update.companions) return;
  update.companions = listOf(update.companions).flatMap((row) => {
    const known = isRecord(row) && byName(party.state, textOf(row.name));
    if (!known) return [row];
    const isChange = ([key]: [string, unknown]): boolean =>
      (HERO_UPDATE_KEYS as readonly string[]).includes(key);
    const said = Object.entries(row);
    const changes = said.filter(isChange);
    giveTo(update, known, Object.fromEntries(changes));
    const isOnlyName = changes.length > 0 && changes.length === said.length - 1;
    return isOnlyName ? [] : [Object.fromEntries(said.filter((one) => !isChange(one)))];
  });
}

const BLOWS = ["damage", "heal", "actions"];
const WHO = ["name", "target", "by"];

/** The fight knows heroes and foes by their names, and nobody called "you". */
function blows({ combat }: Loose, { state, owner }: Party): void {
  const told = isRecord(combat) ? BLOWS.flatMap((key) => listOf(combat[key])) : [];
  for (const row of told.filter(isRecord)) {
    for (const key of WHO) {
      const name = textOf(row[key]);
      if (owner && isActing(name) && !byName(state, name)) row[key] = owner.name;
    }
  }
}

function rolls(update: Loose, { state, here }: Party): void {
  if (!update.rolls) return;
  update.rolls = listOf(update.rolls).flatMap((roll) => {
    if (!isRecord(roll) || !roll.hero) return [roll];
    const one = byName(state, textOf(roll.hero));
    if (one) return [{ ...roll, hero: one.name }];
    if (!ALL.test(textOf(roll.hero).trim())) return [roll];
    return here.filter(({ gm }) => !gm).map(({ name }) => ({ ...roll, hero: name }));
  });
}

/** Takes a hero's own rows of a thing out of the reply, wherever they stand. */
function forget(update: Loose, hero: PartyEntry, party: Party, isMeant: (row: Loose) => boolean) {
  const own = isRecord(update.heroes) && update.heroes[hero.name];
  for (const part of [hero.id === party.owner?.id && update, own].filter(isRecord)) {
    for (const key of ["items", "newItems"].filter((one) => has(part, one))) {
      part[key] = listOf(part[key]).filter((row) => !isRecord(row) || !isMeant(row));
    }
  }
}

/** Many models book a gift as a loss and a gain besides: it would change hands twice. */
function bookedOnce(update: Loose, gift: Loose, from: PartyEntry, to: PartyEntry, party: Party) {
  const qty = num(gift.qty ?? 1);
  const item = itemMeant(from.view, gift);
  const isThing = (row: Loose): boolean => !!item && itemMeant(from.view, row)?.id === item.id;
  forget(update, from, party, (row) => isThing(row) && num(row.qty) === -qty);
  forget(update, to, party, (row) => isThing(row) && num(row.qty) === qty);
}

/** Coin that one hero hands another is two changes of gold; who isn't named is the one who acts. */
function gifts(update: Loose, party: Party): void {
  if (!update.give) return;
  update.give = listOf(update.give).flatMap((row) => {
    if (!isRecord(row)) return [row];
    const [from, to] = [row.from, row.to].map((said) => meant(party, said || "me"));
    const coin = toGp(row.gold);
    const isPaid = coin > 0 && !!from && !!to && from.id !== to.id;
    if (isPaid) {
      const entry = { category: "Gift", purse: "carried" };
      giveTo(update, from, { gold: [{ ...entry, desc: `Gave to ${to.name}`, change: -coin }] });
      giveTo(update, to, { gold: [{ ...entry, desc: `From ${from.name}`, change: coin }] });
    }
    const isThing = !!(row.itemId || row.item || row.name);
    if (isPaid && !isThing) return [];
    if (from && to) bookedOnce(update, row, from, to, party);
    return [{ qty: 1, ...row, from: from?.name ?? row.from, to: to?.name ?? row.to }];
  });
}

/** Gives each hero the changes that are theirs, wherever the reply has them. */
export function giveToOwners(draft: Draft): void {
  const party = partyOf(draft);
  for (const settle of [heroes, sheet, rows, companions, blows, rolls, gifts]) {
    settle(draft.update, party);
  }
}
