import { isRecord, type Loose } from "../../basics/data";
import { html } from "../../basics/markup";
import { clamp, isNumeric, round } from "../../basics/numbers";
import { textOf, ungrouped } from "../../campaign/figures/collections";
import { purseOf } from "../../campaign/figures/ledger";
import { COIN, coins, stash, toGp } from "../../campaign/figures/money";
import type { HeroView } from "../../campaign/record";
import { isGiven } from "../actions/given";
import { gold, moveGold } from "../actions/gold";
import { entriesOf, explicit } from "../keys/entries";
import type { UpdateKey, UpdateLog } from "../keys/table";

const said = (entry: Loose): unknown => [entry.change, entry.amount].find(isGiven);

/** A change without a word for its coin: -5, "−5" or "1,200". */
function bareChange(entry: Loose): number | undefined {
  const change = said(entry);
  const number = typeof change === "string" ? ungrouped(change.replace(/[−–]/, "-")) : change;
  return isNumeric(number) ? Number(number) : undefined;
}

/** A change that names its coins: "-8 cp", or a count for each coin. */
function coinChange(entry: Loose): number | undefined {
  const change = said(entry);
  if (change === undefined) {
    return Object.keys(COIN).some((coin) => isGiven(entry[coin])) ? toGp(entry) : undefined;
  }
  if (typeof change !== "string" || !/\d/.test(change) || !/[a-z]/i.test(change)) return undefined;
  const gp = toGp(change);
  // "-5 nuggets" names no coin: taken for 0 gp, it would be a payment that nobody made.
  return gp || !/[1-9]/.test(change) ? gp : undefined;
}

const changeOf = (entry: Loose): number | undefined => bareChange(entry) ?? coinChange(entry);

const SMALL_COINS = /(?<![\d.])\d+(?:\.\d+)?\s*(?:cp|sp|copper|silver)\b/gi;

/** "Paid 8 copper" with a change of -0.8 or -8: the words are right, the number slipped. */
function mendSlip(entry: Loose, log: UpdateLog): number | undefined {
  const change = bareChange(entry);
  const [named, other] = textOf(entry.desc).match(SMALL_COINS) ?? [];
  if (change === undefined || !named || other) return undefined;
  const want = toGp(named);
  const size = Math.abs(change);
  if (!want || ![10, 100].some((times) => Math.abs(size - want * times) < 1e-9)) return undefined;
  log.warn(html`Read "${named}" as ${coins(want)}, not ${coins(size)}`);
  return Math.sign(change) * want;
}

function changeGold(state: HeroView, value: unknown, log: UpdateLog): void {
  for (const entry of entriesOf("gold", value)) {
    const id = textOf(entry.id);
    if (id && state.ledger.some((row) => row.id === id)) {
      log.warn(html`Skipped gold entry ${id} — already in the ledger`);
      continue;
    }
    const row = gold(state, { ...entry, change: mendSlip(entry, log) ?? changeOf(entry) });
    const figure = coins(row.change, { sign: true });
    const tone = row.change > 0 ? "good" : "plain";
    log.op(html`${figure} — ${row.desc}`, { kind: "gold", figure, text: row.desc, tone });
  }
}

const STORED = /stor|stash|strongbox|safe|bank|home|forge|workshop|camp|away/i;

/** Moves coin between the pocket and the stored gold; none is made or spent. */
function moveCoin(state: HeroView, value: unknown, log: UpdateLog): void {
  const { gp, amount, qty, to, why } = isRecord(value) ? value : { gp: value };
  const asked = gp ?? amount ?? qty;
  const all = /^\s*all\s*$/i.test(textOf(asked));
  const storing = STORED.test(textOf(to)) || toGp(asked) < 0;
  const { carried, forge } = purseOf(state);
  const store = stash(state).name.toLowerCase();
  const there = Math.max(0, storing ? carried : forge);
  const wanted = all ? there : round(Math.abs(toGp(asked)));
  const moved = round(clamp(wanted, 0, there));
  if (!moved) {
    log.warn(html`No gold moved: nothing in ${storing ? "the pocket" : store}`);
    return;
  }
  moveGold(state, storing ? carried - moved : carried + moved);
  const short = moved < wanted && ` (only ${moved} gp was there)`;
  const reason = textOf(why) && ` (${textOf(why)})`;
  log.op(html`${moved} gp → ${storing ? store : "pocket"}${short}${reason}`);
}

export const moneyKeys: readonly UpdateKey[] = [
  {
    key: "gold",
    taught: 'list of {"desc", "change", "category", "purse": "carried"}',
    check: explicit("gold", "change", changeOf),
    apply: changeGold,
  },
  {
    key: "moveGold",
    taught: '{"gp": amount or "all", "to": "carried" or "stored"}',
    apply: moveCoin,
  },
];
