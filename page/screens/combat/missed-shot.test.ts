// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { derive } from "../../campaign/figures/derive";
import type { RollResult } from "../../campaign/figures/rolls";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { dice } from "../../dice";
import { heroWith } from "../../rules/gear/samples";
import { TW } from "../../tw";
import "../../rules/party";
import "../attack";
import { attackFoe } from "./blows";

const BOW = { name: "Bow", category: "Weapon", props: "1d8 piercing · range 80/320 · ammunition" };

test("a shot that missed is taken back with one press, arrow and all", async () => {
  insertDisk();
  const state = heroWith({ ranged: BOW }, [{ name: "Arrows", category: "Ammunition", qty: 5 }]);
  state.character.attacks = [TW.equipment!.wielded(state)!];
  setState(state);
  const foe = { id: "g", name: "Goblin", hp: 7, maxHp: 7, ac: 13, init: 3, initBonus: 0 };
  commit("Fight", ({ combat }) => {
    Object.assign(combat, { active: true, list: [{ ...foe, conditions: [] }] });
  });
  const miss = { natural: 2, total: 4, crit: false, shown: Promise.resolve() };
  vi.spyOn(dice, "roll").mockReturnValue(miss as unknown as RollResult);
  const arrows = () => derive().items.find(({ name }) => name === "Arrows")?.onHand;

  attackFoe(get().combat.list[0]!);
  await vi.waitFor(() => expect(get().combat.log[0]?.text).toContain("miss"));
  expect(arrows()).toBe(4);
  expect(undo()).toBe("Fired 1 Arrows");
  expect([arrows(), get().combat.log.length]).toEqual([5, 0]);
});
