import { asText, isRecord, type Loose, own, safeKey } from "../../basics/data";
import { isNumeric } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { type Collection, coerce, collectionOf, textOf } from "../../campaign/figures/collections";
import { isActive, statusTone } from "../../campaign/figures/tones";
import type { HeroView } from "../../campaign/record";
import { isGiven } from "../actions/given";
import { releaseHolds, releasePlan } from "../actions/holds";
import { itemOf, registerItem } from "../actions/items";
import { keepingArmor } from "../gear/armor-class";
import { withoutDebts } from "../gear/enrich";
import { takeOff } from "../gear/taking-off";
import { list } from "../heroes/list";
import { campaignOf, withHero } from "../heroes/model";

/** What the app writes itself and takes from nobody. */
const OWN_FIELDS: Readonly<Record<string, string>> = {
  contracts: "deliveryReceipt",
  crafting: "completionReceipt",
  items: "holds",
};

function known(name: string): Collection {
  const collection = collectionOf(name);
  if (!collection) throw new Refusal(`Unknown collection "${name}"`);
  return collection;
}

function find(s: HeroView, { list: rows, key }: Collection, value: unknown): Loose | undefined {
  return rows(s)
    .filter(isRecord)
    .find((row) => row[key] === value);
}

/** Frees what a contract holds, whichever hero holds it: the contract is the party's. */
export function releaseFromAll(s: HeroView, contractId: string): void {
  const campaign = campaignOf(s);
  for (const { id } of list(campaign)) {
    withHero(campaign, id, (hero) => releaseHolds(hero, contractId));
  }
}

/** Stock that was set aside is free again once its job or contract is over or goes away. */
function freeStock(s: HeroView, name: string, id: unknown, going: boolean): void {
  const job = name === "crafting" && s.crafting.find((row) => row.id === id);
  if (job && (going || !isActive(job.status))) releasePlan(s, job);
  const contract = name === "contracts" && s.contracts.find((row) => row.id === id);
  if (contract && (going || statusTone(contract.status) === "muted")) {
    releaseFromAll(s, contract.id);
  }
}

/** Ids whose records are gone: removed, or merged into another contact. */
function goneIds(s: HeroView, name: string): readonly string[] {
  const retired = own(s.retiredRecordIds ?? {}, name) ?? [];
  if (name !== "contacts") return retired;
  return [...retired, ...s.story.contacts.flatMap((contact) => contact.mergedIds ?? [])];
}

function retire(s: HeroView, name: string, ids: readonly string[]): void {
  const campaign = campaignOf(s);
  campaign.retiredRecordIds ??= {};
  const retired = own(campaign.retiredRecordIds, name) ?? [];
  campaign.retiredRecordIds[name] = [...new Set([...retired, ...ids])];
}

/**
 * Adds a record to a collection, or changes the one of the same key. Armor that was eaten by acid
 * protects less: what is told of an item reaches the armor class.
 */
export function upsert(s: HeroView, name: string, given: unknown): "added" | "updated" {
  return name === "items" ? keepingArmor(s, () => put(s, name, given)) : put(s, name, given);
}

function put(s: HeroView, name: string, given: unknown): "added" | "updated" {
  const collection = known(name);
  const { key } = collection;
  const row = coerce(name, isRecord(given) ? { ...given } : {});
  const value = row[key];
  if (!isGiven(value)) throw new Refusal(`${name} entry needs "${key}"`);
  if (typeof value !== "string" && typeof value !== "number") {
    throw new Refusal(`${name} "${key}" must be text`);
  }
  const written = OWN_FIELDS[name];
  if (written) delete row[written];
  if (name === "items") withoutDebts(row);
  // Null is what the Game Master doesn't know: no record may lose its name over it.
  if (!isGiven(row.name)) delete row.name;
  const stored = find(s, collection, value);
  if (stored) Object.assign(stored, row);
  else if (name === "items") addItem(s, value, row);
  else if (goneIds(s, name).some((id) => sameName(id, value))) {
    throw new Refusal(`That ${name} ID was retired. Use the next free ID.`);
  } else collection.list(s).push(row);
  if (name === "items") keepName(s, value, row);
  freeStock(s, name, value, false);
  return stored ? "updated" : "added";
}

/** An item's id is its own for ever, also when its record is gone. */
function addItem(s: HeroView, id: string | number, row: Loose): void {
  const owner = own(s.itemNames, asText(id));
  const { name = owner } = row;
  if (owner !== undefined && !sameName(owner, name)) {
    throw new Refusal(`Item ID ${id} already belongs to "${owner}"`);
  }
  registerItem(s, { ...row, name });
}

function keepName(s: HeroView, value: string | number, { name, weight }: Loose): void {
  const id = safeKey(asText(value));
  if (name !== undefined) s.itemNames[id] = textOf(name);
  // A weight that somebody gave takes the guessed one's place.
  if (isNumeric(weight)) delete itemOf(s, id)?.weightGuess;
}

/** No road leads to a place that is gone. */
function unlink({ story }: HeroView, gone: readonly string[]): void {
  for (const contact of story.contacts) {
    // A record that the Game Master wrote whole may hold a text here until it is tidied.
    if (!Array.isArray(contact.links)) continue;
    if (!contact.links.some((id) => gone.includes(id))) continue;
    contact.links = contact.links.filter((id) => !gone.includes(id));
  }
}

/** Deletes a record; its id is never given away again. False when there is none of that key. */
export function remove(s: HeroView, name: string, value: unknown): boolean {
  const collection = known(name);
  const stored = find(s, collection, value);
  if (!stored) return false;
  freeStock(s, name, value, true);
  if (name === "items") takeOff(s, String(value));
  if (collection.key === "id" && name !== "items") {
    const merged = Array.isArray(stored.mergedIds) ? stored.mergedIds : [];
    const gone = [value, ...merged].map(String);
    retire(s, name, gone);
    if (name === "contacts") unlink(s, gone);
  }
  const rows = collection.list(s);
  rows.splice(rows.indexOf(stored), 1);
  return true;
}
