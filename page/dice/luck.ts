import type { CampaignState } from "../campaign/record";
import type { RollRequest } from "../campaign/record/saga";
import { list } from "../rules/heroes/list";

export type Verdict = "few" | "low" | "high" | "normal";

/** Every d20 that one hero rolled for the story. */
export interface Luck {
  name: string;
  /** How often each face came up, at the face's own place; place 0 is never used. */
  counts: number[];
  n: number;
  /** Without advantage and disadvantage, which keep the better or worse of two. */
  plain: number;
  plainSum: number;
  adv: number;
  dis: number;
  avg: number | null;
  /** Between these a fair d20's average lies, 95 times of 100. */
  low: number | null;
  high: number | null;
  verdict: Verdict;
}

const NOBODY = "Hero not recorded";
const MEAN = 10.5;
const SPREAD = Math.sqrt(399 / 12);
const ENOUGH = 20;

interface Counted extends RollRequest {
  nat: number;
}

const isCounted = (roll: RollRequest): roll is Counted =>
  roll.done && Number.isInteger(roll.nat) && roll.nat! >= 1 && roll.nat! <= 20;

type Heroes = ReturnType<typeof list>;

function ownerOf({ rollerId, line = "" }: Counted, heroes: Heroes, atKeyboard: string): string {
  if (heroes.length < 2) return atKeyboard;
  const owner =
    heroes.find(({ id }) => id === rollerId) ??
    heroes.find(({ name }) => line.startsWith(`${name} — `));
  return owner?.name ?? NOBODY;
}

/** Rolls of older releases carry no mode, but their line tells it. */
const TOLD: readonly (readonly [words: RegExp, mode: "plain" | "dis" | "adv"])[] = [
  [/cancel/i, "plain"],
  [/disadvantage/i, "dis"],
  [/advantage/i, "adv"],
];

function modeOf({ mode, line = "" }: Counted): "plain" | "dis" | "adv" {
  if (mode) return mode === "adv" || mode === "dis" ? mode : "plain";
  return TOLD.find(([words]) => words.test(line))?.[1] ?? "plain";
}

function judged(luck: Luck): Luck {
  const { plain, plainSum } = luck;
  if (!plain) return luck;
  const avg = plainSum / plain;
  const band = (2 * SPREAD) / Math.sqrt(plain);
  const [low, high] = [MEAN - band, MEAN + band];
  const verdict = avg < low ? "low" : avg > high ? "high" : "normal";
  return { ...luck, avg, low, high, verdict: plain < ENOUGH ? "few" : verdict };
}

/** How the d20 fell for each hero in the story; who rolled most comes first. */
export function luck(state: CampaignState): Luck[] {
  const found = new Map<string, Luck>();
  const rolls = state.saga.turns.flatMap((turn) => (turn.role === "gm" ? (turn.rolls ?? []) : []));
  const heroes = list(state);
  for (const roll of rolls.filter(isCounted)) {
    const name = ownerOf(roll, heroes, state.character.name);
    const own = found.get(name) ?? {
      name,
      counts: Array<number>(21).fill(0),
      n: 0,
      plain: 0,
      plainSum: 0,
      adv: 0,
      dis: 0,
      avg: null,
      low: null,
      high: null,
      verdict: "few" as const,
    };
    found.set(name, own);
    own.counts[roll.nat]!++;
    own.n++;
    const mode = modeOf(roll);
    own[mode]++;
    if (mode === "plain") own.plainSum += roll.nat;
  }
  return [...found.values()].map(judged).sort((one, other) => other.n - one.n);
}
