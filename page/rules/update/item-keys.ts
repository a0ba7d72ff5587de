/*
 * Carries out what an update says about the hero's gear: new things, changed amounts,
 * reservations, holds for a contract and moves. An entry is first matched to a row of the hero's,
 * by id through the links that stacking left behind or, for some keys, by name; then an action
 * does the change and the log tells of it. New things may land on a row that exists already, and a
 * link then leads their id to that row, so that entries handled later still find it. A single bad
 * entry mostly earns a warning and is passed over, while the others go on.
 */
import { has, type Loose, own, safeKey } from "../../basics/data";
import { html } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { seqId } from "../../campaign/figures/ids";
import { signed } from "../../campaign/figures/skills";
import type { HeroView, Item } from "../../campaign/record";
import { hold, releaseHold } from "../actions/holds";
import { itemOf, material, newItem, left as onHand } from "../actions/items";
import { moveItem, putAt } from "../actions/moving";
import { addLink, followLinks } from "../actions/stacks";
import { suggest } from "../gear/placing";
import { joinedProps, stackFor } from "../gear/stacking";
import { entriesOf, explicit } from "../keys/entries";
import type { Glance, UpdateKey, UpdateLog } from "../keys/table";

/** The hero's row of that id; an item that was stacked is part of another one. */
const rowOf = (state: HeroView, id: unknown): Item | undefined =>
  itemOf(state, followLinks(state, safeKey(textOf(id))));

/**
 * The figure shows a true minus sign: a change of -2 reads "−2 Torch". Only the number goes
 * through the replacement, so a hyphen in the item's name stays.
 */
const gained = (name: string, qty: number, { reason }: Loose): Glance => ({
  ...{
    kind: "item",
    figure: `${signed(qty).replace("-", "−")} ${name}`,
    text: textOf(reason),
    tone: "plain",
  },
});

function addItems(state: HeroView, value: unknown, log: UpdateLog): void {
  // addItem may write a new id into the entry, so it gets a copy and the update itself stays as it
  // was sent.
  for (const entry of entriesOf("newItems", value)) addItem(state, { ...entry }, log);
  // Runs once, after the last entry, and looks through the whole bag: an older item marked as
  // equipped but in no slot is settled as well.
  wearNew(state);
}

/**
 * Ends in one of three ways: more of an item whose id and name are both known, more of a row it
 * stacks with, or a row of its own. The entry may be changed on the way, so callers pass an object
 * they can spare.
 */
export function addItem(state: HeroView, entry: Loose, log: UpdateLog): void {
  const qty = num(entry.qty);
  const bought = { qty, reason: textOf(entry.reason) || "Acquired", evidence: entry.source };
  const id = safeKey(textOf(entry.id));
  const known = own(state.itemNames, id);
  if (known !== undefined && sameName(known, entry.name)) {
    // With a quantity of 0 nothing is booked, but the warning still tells that the id was known.
    if (qty) material(state, { ...bought, itemId: id });
    log.warn(html`${id} ${known} already exists — added ${qty} instead of creating it again`);
    return;
  }
  if (known !== undefined) {
    // The new id keeps the kind of the old one: "pot-3" gives the prefix "POT", and an id that
    // doesn't begin with letters and a hyphen gets "EQ".
    const prefix = /^([a-z]+)-/i.exec(id)?.[1]?.toUpperCase() ?? "EQ";
    // Has to be written into the entry before the steps below, which read the id from there for
    // the link or the new row.
    entry.id = seqId(Object.keys(state.itemNames), prefix);
    log.warn(
      html`ID ${id} already belongs to "${known}" — "${textOf(entry.name)}" saved as ${textOf(entry.id)} instead`,
    );
  }
  // Only a real gain can join a stack; an entry with 0 or less goes on to newItem.
  const row = qty > 0 && stackFor(state, entry);
  if (row) {
    // Without an id of its own the entry leaves nothing that a later change could refer to, so no
    // link is needed.
    if (entry.id) joinRow(state, safeKey(textOf(entry.id)), row);
    row.props = joinedProps(row, entry);
    material(state, { ...bought, itemId: row.id });
    log.op(html`+${qty} <b>${row.name}</b> (added to ${row.id})`, gained(row.name, qty, entry));
    return;
  }
  const added = newItem(state, entry);
  log.op(
    html`New item <b>${added.id}</b> ${textOf(entry.name)}${qty !== 0 && ` ×${qty}`}`,
    qty ? gained(textOf(entry.name), qty, entry) : undefined,
  );
}

/** An item called equipped that fills no slot would be neither worn nor put away. */
function putOn(state: HeroView, item: Item): void {
  const { equipped } = state.character;
  const slot = suggest(item) ?? "";
  item.location = "Carried";
  // With no fitting slot, or one that is taken, the item stays carried: what the hero wears
  // already is not pushed out.
  if (!slot || own(equipped, slot)) return;
  try {
    putAt(state, item, "Equipped");
  } catch (error) {
    // A refusal only means that the item can't be worn, so it is carried instead; any other error
    // is a real failure and must not be hidden.
    if (!(error instanceof Refusal)) throw error;
    item.location = "Carried";
  }
}

function wearNew(state: HeroView): void {
  const worn = Object.values(state.character.equipped);
  for (const item of state.items) {
    // The list of worn ids is taken before the loop, but putOn looks at the slots afresh: of two
    // new items for one free slot, the second stays carried once the first has filled it.
    if (item.location === "Equipped" && !worn.includes(item.id)) putOn(state, item);
  }
}

/** Later changes sent for the new id land on the row. */
function joinRow(state: HeroView, id: string, row: Item): void {
  // The name makes the id known as well, so a later new item with the same id and name counts as
  // more of it.
  state.itemNames[id] = row.name;
  addLink(state, id, row.id);
}

/** The hero's item that an entry means: by its id or exact name; of several the one still there. */
export function itemMeant(state: HeroView, entry: Loose): Item | undefined {
  // The fields are tried in this order and the first that matches anything decides: a valid itemId
  // wins over a name that points elsewhere.
  for (const said of [entry.itemId, entry.id, entry.item, entry.name].map(textOf).filter(Boolean)) {
    const called = state.items.filter((item) => sameName(item.name, said));
    const left = called.find(({ id }) => onHand(state, id) > 0);
    // Of two rows called "Torch" with 0 and 3 left, the second is meant; if both are used up, the
    // first one is still found rather than none.
    const item = rowOf(state, said) ?? left ?? called[0];
    if (item) return item;
  }
  return undefined;
}

export function changeItems(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of entriesOf("items", value)) {
    // If nothing matches, the id stays as it was sent, so that the warning below can name it.
    const event: Loose = { ...entry, itemId: itemMeant(state, entry)?.id ?? entry.itemId };
    const eventId = textOf(event.eventId);
    // Sending a recorded event again must not count it twice. Entries without an eventId have no
    // such guard.
    if (eventId && state.materialLog.some((row) => row.id === eventId)) {
      log.warn(html`Skipped item event ${eventId} — already recorded`);
      continue;
    }
    const id = safeKey(textOf(event.itemId) || textOf(event.id));
    // Only a warning: the change is booked all the same.
    if (id && !has(state.itemNames, id) && !itemOf(state, id)) {
      log.warn(html`Unknown item ID ${id} — registered as a new item`);
    }
    const { itemId, qty, reason } = material(state, event);
    const name = own(state.itemNames, itemId) || itemId;
    log.op(html`${signed(qty)} <b>${name}</b> (${reason})`, gained(name, qty, { reason }));
    const left = onHand(state, itemId);
    // Nothing is clamped here: using 5 of 2 leaves -3 and a warning, for whoever reads the preview
    // to decide.
    if (left < 0) {
      log.warn(html`${name} would go NEGATIVE (${left}) — check the quantities before applying`);
    }
  }
}

function reserveItems(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const { itemId, qty, set } of entriesOf("reserve", value)) {
    const item = rowOf(state, itemId);
    if (!item) {
      log.warn(html`Cannot reserve unknown item ${textOf(itemId)}`);
      continue;
    }
    // "set" replaces the reservation, even with 0, and otherwise "qty" is added to it. It never
    // falls below zero: 2 reserved and a qty of -5 give 0.
    item.reserved = Math.max(0, round(set ?? num(item.reserved) + num(qty), 3));
    log.op(html`Reserved ${item.reserved} ${item.unit} of <b>${item.name}</b>`);
  }
}

function holdItems(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of entriesOf("hold", value)) {
    const item = rowOf(state, entry.itemId);
    const contract = textOf(entry.contract);
    if (!item || !contract) {
      log.warn(html`Cannot hold ${textOf(entry.itemId)} — unknown item or missing contract`);
      continue;
    }
    const { id, name, unit } = item;
    const qty = round(entry.qty, 3);
    // A negative amount gives back: -2 releases 2 from that contract.
    if (qty < 0) {
      const released = releaseHold(state, id, contract, -qty);
      log.op(html`Released ${released} ${unit} of <b>${name}</b> from ${contract}`);
      continue;
    }
    // What is reserved can't be held too: with 10 on hand and 4 reserved, 6 are free, and a
    // request for 8 warns and asks hold for 6.
    const free = round(onHand(state, id) - num(item.reserved), 3);
    if (qty > free) log.warn(html`Only ${free} free ${name} to hold for ${contract}`);
    hold(state, id, contract, Math.min(qty, free));
    log.op(html`Held ${qty} ${unit} of <b>${name}</b> for ${contract}`);
  }
}

function moveItems(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of entriesOf("move", value)) {
    const item = itemMeant(state, entry);
    if (!item) {
      const said = [entry.itemId, entry.id, entry.item, entry.name].map(textOf).find(Boolean);
      log.warn(html`Cannot move unknown item ${said}`);
      continue;
    }
    // "location" is taken as another word for "to", and a blank one counts as missing.
    const to = (textOf(entry.to) || textOf(entry.location)).trim();
    if (!to) {
      log.warn(html`Move ${item.name}: missing "to"`);
      continue;
    }
    moveItem(state, item.id, to, textOf(entry.note) || textOf(entry.notes));
    log.op(html`${item.name} → <b>${item.location}</b>`);
  }
}

export const itemKeys: readonly UpdateKey[] = [
  {
    key: "newItems",
    taught:
      'list of {"name", "category", "unit", "qty", "location" (such as "Carried"), "props", "desc", "rarity", "value", "weight"}',
    check: explicit("newItems", "qty"),
    apply: addItems,
  },
  {
    key: "items",
    taught: 'list of {"itemId", "qty" (signed), "reason"}',
    check: explicit("items", "qty"),
    apply: changeItems,
  },
  {
    key: "materials",
    check: explicit("materials", "qty"),
    // An older word for "items": beside it, it would count everything twice.
    apply: (state, value, log, { items }) => {
      if (!items) changeItems(state, value, log);
    },
  },
  { key: "reserve", apply: reserveItems },
  { key: "hold", apply: holdItems },
  { key: "move", taught: 'list of {"itemId", "to"}', apply: moveItems },
];
