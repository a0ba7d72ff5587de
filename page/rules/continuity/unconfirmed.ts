import { sameName } from "../../basics/texts";
import { derive, type StockedItem } from "../../campaign/figures/derive";
import type { CampaignState, HeroView, Item } from "../../campaign/record";
import { material } from "../actions/items";
import { gearAC, keepingArmor } from "../gear/armor-class";
import { list, type PartyEntry } from "../heroes/list";
import { hero, on, withHero } from "../heroes/model";
import { transfer } from "../party/gifts";

/*
 * An older release gave companions the starting kit of their class, without a reason in the
 * story. Until a player has confirmed it, the Game Master doesn't hear of it.
 */

const SOURCE = "Starting equipment";

/** Items that nothing but the kit accounts for; what was used or given since is the hero's. */
export function unverified(
  state: HeroView,
  { id, companion, view: { items, materialLog } }: PartyEntry,
): Item[] {
  if (!companion || hero(state, id)?.gearConfirmed) return [];
  const used = new Set(
    materialLog
      .filter(({ project, reason }) => project !== "SETUP" && reason !== SOURCE)
      .map(({ itemId }) => itemId),
  );
  return items.filter((item) => item.source === SOURCE && !used.has(item.id));
}

function strip({ character }: HeroView, items: readonly Item[]): void {
  const { equipped, attacks } = character;
  const isKit = (id: string | undefined): boolean => items.some((item) => item.id === id);
  const worn = Object.entries(equipped).filter(([, id]) => !isKit(id));
  character.equipped = Object.fromEntries(worn);
  character.attacks = attacks.filter(({ name }) => !items.some((item) => item.name === name));
}

/** The campaign without unconfirmed gear; the one it is given stays as it is. */
export function view(state: CampaignState): CampaignState {
  const doubtful = on(state)
    ? list(state).map((entry) => ({ id: entry.id, items: unverified(state, entry) }))
    : [];
  if (!doubtful.some(({ items }) => items.length)) return state;
  const heroes = state.party!.heroes.map((row) => ({
    ...row,
    ...(row.bundle && { bundle: { ...row.bundle } }),
  }));
  const shown = { ...state, party: { ...state.party!, heroes } };
  for (const { id, items } of doubtful) {
    if (!items.length) continue;
    withHero(shown, id, (seen) => {
      seen.items = seen.items.filter((item) => !items.includes(item));
      seen.character = { ...seen.character };
      strip(seen, items);
      seen.character.ac = gearAC(seen).ac;
    });
  }
  return shown;
}

export interface Held extends Pick<StockedItem, "name"> {
  /** The hero who has it on record. */
  from: string;
  itemId: string;
  qty: number;
}

/** What the other heroes have recorded as being with this one. */
export function heldFor(state: HeroView, heroId: string): Held[] {
  const heroes = list(state);
  const owner = heroes.find(({ id }) => id === heroId);
  if (!owner) return [];
  return heroes
    .filter(({ id }) => id !== heroId)
    .flatMap(({ id: from, view: other }) =>
      derive(other)
        .items.filter((item) => item.onHand > 0 && sameName(item.location, `With ${owner.name}`))
        .map(({ id: itemId, name, onHand: qty }) => ({ from, itemId, name, qty })),
    );
}

/** The player says that the companion really came with it. */
export function confirmGear(state: CampaignState, heroId: string): void {
  // Refuses when the hero has left meanwhile.
  withHero(state, heroId, () => {
    hero(state, heroId)!.gearConfirmed = true;
  });
}

/** Takes the kit away, and gives the companion what others recorded as being with them. */
export function removeKit(state: CampaignState, heroId: string): void {
  const entry = list(state).find(({ id }) => id === heroId);
  const kit = entry ? unverified(state, entry) : [];
  withHero(state, heroId, (owner) => {
    const { onHand } = derive(owner);
    const reason = "Removed unearned companion starting gear";
    keepingArmor(owner, () => {
      for (const { id: itemId } of kit) {
        const qty = -(onHand[itemId] ?? 0);
        if (qty < 0) material(owner, { itemId, qty, reason });
      }
      strip(owner, kit);
    });
  });
  for (const { from, itemId, qty } of heldFor(state, heroId)) {
    transfer(state, from, heroId, { itemId, qty });
  }
  confirmGear(state, heroId);
}
