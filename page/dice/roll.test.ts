// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../tests/fixtures/disk";
import type { RollOptions, StampedRoll } from "../campaign/figures/rolls";
import { open } from "../campaign/live/open";
import type { Coop } from "../campaign/neighbours";
import { prefs } from "../campaign/saves/preferences";
import { core } from "../rules/core";
import { TW } from "../tw";
import { dice } from ".";

/**
 * Drives the dice through their public calls and the tray's own buttons in a simulated page, then
 * checks results, card, history and what listeners were told. Random numbers, the clock and the
 * disk are replaced, so faces and landing times are exact. Listeners registered once for the whole
 * run write into `heard` and `last`, which the tests read back. A throw lands only when the fake
 * clock moves, so timers are advanced before `shown` is awaited; with reduced motion no such step
 * is needed.
 */
let disk: Disk;

/** The next dice show these faces. */
function willShow(...faces: number[]): void {
  vi.spyOn(crypto, "getRandomValues").mockImplementation((array) => {
    // The random source counts from zero, so face 14 is stored as 13. Once the list is used up, 0
    // is stored, which gives a 1.
    if (array instanceof Uint32Array) array[0] = (faces.shift() ?? 1) - 1;
    return array;
  });
}

const $ = (selector: string): HTMLElement => document.querySelector(selector)!;
const shown = (part: string): string => $(`.dice-${part}`).textContent!.trim();
const isOpen = (): boolean => !$(".dice-tray").hidden;
const press = (label: string): void => {
  const buttons = [...document.querySelectorAll<HTMLElement>(".dice-tray button")];
  // Dice buttons may be found by their `data-dice` value, the others by their exact text.
  const isIt = (button: HTMLElement) => [button.textContent, button.dataset.dice].includes(label);
  buttons.find(isIt)!.click();
};
const type = (field: string, value: string): void => {
  const input = $(`[data-field=${field}]`) as HTMLInputElement;
  input.value = value;
  // Setting `value` from code fires no event, so the input event is sent by hand; it bubbles to
  // reach listeners further up.
  input.dispatchEvent(new Event("input", { bubbles: true }));
};

/** Listeners stay for the life of the page: one pair serves every test. */
const heard: string[] = [];
let last: StampedRoll | undefined;
// Registered before the recording listener, so every expected "thrown" entry also proves that one
// failing listener doesn't silence the next.
dice.onThrow(() => {
  throw new Error("A listener's own fault");
});
dice.onThrow((options) => {
  last = options;
  heard.push(`thrown ${options.label}`);
});
dice.onRoll((options, result) => heard.push(`landed ${options.label} ${result.total}`));

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  disk = insertDisk();
  core.load();
  dice.mount();
  // The tray and its mode outlive a test, so both are put back by hand; `toggle` on a closed tray
  // would open it.
  if (isOpen()) dice.toggle();
  dice.setMode("normal");
  // Emptied in place, because the listeners above hold this same array.
  heard.length = 0;
});
afterEach(async () => {
  // Throws still in the air land here, while the clock is still fake; otherwise they could be cut
  // off or be heard in the next test.
  await vi.runAllTimersAsync();
  vi.restoreAllMocks();
  vi.useRealTimers();
  delete TW.dice3d;
});

test("a roll is decided and told at once, and heard when the player has seen it", async () => {
  // Gives the undo stack one step, so that the stamp has a depth of 1 and a top to show.
  core.commit("Bread bought", () => {}, { silent: true });
  willShow(14);
  const options: RollOptions = { expr: "1d20+5", label: "Stealth", partOfLast: true };
  const result = dice.roll(options)!;
  expect(result).toMatchObject({ total: 19, natural: 14 });
  expect(heard).toEqual(["thrown Stealth"]);
  const { id } = core.get().campaign;
  expect(last).toMatchObject({ campaignId: id, heroId: "H-001", undoDepth: 1, mode: "normal" });
  expect(last).toMatchObject({ undoTop: "Bread bought", heroName: core.get().character.name });
  // The stamp goes on a copy: the caller's object gains no mode, style or campaign.
  expect(options).toEqual({ expr: "1d20+5", label: "Stealth", partOfLast: true });

  expect(shown("text")).toBe("");
  expect(shown("history b")).toBe("…");
  await vi.advanceTimersByTimeAsync(450);
  expect(await result.shown).toBe(result);
  expect(heard).toEqual(["thrown Stealth", "landed Stealth 19"]);
  expect([shown("total"), shown("text")]).toEqual(["19", "1d20+5 → 1d20[14] + 5"]);
});

test("the history keeps the newest forty, beside the steps and written with the next batch", () => {
  const reasons: string[] = [];
  core.onChange((reason) => reasons.push(reason));
  const saved = (): string => [...disk.texts.values()].join();
  // Each total equals its count. Roll 41 pushes out the oldest, total 1, so the list runs from 41
  // down to 2.
  for (let count = 1; count <= 41; count++) dice.roll({ expr: `${count}`, crit: count === 41 });
  const { rolls } = core.get();
  expect(rolls).toHaveLength(40);
  expect(rolls[0]).toEqual({
    label: "41",
    expr: "41",
    total: 41,
    nat: null,
    at: Date.now(),
    crit: true,
  });
  expect(rolls.at(-1)!.total).toBe(2);
  expect(new Set(reasons)).toEqual(new Set(["roll"]));
  expect(core.undoDepth()).toBe(0);
  // A roll only asks for a save soon; until the flush it exists in memory alone.
  expect(saved()).not.toContain('"total":41');
  core.flushSave();
  expect(saved()).toContain('"total":41');
});

test("advantage chosen on the tray counts for one d20", () => {
  press("Advantage");
  // Without a d20 there is no natural, so the tray's choice is not used up. A roll that brings its
  // own mode leaves it alone too; only the third roll spends it.
  expect(dice.roll({ expr: "2d6" })!.mode).toBe("normal");
  expect(dice.roll({ expr: "1d20", mode: "normal" })!.mode).toBe("normal");
  expect(dice.mode()).toBe("adv");
  expect(dice.roll({ expr: "1d20" })!.mode).toBe("adv");
  expect(dice.mode()).toBe("normal");
  expect($(".dice-modes .on").textContent).toBe("Normal");
});

test("an expression that can't be read is told, and nothing else happens", () => {
  const before = core.get().rolls.length;
  expect(dice.roll({ expr: "2d0" })).toBeNull();
  expect($(".toast.bad").textContent).toContain(`Can't read dice "2d0"`);
  expect([core.get().rolls.length, heard, isOpen()]).toEqual([before, [], false]);
});

test("borrowed dice are shown once, and only while they are fresh", () => {
  prefs.set({ diceTheme: "custom", diceCustom: { body: "#102030" } });
  const own = { theme: "custom", font: "classic", custom: { body: "#102030" } };
  const style = { theme: "bone", font: "runes" };
  // `last` is set within the `roll` call itself, so the style can be read without waiting.
  const styleNow = () => dice.roll({ expr: "1d6" }) && last!.style;
  dice.nextStyle = { style, until: Date.now() + 3000 };
  // The two calls run in order: the first takes the borrowed style, the second falls back to the
  // player's own.
  expect([styleNow(), styleNow()]).toEqual([style, own]);
  dice.nextStyle = { style, until: Date.now() - 1000 };
  // A style past its time is not used, and it is cleared as well.
  expect([styleNow(), dice.nextStyle]).toEqual([own, null]);
});

test("of two rolls in the air the newer has the card, and each keeps its own result", async () => {
  const first = dice.roll({ expr: "3", label: "First" })!;
  await vi.advanceTimersByTimeAsync(100);
  const second = dice.roll({ expr: "18", label: "Second" })!;
  // Now at 450 ms the first roll lands, but the card already belongs to the second, thrown at 100
  // and due at 550, so its text stays empty.
  await vi.advanceTimersByTimeAsync(350);
  expect((await first.shown).total).toBe(3);
  expect(shown("text")).toBe("");
  await vi.advanceTimersByTimeAsync(100);
  expect((await second.shown).total).toBe(18);
  expect([shown("label"), shown("total")]).toEqual(["Second", "18"]);
});

test("with reduced motion the result stands at once, and no dice tumble", async () => {
  vi.spyOn(window, "matchMedia").mockReturnValue({ matches: true } as MediaQueryList);
  const tumbling = vi.fn(async () => true);
  // Tumbling dice are on offer here, so only the motion setting can be what keeps them still.
  TW.dice3d = { available: true, throw: tumbling };
  willShow(20);
  const result = dice.roll({ expr: "1d20", quiet: true })!;
  expect([shown("total"), shown("flag")]).toEqual(["20", "NATURAL 20 — CRITICAL"]);
  await result.shown;
  expect(tumbling).not.toHaveBeenCalled();
  expect(isOpen()).toBe(true);
  expect(shown("history b")).toBe("20 ★");
});

test("a quiet roll shows its result by itself when no dice were seen", async () => {
  const landing = { seen: (_: boolean) => {} };
  // Hands the promise's resolver out to `landing`, so the test decides when, and whether, the dice
  // are reported as seen.
  const tumbling = vi.fn(() => new Promise<boolean>((seen) => Object.assign(landing, { seen })));
  TW.dice3d = { available: true, throw: tumbling };
  willShow(1, 2);
  const seen = dice.roll({ expr: "1d20", quiet: true })!;
  const look = { crit: false, fumble: true, style: last!.style };
  expect(tumbling).toHaveBeenCalledWith([{ sides: 20, value: 1 }], look);
  // Well past the usual 450 ms, yet only "thrown" is heard: the landing waits for the tumbling
  // dice.
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard).toHaveLength(1);
  landing.seen(true);
  await seen.shown;
  expect(isOpen()).toBe(false);

  const lose = async (): Promise<void> => {
    dice.roll({ expr: "1d20", quiet: true });
    // Nobody answers this throw, so the wait runs out and the tray opens by itself for a glance.
    await vi.advanceTimersByTimeAsync(6000);
    expect($(".dice-tray.glance").hidden).toBe(false);
  };
  await lose();
  expect(shown("total")).toBe("2");
  await vi.advanceTimersByTimeAsync(2600);
  expect(isOpen()).toBe(false);

  // Who touches it wants to see the tray.
  await lose();
  $(".dice-card").click();
  // The same 2600 ms that closed the tray before; the click has turned the glance into a tray that
  // stays.
  await vi.advanceTimersByTimeAsync(2600);
  expect([isOpen(), $(".dice-tray").matches(".glance")]).toEqual([true, false]);
});

test("a throw from another computer is shown, never recorded, and its text stays text", async () => {
  const before = core.get().rolls.length;
  const outcome = {
    total: 17,
    natural: 12,
    crit: false,
    fumble: false,
    dice: [],
    text: "d20[ADV 3, 12 → <b>12</b>] <img src=x> <b>x</b>",
  };
  const replayed = dice.replay({ expr: "1d20+5", label: "<i>Mira</i>", mode: "adv" }, outcome);
  await vi.advanceTimersByTimeAsync(450);
  expect(await replayed).toEqual(outcome);
  expect(isOpen()).toBe(true);
  expect(shown("label")).toBe("<i>Mira</i>");
  expect(shown("text")).toBe("1d20+5 · advantage → d20[ADV 3, 12 → 12] <img src=x> <b>x</b>");
  // The one element is the `b` around the die that counts; the image and the second `b` remain
  // plain characters.
  expect(document.querySelectorAll(".dice-text *")).toHaveLength(1);
  expect([core.get().rolls.length, heard]).toEqual([before, []]);
});

test("the tray rolls its dice with the modifier, and what is typed", () => {
  const rolled = (): string => core.get().rolls[0]?.label ?? "";
  press("Roll");
  expect(rolled()).toBe("");
  expect($(".empty").textContent).toBe("No rolls yet");
  press("2d6");
  expect(rolled()).toBe("2d6");
  press("−");
  press("−");
  press("d8");
  // Two presses take the modifier from 0 to -2, and it joins the d8's expression.
  expect(rolled()).toBe("1d8-2");
  type("modifier", "3");
  press("d20");
  expect(rolled()).toBe("1d20+3");
  type("expression", " 4d6 - 1 ");
  press("Roll");
  // Outer spaces are cut, inner ones stay, and the modifier of 3 is not added to a typed
  // expression.
  expect(rolled()).toBe("4d6 - 1");
});

test("at a friend's table the host throws the dice, but not those of a step on the own sheet", () => {
  const act = vi.fn();
  open.remote = true;
  TW.coop = { role: "guest", act } as unknown as Coop;
  expect(dice.roll({ label: "Perception", expr: "1d20+2", mode: "normal" })).toBeNull();
  expect(act).toHaveBeenCalledExactlyOnceWith(
    "dice",
    expect.objectContaining({ label: "Perception", expr: "1d20+2" }),
  );
  // Quiet dice belong to the guest's own sheet, so they are rolled here and the host is not asked.
  expect(dice.roll({ expr: "1d8", mode: "normal", quiet: true })?.total).toBeGreaterThan(0);
  Object.assign(TW.coop, { hostLost: true });
  expect(dice.roll({ expr: "1d20", mode: "normal" })?.total).toBeGreaterThan(0);
  expect(act).toHaveBeenCalledOnce();
  // The shared hooks don't reset these two, so a later test would still sit at the friend's table.
  open.remote = false;
  delete TW.coop;
});
