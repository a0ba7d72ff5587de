// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { derive } from "../../campaign/figures/derive";
import type { RollResult } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { dice } from "../../dice";
import { changeTray } from "../../dice/tray";
import { heroWith } from "../../rules/gear/samples";
import { switchTo } from "../../rules/party/keyboard";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import "../../kit/ui";
import "../../rules/party";
import ".";
import { type Blow, blow } from "./blow";

const BOW = { name: "Bow", category: "Weapon", props: "1d8 piercing · range 80/320 · ammunition" };
const ARROWS = { name: "Arrows", category: "Ammunition", qty: 5 };

/**
 * With a natural of null, as for damage, the total is 7. hhUsed is true here, so damage() notes
 * the turn as spent while a fight is on. The promise in shown is settled already, so awaiting it
 * takes no time on the fake clock.
 */
const rolled = (natural: number | null, total = natural ?? 7): RollResult => {
  const result = { natural, total, crit: natural === 20, fumble: natural === 1, hhUsed: true };
  return { ...result, shown: Promise.resolve() } as unknown as RollResult;
};
/**
 * strike() and damage() both call roll through the shared dice object, so one spy catches attacks
 * and damage alike, in the order they are thrown.
 */
const roll = vi.spyOn(dice, "roll");
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);
const labels = () => roll.mock.calls.map(([{ label }]) => label);

beforeEach(() => {
  insertDisk();
  vi.useFakeTimers();
  document.body.replaceChildren();
  // Unless a test says otherwise a roll is a natural 20, so an attack leaves critical damage
  // waiting.
  roll.mockReset().mockReturnValue(rolled(20));
});
afterEach(() => {
  // Timers run out while the clock is still fake, so a test's delayed work isn't left over for the
  // next one.
  vi.runAllTimers();
  vi.useRealTimers();
});

test("an attack tells why it goes as it does, spends its arrow and leaves its damage ready", () => {
  const state = heroWith({ ranged: BOW }, [ARROWS], { conditions: ["Poisoned"] });
  // The tray looks attacks up by their place on the sheet, so the wielded bow has to stand there,
  // at place 0, before the state is opened.
  state.character.attacks = [TW.equipment!.wielded(state)!];
  setState(state);
  const [bow] = TW.heroRolls!.quick();
  expect([bow?.label, bow?.bonus]).toEqual(["Bow attack", 2]);
  // The reason is put together before the arrow is spent: it speaks of 5, while the count taken
  // afterwards is 4.
  bow?.roll();
  expect(roll).toHaveBeenLastCalledWith({
    label: "Bow — attack",
    expr: "1d20+2",
    weapon: expect.objectContaining({ name: "Bow" }),
    mode: "dis",
    why: "disadvantage (poisoned) · spends 1 of 5 Arrows",
  });
  const [arrows] = derive().items.filter(({ name }) => name === "Arrows");
  expect(arrows?.onHand).toBe(4);
  const next = TW.heroRolls!.next()!;
  expect(next.label).toBe("Roll CRIT damage (1d8)");
  // Rolling clears the waiting damage before the dice are thrown, so the tray can't offer the same
  // damage twice.
  next.roll();
  expect(roll).toHaveBeenLastCalledWith(
    expect.objectContaining({ label: "Bow — CRITICAL damage (piercing)", crit: true }),
  );
  expect(TW.heroRolls!.next()).toBeUndefined();
});

test("a foe's attack offers no damage of the hero's", () => {
  const state = heroWith({ mainHand: { name: "Club", category: "Weapon", props: "1d4" } });
  setState(state);
  TW.dice!.attack!(TW.equipment!.wielded(state)!);
  expect(TW.heroRolls!.next()).toBeDefined();
  roll.mockReset(); // the real dice
  // The stubbed roll wouldn't tell the listeners of onThrow. The real one does, and that is what
  // takes the club's damage off the tray.
  dice.roll({ label: "Goblin attacks", expr: "1d20+4" });
  vi.clearAllTimers();
  changeTray({ glance: false, open: false }); // numbers run over it while dice are in the air
  expect(TW.heroRolls!.next()).toBeUndefined();
});

test("without ammunition nothing is rolled, and the player reads why", () => {
  setState(heroWith({ ranged: BOW }));
  TW.dice!.attack!(TW.equipment!.wielded(get())!);
  expect(roll).not.toHaveBeenCalled();
  expect(notices()).toEqual([expect.stringContaining("Choose the ammunition for Bow")]);
});

test("damage that waits for one hero is never rolled for another", () => {
  const state = partyOf("Ash", "Birch");
  setState(state);
  TW.dice!.attack!({ name: "Bite", bonus: 4, damage: "1d6", type: "", natural: true });
  commit("Switch", (now) => switchTo(now, "H-002"), { silent: true });
  // next() doesn't compare owners, so the damage is still offered after the switch. The comparison
  // comes when it is rolled: the waiting damage is dropped and a notice shown instead.
  TW.heroRolls!.next()!.roll();
  expect(labels()).toEqual(["Bite — attack"]);
  expect(notices()).toEqual([expect.stringContaining("The active hero changed.")]);
});

test("Heavy Hammer Training counts once in a turn", () => {
  const state = partyOf("Ash");
  // Outside a fight there is no turn to remember, and both blows would be thrown with heavyHammer
  // true. Round 2 and turn 1 give the key 2:1, which the second blow then finds.
  Object.assign(state.combat, { active: true, round: 2, turn: 1 });
  setState(state);
  const maul = { name: "Maul", bonus: 5, damage: "2d6+3", type: "", heavyHammer: true };
  TW.dice!.damage!(maul);
  expect(get().combat.hhKey).toBe("2:1");
  TW.dice!.damage!(maul);
  expect(roll.mock.calls.map(([{ heavyHammer }]) => heavyHammer)).toEqual([true, false]);
  expect(labels()[1]).toBe("Maul — damage — Heavy Hammer already used this turn");
});

/** A blow against armor class 15, which is told what it does. */
function struck(natural: number, done: string[]): Promise<void> {
  const note = (word: string) => () => done.push(word);
  const given: Blow = {
    // The total is the natural plus 3, so 11 makes 14 and misses armor class 15, while 12 makes
    // exactly 15 and hits.
    attack: () => rolled(natural, natural + 3),
    target: 15,
    miss: note("miss"),
    damage: (isCritical) => {
      done.push(isCritical ? "critical" : "damage");
      return rolled(null);
    },
    question: ({ total }) => ({ title: "It hits!", text: `${total} damage. Apply it?` }),
    write: note("written"),
    tooLate: note("too late"),
  };
  return blow(given);
}

/**
 * The changed id makes this a different campaign for the check that blow() took at its start.
 */
const openAnother = (): void => {
  const other = partyOf("Cedar");
  other.campaign.id = "another";
  setState(other);
};
/**
 * After a miss there is no dialog, hence the optional click.
 */
const answer = (): void => document.querySelector<HTMLElement>(".actions .primary")?.click();

test.each([
  ["a miss", 11, () => {}, ["miss"]],
  ["a hit", 12, () => {}, ["damage", "written"]],
  ["a natural 20", 20, () => {}, ["critical", "written"]],
  ["another campaign before the damage", 12, openAnother, []],
])("%s", async (_name, natural, meanwhile, expected) => {
  setState(partyOf("Ash"));
  const done: string[] = [];
  const end = struck(natural, done);
  // By now the attack has been rolled and judged, since blow() runs that far without waiting. The
  // switch therefore falls into the pause before the damage, which is then never rolled.
  meanwhile();
  // 800 ms outlasts the pause of 700 before the damage. The async form also lets promises settle
  // in between, so the question is open when it is answered.
  await vi.advanceTimersByTimeAsync(800);
  answer();
  await end;
  expect(done).toEqual(expected);
});

test("damage that was agreed to after another campaign opened is dropped", async () => {
  setState(partyOf("Ash"));
  const done: string[] = [];
  const end = struck(15, done);
  await vi.advanceTimersByTimeAsync(800);
  // Here the switch comes later than in the table above: the damage has been rolled, but the
  // question is still unanswered.
  openAnother();
  answer();
  await end;
  expect(done).toEqual(["damage"]);
});
