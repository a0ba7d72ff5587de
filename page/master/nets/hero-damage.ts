import { isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { list } from "../../rules/heroes/list";
import { activeId, campaignOf } from "../../rules/heroes/model";
import { registerKeys } from "../../rules/keys/table";
import { changeHp, sendsHp } from "../../rules/party/harm";
import { byName } from "../../rules/party/names";
import type { Draft } from "../recording/draft";
import { blowsTold } from "./blows-told";

/** More than a hero's whole hit points and this is no blow, but a tale. */
const BEYOND_LIFE = 20;

/** The blows that the update records itself, with whom they struck. */
function recordedBlows({ combat }: Loose): { amount: number; target: string }[] {
  if (!isRecord(combat)) return [];
  const blows = [...listOf(combat.damage), ...listOf(combat.actions)].filter(isRecord);
  return blows.map(({ amount, damage, name, target }) => ({
    amount: num(amount ?? damage),
    target: textOf(name ?? target),
  }));
}

type Harm = NonNullable<Draft["turn"]["appHeroDamage"]>[number];

/** Damage that the story deals to heroes and the update doesn't hold, one blow a hero. */
export function damageTold(story: string, update: Loose, owner?: string): Harm[] {
  const state = get();
  const actingId = owner || activeId(state);
  const here = list(state).filter(({ away, present }) => !away && present);
  const heroes = here.map(({ id, name, view }) => ({
    id,
    name,
    acts: id === actingId,
    most: view.character.hp.max + BEYOND_LIFE,
  }));
  const recorded = recordedBlows(update);
  const isRecorded = (heroId: string): boolean =>
    sendsHp(state, update, heroId, actingId) ||
    recorded.some(({ target }) => byName(state, target)?.id === heroId);
  const found = new Map<string, Harm>();
  for (const { who, amount } of blowsTold(story, heroes)) {
    // The same number may be a foe's, told in words that the net takes for the hero's.
    if (!amount || recorded.some((blow) => blow.amount === amount)) continue;
    for (const { id, name, acts, most } of heroes) {
      const isStruck = who.includes(`<${id}>`) || (acts && who.includes("<you>"));
      if (!isStruck || found.has(id) || amount > most) continue;
      found.set(id, { heroId: id, name, amount, active: acts });
    }
  }
  return [...found.values()].filter(({ heroId }) => !isRecorded(heroId));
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
      log.op(html`${changeHp(campaignOf(state), textOf(heroId), "damage", num(amount))}`);
    }
  },
});
