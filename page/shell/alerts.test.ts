// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from "vitest";
import { insertDisk } from "../../tests/fixtures/disk";
import type { CampaignState } from "../campaign/record";
import { saving } from "../campaign/saves/status";
import { shortRestTold } from "../rules/actions/rests";
import { fighter } from "../rules/combat/samples";
import { spendTurn, WHOLE_ACTION } from "../rules/combat/spent-turns";
import { core } from "../rules/core";
import { TW } from "../tw";
import { alerts, alertsOf, putAside } from "./alerts";

let state: CampaignState;

// Each test starts from a fresh hero at full health. With a maximum of 30, the 30 % at which
// wounds are told is exactly 9 points.
beforeEach(() => {
  insertDisk();
  core.load();
  state = core.blankState({ preset: "standard", hero: { name: "Mira" } });
  state.character.hp = { cur: 30, max: 30 };
});

// Both live outside the state, so a new state doesn't clear them. A load error left behind would
// put its alert before those of the next test.
afterEach(() => {
  delete TW.flows;
  saving.loadError = null;
});

/**
 * Puts each alert on one line, its text followed by the button labels in brackets. The first part
 * of a button is skipped here.
 */
const told = (): string[] =>
  [...alertsOf(state)].map(({ text, buttons }) =>
    [text, ...buttons.map(([, label]) => `[${label}]`)].join(" "),
  );

// Each row changes the fresh state and names the complete list of alerts, so one too many fails as
// well. The first two rows mark the limit: 10 of 30 tells nothing, 9 of 30 does.
it.each<[name: string, change: (state: CampaignState) => void, alerts: string[]]>([
  ["nothing", ({ character }) => (character.hp.cur = 10), []],
  [
    "wounds at 30 %",
    ({ character }) => (character.hp.cur = 9),
    ["Low HP: 9/30. [Second Wind (1)] [Short rest] [Heal]"],
  ],
  [
    "wounds without a second wind",
    ({ character, features }) => {
      character.hp.cur = 9;
      // With no uses left on any feature the Second Wind button goes, and the other two stay.
      for (const feature of features) feature.usesLeft = 0;
    },
    ["Low HP: 9/30. [Short rest] [Heal]"],
  ],
  [
    "a fall",
    ({ character }) => {
      // At 0 the fall takes the place of the low HP alert; the two aren't told together.
      character.hp.cur = 0;
      character.deathSaves = { ok: 1, fail: 2 };
    },
    ["Mira is down at 0 HP — death saves 1✓ / 2✗. [Roll death save] [Heal] [Fallen]"],
  ],
  [
    "a fall whose save of this turn is rolled, and not told yet",
    ({ character, combat, saga }) => {
      // The fight is on, the hero's whole action is spent, and the roll still waits in the queue.
      // The alert then drops the button for the roll and asks the player to go on, while Heal and
      // Fallen remain.
      character.hp.cur = 0;
      character.deathSaves = { ok: 1, fail: 0 };
      combat.active = true;
      combat.list = [fighter("Mira", { id: "pc", pc: true })];
      spendTurn(combat, "pc", WHOLE_ACTION);
      saga.queued = ["Death saving throw: 19 (1d20, d20 showed 19)"];
    },
    [
      "Mira is down at 0 HP — death saves 1✓ / 0✗. That was this turn’s save: go on with the story. [Heal] [Fallen]",
    ],
  ],
  [
    "a fall under the respawn rule",
    ({ character, settings }) => {
      // Points below zero are told as 0. The respawn rule changes only the last button.
      character.hp.cur = -2;
      settings.deathRule = "respawn";
    },
    ["Mira is down at 0 HP — death saves 0✓ / 0✗. [Roll death save] [Heal] [Defeated — respawn]"],
  ],
  [
    "a death, whatever the hit points",
    ({ character }) => {
      character.hp.cur = 0;
      // The condition decides, not the points: 0 points alone would tell of a fall with its death
      // saves.
      character.conditions.push("Dead");
    },
    ["Mira has died. [Brought back to life]"],
  ],
  [
    "all the rest in its order",
    (s) => {
      // The changes are made in another order than the alerts are expected in, so the list shows
      // the ranking and not the order of events.
      s.character.exhaustion = 2;
      s.character.hp.cur = 5;
      const award = { day: 1, activity: "", relatedId: "", smithXP: 0, notes: "" };
      s.xpLog.push({ ...award, id: "D1-XP-01", charXP: 300 });
      const cache = { day: 1, time: "8:00 a.m.", items: ["EQ-001"], notes: "" };
      s.caches.push({ ...cache, id: "DEATH-001", site: "the mine", gold: 12, open: true });
      // This cache is already closed and must not appear in the list.
      s.caches.push({ ...cache, id: "DEATH-002", site: "the mill", gold: 0, open: false });
      const event = { day: 1, reason: "Used", project: "", evidence: "" };
      // The hero starts with one Longsword, so a log entry of -3 brings the stock to -2.
      s.materialLog.push({ ...event, id: "D1-MAT-90", itemId: s.items[0]!.id, qty: -3 });
    },
    [
      "300 XP — Mira is ready for level 2! [Level up]",
      "Low HP: 5/30. [Second Wind (1)] [Short rest] [Heal]",
      "Recovery cache DEATH-001 at the mine: 1 item(s) + 12 gp waiting to be reclaimed. [Recovered it]",
      "Negative stock: Longsword (-2) — record the missing purchase or correct the log. [Open inventory]",
      "Exhaustion level 2: Speed halved.",
    ],
  ],
])("tells of %s", (_name, change, expected) => {
  change(state);
  expect(told()).toEqual(expected);
});

it("shows one alert until that is put aside, and tells it again when it comes again", () => {
  const hurt = (points: number): string => {
    state.character.hp.cur = points;
    // The markup is broken over several lines, so runs of white space are made one space before
    // the patterns are tried.
    return String(alerts(state)).replace(/\s+/g, " ");
  };
  state.character.exhaustion = 1;
  // Exhaustion is the second alert, shown only as the +1 until the first is put aside.
  expect(hurt(5)).toMatch(/<p>Low HP: 5\/30\.<\/p>.*>\+1</);
  const [, key = ""] = /data-alert-aside="([^"]+)"/.exec(hurt(5))!;
  putAside(key);
  expect(hurt(5)).toContain("<p>Exhaustion level 1");
  // This call matters beyond its own check: drawing the alerts at full health is what ends the
  // putting aside. Without it the wounds at 5 points would still be hidden in the next line.
  expect(hurt(30)).not.toContain("Low HP");
  expect(hurt(5)).toContain("<p>Low HP");
});

it("tells of an unreadable save first, and offers only what can be done", () => {
  // One point of health would raise the low HP alert, so the first place of the unreadable save is
  // really put to the test.
  state.character.hp.cur = 1;
  saving.loadError = { message: "Unexpected end", backupKey: null, raw: "" };
  expect(told()[0]).toContain("couldn't be read (Unexpected end). Saving is paused");
  const shown = String(alerts(state));
  // Nothing is saved meanwhile: that can't be put aside.
  expect(shown).not.toContain("data-alert-aside");
  expect(shown).toContain("Continue with workbook data");
  // There is no text to download, and no dialogs of play yet.
  expect(shown).not.toMatch(/Download unreadable save|Short rest/);
});

it("offers the Hit Dice of a rest that the tale has told, in place of another rest", () => {
  const turn = { id: "T1", at: 1, day: 1, time: "9:00 a.m.", text: "You rest." };
  // The rest is known from the changes of the told turn, not from a field of the character.
  state.saga.turns.push({ ...turn, role: "gm", changes: [shortRestTold(0)] });
  state.character.hp.cur = 9;
  // The wounds at 9 points would otherwise bring the low HP alert with its Short rest button; the
  // Hit Dice take its place.
  expect(told()).toEqual([
    "Mira has rested: Hit Dice can heal now. HP 9/30, 1 of 1 dice left. [Spend Hit Dice]",
  ]);
  // At full health the dice have nothing to heal, so the alert goes although the told rest is
  // still in the saga.
  state.character.hp.cur = 30;
  expect(told()).toEqual([]);
});
