// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import type { CampaignState, KnownSpell } from "../../campaign/record";
import { dice } from "../../dice";
import { draw } from "../../kit/draw";
import { partyOf } from "../../rules/party/samples";
import { spells } from "../../rules/spells";
import "../../kit/ui";
import "../../rules/party";
import ".";
import { spellClicks } from "./clicks";

/**
 * The code under test calls `roll` through the `dice` object, so the spy sees each throw and its
 * options.
 */
const roll = vi.spyOn(dice, "roll");

/** A cleric of the 7th level with slots up to the 4th, who knows one spell. */
function cleric(spell: Partial<KnownSpell>, used: Record<string, number> = {}): CampaignState {
  const state = partyOf("Ash");
  Object.assign(state.character, { level: 7, classPath: "Cleric", proficiency: 3 });
  // Wisdom 16 gives +3; with proficiency 3 that makes the 1d20+6 of a spell attack, while healing
  // adds the +3 alone.
  state.character.abilities.WIS = 16;
  // The overrides come last, so a test names only what differs from a prepared Bless.
  const known = { name: "Bless", level: 1, prepared: true, notes: "", ...spell };
  state.character.spellcasting = { ability: "WIS", type: "full", used, spells: [known] };
  setState(state);
  return state;
}

const choices = () =>
  [...document.querySelectorAll(".modal [data-act=cast]")].map((one) => one.textContent);
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);

// Emptying the body drops the dialogs and notices of earlier tests, which `choices` and `notices`
// would otherwise count. The mocked roll returns null, so no dice are thrown.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  roll.mockReset().mockReturnValue(null);
});

const CURE = "Cure Wounds";

// Each row gives the known spell, the slots already used, the slot expected to be spent, then the
// dice and the end of the roll's label. Every row leaves at most one fitting slot, so the cast
// goes ahead without a dialog: with 4, 3 and 3 slots used, only the single 4th-level one remains.
// An empty expression means that nothing is rolled.
test.each([
  ["a cantrip spends nothing", { name: "Sacred Flame", level: 0 }, {}, 0, "2d8", "damage"],
  [
    "the only slot left is taken",
    { name: CURE },
    { 1: 4, 2: 3, 3: 3 },
    4,
    "4d8+3",
    "healing (4th slot)",
  ],
  [
    "taught higher than the list says",
    { name: CURE, level: 4 },
    {},
    4,
    "4d8+3",
    "healing (4th slot)",
  ],
  [
    "an attack rolls to hit alone",
    { name: "Guiding Bolt", level: 4 },
    {},
    4,
    "1d20+6",
    "spell attack",
  ],
  ["no slot is enough for a cantrip", { name: "Light", level: 0 }, {}, 0, "", ""],
] as const)("%s", (_name, spell, used, slot, expr, label) => {
  // The table's own object is copied, because the expected count below is worked out from it after
  // the cast.
  cleric(spell, { ...used });
  spells.castDialog!(spell.name);
  const { spellcasting } = get().character;
  expect(spellcasting!.lastCast).toMatchObject({ name: spell.name, slot });
  // Slot 0 marks a cantrip, which must leave the used slots as they were.
  const spent = slot ? { ...used, [slot]: 1 } : {};
  expect(spellcasting!.used).toEqual(spent);
  const thrown = roll.mock.calls.map(([options]) => [options.expr, options.label]);
  expect(thrown).toEqual(expr ? [[expr, `${spell.name} — ${label}`]] : []);
  expect(undo()).toBe(`Cast ${spell.name}`);
  expect(get().character.spellcasting!.lastCast).toBeUndefined();
});

test("several slots are a choice, from the level at which the hero knows the spell", () => {
  cleric({ name: CURE, level: 2 }, { 3: 1 });
  spells.castDialog!(CURE);
  // The four free 1st-level slots aren't offered, since the hero knows the spell at the 2nd level.
  // One 3rd-level slot was used beforehand, which leaves 2 of 3.
  expect(choices()).toEqual(["2nd level (3 left)", "3rd level (2 left)", "4th level (1 left)"]);
  document.querySelector<HTMLElement>("[data-slot='3']")!.click();
  expect(get().character.spellcasting!.used).toEqual({ 3: 2 });
  expect(notices()).toEqual(["Ash cast Cure Wounds with a 3rd-level slot (1 left at that level)"]);
});

test("a spell that isn't prepared is refused, and its button says so", () => {
  const state = cleric({ prepared: false });
  draw(document.body, spells.render!(state));
  const button = document.querySelector<HTMLButtonElement>("[data-act=spellCast]")!;
  expect([button.textContent, button.disabled]).toEqual(["Not prepared", true]);
  // The disabled button isn't the only guard: a direct call must be refused as well.
  spells.castDialog!("Bless");
  expect(get().character.spellcasting!.lastCast).toBeUndefined();
});

test("a lit pip spends its slot, a spent one gives it back", () => {
  cleric({});
  const press = (place: number) => {
    const pip = document.createElement("i");
    spellClicks.spellPip!({ slot: "1", k: String(place) }, pip, new MouseEvent("click"));
    return get().character.spellcasting!.used[1];
  };
  // With four slots, place 1 is lit and gets spent (1). Place 3 is then dark, so pressing it
  // restores one (0), and pressing it again spends one (1). Place 0 stays lit until all four are
  // spent, then gives one back (3) and spends it again (4).
  expect([press(1), press(3), press(3), press(0), press(0), press(0), press(0), press(0)]).toEqual([
    1, 0, 1, 2, 3, 4, 3, 4,
  ]);
});
