/*
 * Checks that losing a worn item by any of several routes empties its slot and lowers the armor
 * class on the sheet and in the running fight alike. Each case calls clad for a fresh live
 * campaign, then makes one change, and only then reads the state again, since a committed update
 * may put another one in its place.
 */
import { expect, test } from "vitest";
import { get, setState } from "../../campaign/live/open";
import { migrate } from "../../campaign/migrate";
import { material } from "../actions/items";
import { core } from "../core";
import { pack } from "../heroes/model";
import { ensure } from "../party/ensure";
import { transfer } from "../party/gifts";
import { partyOf } from "../party/samples";
import "../update";
import { remove } from "../update/records";
import { gearAC } from "./armor-class";
import { heroWith } from "./samples";

/** Ash in chain mail with a shield, armor class 18, in a fight with Birch beside. */
function clad(): void {
  const state = heroWith({ body: { name: "Chain mail" }, offHand: { name: "Shield" } });
  // Chain mail gives 16 and the shield 2. The sheet has to agree with the gear, because a
  // differing number counts as the player's own and is kept.
  state.character.ac = 18;
  state.meta.location = "Mill";
  const { heroes, usedIds } = ensure(state);
  heroes.push({ id: "H-002", player: "", color: "#abc", bundle: pack(partyOf("Birch")) });
  usedIds.push("H-002");
  // The fight starts after the armor class is set, as its list holds a figure of its own for the
  // hero.
  core.applyUpdate(state, { combat: { start: true, foes: [{ name: "Ooze" }] } });
  setState(migrate(state));
}

/**
 * Returns a function, so the preview is made when the case runs, after clad, and not while the
 * table is built.
 */
const land = (update: object) => (): void => {
  core.commitUpdate(core.previewUpdate(update).next, "GM: Something");
};

const SHIELD = "EQ-002";

// Losing the shield takes 2 from 18. Acid leaves the shield but turns the mail's 16 into 14, which
// makes 16 as well. Adding one and using one in the same update leaves one, so nothing comes off.
test.each([
  [16, "used up in a reply", land({ items: [{ itemId: SHIELD, qty: -1 }] })],
  [16, "recorded by the player", () => material(get(), { itemId: SHIELD, qty: -1 })],
  [16, "given away", () => transfer(get(), "H-001", "H-002", { itemId: SHIELD, qty: 1 })],
  [16, "removed from the list", () => remove(get(), "items", SHIELD)],
  [16, "put into storage", land({ upsert: { items: [{ id: SHIELD, location: "Storage" }] } })],
  [16, "taken off on the sheet", land({ character: { equipped: { offHand: "" } } })],
  [
    16,
    "eaten by acid",
    land({ upsert: { items: [{ id: "EQ-001", props: "AC 14 · heavy armor" }] } }),
  ],
  [18, "still there once", land({ items: [1, -1].map((qty) => ({ itemId: SHIELD, qty })) })],
  [18, "only described", land({ upsert: { items: [{ id: SHIELD, desc: "Dented." }] } })],
])("the armor class is %i when gear is %s, in the fight too", (ac, _how, happens) => {
  clad();
  happens();
  const state = get();
  const fighting = state.combat.list.find(({ pc }) => pc);
  expect([state.character.ac, gearAC(state).ac, fighting?.ac]).toEqual([ac, ac, ac]);
});

test("an armor class that the player has set stays when gear goes", () => {
  clad();
  // 21 is not what the gear adds up to.
  get().character.ac = 21;
  material(get(), { itemId: SHIELD, qty: -1 });
  expect(get().character).toMatchObject({ ac: 21, equipped: { body: "EQ-001" } });
});
