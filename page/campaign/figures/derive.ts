import { own } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import { TW } from "../../tw";
import { get, remembered } from "../live/open";
import type {
  Ability,
  Contract,
  CraftingProject,
  HeroView,
  Item,
  LedgerEntry,
  LevelRow,
  RecoveryCache,
  TrackLevelRow,
} from "../record";
import { type PurseFigures, purseOf } from "./ledger";
import { type LevelProgress, progress, rowAt } from "./level-tables";
import { mod, proficiencyOf } from "./skills";
import { isActive } from "./tones";
import { experience, type TrackState, trackState } from "./tracks";

export type LedgerRow = Readonly<LedgerEntry & { balance: number }>;

/** An item with what is on hand, and what of it nobody has set aside. */
export type StockedItem = Readonly<Item & { onHand: number; available: number }>;

/**
 * Everything that is computed from a hero's logs and tables, and never stored. It is to read
 * only: the open campaign's figures are shared by all who ask, and a change made to them
 * would reach the others but never the campaign.
 */
export interface Figures {
  readonly ledger: readonly LedgerRow[];
  readonly gold: number;
  readonly onHand: Readonly<Record<string, number>>;
  readonly items: readonly StockedItem[];
  itemName(id: string): string;
  /** What is on hand in the campaign's material slots. */
  readonly res: Readonly<Record<"iron" | "charcoal" | "food", number>>;
  reserved(id: string): number;
  readonly smithXP: number;
  readonly charXP: number;
  readonly tracks: readonly Readonly<TrackState>[];
  /** The level on the built-in skill track. */
  readonly smith: LevelProgress<TrackLevelRow> & Readonly<Omit<TrackLevelRow, "xp">>;
  readonly char: LevelProgress<LevelRow> & Readonly<LevelRow & { levelUpReady: boolean }>;
  readonly mods: Readonly<Record<Ability, number>>;
  readonly prof: number;
  /** The bonus of a smithing check. */
  readonly smithCheck: number;
  readonly activeContracts: readonly Contract[];
  readonly activeCrafts: readonly CraftingProject[];
  readonly openCaches: readonly RecoveryCache[];
  readonly purse: PurseFigures;
  /** Items of which more was used than there was. */
  readonly negatives: readonly StockedItem[];
}

/** The derived figures of a hero; asked again for the unchanged open campaign, they are free. */
export function derive(state: HeroView = get()): Figures {
  return remembered(state, "figures", () => compute(state));
}

function compute(state: HeroView): Figures {
  const ledger = balances(state);
  const gold = ledger.at(-1)?.balance ?? num(state.meta.openingGold);
  const totals = experience(state);
  const { tracks } = state.progression;
  const smith = smithLevel(state, totals.smithXP);
  const mods = modifiers(state);
  const stock = stocked(state);
  return {
    ledger,
    gold,
    ...stock,
    smithXP: totals.smithXP,
    charXP: totals.charXP,
    tracks: tracks.map((track) => trackState(state, track, totals)),
    smith,
    char: heroLevel(state, totals.charXP),
    mods,
    prof: proficiencyOf(state),
    smithCheck: num(mods.INT) + smith.bonus,
    activeContracts: state.contracts.filter((contract) => isActive(contract.status)),
    activeCrafts: state.crafting.filter((job) => isActive(job.status)),
    openCaches: state.caches.filter((cache) => cache.open),
    purse: purseOf(state, gold),
    negatives: stock.items.filter((item) => item.onHand < 0),
  };
}

function balances({ ledger, meta }: HeroView): LedgerRow[] {
  let balance = num(meta.openingGold);
  return ledger.map((entry) => {
    balance = round(balance + num(entry.change));
    // As the first field, and set once more over a stored one: added last, it makes the
    // copies of a long ledger three times as slow.
    const row = { balance, ...entry };
    row.balance = balance;
    return row;
  });
}

type Stock = Pick<Figures, "onHand" | "items" | "itemName" | "res" | "reserved">;

/** What is on hand of each item id: the sum of its events. */
export function onHandOf({ materialLog }: HeroView): Record<string, number> {
  // Boxes, so that each of many thousand events costs one look-up.
  const sums = new Map<string, { qty: number }>();
  for (const { itemId, qty } of materialLog) {
    const sum = sums.get(itemId);
    if (sum) sum.qty += num(qty);
    else if (itemId) sums.set(itemId, { qty: num(qty) });
  }
  // No prototype: an item may be called by any id, "constructor" too.
  const onHand: Record<string, number> = Object.create(null);
  for (const [id, { qty }] of sums) onHand[id] = round(qty, 3);
  return onHand;
}

function stocked(state: HeroView): Stock {
  const { items, itemNames, settings } = state;
  const onHand = onHandOf(state);
  const have = (id: string): number => onHand[id] ?? 0;
  const byId = new Map(items.map((item) => [item.id, item]));
  const { iron, charcoal, food } = settings.resources;
  return {
    onHand,
    items: items.map((item) => ({
      ...item,
      onHand: have(item.id),
      available: round(have(item.id) - num(item.reserved), 3),
    })),
    itemName: (id) => own(itemNames, id) || byId.get(id)?.name || id,
    res: {
      iron: have(iron),
      charcoal: have(charcoal),
      // The setting names the rations of one hero; in another's bag its id may be anything.
      get food() {
        const { survival } = TW;
        return have(survival ? (survival.rationOf(items, food)?.id ?? "") : food);
      },
    },
    reserved: (id) => num(byId.get(id)?.reserved),
  };
}

const NO_TRADE: TrackLevelRow = { level: 1, xp: 0, bonus: 2, unlock: "" };
const NO_LEVELS: LevelRow = { level: 1, xp: 0 };

function smithLevel({ progression }: HeroView, xp: number): Figures["smith"] {
  const row = rowAt(progression.smithLevels, xp) ?? NO_TRADE;
  const { level, bonus, unlock } = row;
  return { level, bonus, unlock, ...progress(progression.smithLevels, row, xp) };
}

/** The sheet's level stands, whatever the XP says: a level-up is a step of its own. */
function heroLevel({ character, progression }: HeroView, xp: number): Figures["char"] {
  const rows = progression.charLevels;
  const reached = rowAt(rows, xp) ?? NO_LEVELS;
  const level = num(character.level) || reached.level || 1;
  const current = rows.find((row) => row.level === level) ?? reached;
  const towards = progress(rows, { level, xp: current.xp }, xp);
  return { level, xp, ...towards, levelUpReady: !!towards.next && xp >= towards.next.xp };
}

function modifiers({ character }: HeroView): Record<Ability, number> {
  const mods = { ...character.abilities };
  // A save may know more abilities than the six.
  for (const ability of Object.keys(mods) as Ability[]) mods[ability] = mod(mods[ability]);
  return mods;
}
