// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { html } from "../../basics/markup";
import { undo } from "../../campaign/live/commit";
import { get, open, setState } from "../../campaign/live/open";
import { draw } from "../../kit/draw";
import { actionButton } from "../../kit/shared/press";
import { list } from "../../rules/heroes/list";
import { activeId, hero, view } from "../../rules/heroes/model";
import { PARTY_CONTROLS } from "../../rules/party/keyboard";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import "../../kit/ui";
import ".";
import { compared } from "./compare";
import { heroOffers } from "./offers";
import { chips, panel } from "./overview";

/**
 * One element serves all the tests; it is put back into the emptied body before each, and draw
 * replaces what it holds.
 */
const page = document.createElement("main");

// The ids follow the order of the names: Ash is H-001 and has a player's name, Birch is H-002, and
// Cedar is H-003, a companion in the hands of the GM.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren(page);
  const state = partyOf("Ash Holt", "Birch", "Cedar");
  hero(state, "H-001")!.player = "Mara";
  Object.assign(hero(state, "H-003")!, { companion: true, control: "gm" });
  setState(state);
});

// Both values live outside the campaign state, so setState doesn't clear them; left in place, they
// would make the next test run as a guest.
afterEach(() => {
  open.remote = false;
  delete TW.coop;
});

const words = () =>
  [...page.querySelectorAll("button")].map((button) => button.textContent!.trim());
const title = () => document.querySelector(".modal-back h2")?.textContent;
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);

/**
 * Draws a bare button with the hook, so a test reaches the handler even where the page itself
 * would not offer that control. The id is given twice because some controls read it from data-id.
 */
function press(hook: string, value = "H-001"): void {
  draw(page, html`<button ${hook}="${value}" data-id="${value}">Press</button>`);
  page.querySelector("button")!.click();
}

/** The page of a friend who plays Ash at another's table. */
function visit(): void {
  open.remote = true;
  TW.coop = { role: "guest", heroId: "H-001", heroName: "Ash Holt", guests: new Map() } as never;
}

// The hit points hook is left out since its value is a kind of change, not a hero's id; the next
// test covers it.
test.each(PARTY_CONTROLS.filter((hook) => hook !== "data-gl-hp"))(
  "a guest's press on %s of another hero is refused",
  (hook) => {
    visit();
    // Comparing the whole state as text catches a change anywhere in it, not just in the hero
    // pressed.
    const before = JSON.stringify(get());
    press(hook, "H-002");
    expect(notices()).toEqual([
      hook === "data-party-give"
        ? "Say in the story what you give, and to whom: the Game Master hands it over."
        : "You play Ash Holt in this game. The host looks after the rest of the party.",
    ]);
    expect(title()).toBeUndefined();
    expect(JSON.stringify(get())).toBe(before);
  },
);

test("a guest hurts and heals their own hero only", () => {
  visit();
  const all = list(get()).flatMap(heroOffers);
  draw(page, html`${all.map((one) => actionButton(one))}`);
  // The offers of all three heroes are drawn, so a single button means that the other two got
  // none.
  expect(words().filter((word) => word === "−HP")).toHaveLength(1);
  page.querySelector<HTMLElement>("[data-gl-hp=damage]")!.click();
  expect(title()).toBe("Ash Holt takes damage");
});

test("a player who is away comes back to the keyboard", () => {
  press("data-party-away", "H-002");
  expect(hero(get(), "H-002")!.away).toBe(true);
  draw(page, chips(get()));
  // Chips stand in party order, which puts Birch at index 1.
  expect(words()[1]).toMatch(/Birch away/);
  page.querySelector<HTMLElement>("[data-party-back]")!.click();
  expect(activeId(get())).toBe("H-002");
  // Coming back and taking the keyboard are one step: a single undo gives the keyboard back to
  // Ash.
  expect(undo()).toBe("Player back");
  expect(activeId(get())).toBe("H-001");
});

test("who decides for a companion changes hands", () => {
  // Cedar starts under the GM, so the first press hands control to the player, and the undo label
  // says so.
  press("data-gl-ctl", "H-003");
  expect(hero(get(), "H-003")!.control).toBe("me");
  expect(undo()).toBe("Cedar: you control them");
});

test("the panel offers what can be done, and no more", () => {
  draw(page, panel(get()));
  // The cards come in party order, so each name here takes its own hero's buttons.
  const [ash, birch, cedar] = [...page.querySelectorAll(".hero-card")].map((card) =>
    [...card.querySelectorAll("button")].map((button) => button.textContent!.trim()),
  );
  // Ash already has the keyboard and gets no Play button; the away button names Mara, the player,
  // where Birch's has only the hero's name to use.
  expect(ash).toEqual(["Stats", "Mara is away"]);
  expect(birch).toEqual(["Play", "Stats", "Give gold / item", "Birch is away", "Remove"]);
  expect(cedar).toEqual([
    "Gear",
    "Stats",
    "Give gold / item",
    "With the party",
    "Let me control",
    "Part ways",
  ]);
});

// The first case has a tie for the best, the second has no difference at all.
test.each([
  [
    [3, 3, 1],
    [true, true, false],
  ],
  [
    [2, 2, 2],
    [false, false, false],
  ],
])("of %o the best are marked", (values, best) => {
  // The values are used up by shift, so a copy keeps the test's own table whole.
  const left = [...values];
  // The row ignores the hero and hands out the next value at each call. This works because
  // compared asks for each hero's cell once, in order.
  const row = ["STR", () => ({ value: left.shift()!, shown: "" })] as const;
  const heroes = ["H-001", "H-002", "H-003"].map((id) => view(get(), id));
  expect(compared(row, heroes).map(({ isBest }) => isBest)).toEqual(best);
});
