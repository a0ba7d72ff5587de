import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { activeId } from "../../rules/heroes/model";
import { byName } from "../../rules/party/names";
import { HERO_UPDATE_KEYS } from "../../rules/party/update-keys";
import { ownerOf } from "../turns";
import type { Draft } from "./draft";

/*
 * Whose a change is stands under "heroes". Models say it in other places too, and everything that
 * stands beside "heroes" is for whoever acts: Tobb's wound would be theirs, and his name as well.
 */

/** Adds changes to those of one hero, beside what the reply tells of them already. */
export function giveTo(update: Loose, { name }: PartyEntry, changes: Loose): void {
  if (!Object.keys(changes).length) return;
  const heroes: Loose = isRecord(update.heroes) ? { ...update.heroes } : {};
  const own: Loose = isRecord(heroes[name]) ? { ...heroes[name] } : {};
  for (const [key, said] of Object.entries(changes)) {
    const told = own[key];
    if (!has(own, key)) own[key] = said;
    else if (isRecord(told) && isRecord(said)) own[key] = { ...told, ...said };
    else own[key] = [...listOf(told), ...listOf(said)];
  }
  update.heroes = { ...heroes, [name]: own };
}

/** "character": {"name": "Tobb", …} speaks of Tobb; a name that nobody has yet is a new one. */
function sheetOf(update: Loose, state: CampaignState, ownerId: string): void {
  const { character } = update;
  if (!isRecord(character)) return;
  const meant = byName(state, textOf(character.name));
  if (!meant) return;
  const { name: _, ...sheet } = character;
  delete update.character;
  if (!Object.keys(sheet).length) return;
  if (meant.id === ownerId) update.character = sheet;
  else giveTo(update, meant, { character: sheet });
}

const ROWS = ["gold", "xp", "items", "newItems", "move", "features"];

/** {"hero": "Tobb", "change": -5}, as rolls say it. */
function rowsOf(update: Loose, state: CampaignState, ownerId: string): void {
  for (const key of ROWS.filter((one) => has(update, one))) {
    const own = listOf(update[key]).filter((row) => {
      if (!isRecord(row)) return true;
      const { hero, owner, ...change } = row;
      // An award has no name of its own; a thing has.
      const whose = [hero, owner, key === "xp" ? row.name : ""].map(textOf);
      const meant = byName(state, whose.find(Boolean) ?? "");
      if (!meant || meant.id === ownerId) return true;
      giveTo(update, meant, { [key]: [change] });
      return false;
    });
    if (own.length) update[key] = own;
    else delete update[key];
  }
}

const OF_THE_SHEET = ["hp", "tempHp", "conditions", "exhaustion"];

/** A companion who is there already is hurt, paid and equipped like any hero. */
function companionsOf(update: Loose, state: CampaignState): void {
  if (!update.companions) return;
  update.companions = listOf(update.companions).flatMap((row) => {
    const known = isRecord(row) && byName(state, textOf(row.name));
    if (!known) return [row];
    const sheet: Loose = {};
    const changes: Loose = {};
    const rest: Loose = {};
    for (const [key, said] of Object.entries(row)) {
      const isChange = (HERO_UPDATE_KEYS as readonly string[]).includes(key);
      (OF_THE_SHEET.includes(key) ? sheet : isChange ? changes : rest)[key] = said;
    }
    if (Object.keys(sheet).length) giveTo(update, known, { character: sheet });
    giveTo(update, known, changes);
    const isOnlyName = Object.keys(rest).length === 1 && Object.keys(row).length > 1;
    return isOnlyName ? [] : [rest];
  });
}

const ALL =
  /^(?:all|each|every(?:one|body)?|(?:all |the |whole |entire )*(?:party|group|heroes)|each hero)$/i;

/** Changes and rolls "for all" are those of each who is there. */
function forAll(update: Loose, state: CampaignState): void {
  const here = list(state).filter(({ away, present }) => !away && present);
  const { heroes, rolls } = update;
  if (isRecord(heroes)) {
    for (const [name, changes] of Object.entries(heroes)) {
      if (!ALL.test(name.trim()) || byName(state, name) || !isRecord(changes)) continue;
      const { [name]: _, ...others } = update.heroes as Loose;
      update.heroes = others;
      for (const entry of here) giveTo(update, entry, changes);
    }
  }
  if (!rolls) return;
  update.rolls = listOf(rolls).flatMap((roll) => {
    if (!isRecord(roll) || !roll.hero) return [roll];
    const meant = byName(state, textOf(roll.hero));
    if (meant) return [{ ...roll, hero: meant.name }];
    if (!ALL.test(textOf(roll.hero).trim())) return [roll];
    return here.filter(({ gm }) => !gm).map(({ name }) => ({ ...roll, hero: name }));
  });
}

/** Gives each hero the changes that are theirs, wherever the reply has them. */
export function giveToOwners({ turn, update }: Draft): void {
  const state = get();
  const ownerId = ownerOf(state, turn) ?? activeId(state);
  sheetOf(update, state, ownerId);
  rowsOf(update, state, ownerId);
  companionsOf(update, state);
  forAll(update, state);
}
