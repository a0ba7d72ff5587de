import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { campaignOf, idOf } from "../../rules/heroes/model";
import { sendsHp } from "../../rules/party/harm";
import { byName } from "../../rules/party/names";
import { blowsTold, marker } from "./blows-told";
import { AMOUNT, coinMoved, POINTS, pointsHealed } from "./books-signs";
import { inDigits } from "./in-digits";
import { narrated, quoted } from "./sentences";

export type BooksProposal = NonNullable<GameMasterTurn["booksCheck"]>[number];

/** Puts a mark in the place of "you". */
const asYou = marker([]);
const MOST_COIN = 2;
const MOST = 4;

/** Keys that move coin themselves: asked beside them, the same payment would count twice. */
const COIN_KEYS = ["gold", "moveGold", "heroes"];

function coinIn(sentence: string): BooksProposal | undefined {
  const marked = inDigits(sentence).replace(AMOUNT, (coins) => `#${toGp(coins)}`);
  const amount = coinMoved(asYou(marked));
  return amount ? { kind: "gold", amount, text: quoted(sentence) } : undefined;
}

/** The coin that a story says to have changed hands, what was paid below 0. */
export const coinTold = (story: string): number[] =>
  narrated(story).flatMap((sentence) => coinIn(sentence)?.amount ?? []);

function healingIn(sentence: string): BooksProposal | undefined {
  const amount = pointsHealed(asYou(inDigits(sentence).replace(POINTS, "#$<points>")));
  return amount ? { kind: "heal", amount, text: quoted(sentence) } : undefined;
}

/** The first blow that strikes the hero; the sentences around one may soften it. */
function harmIn(hero: HeroView, story: string): BooksProposal[] {
  const you = { id: idOf(hero), name: hero.character.name, acts: true };
  const blow = (text: string) =>
    blowsTold(inDigits(text), [you]).find(({ amount }) => amount > 0)?.amount;
  const amount = blow(story);
  if (!amount || amount > hero.character.hp.max) return [];
  const text = narrated(story).find((sentence) => blow(sentence) === amount) ?? "";
  return [{ kind: "damage", amount, text: quoted(text) }];
}

/** Whether the update moves the hero's hit points by itself, in any of its ways. */
function movesHp(hero: HeroView, update: Loose): boolean {
  const id = idOf(hero);
  const { combat, rest } = update;
  const rows = isRecord(combat) ? [combat.damage, combat.heal, combat.actions].flatMap(listOf) : [];
  const isMeant = (row: unknown): boolean =>
    isRecord(row) && byName(hero, textOf(row.name ?? row.target))?.id === id;
  return !!rest || sendsHp(campaignOf(hero), update, id, id) || rows.some(isMeant);
}

/** Coin and hit points that the story moves and the update doesn't hold. */
export function booksCheck(hero: HeroView, update: Loose, story: string): BooksProposal[] {
  const sentences = narrated(story);
  const found = (find: (sentence: string) => BooksProposal | undefined, most: number) =>
    sentences.flatMap((sentence) => find(sentence) ?? []).slice(0, most);
  const hasCoin = COIN_KEYS.some((key) => has(update, key));
  const points = movesHp(hero, update) ? [] : [...harmIn(hero, story), ...found(healingIn, 1)];
  return [...(hasCoin ? [] : found(coinIn, MOST_COIN)), ...points].slice(0, MOST);
}
