/*
 * Checks how a companion's unconfirmed starting gear is hidden from the Game Master, confirmed or
 * taken away. Before each test a party is built anew in the shared state: Ash, and the companion
 * Birch with two kit items and a letter, while Ash has torches on record as being with Birch.
 * Tests may therefore change the state freely.
 */
import { beforeEach, expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { core } from "../core";
import "../gear";
import { list, type PartyEntry } from "../heroes/list";
import { hero, view as viewOf, withHero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { requestSnapshot, snapshot } from "./facts";
import { prompt } from "./prompt";
import { heldFor, removeKit, unverified, view } from "./unconfirmed";

let state: CampaignState;
/**
 * The default is read at each call, so it finds the state that beforeEach has just put in place.
 */
const birch = (from = state): PartyEntry => list(from)[1]!;
const names = (items: readonly { name: string }[]): string[] => items.map(({ name }) => name);

beforeEach(() => {
  state = partyOf("Ash", "Birch");
  const source = "Starting equipment";
  const kit = { qty: 1, source, reason: source, location: "Carried" };
  Object.assign(hero(state, "H-002")!, { companion: true, control: "gm" });
  withHero(state, "H-002", (companion) => {
    core.actions.newItem(companion, { ...kit, name: "Dagger", category: "Weapon" });
    core.actions.newItem(companion, {
      ...kit,
      name: "Chain mail",
      category: "Armor",
      props: "AC 16",
    });
    // Has no source, so unverified passes it over and it must outlast both view and removeKit.
    core.actions.newItem(companion, { name: "Letter", qty: 1, location: "Carried" });
    const [dagger, mail] = companion.items;
    companion.character.equipped = { mainHand: dagger!.id, body: mail!.id };
    companion.character.ac = 16;
    companion.character.attacks = [{ name: "Dagger", bonus: 2, damage: "1d4", type: "piercing" }];
  });
  // The small b is deliberate: the place has to match the hero's name whatever the case.
  core.actions.newItem(state, { name: "Torch", qty: 2, location: "With birch" });
});

test("the Game Master doesn't hear of gear that nobody has confirmed", () => {
  const before = JSON.stringify(state);
  const { view: seen } = birch(view(state));
  expect(names(seen.items)).toEqual(["Letter"]);
  // Without the chain mail nothing is worn, so the armor class falls from 16 to 10.
  expect(seen.character).toMatchObject({ equipped: {}, attacks: [], ac: 10 });
  expect(snapshot(state)).toMatchObject({
    physicalHolders: [{ item: "Torch", recordedOwner: "Ash", holder: "birch" }],
    unverified: [{ hero: "Birch", item: "Dagger" }, { item: "Chain mail" }],
  });
  expect(prompt(state).split("\n")[1]).toMatch(/^\{"restRule":.*\}$/);
  expect(JSON.stringify(state)).toBe(before);
});

test("a request hears only what its other sections don't tell", () => {
  const alone = partyOf("Ash");
  expect(Object.keys(requestSnapshot(alone))).toEqual(["restRule", "combatXPMode", "era"]);
  alone.meta.day = 3;
  core.actions.longRest(alone);
  expect(requestSnapshot(alone).heroes).toEqual([
    { name: "Ash", lastLongRest: `Day ${alone.meta.day}, ${alone.meta.time}` },
  ]);
});

test("what was used since, confirmed, or never a companion's is nobody's invention", () => {
  withHero(state, "H-002", (companion) => {
    // A log row with a reason other than the kit's settles the dagger, which leaves only the mail
    // in doubt.
    core.actions.material(companion, { itemId: companion.items[0]!.id, qty: 1, reason: "Found" });
  });
  expect(names(unverified(state, birch()))).toEqual(["Chain mail"]);
  hero(state, "H-002")!.gearConfirmed = true;
  // With nothing in doubt, view hands back the very object it was given and makes no copy.
  expect(view(state)).toBe(state);
  const alone = partyOf("Ash");
  expect(view(alone)).toBe(alone);
});

test("without the kit a companion has what the others hold for them", () => {
  expect(names(heldFor(state, "H-002"))).toEqual(["Torch"]);
  removeKit(state, "H-002");
  const companion = viewOf(state, "H-002");
  // removeKit books quantities down through material, so the test asks what is on hand, not which
  // rows exist.
  const left = core.derive(companion).items.filter(({ onHand }) => onHand > 0);
  expect(names(left)).toEqual(["Letter", "Torch"]);
  expect(companion.character).toMatchObject({ equipped: {}, attacks: [], ac: 10 });
  expect(hero(state, "H-002")!.gearConfirmed).toBe(true);
  expect(() => removeKit(state, "H-009")).toThrow("no longer in this campaign");
});

test("an armor class set by hand stays", () => {
  withHero(state, "H-002", ({ character }) => {
    // Chain mail gives 16, so 19 can't come from the gear and has to outlast its removal.
    character.ac = 19;
  });
  removeKit(state, "H-002");
  expect(viewOf(state, "H-002").character.ac).toBe(19);
});
