// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from "vitest";
import { plain } from "../../basics/markup";
import { derive } from "../../campaign/figures/derive";
import { open, setState } from "../../campaign/live/open";
import type { Coop } from "../../campaign/neighbours";
import { views } from "../../kit/views";
import { fighter, fightOf } from "../../rules/combat/samples";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import "../../kit/ui";
import ".";
import { combatClicks } from "./steps";

// Both objects are shared across the module, so a guest's seat left in place would leak into later
// tests.
afterEach(() => {
  open.remote = false;
  delete TW.coop;
});

test("a guest's blow is a move in the story, and the order of the fight is the host's", () => {
  const state = fightOf(partyOf("Ash", "Birch"), fighter("Goblin", { id: "g", hp: 7, maxHp: 7 }));
  state.character.attacks = [{ name: "Bite", bonus: 3, damage: "1d4", type: "", natural: true }];
  setState(state);
  const screen = views.find(({ id }) => id === "combat")!;
  // A function, because the same state is drawn twice, once as host and once as guest.
  const buttons = () => plain(screen.render(document.body, state, derive()));
  expect(buttons()).toContain("Next turn");
  open.remote = true;
  TW.coop = { role: "guest", heroId: "H-001", guests: new Map() } as unknown as Coop;
  // Returns true, as for a move that was sent; toldAsMove turns to the story only then.
  TW.sendMove = vi.fn(() => true);
  // The bite is the goblin's only attacker's choice, so it is sent at once and no form opens.
  combatClicks.atkFoe!({ id: "g" }, document.body, new MouseEvent("click"));
  expect(TW.sendMove).toHaveBeenCalledExactlyOnceWith("I attack Goblin with my Bite.");
  expect(buttons()).not.toContain("Next turn");
});
