// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { derive } from "../../campaign/figures/derive";
import type { RollResult } from "../../campaign/figures/rolls";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import type { CampaignState, Combatant } from "../../campaign/record";
import { dice } from "../../dice";
import { heroWith } from "../../rules/gear/samples";
import { ensure } from "../../rules/spells/record";
import { TW } from "../../tw";
import "../../rules/party";
import "../attack";
import { attackFoe } from "./blows";
import { castAt } from "./casting";

const BOW = { name: "Bow", category: "Weapon", props: "1d8 piercing · range 80/320 · ammunition" };

/**
 * A total of 4 stays under the goblin's AC of 13. The shown promise is already resolved, so no
 * test waits for dice to settle.
 */
const miss = { natural: 2, total: 4, crit: false, shown: Promise.resolve() };
/**
 * Stands in for every roll in both tests and records the options that the last check reads.
 */
const roll = vi.spyOn(dice, "roll").mockReturnValue(miss as unknown as RollResult);

/** A goblin before the hero. */
function fight(state: CampaignState): Combatant {
  insertDisk();
  setState(state);
  const foe = { id: "g", name: "Goblin", hp: 7, maxHp: 7, ac: 13, init: 3, initBonus: 0 };
  // A commit of its own, so that the undo in a test takes back the shot or the cast and leaves the
  // fight.
  commit("Fight", ({ combat }) => {
    Object.assign(combat, { active: true, list: [{ ...foe, conditions: [] }] });
  });
  // Hands back the row held in the state, not the local object it was made from.
  return get().combat.list[0]!;
}

test("a shot that missed is taken back with one press, arrow and all", async () => {
  const state = heroWith({ ranged: BOW }, [{ name: "Arrows", category: "Ammunition", qty: 5 }]);
  state.character.attacks = [TW.equipment!.wielded(state)!];
  const foe = fight(state);
  const arrows = () => derive().items.find(({ name }) => name === "Arrows")?.onHand;

  attackFoe(foe);
  // The miss is written only after the attack's promises have run, hence the wait.
  await vi.waitFor(() => expect(get().combat.log[0]?.text).toContain("miss"));
  expect(arrows()).toBe(4);
  // The label shows which step was undone. The miss line goes with it, leaving five arrows and an
  // empty log.
  expect(undo()).toBe("Fired 1 Arrows");
  expect([arrows(), get().combat.log.length]).toEqual([5, 0]);
});

test("so is a spell with its slot; a halfling throws a 1 again, with weapons and spells alike", async () => {
  const state = heroWith({ mainHand: { name: "Mace", category: "Weapon", props: "1d6" } });
  Object.assign(state.character, { ancestry: "Lightfoot halfling", classPath: "Cleric" });
  ensure(state);
  state.character.attacks = [TW.equipment!.wielded(state)!];
  const foe = fight(state);
  castAt(foe, "Guiding Bolt");
  await vi.waitFor(() => expect(get().combat.log[0]?.text).toContain("miss"));
  // One slot of level 1 is spent, although the spell missed.
  expect(get().character.spellcasting?.used).toEqual({ 1: 1 });
  expect(undo()).toBe("Cast Guiding Bolt");
  expect([get().character.spellcasting?.used, get().combat.log.length]).toEqual([{}, 0]);

  // Without spells the mace is the only way to attack, so attackFoe rolls at once and opens no
  // form.
  get().character.spellcasting = undefined;
  attackFoe(foe);
  // The last two rolls are the spell's attack and then the mace's; both must carry the halfling's
  // luck.
  expect(roll.mock.calls.slice(-2).map(([{ lucky }]) => lucky)).toEqual([true, true]);
});
