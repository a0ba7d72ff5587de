import { isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { literally, sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { applyHp } from "../../rules/actions/hit-points";
import { list, type PartyEntry } from "../../rules/party/list";
import { activeId, campaignOf, withHero } from "../../rules/party/model";
import { registerKeys } from "../../rules/update/table";
import type { Draft } from "../recording/draft";
import { anyOf, sentencesOf } from "./sentences";

const AMOUNT =
  /\b(\d{1,3})\s+(?:points?\s+of\s+)?(?:(?:acid|bludgeoning|cold|fire|force|lightning|necrotic|piercing|poison|psychic|radiant|slashing|thunder)\s+)?damage\b/i;
const MAYBE =
  /\b(?:if|unless|would|could|might|may|on a (?:fail|failed|failure|miss)|on failure|or take|or suffer|risk)\b/i;
const TAKES = anyOf("take takes took suffer suffers suffered lose loses lost");
const DEALS = anyOf("deal deals dealt dealing inflict inflicts inflicted");
const YOU_DEAL = /\byou(?:\s+\w+)?\s+(?:deal|inflict)\b/i;
const AT_YOU = /\b(?:to|at|into)\s+your?\b/i;
const HURTS = anyOf(`
  snap snaps snapped bite bites bit claw claws clawed strike strikes struck hit hits
  slash slashes slashed stab stabs stabbed lunge lunges rake rakes raked catch catches caught
  scratch scratches scratched punch punches punched slam slams slammed pierce pierces pierced
  burn burns burned sting stings stung shoot shoots shot gore gores gored trample tramples
  crush crushes crushed sear sears seared graze grazes grazed wound wounds wounded
  take takes took suffer suffers suffered lose loses lost
  needle dart blade teeth fang fangs trap explode explodes blast`);
/** More than a hero's whole hit points and this is no blow, but a tale. */
const BEYOND_LIFE = 20;

/** How a story speaks of one hero; the one who acts is "you" as well. */
interface Spoken {
  hero: PartyEntry;
  acts: boolean;
  named: RegExp;
  first: RegExp;
}

function spoken(hero: PartyEntry, actingId: string): Spoken {
  const name = hero.name.trim();
  const first = literally(name.split(/\s/)[0]!);
  const whole = (words: string): string => `(?<![\\p{L}\\p{N}])(?:${words})(?![\\p{L}\\p{N}])`;
  return {
    hero,
    acts: hero.id === actingId,
    named: new RegExp(whole(`${literally(name)}|${first}`), "iu"),
    first: new RegExp(`^\\W*${whole(first)}`, "iu"),
  };
}

const isMeant = ({ acts, named, first }: Spoken, sentence: string, before: string): boolean =>
  named.test(sentence) ||
  (named.test(before) && !first.test(before)) ||
  (acts && /\byour?\b/i.test(sentence));

/** The hero's own blow, told in the same words. */
function strikes({ acts, named, first }: Spoken, sentence: string): boolean {
  const opening = sentence.split(/[,;:]/)[0]!;
  const begins = first.test(opening) || /^\W*your?\b/i.test(opening);
  if (begins && !TAKES.test(opening)) return true;
  if (acts && YOU_DEAL.test(sentence)) return true;
  const deals = DEALS.exec(sentence);
  return !!deals && named.test(sentence.slice(0, deals.index)) && !AT_YOU.test(sentence);
}

function anotherTakesIt({ acts, named }: Spoken, sentence: string): boolean {
  const takes = TAKES.exec(sentence);
  if (!takes) return false;
  const taker = sentence.slice(0, takes.index);
  return !named.test(taker) && !(acts && /\byou\b/i.test(taker));
}

/** Whether the update tells this hero's hit points itself. */
function isSent({ hero, acts }: Spoken, { character, heroes }: Loose): boolean {
  const hasHp = (sheet: unknown): boolean => isRecord(sheet) && sheet.hp !== undefined;
  if (acts && hasHp(character)) return true;
  if (!isRecord(heroes)) return false;
  return Object.entries(heroes).some(
    ([name, entry]) => sameName(name, hero.name) && isRecord(entry) && hasHp(entry.character),
  );
}

/** What the update takes from foes: the same number in the story is theirs. */
function foesDamage({ combat }: Loose): number[] {
  if (!isRecord(combat)) return [];
  const blows = [...listOf(combat.damage), ...listOf(combat.actions)].filter(isRecord);
  return blows.map((blow) => num(blow.amount ?? blow.damage));
}

type Harm = NonNullable<Draft["turn"]["appHeroDamage"]>[number];

/** Damage that the story deals to heroes and the update doesn't hold, one blow a hero. */
export function damageTold(story: string, update: Loose, owner?: string): Harm[] {
  const state = get();
  const actingId = owner || activeId(state);
  const heroes = list(state)
    .filter(({ away, present }) => !away && present)
    .map((hero) => spoken(hero, actingId))
    .filter((one) => !isSent(one, update));
  const foes = foesDamage(update);
  const found = new Map<string, Harm>();
  let before = "";
  for (const sentence of sentencesOf(story)) {
    const amount = num(AMOUNT.exec(sentence)?.[1]);
    const isBlow = amount > 0 && !foes.includes(amount) && !MAYBE.test(sentence);
    const hurt = isBlow && HURTS.test(`${before} ${sentence}`);
    const victim = hurt
      ? heroes.find(
          (one) =>
            !found.has(one.hero.id) &&
            isMeant(one, sentence, before) &&
            !strikes(one, sentence) &&
            !anotherTakesIt(one, sentence) &&
            amount <= one.hero.view.character.hp.max + BEYOND_LIFE,
        )
      : undefined;
    if (victim) {
      const { id, name } = victim.hero;
      found.set(id, { heroId: id, name, amount, active: victim.acts });
    }
    before = sentence;
  }
  return [...found.values()];
}

export function heroDamage({ turn, update, changes }: Draft): void {
  if (turn.badBlock) return;
  const found = damageTold(turn.text, update, turn.heroId);
  if (!found.length) return;
  changes.heroDamage = found.map(({ heroId, amount }) => ({ heroId, amount }));
  changes.summary ||= `App recorded damage to ${found.map(({ name }) => name).join(" and ")}`;
  turn.appHeroDamage = found;
  for (const { name, amount } of found) {
    turn.warnings.push(`${name} −${amount} HP (from the story). Undo takes it back.`);
  }
}

/** Never taught: what the Game Master itself sends of hit points is stored as it sends it. */
registerKeys({
  key: "heroDamage",
  apply: (state, value, log) => {
    for (const { heroId, amount } of listOf(value).filter(isRecord)) {
      withHero(campaignOf(state), textOf(heroId), (hero) => {
        const { character } = hero;
        applyHp(hero, "damage", num(amount));
        const { cur, max } = character.hp;
        log.op(html`${character.name} −${num(amount)} HP (${cur}/${max})`);
      });
    }
  },
});
