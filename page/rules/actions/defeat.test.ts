/*
 * Checks defeat and recovery as one chain over a whole campaign state: items, purse, XP log,
 * caches, clock and journal. Most tests start from `night`, bring about a defeat, and then look at
 * what was dropped, what stayed and where the hero wakes. The later ones take a cache back and
 * tell waking apart from raising the dead.
 */
import { expect, test } from "vitest";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { packOf, withHero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { defeat, recoverCache } from "./defeat";
import { xp } from "./experience";
import { hold } from "./holds";
import { itemOf, newItem } from "./items";
import { die, raise, revive } from "./life";
import { moveItem } from "./moving";

/** At 2 in the night of day 5, with 15 gp of which 10 are in the pocket. */
const night = (): CampaignState => {
  const state = partyOf("Ash", "Birch");
  Object.assign(state.meta, { day: 5, time: "2:00 a.m.", location: "The mire", goldCarried: 10 });
  Object.assign(state.character, { hp: { cur: 0, max: 12 }, conditions: ["Unconscious"] });
  return state;
};

/**
 * Locations in the order the items were added, so position 0 is EQ-001.
 */
const places = (state: CampaignState) => state.items.map(({ location }) => location);

test("a defeat leaves what was carried in a cache, and the hero wakes in town", () => {
  const state = night();
  xp(state, { charXP: 1234 });
  for (const name of ["Rope", "Arrows", "Axe", "Anvil", "Nothing"]) {
    // Ids follow the order of the names, Rope being EQ-001. The item with quantity 0 is there to
    // show that only what is on hand gets dropped.
    newItem(state, { name, qty: name === "Nothing" ? 0 : 3, location: "Carried" });
  }
  moveItem(state, "EQ-003", "wield");
  moveItem(state, "EQ-004", "Storage");
  // The arrows are carried and fill a slot at once; the axe is wielded. The defeat must empty the
  // first slot and leave the second.
  state.character.equipped = { ammo: "EQ-002", mainHand: "EQ-003" };
  state.character.exhaustion = 2;
  state.combat.active = true;

  // 10% of 1234 is 123.4, rounded down to 123. The gold is the 10 gp in the pocket, not all 15.
  expect(defeat(state, { site: "The old bridge" })).toEqual({
    id: "CACHE-001",
    loss: 123,
    dropped: ["EQ-001", "EQ-002"],
    gold: 10,
  });
  expect(places(state)).toEqual(["Dropped", "Dropped", "Equipped", "Storage", "Carried"]);
  // Exhaustion outlasts the respawn, unlike the conditions.
  expect(state.character).toMatchObject({
    level: 1,
    hp: { cur: 12 },
    conditions: [],
    exhaustion: 2,
    equipped: { mainHand: "EQ-003" },
  });
  expect(state.character.equipped).not.toHaveProperty("ammo");
  expect(state.xpLog.at(-1)).toMatchObject({
    id: "DEATH-001",
    charXP: -123,
    relatedId: "CACHE-001",
    notes: "The old bridge",
    activity: "Defeat penalty: floor(1234 × 10%)",
  });
  // The cache keeps the day and hour of the defeat, since it is written before the clock moves on
  // to the morning.
  expect(state.caches).toEqual([
    {
      id: "CACHE-001",
      site: "The old bridge",
      day: 5,
      time: "2:00 a.m.",
      gold: 10,
      items: ["EQ-001", "EQ-002"],
      open: true,
      notes: "",
    },
  ]);
  // The 15 gp are still all there: 5 stored and 10 lying in the cache.
  expect(derive(state).purse).toEqual({ carried: 0, forge: 5, cache: 10 });
  expect(state.meta).toMatchObject({ day: 6, time: "8:00 a.m.", location: "Briar Glen" });
  expect(state.combat).toEqual({ active: false, round: 1, turn: 0, list: [], log: [] });
  // The journal entry comes after the respawn and so bears the new day, 6.
  expect(state.journal.at(-1)).toEqual({
    k: "Defeated — The old bridge",
    day: 6,
    time: "8:00 a.m.",
    v: "Lost 123 character XP (levels kept). 2 carried item(s) and 10 gp dropped into CACHE-001. Respawned in Briar Glen Day 6, 8:00 a.m. at full HP; spent abilities not refreshed.",
  });
});

test("a defeat with nothing to lose still opens a cache", () => {
  const state = night();
  state.meta.goldCarried = 0;
  expect(defeat(state)).toEqual({ id: "CACHE-001", loss: 0, dropped: [], gold: 0 });
  // A loss of zero writes no row, neither for gold nor for XP.
  expect([state.ledger, state.xpLog]).toEqual([[], []]);
  expect(state.caches).toMatchObject([{ site: "Defeat site", open: true }]);
});

// With 15 gp and 200 XP at stake: 99 gp is cut to 15, and "50" as text takes half the XP. Negative
// values become 0, and 900% counts as 100%, which takes all 200.
test.each([
  [
    { gold: 99, xpLossPct: "50" },
    { gold: 15, loss: 100 },
  ],
  [
    { gold: "2 gp 5 sp", xpLossPct: -20 },
    { gold: 2.5, loss: 0 },
  ],
  [
    { gold: -4, xpLossPct: 900 },
    { gold: 0, loss: 200 },
  ],
])("the defeat %o costs no more than there is, and gives nothing", (told, result) => {
  const state = night();
  xp(state, { charXP: 200 });
  expect(defeat(state, told)).toMatchObject(result);
});

test("a parked hero's defeat is the hero's own, and the morning everybody's", () => {
  const state = night();
  // Birch drops gold and cache in her own pack, so Ash's 10 gp and empty cache list stay as they
  // were. Day and place belong to the campaign and change for both.
  withHero(state, "H-002", (birch) => {
    newItem(birch, { name: "Lute", qty: 1, location: "Carried" });
    defeat(birch, { respawn: "Elm" });
  });
  expect(packOf(state, "H-002")).toMatchObject({ goldCarried: 0, caches: [{ gold: 15 }] });
  expect(state.caches).toEqual([]);
  expect(state.meta).toMatchObject({ day: 6, location: "Elm", goldCarried: 10 });
});

test("a cache gives back what still lies in it, once", () => {
  const state = night();
  for (const name of ["Rope", "Sword", "Nails"]) {
    newItem(state, { name, qty: 5, location: "Carried" });
  }
  // Two of the five nails are reserved, to see whether the hold outlives the drop and the
  // recovery.
  hold(state, "EQ-003", "COM-001", 2);
  defeat(state, { site: "The bridge" });
  moveItem(state, "EQ-002", "Storage");
  // Found by chance, and lost again elsewhere.
  moveItem(state, "EQ-001", "Carried");
  // CACHE-002 now names the rope too. No gold goes into it, as the pocket was emptied by the first
  // defeat.
  defeat(state, { site: "The cave" });

  expect(recoverCache(state, "CACHE-001", { note: "It was wet." })).toBe(true);
  // Only the nails come back: the sword is in storage, and the rope lies in the newer open cache.
  expect(places(state)).toEqual(["Dropped", "Storage", "Carried"]);
  expect(itemOf(state, "EQ-003")?.status).toBe("Reserved: COM-001 ×2");
  expect(derive(state).purse).toEqual({ carried: 10, forge: 5, cache: 0 });
  // Two defeats have moved day 5 to day 7.
  expect(state.caches[0]).toMatchObject({ open: false, recoveredDay: 7 });
  expect(state.journal.at(-1)).toMatchObject({
    k: "Recovered CACHE-001",
    v: "Reclaimed 1 item(s) and 10 gp at The bridge. It was wet.",
  });
  // A closed cache is not found again, so its gold can't be paid out twice.
  expect(recoverCache(state, "CACHE-001")).toBe(false);
  expect(recoverCache(state, "CACHE-002")).toBe(true);
  expect(itemOf(state, "EQ-001")).toMatchObject({ location: "Carried", status: "Recorded" });
});

test("healing wakes a hero, but only raising ends death", () => {
  const state = night();
  const { character } = state;
  character.conditions.push("Stable", "Poisoned");
  // At 0 HP `revive` changes nothing.
  revive(state);
  expect(character.conditions).toEqual(["Unconscious", "Stable", "Poisoned"]);
  // Death takes away "Unconscious" and "Stable" but leaves "Poisoned" alone.
  die(state);
  expect(character).toMatchObject({
    hp: { cur: 0 },
    conditions: ["Poisoned", "Dead"],
    deathSaves: { ok: 0, fail: 3 },
  });
  expect(state.journal.at(-1)).toMatchObject({
    k: "Ash has fallen",
    v: "Three failed death saves at The mire. Only powerful magic can bring Ash back.",
  });
  // Hit points alone don't bring back the dead: the three failures remain.
  character.hp.cur = 5;
  revive(state);
  expect(character.deathSaves.fail).toBe(3);
  // An unusable number still raises the hero, with 1 HP; 99 is cut to the maximum of 12.
  raise(state, Number.NaN);
  expect(character).toMatchObject({
    hp: { cur: 1 },
    conditions: ["Poisoned"],
    deathSaves: { ok: 0, fail: 0 },
  });
  raise(state, 99);
  expect(state.journal.at(-1)?.v).toBe("Brought back from death with 12 HP.");
});
