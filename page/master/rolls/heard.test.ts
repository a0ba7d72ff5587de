/*
 * Follows rolls made directly in the tray until they are noted for the Game Master. Each test
 * starts with a committed step and an open request in the story, then rolls and waits for the dice
 * to land before it looks at the campaign.
 */
import { beforeEach, expect, test } from "vitest";
import { insertDice } from "../../../tests/fixtures/dice";
import { insertDisk } from "../../../tests/fixtures/disk";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import "..";

const dice = insertDice();

beforeEach(() => {
  insertDisk();
  setState(partyOf("Ash", "Birch"));
  commit("Ash goes north", ({ saga }) => {
    const when = { at: 0, day: 1, time: "8:00 a.m." };
    const rolls = [{ label: "Goblin", done: false }];
    saga.turns.push({ ...when, id: "T1", role: "gm", text: "Roll!", heroId: "H-001", rolls });
  });
});

test.each<[label: string, isFoe: boolean, told: string]>([
  ["Goblin B attacks (vs AC 16)", true, "Goblin B attacks (vs AC 16): 10"],
  ["Luck", false, "Ash — Luck: 10"],
])("%s stands under the name of whoever rolled", async (label, foe, told) => {
  TW.dice!.roll({ label, expr: "1d20", foe });
  await dice.land();
  // The text becomes a regular expression, so its parentheses must be escaped.
  expect(get().saga.queued).toEqual([expect.stringMatching(told.replaceAll(/[()]/g, "\\$&"))]);
  // The request labelled "Goblin" stays open: neither a foe's roll nor one with another title
  // answers it.
  expect(get().saga.turns[0]).toMatchObject({ rolls: [{ done: false }] });
});

test("a roll that was only noted is no step: Undo takes back what the player did", async () => {
  TW.dice!.roll({ label: "Luck", expr: "1d20" });
  await dice.land();
  // The note was committed without an undo step, so the setup's step is still the latest.
  expect(undo()).toBe("Ash goes north");
});
