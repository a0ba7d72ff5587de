/*
 * Draws the hero's equipment as one button for each entry of `SLOTS`. `stage` hands every slot to
 * `lookOf`, which reads the campaign state through `worn` and answers with a `Look`: worn, blocked
 * or empty. The markup is built afresh from the state on each call and nothing is changed here. A
 * button carries only its act and its slot key.
 */
import { gearArt } from "../../art/gear";
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { qty } from "../../kit/pieces";
import { type Drawing, drawing, rarityClass } from "../../kit/shared";
import { isTwoHanded } from "../../rules/gear/equip";
import { invalid } from "../../rules/gear/placing";
import { SLOTS, type Slot, type SlotKey } from "../../rules/gear/slots";
import type { ItemRow } from "../gear/item-row";
import { worn } from "./worn";

/** What an empty slot shows. */
const DRAWINGS: Readonly<Record<SlotKey, Drawing>> = {
  head: "helmet",
  neck: "amulet",
  cloak: "cloak",
  body: "clothes",
  hands: "gloves",
  waist: "belt",
  feet: "boots",
  mainHand: "sword",
  offHand: "shield",
  ranged: "bow",
  ammo: "arrows",
  ring1: "ring",
  ring2: "ring",
  trinket: "trinket",
};

interface Look {
  state: "worn" | "blocked" | "empty";
  name: string;
  title: string;
  picture: Markup;
  rarity?: string;
  count?: string | false;
}

/** The thing itself, or the slot's own drawing where its name says nothing. */
const drawn = (row: ItemRow, key: SlotKey): Markup =>
  drawing(row.drawing === "material" ? DRAWINGS[key] : row.drawing);

/**
 * The cases run in order: an item in the slot itself wins, so a filled off hand shows as worn even
 * beside a two-handed weapon.
 */
function lookOf({ k, label, hint }: Slot, state: CampaignState): Look {
  const row = worn(state, k);
  if (row) {
    const { item, rarity } = row;
    return {
      state: "worn",
      name: item.name,
      title: `${item.name} (${rarity})${item.props && ` — ${item.props}`}`,
      picture: gearArt.render(item, "tile", drawn(row, k)),
      rarity: rarityClass(rarity),
      count: k === "ammo" && qty(item.onHand),
    };
  }
  // Only the off hand looks at the main hand; for any other slot `held` is false and the empty
  // look follows. A blocked off hand borrows the picture of the weapon that blocks it.
  const held = k === "offHand" && worn(state, "mainHand");
  if (held && isTwoHanded(held.item)) {
    const title = `${held.item.name} needs both hands`;
    return { state: "blocked", name: "Two-handed", title, picture: drawn(held, "mainHand") };
  }
  return { state: "empty", name: label, title: `${label}: ${hint}`, picture: drawing(DRAWINGS[k]) };
}

/** The hero's body as fourteen slots. */
export function stage(state: CampaignState, { char }: Figures): Markup {
  const { name } = state.character;
  const wrong = invalid(state).map(({ slot }) => slot);
  // Counts slots, not things that take up room: a hero with just a two-handed weapon counts 1, as
  // the blocked off hand has nothing in it.
  const filled = SLOTS.filter(({ k }) => worn(state, k)).length;
  const slots = SLOTS.map((slot) => {
    // `state` is renamed because that name already stands for the campaign here.
    const { state: look, name: words, title, picture, rarity, count } = lookOf(slot, state);
    return html`
      <button type="button" class="slot ${look} ${rarity} ${wrong.includes(slot.k) && "wrong"}"
        style="grid-area: ${slot.k}" data-act="gearSlot" data-slot="${slot.k}" title="${title}">
        ${picture}<span>${words}</span>${count && html`<b class="slot-number">${count}</b>`}</button>`;
  });
  return html`
    <section class="panel gear-body">
      <header>
        <div><p class="eyebrow">Equipment · field loadout</p><h2>${name || "Your hero"}'s armory</h2></div>
        <p class="slot-count"><b>${filled} / ${SLOTS.length}</b> <small>slots equipped</small></p>
      </header>
      <div class="slots">${slots}
        <p><b>Level ${char.level}</b> <small>Select a slot to inspect or change your gear.</small></p></div>
    </section>`;
}
