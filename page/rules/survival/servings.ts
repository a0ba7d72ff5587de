/*
 * Feeds heroes in two ways. The strict one, consume, takes one serving that the player picked and
 * throws a Refusal when anything doesn't fit. The lenient one, fromStory, follows what an update
 * tells, takes up to several servings, and raises the meter even when the pack has nothing to
 * give. Both read the reserves with needs, take items out through material, and write the new
 * reserves back to the character.
 */
import { isKeyOf, isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { clamp, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../../campaign/figures/collections";
import { derive, type StockedItem } from "../../campaign/figures/derive";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState, HeroView, Item } from "../../campaign/record";
import { material } from "../actions/items";
import { followLinks } from "../actions/stacks";
import { withYou } from "../actions/with-you";
import { list } from "../heroes/list";
import { withHero } from "../heroes/model";
import type { UpdateLog } from "../keys/table";
import { itemMeant } from "../update/item-keys";
import { filled, hasNeeds, missing, needs } from "./needs";
import { kind, SUPPLIES, type Supply } from "./supplies";

/**
 * Limits a number from the story, not a fill word: "eat": 7 counts as 4 servings.
 */
const MOST_SERVINGS = 4;
/**
 * Compared with trimmed, lower-case text, so entries here must be in lower case.
 */
const FILL_WORDS = ["full", "fill", "max", "until full", "satisfied"];

function stocked(s: HeroView, itemId: string): StockedItem | undefined {
  return derive(s).items.find((item) => item.id === itemId);
}

/** Eats or drinks one serving from a hero's own pack. */
export function consume(s: CampaignState, heroId: string, itemId: string, wanted: string): void {
  if (!hasNeeds(s) || !isKeyOf(SUPPLIES, wanted)) {
    throw new Refusal("Survival is off or the supply type is invalid.");
  }
  // Checked first, so that an unknown id gets its own message before withHero is called.
  if (!list(s).some((hero) => hero.id === heroId)) throw new Refusal("Hero not found.");
  withHero(s, heroId, (view) => consumeOne(view, itemId, wanted));
}

/**
 * Every check stands before the first change, so a refused serving leaves both the pack and the
 * reserve as they were.
 */
function consumeOne(s: HeroView, itemId: string, supply: Supply): void {
  const { portion, done, journal: reserve } = SUPPLIES[supply];
  const item = stocked(s, itemId);
  if (!item || item.available < 1 || !withYou(item)) {
    throw new Refusal("Choose one available, carried serving.");
  }
  if (kind(item) !== supply) {
    throw new Refusal(
      `Choose a ${portion} serving. For custom supplies, set Survival use in Inventory → Edit.`,
    );
  }
  const reserves = needs(s);
  // Comes after the checks on the item, so a wrong item is named as such even when the hero is
  // full.
  if (!missing(reserves[supply], supply)) {
    throw new Refusal("Already full. Nothing was consumed.");
  }
  material(s, { itemId, qty: -1, reason: `${done} one ${portion} serving` });
  // needs gives a new object, so the higher figure counts only once it is assigned to the
  // character below.
  reserves[supply] = filled(reserves[supply], supply, 1);
  s.character.survival = reserves;
  const left = Math.round(reserves[supply]);
  const text = `${s.character.name} consumed 1 ${item.name}. ${reserve}: ${left}%.`;
  journal(s, "Survival supplies", text);
}

/** The hero ate or drank in the story: the reserve rises whether or not the pack paid for it. */
export function fromStory(
  s: HeroView,
  value: unknown,
  log: UpdateLog,
  block: Readonly<Loose> = {},
): void {
  // With the module off, or a value that is no object, the story goes on without a refusal.
  if (!hasNeeds(s) || !isRecord(value)) return;
  const reserves = needs(s);
  for (const supply of ["water", "food"] as const) {
    const { act, done } = SUPPLIES[supply];
    const before = reserves[supply];
    const servings = servingsIn(value[act], before, supply);
    // Zero covers an act that wasn't mentioned, an amount that rounds to nothing, and a fill word
    // on a full reserve; none of them is logged.
    if (!servings) continue;
    const used = usedItem(s, value, supply, servings, log, block);
    // When the pack paid, only what it gave counts. Filling water from 40 takes 3 servings; a pack
    // with 2 gives 40 + 2 × 25 = 90. When it gave nothing, the full number of servings counts.
    const after = filled(before, supply, used || servings);
    reserves[supply] = after;
    const change = `${supply} ${Math.round(before)}% → ${Math.round(after)}%`;
    const source = used ? ` (used ${used} from the pack)` : "";
    log.op(html`${s.character.name} ${done.toLowerCase()}: ${change}${source}`);
  }
  s.character.survival = reserves;
}

/** Many an update removes what was eaten as well: the pack pays for a meal once. */
const isTakenAway = (s: HeroView, { id }: Item, { items }: Readonly<Loose>): boolean =>
  listOf(items).some((row) => isRecord(row) && num(row.qty) < 0 && itemMeant(s, row)?.id === id);

/** A number of servings, or a word for as many as it takes. */
function servingsIn(value: unknown, before: number, supply: Supply): number {
  if (FILL_WORDS.includes(textOf(value).trim().toLowerCase())) return missing(before, supply);
  // Rounds to whole servings before the limit: 0.4 is none, 7 becomes 4.
  return clamp(Math.round(num(value)), 0, MOST_SERVINGS);
}

/** Takes the servings from the item that the story names; gives how many it had. */
function usedItem(
  s: HeroView,
  value: Loose,
  supply: Supply,
  servings: number,
  log: UpdateLog,
  block: Readonly<Loose>,
): number {
  const { act, done, portion } = SUPPLIES[supply];
  // An itemId stands for both acts, while eatItem or drinkItem names the item for one of them.
  const named = textOf(value.itemId) || textOf(value[`${act}Item`]);
  if (!named) return 0;
  const item = stocked(s, followLinks(s, named));
  // Comes before the warning: a meal that the update's own items remove needs neither a second
  // removal nor a complaint.
  if (item && isTakenAway(s, item, block)) return 0;
  if (!item || kind(item) !== supply || item.available <= 0) {
    log.warn(html`Survival: ${named} is not a carried ${portion} serving; the meter still rose.`);
    return 0;
  }
  // Takes no more than is there. The caller raises the reserve by this number.
  const used = Math.min(servings, item.available);
  material(s, { itemId: item.id, qty: -used, reason: `${done} in the story` });
  return used;
}
