import { asText, isRecord } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import { get } from "../live/open";
import type { HeroView } from "../record";
import { FIRST_ID } from "../saves/keys";

/** What each coin is worth in gold pieces. */
export const COIN = { pp: 10, gp: 1, ep: 0.5, sp: 0.1, cp: 0.01 } as const;

type CoinName = keyof typeof COIN;

const COIN_WORDS: ReadonlyMap<string, CoinName> = new Map([
  ["platinum", "pp"],
  ["gold", "gp"],
  ["electrum", "ep"],
  ["silver", "sp"],
  ["copper", "cp"],
  ["coin", "gp"],
  ["coins", "gp"],
]);

const coinNames = Object.keys(COIN) as CoinName[];
// Without the look behind, a text of many thousand digits would be tried from each of them.
const COIN_AMOUNT = new RegExp(
  `(?<!\\d)(\\d+(?:\\.\\d+)?|\\.\\d+)\\s*(${[...coinNames, ...COIN_WORDS.keys()].join("|")})\\b`,
  "gi",
);

/** A written amount with a plain minus sign and without commas: "−1,200" is "-1200". */
function plainAmount(amount: unknown): string {
  return asText(amount ?? "")
    .replace(/[−–]/g, "-")
    .replaceAll(",", "");
}

/** Gold pieces from a number, a text such as "2 sp 5 cp", or a record of coin counts. */
export function toGp(amount: unknown): number {
  if (typeof amount === "number") return num(amount);
  if (isRecord(amount)) {
    return round(
      coinNames.reduce((sum, coin) => sum + num(plainAmount(amount[coin])) * COIN[coin], 0),
    );
  }
  const text = plainAmount(amount);
  if (!/[a-z]/i.test(text)) return num(text);
  let total = 0;
  for (const [, count, word] of text.matchAll(COIN_AMOUNT)) {
    const name = word!.toLowerCase();
    total += num(count) * COIN[COIN_WORDS.get(name) ?? (name as CoinName)];
  }
  return /^\s*-/.test(text) ? 0 - round(total) : round(total);
}

const grouped = new Intl.NumberFormat("en-US");

/** The amount in gold, silver and copper: "18 gp 2 sp 4 cp". */
export function coins(gp: unknown, { sign = false }: { sign?: boolean } = {}): string {
  const amount = num(gp);
  const copper = Math.round(Math.abs(amount) * 100);
  if (!copper) return "0 gp";
  const counts: [count: number, coin: CoinName][] = [
    [Math.floor(copper / 100), "gp"],
    [Math.floor((copper % 100) / 10), "sp"],
    [copper % 10, "cp"],
  ];
  const text = counts
    .filter(([count]) => count > 0)
    .map(([count, coin]) => `${grouped.format(count)} ${coin}`)
    .join(" ");
  if (amount < 0) return `−${text}`;
  return sign ? `+${text}` : text;
}

export interface Stash {
  name: string;
  /** A short word for it, in lower case. */
  short: string;
  where: string;
}

/** Where the gold lies that a hero doesn't carry. */
export function stash(state: HeroView = get()): Stash {
  const { id, modules, labels } = state.campaign;
  if (!modules.includes("business")) {
    return {
      name: "Stored gold",
      short: "stored",
      where: "At home, a bank or camp — not on you",
    };
  }
  const business = labels.business || "Workshop";
  const short = business.toLowerCase();
  return {
    name: `${business} strongbox`,
    short,
    where: `Safe at ${id === FIRST_ID ? "The Iron Wumple" : `your ${short}`}`,
  };
}
