/*
 * Lets the players divide gold and pass items between heroes in one dialog. The dialog works on a
 * single mutable plan: a change to a field alters the plan, and the form is then drawn again from
 * it, so what is on screen follows the plan. Campaign state stays untouched until "Share it out",
 * when the plan is checked, turned into plain numbers and given to `splitLoot` within one commit.
 * The heroes are read once, when the dialog opens, and rows, parts and choices rest on that same
 * list.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { isDead } from "../../campaign/figures/conditions";
import { derive } from "../../campaign/figures/derive";
import { purseOf } from "../../campaign/figures/ledger";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { delegate, fields, type Given } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { toast } from "../../kit/notices";
import { gp, qty } from "../../kit/pieces";
import { label, list, type PartyEntry } from "../../rules/heroes/list";
import { evenShares, splitLoot } from "../../rules/party/loot";

/**
 * `isIn` only decides who counts in an even split. Sharing out goes by `amount` alone, so a hero
 * who is not ticked still gets a share that was typed for them.
 */
interface Part {
  isIn: boolean;
  amount: Given;
}

interface Handed {
  /** The giver's id and the item's, as the choice names them. */
  what: string;
  count: Given;
  to: string;
}

/** What the player has entered so far. */
export interface LootPlan {
  gold: Given;
  /**
   * The id of the hero who carries the gold, or an empty string when it was just found.
   */
  from: string;
  /** By hero id. */
  parts: Map<string, Part>;
  items: Handed[];
}

/**
 * Two decimals, but none for whole amounts: 12.5 becomes "12.50" and 12 becomes "12".
 */
const written = (amount: number): string => amount.toFixed(2).replace(/\.00$/, "");

/** Gives every hero who takes part an even share. */
export function splitEvenly({ gold, parts }: LootPlan): void {
  // The filtered list holds the same objects as the map, so writing to `sharing` below changes the
  // plan itself.
  const sharing = [...parts.values()].filter(({ isIn }) => isIn);
  // Everyone is set to zero first, or a hero who was just unticked would keep the earlier share
  // and the sum would be too high.
  for (const part of parts.values()) part.amount = 0;
  for (const [index, share] of evenShares(num(gold), sharing.length).entries()) {
    sharing[index]!.amount = Number(written(share));
  }
}

export function sumLine({ gold, parts }: LootPlan): string {
  const total = num(gold);
  // Without gold there is no total to compare with, so the line stays empty.
  if (!total) return "";
  const sum = [...parts.values()].reduce((all, { amount }) => all + num(amount), 0);
  // The margin forgives floating-point noise but not a missing cent: three shares of 12.33 make
  // 36.99 of 37, a gap of about 0.01, and the line asks for a correction.
  const isRight = Math.abs(sum - total) <= 0.009;
  const verdict = isRight ? " ✓" : " — adjust them or press Split evenly";
  return `Shares add up to ${round(sum)} of ${total} gp${verdict}`;
}

const option = (value: string, words: string, chosen: string): Markup =>
  html`<option value="${value}"${value === chosen && html` selected`}>${words}</option>`;

/**
 * `data-field` picks the handler in `lootDialog` and `data-id` tells it whose part to change. An
 * amount of null leaves the input empty, while 0 is shown as 0.
 */
function shareRow({ id, name, color, away }: PartyEntry, { isIn, amount }: Part): Markup {
  return html`
    <div class="loot-share" style="--hero: ${color}">
      <label class="check"><input type="checkbox" data-field="isIn" data-id="${id}"${isIn && html` checked`}><span>${name}${away && html` <small>away</small>`}</span></label>
      <input type="number" inputmode="decimal" min="0" step="0.01" value="${String(amount ?? "")}" data-field="share" data-id="${id}" aria-label="Share of ${name}">
    </div>`;
}

/** Ids of items are counted per hero: only with the giver's they name one thing. */
const thingOf = (heroId: string, itemId: string): string => `${heroId}/${itemId}`;

/**
 * `index` is the row's place in `plan.items`, and the handlers find the row by it. Rows are only
 * ever added at the end, so an index stays valid while the dialog is open.
 */
function itemRow(
  heroes: readonly PartyEntry[],
  { what, count, to }: Handed,
  index: number,
): Markup {
  // Offers what any hero has on hand, the receiver's own things included; items with a count of
  // zero are left out.
  const things = heroes.flatMap(({ id, name, view }) =>
    derive(view)
      .items.filter(({ onHand }) => onHand > 0)
      .map((item) =>
        option(
          thingOf(id, item.id),
          `${name}: ${item.name} (${qty(item.onHand)} ${item.unit})`,
          what,
        ),
      ),
  );
  return html`
    <div class="loot-item">
      <select data-field="what" data-index="${index}" aria-label="Item">${option("", "— pick an item —", what)}${things}</select>
      <input type="number" min="1" step="1" value="${String(count ?? "")}" data-field="count" data-index="${index}" aria-label="How many">
      <span>to</span>
      <select data-field="to" data-index="${index}" aria-label="Who gets it">${heroes.map((hero) => option(hero.id, label(hero), to))}</select>
    </div>`;
}

/**
 * Draws the whole form from the plan and keeps nothing itself. Each hero passed in must have an
 * entry in `plan.parts`, because the share rows take it without a check.
 */
function planForm(heroes: readonly PartyEntry[], plan: LootPlan): Markup {
  const carriers = heroes.map(({ id, name, view }) =>
    option(id, `${name} is carrying it (${gp(purseOf(view).carried)})`, plan.from),
  );
  return html`
    <div class="form-grid">
      <div class="field"><label>Gold to share (gp)</label>
        <input type="number" inputmode="decimal" min="0" step="0.01" placeholder="e.g. 37" value="${String(plan.gold ?? "")}" data-field="gold"></div>
      <div class="field"><label>Where is the gold now?</label>
        <select data-field="from">${option("", "Just found — add it to the heroes", plan.from)}${carriers}</select></div>
    </div>
    <h3 class="eyebrow">Shares <button type="button" class="btn small ghost" data-act="evenly">Split evenly</button></h3>
    <div class="loot-shares">${heroes.map((hero) => shareRow(hero, plan.parts.get(hero.id)!))}</div>
    <p class="loot-sum" role="status">${sumLine(plan)}</p>
    <h3 class="eyebrow">Hand out items <small>(optional)</small></h3>
    ${plan.items.map((item, index) => itemRow(heroes, item, index))}
    <button type="button" class="btn small ghost" data-act="another">+ Another item</button>`;
}

/**
 * An empty field counts as 0. Text such as "abc", a negative number or an infinite one is refused
 * with a message.
 */
function amountOf(given: Given): number {
  const amount = given === null || given === "" ? 0 : Number(given);
  if (Number.isFinite(amount) && amount >= 0) return amount;
  throw new Refusal("Enter a valid nonnegative amount.");
}

/**
 * Amounts are read before `commit` is called, so a refused one stops everything while the campaign
 * is still unchanged.
 */
function shareOut({ gold, from, parts, items }: LootPlan): void {
  const shares = [...parts].map(([id, { amount }]) => ({ id, amt: round(amountOf(amount)) }));
  // Rows without a chosen item go first: a bad count in a row that nobody filled in must not block
  // the rest.
  const handed = items
    .filter(({ what }) => what)
    .map(({ what, count, to }) => {
      // Only the first slash separates: "H-002/a/b" gives the hero "H-002" and the item "a/b". A
      // hero's id must therefore contain no slash.
      const slash = what.indexOf("/");
      const [giver, itemId] = [what.slice(0, slash), what.slice(slash + 1)];
      return { from: giver, itemId, qty: amountOf(count), to };
    });
  const split = {
    from,
    gold: round(amountOf(gold)),
    shares: shares.filter(({ amt }) => amt > 0),
    items: handed,
  };
  commit("Loot shared", (state) => splitLoot(state, split));
}

/** Shares out gold, and hands items from one hero to another, in one step. */
export function lootDialog(): void {
  const heroes = list(get());
  if (heroes.length < 2) {
    toast("Add another hero first", "bad");
    return;
  }
  // A function, not a constant, because rows are changed in place and two rows must not share one
  // object.
  const blank = (): Handed => ({ what: "", count: 1, to: heroes[0]!.id });
  // Heroes who are away, not present or dead start unticked, but they keep their row and can be
  // ticked by hand.
  const plan: LootPlan = {
    gold: null,
    from: "",
    parts: new Map(
      heroes.map(({ id, away, present, view }) => [
        id,
        { isIn: !away && present && !isDead(view), amount: 0 },
      ]),
    ),
    items: [blank()],
  };
  modal({
    title: "Split the loot",
    wide: true,
    tapOutside: false,
    body: nothing,
    actions: [
      { label: "Cancel" },
      { label: "Share it out", primary: true, onClick: () => shareOut(plan) },
    ],
    onMount(root) {
      const body = root.querySelector<HTMLElement>(".modal-body")!;
      const redraw = (): void => draw(body, planForm(heroes, plan));
      // Wraps a handler so that the form is drawn again after the plan has changed; drawn earlier,
      // the sum line would still show the old amounts.
      const changing =
        (change: (value: Given, data: { id?: string; index?: string }) => void) =>
        (value: Given, data: { id?: string; index?: string }): void => {
          change(value, data);
          redraw();
        };
      // Builds the handler for one property of an item row. The index comes from a data attribute
      // as text, hence the conversion.
      const onItem = (key: keyof Handed) =>
        changing((value, { index }) => {
          Object.assign(plan.items[Number(index)]!, { [key]: value });
        });
      fields(
        body,
        {
          gold: changing((gold) => {
            // New gold is split evenly at once, which overwrites shares typed by hand.
            plan.gold = gold;
            splitEvenly(plan);
          }),
          share: changing((amount, { id }) => {
            // No even split here, or it would undo the amount just typed; only the sum line
            // reacts.
            plan.parts.get(id!)!.amount = amount;
          }),
          count: onItem("count"),
        },
        {
          from: changing((from) => {
            plan.from = String(from);
          }),
          isIn: changing((isIn, { id }) => {
            // Who takes part has changed, so the gold is divided anew among those still ticked.
            plan.parts.get(id!)!.isIn = isIn === true;
            splitEvenly(plan);
          }),
          what: onItem("what"),
          to: onItem("to"),
        },
      );
      delegate(body, {
        evenly() {
          splitEvenly(plan);
          redraw();
        },
        another() {
          plan.items.push(blank());
          redraw();
        },
      });
      // The dialog opens with an empty body; this first drawing fills it.
      redraw();
    },
  });
}
