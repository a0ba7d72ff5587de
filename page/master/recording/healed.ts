import { isRecord } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import type { CampaignState } from "../../campaign/record";
import type { PartyEntry } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { sendsHp } from "../../rules/party/harm";
import { calledFor } from "../../rules/party/names";
import { damageTold } from "../nets/hero-damage";
import { anyOf, narrated } from "../nets/sentences";
import type { Draft } from "./draft";
import { giveTo, partyOf } from "./owners";

const HEALING = anyOf("heal\\w*|cur(?:e|es|ed|ing)|potions?|draughts?|lay\\w* on hands|goodberry");
const BETTER = anyOf(
  "heals?|healed|regains?|recovers?|gets? back|is back|wakes?|opens? (?:her|his|their) eyes",
  "stands? up|breathes? (?:again|easier)|wounds? close|hit points",
);

/** Whether what the reply answers was meant to heal: the last move, or the dice thrown for it. */
function wasHealing({ saga: { turns } }: CampaignState, { turn }: Draft): boolean {
  const place = turns.findIndex(({ id }) => id === turn.id);
  const before = (place < 0 ? turns : turns.slice(0, place)).at(-1);
  return !!before && before.role !== "gm" && HEALING.test(before.text);
}

/** "Tobb's leg closes. He heals 8 hit points" tells of Tobb. */
function isBetter(story: string, { name }: PartyEntry): boolean {
  const named = calledFor(name);
  const told = narrated(story);
  return told.some((sentence, place) => {
    const goesOn = /^(?:He|She|They) /.test(sentence) && told[place - 1]?.includes(named);
    return BETTER.test(sentence) && (goesOn || sentence.includes(named));
  });
}

/**
 * "Ilva heals 6 hit points" with the 6 on the sheet of who cast the spell: they would be hurt by
 * it, and she would go on dying. Healing takes nothing from the healer, so the figure is hers.
 */
export function giveToHealed(draft: Draft): void {
  const { turn, update } = draft;
  const { character } = update;
  const { state, owner: healer, here } = partyOf(draft);
  if (!on(state) || !isRecord(character) || !healer) return;
  const cur = isRecord(character.hp) ? character.hp.cur : character.hp;
  if (!isNumeric(cur) || num(cur) >= healer.view.character.hp.cur) return;
  if (!wasHealing(state, draft)) return;
  const struck = damageTold(turn.text, { combat: update.combat }, healer.id);
  if (struck.some(({ heroId }) => heroId === healer.id)) return;
  const [healed, another] = here.filter((entry) => {
    const { hp } = entry.view.character;
    const fits = entry.id !== healer.id && hp.cur < num(cur) && num(cur) <= hp.max;
    return fits && !sendsHp(state, update, entry.id, healer.id) && isBetter(turn.text, entry);
  });
  if (!healed || another) return;
  const { hp, conditions, ...others } = character;
  giveTo(update, healed, { character: { hp, ...(conditions !== undefined && { conditions }) } });
  if (Object.keys(others).length) update.character = others;
  else delete update.character;
}
