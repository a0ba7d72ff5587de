import { isRecord, type Loose, listOf, own } from "../../basics/data";
import { html } from "../../basics/markup";
import { clamp, isNumeric, round } from "../../basics/numbers";
import { textOf, ungrouped } from "../../campaign/figures/collections";
import { purseOf } from "../../campaign/figures/ledger";
import { COIN, coins, stash, toGp } from "../../campaign/figures/money";
import { statusTone } from "../../campaign/figures/tones";
import type { HeroView, Purse } from "../../campaign/record";
import { isGiven } from "../actions/given";
import { gold, moveGold } from "../actions/gold";
import { purseFor } from "../economy/booking";
import { entriesOf, explicit } from "../keys/entries";
import type { UpdateKey, UpdateLog } from "../keys/table";
import { questOf } from "./quests";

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

/** The contract or quest that the same update ends, when the coin is just its pay. */
function paidWork(state: HeroView, change: unknown, block: Readonly<Loose>): string | undefined {
  const upsert = own(block, "upsert");
  const told = [own(block, "quests"), isRecord(upsert) && upsert.contracts]
    .flatMap(listOf)
    .filter(isRecord)
    .filter(({ status }) => statusTone(status) === "good");
  const ended = told.map(({ id, title, name }) =>
    questOf(state, textOf(id), textOf(title ?? name), true),
  );
  const [paid, another] = state.contracts.filter(
    (one) => one.pay && one.pay === change && ended.includes(one),
  );
  return another ? undefined : paid?.id;
}

/**
 * Where coin goes or comes from when the reply doesn't say: to the strongbox of who has one. The
 * others have it on them, or a reward paid into their hand would lie in a bank they never saw.
 */
const usualPurse = (state: HeroView, change: number): Purse | undefined =>
  state.campaign.modules.includes("business") ? undefined : purseFor(state, change);

function bookGold(state: HeroView, value: unknown, log: UpdateLog, block: Readonly<Loose>): void {
  for (const entry of entriesOf("gold", value)) {
    const id = textOf(entry.id);
    if (id && state.ledger.some((row) => row.id === id)) {
      log.warn(html`Skipped gold entry ${id} — already in the ledger`);
      continue;
    }
    const change = mendSlip(entry, log) ?? changeOf(entry);
    const relatedId = entry.relatedId ?? paidWork(state, change, block);
    const purse = entry.purse ?? usualPurse(state, change ?? 0);
    const row = gold(state, { ...entry, change, relatedId, purse });
    const figure = coins(row.change, { sign: true });
    const tone = row.change > 0 ? "good" : "plain";
    log.op(html`${figure} — ${row.desc}`, { kind: "gold", figure, text: row.desc, tone });
  }
}

const STORED = /stor|stash|strongbox|safe|bank|home|forge|workshop|camp|away/i;

/** What a move of coin asks for, and what lies where it would come from. */
function readMove(state: HeroView, value: unknown) {
  const { gp, amount, qty, to, why } = isRecord(value) ? value : { gp: value };
  const asked = gp ?? amount ?? qty;
  const storing = STORED.test(textOf(to)) || toGp(asked) < 0;
  const { carried, forge } = purseOf(state);
  const there = Math.max(0, storing ? carried : forge);
  const all = /^\s*all\s*$/i.test(textOf(asked));
  const wanted = all ? there : round(Math.abs(toGp(asked)));
  return { storing, carried, there, all, wanted, why: textOf(why) };
}

/** Moves coin between the pocket and the stored gold; none is made or spent. */
function moveCoin(state: HeroView, value: unknown, log: UpdateLog): void {
  const { storing, carried, there, wanted, why } = readMove(state, value);
  const store = stash(state).name.toLowerCase();
  const moved = round(clamp(wanted, 0, there));
  if (!moved) {
    log.warn(html`No gold moved: nothing in ${storing ? "the pocket" : store}`);
    return;
  }
  moveGold(state, storing ? carried - moved : carried + moved);
  const short = moved < wanted && ` (only ${moved} gp was there)`;
  const reason = why && ` (${why})`;
  log.op(html`${moved} gp → ${storing ? store : "pocket"}${short}${reason}`);
}

/** Coin that is taken out for a purchase is in the pocket before it is spent from there. */
function isTakenFirst(state: HeroView, value: unknown): boolean {
  const { storing, all, wanted, there } = readMove(state, value);
  return !storing && !all && wanted <= there;
}

function changeGold(state: HeroView, value: unknown, log: UpdateLog, block: Readonly<Loose>): void {
  const move = own(block, "moveGold");
  const isFirst = !!move && isTakenFirst(state, move);
  if (isFirst) moveCoin(state, move, log);
  bookGold(state, value, log, block);
  if (move && !isFirst) moveCoin(state, move, log);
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
    // Beside "gold" its place depends on the direction: changeGold has done it.
    apply: (state, value, log, block) => {
      if (!own(block, "gold")) moveCoin(state, value, log);
    },
  },
];
