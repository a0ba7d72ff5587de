// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { type Markup, plain } from "../../basics/markup";
import type { Coop } from "../../campaign/neighbours";
import type { CampaignState, GameMasterTurn, RollRequest } from "../../campaign/record";
import "../../dice";
import { draw } from "../../kit/draw";
import { gm } from "../../master";
import { newItem } from "../../rules/actions/items";
import { TW } from "../../tw";
import { rollCards } from "./roll-cards";
import { rollPicker } from "./roll-picker";
import { turnHTML } from "./turn";

let state: CampaignState;
/**
 * No dice fall in the picker's tests: the spy only records what it was asked for.
 */
const manual = vi.spyOn(gm, "manualRoll").mockResolvedValue();
beforeEach(() => {
  // Calls would otherwise add up from test to test, and "exactly once" would fail from the second
  // on.
  manual.mockClear();
  state = play("Aster");
  state.character.attacks = [{ name: "Handaxe", bonus: 4, damage: "1d6+2", type: "slashing" }];
  // The picker offers attacks whose weapon is at hand, so the Handaxe must be among the gear as
  // well as among the attacks.
  newItem(state, { name: "Handaxe", qty: 1, location: "Carried" });
  state.character.customSkills = { Fishing: "WIS" };
  // Takes away dialogs and notices that an earlier test left on the page.
  document.body.replaceChildren();
});

const element = <Found extends HTMLElement>(path: string): Found =>
  document.querySelector<Found>(path)!;

/**
 * Presses the first button whose text starts with the words, so the order of the groups matters.
 */
function press(words: string): void {
  const buttons = [...document.querySelectorAll<HTMLElement>(".modal button")];
  buttons.find((button) => button.textContent.startsWith(words))!.click();
}

/**
 * What the choices made above the buttons add to a request: difficulty 15 and advantage.
 */
const MET = { dc: 15, adv: true, dis: false };

// "Strength" presses "Strength save", because saving throws stand before ability checks. The
// damage row shows that 15 and advantage are dropped there. "Roll" is the form's own button, and
// its label has lost the spaces typed around "Luck".
test.each([
  ["Arcana", { label: "Arcana", skill: "Arcana", ...MET }],
  ["Fishing", { label: "Fishing", skill: "Fishing", ...MET }],
  ["Strength save", { label: "Strength save", save: "STR", ...MET }],
  ["Strength", { label: "Strength save", save: "STR", ...MET }],
  ["Handaxe attack", { label: "Handaxe attack", attack: "Handaxe", ...MET }],
  ["Handaxe damage", { label: "Handaxe damage", expr: "1d6+2", dc: null, adv: false, dis: false }],
  ["Roll", { label: "Luck", expr: "2d6", ...MET }],
])("the player rolls %s", (button, request) => {
  rollPicker(state);
  // All fields are filled for each row, so a row also proves that a button ignores what isn't
  // meant for it.
  element<HTMLInputElement>("[name=dc]").value = "15";
  element("[value=adv]").click();
  element<HTMLInputElement>("[name=what]").value = " Luck ";
  element<HTMLInputElement>("[name=dice]").value = "2d6";
  press(button);
  expect(manual).toHaveBeenCalledExactlyOnceWith(request, true);
  expect(document.querySelector(".modal")).toBeNull();
});

// The refused roll must leave the dialog open, for the next steps go on in it. Nothing is typed as
// difficulty, and the request has null.
test("the picker opens on Normal without a number to reach; dice must be typed", () => {
  rollPicker(state);
  press("Roll");
  expect(document.querySelector(".toast")?.textContent).toBe("Type the dice, e.g. 2d6+1");
  element("[name=send]").click();
  press("Stealth");
  const request = { label: "Stealth", skill: "Stealth", dc: null, adv: false, dis: false };
  expect(manual).toHaveBeenCalledExactlyOnceWith(request, false);
});

/**
 * Draws the card of a single request, not done unless the row says so, and gives its words. Where
 * rollCards shows nothing, the answer is "".
 */
const card = (request: Partial<RollRequest>, sent = false): string => {
  const moment = { id: "T1", at: 0, day: 1, time: "8:00 a.m." };
  const rolls = [{ done: false, ...request }];
  const turn: GameMasterTurn = { ...moment, role: "gm", text: "", rolls, rollsSent: sent };
  const markup = rollCards(turn, state);
  // What stands apart on the page is apart here.
  const apart = markup && plain({ text: markup.text.replaceAll("<", " <") });
  return apart ? apart.replace(/\s+/g, " ").trim() : "";
};

// A difficulty of 0 is still told, since only null means none. "Hide" doesn't name its skill, so
// "Stealth" is put before the dice; a roll titled "Stealth" doesn't repeat it. Requests that can't
// be rolled give the reason in place of the button. Results already told no longer offer to be
// sent.
test.each([
  [{ label: "Hide", skill: "Stealth", dc: 0 }, "Hide Stealth · 1d20+0 · DC 0 Roll"],
  [
    { skill: "Stealth", adv: true, spotted: true },
    "Stealth 1d20+0 · advantage · asked for in the story Roll",
  ],
  [{ expr: "3d6", hero: "Aster" }, "Roll Aster · 3d6 Roll"],
  [
    { label: "Odd", expr: "banana" },
    "Odd banana The GM wrote dice the app can't read — use “Roll a check…” below.",
  ],
  [
    { attack: "Lance" },
    "Roll No recorded weapon matches Lance. Correct the request or record the actual item first.",
  ],
  [
    { label: "Luck", expr: "1d20 + LUCK" },
    "Luck 1d20 + LUCK The GM wrote dice the app can't read — use “Roll a check…” below.",
  ],
  [{ skill: "Stealth", hero: "You" }, "Stealth 1d20+0 Roll"],
  [{ label: "Hide", done: true, total: 24, nat: 20 }, "Hide 1d20 24 ★ Send results now"],
  [{ label: "Hide", done: true, total: 3, nat: 1 }, "Hide 1d20 3 ✕ Send results now"],
  [{ label: "Hide", done: true, total: 3, told: true }, "Hide 1d20 3"],
])("the card of %j", (request, words) => {
  expect(card(request)).toBe(words);
});

// Inspiration gives advantage, so it isn't offered where the roll has that already, nor for 3d6.
test("Inspiration is offered where it helps; cards go with their results", () => {
  state.character.inspiration = true;
  expect(card({ skill: "Stealth" })).toContain("✦ Inspiration");
  expect(card({ skill: "Stealth", adv: true })).not.toContain("✦");
  expect(card({ expr: "3d6" })).not.toContain("✦");
  expect(card({ label: "Hide", done: true, total: 9 }, true)).toBe("");
});

// The numbers are places of cards: 0 is Aster, 1 is Birch. Alone, both can be rolled and the first
// glows. For the host, a guest plays H-001, Aster: the button stays, but the glow moves to Birch.
// The guest who plays H-002 gets no button for Aster at all.
test.each<[role: "host" | "guest" | null, heroId: string, buttons: number[], glows: number]>([
  [null, "", [0, 1], 0],
  ["host", "H-001", [0, 1], 1],
  ["guest", "H-002", [1], 1],
])(
  "at a table (%s) one's own roll glows; a guest rolls no other",
  (role, heroId, buttons, glows) => {
    state = play("Aster", "Birch");
    const guests = new Map([["link", { heroId: "H-001" }]]);
    if (role) TW.coop = { role, heroId, guests } as unknown as Coop;
    const moment = { id: "T1", at: 0, day: 1, time: "8:00 a.m." };
    const rolls = ["Aster", "Birch"].map((hero) => ({ skill: "Stealth", hero, done: false }));
    draw(document.body, rollCards({ ...moment, role: "gm", text: "", rolls }, state) as Markup);
    const cards = [...document.querySelectorAll(".owed-roll")];
    // Gives the places of the cards that contain a match.
    const having = (path: string): number[] =>
      [...cards.keys()].filter((at) => cards[at]!.querySelector(path));
    expect(having("[data-act=roll]")).toEqual(buttons);
    expect(having(".ember")).toEqual([glows]);
    // The table is shared by the whole module; left in place, it would reach the tests that
    // follow.
    delete TW.coop;
  },
);

test("a roll whose name has no end doesn't hold up the story", () => {
  // Some 44,000 characters with many beginnings of a result and no closing bracket. A pattern that
  // tried again from each beginning to the end would run into the test's time limit.
  const text = `[ROLL RESULTS] ${" — : 1 (, d20 showed 1".repeat(2000)}`;
  const turn = { id: "T1", role: "roll", text, at: 0, day: 1, time: "8:00" } as const;
  expect(plain(turnHTML(turn as never, state))).toContain("d20 showed 1");
});
