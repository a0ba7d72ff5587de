import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { campaignOf, idOf } from "../../rules/heroes/model";
import { sendsHp } from "../../rules/party/harm";
import { byName } from "../../rules/party/names";
import { blowsTold } from "./blows-told";
import { AMOUNT, GOT, HEALED, PAID, PRICED } from "./books-signs";
import { narrated, quoted, UNREAL } from "./sentences";

export type BooksProposal = NonNullable<GameMasterTurn["booksCheck"]>[number];

const MOST_COIN = 2;
const MOST = 4;

/** Keys that move coin themselves: asked beside them, the same payment would count twice. */
const COIN_KEYS = ["gold", "moveGold", "heroes"];

function coinIn(sentence: string): BooksProposal | undefined {
  const amounts = sentence.match(AMOUNT) ?? [];
  const amount = toGp(amounts.join(" "));
  if (!amount || sentence.endsWith("?")) return undefined;
  const marked = sentence.replace(AMOUNT, "#");
  if (UNREAL.test(marked) || PRICED.test(marked)) return undefined;
  const isPaid = PAID.some((sign) => sign.test(marked));
  const isGot = GOT.some((sign) => sign.test(marked));
  if (isPaid === isGot) return undefined;
  return { kind: "gold", amount: isPaid ? -amount : amount, text: quoted(sentence) };
}

function healingIn(sentence: string): BooksProposal | undefined {
  if (sentence.endsWith("?") || UNREAL.test(sentence)) return undefined;
  for (const sign of HEALED) {
    const points = num(sign.exec(sentence)?.groups?.points);
    if (points) return { kind: "heal", amount: points, text: quoted(sentence) };
  }
  return undefined;
}

/** The first blow that strikes the hero; the sentences around one may soften it. */
function harmIn(hero: HeroView, story: string): BooksProposal[] {
  const you = { id: idOf(hero), name: hero.character.name, acts: true };
  const blow = (text: string) => blowsTold(text, [you]).find(({ amount }) => amount > 0)?.amount;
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
