/*
 * Works out what a job at the forge needs, costs and yields, and whether it may start, without
 * changing the state. forgePlan joins the recipe, the count, the smith's level and the current
 * stock and prices into one JobPlan. startIssue then judges from that plan alone, so a plan has to
 * be made afresh once stock has changed.
 */
import { num, round } from "../../../basics/numbers";
import { derive } from "../../../campaign/figures/derive";
import { signed } from "../../../campaign/figures/skills";
import type { HeroView, Recipe, SellerStock } from "../../../campaign/record";
import { exceeds } from "../booking";
import { materialStock } from "./materials";

/**
 * Fine work multiplies both hours and xp, while a batch shortens the hours only.
 */
const FINE_MULT = 1.4;
const BATCH_MULT = 0.8;
const FINE_LEVEL = 5;
const BATCH_LEVEL = 2;
const MOST_IN_BATCH = 5;

export interface JobOptions {
  fine?: boolean;
  batch?: boolean;
}

/** What making so many of a recipe takes and yields. */
export interface JobPlan {
  n: number;
  batchOk: boolean;
  batch: boolean;
  fineOk: boolean;
  fine: boolean;
  iron: number;
  charcoal: number;
  handles: number;
  hours: number;
  xp: number;
  cost: number;
  value: number;
  profit: number;
  haveIron: number;
  haveCoal: number;
  /** Empty while there is no stock of handles. */
  handleId: string;
  haveHandles: number;
  handlePrice: number;
  /**
   * What is needed beyond the free handles; zero when the stock is enough.
   */
  buyHandles: number;
  seller: string;
  sellerHandles: number;
  /** The quality line. */
  check: string;
}

/** The first trader who sells handles. */
export function handleSeller({ story }: HeroView): SellerStock | undefined {
  return story.sellerStock.find(({ item }) => /handle/i.test(item));
}

function priceOf({ supplies }: HeroView, material: string): number {
  // The first supply whose name contains the word sets the price, so "Tool handle" answers to
  // "handle".
  return num(supplies.find(({ name }) => name.toLowerCase().includes(material))?.price);
}

/** Plans a job before anything is committed. */
export function forgePlan(
  recipe: Recipe,
  count: unknown,
  options: JobOptions,
  s: HeroView,
): JobPlan {
  // A count below one is planned as one; a fraction above one is kept.
  const n = Math.max(1, num(count));
  const { smith, smithCheck } = derive(s);
  const batchOk = smith.level >= BATCH_LEVEL && n >= 2 && n <= MOST_IN_BATCH;
  // A batch is the default where it is allowed and must be declined with false, while fine work
  // must be asked for. Two swords of 3 hours take 3 × 2 × 0.8 = 4.8 hours as a batch.
  const batch = batchOk && options.batch !== false;
  const fineOk = smith.level >= FINE_LEVEL;
  const fine = fineOk && !!options.fine;
  const times = (amount: unknown): number => round(num(amount) * n, 3);
  const [iron, charcoal, handles] = [
    times(recipe.iron),
    times(recipe.charcoal),
    times(recipe.handles),
  ];
  const handlePrice = priceOf(s, "handle");
  // With iron at 0.5, charcoal at 0.1 and handles at 0.3, two swords cost 6 × 0.5 + 4 × 0.1 + 2 ×
  // 0.3 = 4. All handles count here, also those already in stock.
  const cost = round(
    iron * priceOf(s, "iron") + charcoal * priceOf(s, "charcoal") + handles * handlePrice,
  );
  const value = num(recipe.price) * n;
  const stock = materialStock(s, "handles");
  // Without a listed trader the supply counts as endless, so startIssue can't refuse for the
  // seller's sake.
  const seller = handleSeller(s);
  return {
    n,
    batchOk,
    batch,
    fineOk,
    fine,
    iron,
    charcoal,
    handles,
    // To a hair first: 2.5 × 1.4 is no 3.5 to a computer.
    hours: round(num(recipe.hours) * n * (batch ? BATCH_MULT : 1) * (fine ? FINE_MULT : 1), 6),
    xp: Math.round(round(num(recipe.xp) * n * (fine ? FINE_MULT : 1), 6)),
    cost,
    value,
    profit: round(value - cost),
    haveIron: materialStock(s, "iron").free,
    haveCoal: materialStock(s, "charcoal").free,
    handleId: stock.item?.id ?? "",
    haveHandles: stock.free,
    handlePrice,
    buyHandles: round(Math.max(0, handles - stock.free), 3),
    seller: seller?.seller || "Mara",
    sellerHandles: seller ? Math.max(0, num(seller.qty)) : Number.POSITIVE_INFINITY,
    check: fine
      ? `Fine-quality finish: INT smith check ${signed(smithCheck)} vs DC 13 (failure = 2 hr + 1 lb charcoal rework)`
      : "Routine known recipe — no roll needed",
  };
}

/** Why a job can't be started; empty when it can. */
export function startIssue(plan: JobPlan, buys: boolean): string {
  const { iron, haveIron, charcoal, haveCoal, buyHandles, seller, sellerHandles } = plan;
  // A material the job doesn't need can't hold it up, whatever the free amount is.
  const lacks = (need: number, free: number): boolean => need > 0 && exceeds(need, free);
  if (lacks(iron, haveIron) || lacks(charcoal, haveCoal)) {
    return "Not enough free iron or charcoal — buy materials first.";
  }
  // This comes before the question of buying, so a trader's short stock is reported even when no
  // purchase was agreed to.
  if (buyHandles > sellerHandles) {
    return `${seller} only has ${sellerHandles} handle(s) — make fewer, or update her stock in World.`;
  }
  return buyHandles && !buys ? `Short ${buyHandles} handle(s) — tick "buy" or log a purchase.` : "";
}
