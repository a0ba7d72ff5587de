/*
 * Covers the ways out of a party: stepping away from the table, being removed, staying behind and
 * parting ways. Each is checked for its traces elsewhere, since the fight, the journal, the story,
 * the guild and the keyboard must all agree with the party. The tests call the rules directly on a
 * state, mostly one with a fight under way. `TW.coop` is set only where friends at other devices
 * matter.
 */
import { afterEach, expect, test } from "vitest";
import type { CampaignState, Combatant } from "../../campaign/record";
import { TW } from "../../tw";
import { activeId, hero } from "../heroes/model";
import { setAway } from "./away";
import { canRemove, removePlayerHero } from "./leaving";
import { partyOf } from "./samples";
import { dismiss, setPresence } from "./whereabouts";

afterEach(() => {
  delete TW.coop;
});

const fighter = (parts: Partial<Combatant>): Combatant => ({
  id: "x",
  name: "?",
  init: 3,
  initBonus: 0,
  ac: 10,
  conditions: [],
  ...parts,
});

/** Ash, Birch and Cole in a fight that has begun, and a story that has too. */
function fighting(): CampaignState {
  // Ash has the keyboard and the turn. The one saga turn counts as a story begun, without which no
  // table notes are written.
  const state = partyOf("Ash", "Birch", "Cole");
  state.combat = {
    active: true,
    round: 1,
    turn: 0,
    turned: true,
    log: [],
    list: [
      fighter({ id: "pc", pc: true, name: "Ash", init: 20 }),
      fighter({ id: "hero-H-002", hero: "H-002", name: "Birch", init: 10 }),
      fighter({ id: "hero-H-003", hero: "H-003", name: "Cole", init: 5 }),
    ],
  };
  state.saga.turns = [{ id: "T1", role: "player", text: "", at: 0, day: 1, time: "" }];
  return state;
}

test("who leaves the table leaves the fight too, but keeps the credit for it", () => {
  const state = fighting();
  hero(state, "H-001")!.player = "Mira";
  // Ash is at the keyboard, so stepping away also passes it on, and Birch's row becomes the `pc`
  // one.
  expect(setAway(state, "H-001", true)).toBe(true);
  expect(activeId(state)).toBe("H-002");
  expect(state.combat.list.map(({ name, pc }) => [name, !!pc])).toEqual([
    ["Birch", true],
    ["Cole", false],
  ]);
  // The row is gone from the fight, but Ash is kept among its participants.
  expect(state.combat.participants).toContainEqual({ id: "H-001", name: "Ash" });
  // The note is the second turn, hence "N2-". The rest of the id is matched only by the kind of
  // characters it has.
  expect(state.saga.turns.at(-1)).toMatchObject({
    id: expect.stringMatching(/^N2-[0-9a-z]+$/),
    role: "note",
    text: expect.stringMatching(
      /^\[TABLE NOTE\] Mira \(Ash\) has left the table for now\. Keep Ash out of the action/,
    ),
  });
  expect(state.journal.at(-1)).toMatchObject({
    k: "Ash steps away",
    v: "Mira (Ash) is away; Ash sits this part out.",
  });
  expect(setAway(state, "H-001", true)).toBe(false);

  expect(setAway(state, "H-001", false)).toBe(true);
  expect(state.saga.turns.at(-1)!.text).toBe(
    "[TABLE NOTE] Mira (Ash) is back at the table. Bring Ash back into the scene naturally.",
  );
  // Three turns are the opening and one note each for leaving and returning. The repeated call in
  // between changed nothing and wrote nothing.
  expect(state.saga.turns).toHaveLength(3);
});

test("somebody stays at the table, and a story that hasn't begun gets no note", () => {
  const state = partyOf("Ash", "Birch", "Wolf");
  // Wolf isn't present and so can't be the one who stays. With Birch away, Ash is the last at the
  // table and may not go.
  Object.assign(hero(state, "H-003")!, { companion: true, present: false });
  setAway(state, "H-002", true);
  expect(state.saga.turns).toEqual([]);
  expect(() => setAway(state, "H-001", true)).toThrow(
    "At least one hero has to stay at the table.",
  );
  expect(setAway(state, "H-009", true)).toBe(false);
});

test("only a hero whom nobody plays can be removed", () => {
  const state = fighting();
  hero(state, "H-003")!.companion = true;
  const removable = (): boolean[] =>
    ["H-001", "H-002", "H-003", "H-009"].map((id) => canRemove(state, id));
  // In turn: the hero at the keyboard, a parked player's hero, a companion, and an id that isn't
  // in the party. Only the second may be removed.
  expect(removable()).toEqual([false, true, false, false]);
  // A guest can remove nobody, not even the hero who was removable a moment ago.
  TW.coop = { role: "guest" } as never;
  expect(removable()).toEqual([false, false, false, false]);
  // The map holds this same object, so deleting `heroId` below frees Birch without building the
  // table anew.
  const friend: { heroId?: string } = { heroId: "H-002" };
  TW.coop = { role: "host", guests: new Map([["link", friend]]) } as never;
  expect(() => removePlayerHero(state, "H-002")).toThrow(
    "That hero cannot be removed right now (they are being played).",
  );
  delete friend.heroId;
  expect(removePlayerHero(state, "H-002")).toBe(true);
  expect(state.party!.heroes.map(({ id }) => id)).toEqual(["H-001", "H-003"]);
  // The id stays among the used ones, so it can't be given to somebody new.
  expect(state.party!.usedIds).toContain("H-002");
  expect(state.combat.list.map(({ name }) => name)).toEqual(["Ash", "Cole"]);
  expect(state.journal.at(-1)!.k).toBe("Birch leaves the campaign");
});

test("a companion stays behind, comes back, and parts ways", () => {
  const state = fighting();
  const member = { id: "M-1", name: "Cole", inParty: "H-003" };
  Object.assign(state, { guild: { members: [member] } });
  Object.assign(hero(state, "H-003")!, { companion: true, memberId: "M-1" });
  // The place is trimmed before it is kept and written into the journal. Staying behind also takes
  // the companion out of the fight, leaving two rows.
  setPresence(state, "H-003", false, " The mill ", "Guards the grain.");
  expect(hero(state, "H-003")).toMatchObject({
    present: false,
    location: "The mill",
    assignment: "Guards the grain.",
  });
  expect(state.combat.list).toHaveLength(2);
  expect(state.journal.at(-1)).toMatchObject({
    k: "Companion whereabouts",
    v: "Cole stays at The mill. Guards the grain.",
  });
  // A place told together with a return is ignored; place and assignment are both emptied.
  setPresence(state, "H-003", true, "Elsewhere");
  expect(hero(state, "H-003")).toMatchObject({ present: true, location: "", assignment: "" });

  // Birch is a player's hero and can't be dismissed. Dismissing Cole also clears `inParty`, which
  // frees the guild member.
  expect(dismiss(state, "H-002")).toBe(false);
  expect(dismiss(state, "H-003")).toBe(true);
  expect(member).not.toHaveProperty("inParty");
  expect(hero(state, "H-003")).toBeUndefined();
});

test.each([
  ["H-001", false, "The mill", "Select a companion."],
  ["H-003", "yes", "The mill", "Presence must be true or false."],
  ["H-003", false, "  ", "Record where the companion is staying."],
  ["H-003", false, "The mill", "At least one present hero must remain."],
])("%s with presence %s at “%s” is refused", (id, present, place, message) => {
  // Wolf, a companion, ends up with the keyboard as the only one at the table. Ash is brought back
  // just to be sent away through `setAway`, which is what hands the keyboard over. That makes the
  // last row fail: its values are all valid, but nobody present would remain.
  const state = partyOf("Ash", "Birch", "Wolf");
  for (const row of state.party!.heroes) row.away = row.id !== "H-003";
  hero(state, "H-003")!.companion = true;
  state.party!.heroes[0]!.away = false;
  setAway(state, "H-001", true);
  expect(activeId(state)).toBe("H-003");
  expect(() => setPresence(state, id, present, place)).toThrow(message);
});

test("a player's hero takes the keyboard from a companion who parts ways", () => {
  const state = partyOf("Wolf", "Bear", "Ash");
  for (const id of ["H-001", "H-002"]) hero(state, id)!.companion = true;
  hero(state, "H-003")!.away = true;
  // The keyboard passes over Bear to Ash, although Ash is away, because a player's hero goes
  // before a companion. Ash stays marked as away while Bear is still there.
  dismiss(state, "H-001");
  expect([activeId(state), hero(state, "H-003")!.away]).toEqual(["H-003", true]);
  // Now Ash is the only hero left, so the mark is lifted and somebody is at the table again.
  dismiss(state, "H-002");
  expect(hero(state, "H-003")!.away).toBe(false);
});
