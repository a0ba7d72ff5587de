/*
 * Plays an evening at a shared table, with one host and four players, on a clock that the test
 * moves itself and over a line that loses, doubles and delays messages. Players talk at random
 * while one break after another hits them or the host; then the line turns calm and everything
 * outstanding may catch up. In the end the host's story must hold each line and each roll once,
 * and every player must see that same story. The seed drives the random choices made here and in
 * the room.
 */
import { expect, test } from "vitest";
import { insertDice } from "../../../tests/fixtures/dice";
import {
  CALM,
  HostApp,
  Player,
  Room,
  slowMaster,
  storyOf,
  Time,
} from "../../../tests/fixtures/friends-table";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import { seededRandom } from "../../../tests/fixtures/random";
import { onChange } from "../../campaign/live/events";
import { get } from "../../campaign/live/open";
import { gm } from "../../master";
import "../../master/plan";
import "../../rules/gear-kits";
import "../../rules/travel";

const SECRET = "The miller is the ghost";

/** The host of the test that runs: what the page tells its own, this file tells here. */
let host: HostApp;
// Registered once for all seeds, so it looks up the current host at each call; before the first
// one there is none.
onChange(() => host?.table?.updates.campaign());
gm.onChange(() => host?.table?.updates.master());

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : [1, 2, 3];

test.each(SEEDS)("an evening over a bad line loses no word and no roll: seed %i", async (seed) => {
  const random = seededRandom(seed);
  const time = new Time();
  const room = new Room(time, random);
  const dice = insertDice();
  const names = ["Bram", "Cora", "Dain", "Elin"];
  play("Aster", ...names.slice(0, 3));
  get().gmPlan = { ...get().gmPlan!, threads: [{ secret: SECRET, clues: [] } as never] };
  for (const [index, name] of names.slice(0, 3).entries()) {
    // Aster comes first in the party, so Bram at index 0 owns hero 1. Elin has no hero here and
    // brings one in the last break.
    get().party!.heroes[index + 1]!.playerId = `account-${name}`;
  }
  let replies = 0;
  slowMaster(
    time,
    () => 500 + random() * 6000,
    () => {
      replies++;
      const rolls =
        replies % 3 === 0
          ? [{ label: `Listen (${replies})`, skill: "Perception", hero: "Bram" }]
          : [];
      return replyWith(
        { rolls, plan: { threads: [{ title: "Mill", secret: SECRET }] } },
        `Told ${replies}.`,
      );
    },
  );
  host = new HostApp(room, time);
  host.open();
  const players = names.map((name) => new Player(name, room, time));
  for (const player of players.slice(0, 3)) player.join();
  await time.pass(5000);
  room.weather = { lost: 0.05, doubled: 0.1, late: 900 };

  const said: string[] = [];
  const pass = async (milliseconds: number): Promise<void> => {
    for (let gone = 0; gone < milliseconds; gone += 500) {
      await time.pass(500);
      await dice.land();
    }
  };
  /** Whoever owes a roll presses the button, again and again until it is made. */
  const rollOwed = (): void => {
    const [bram] = players;
    for (const turn of bram!.shown?.saga.turns ?? []) {
      // False for a player's turn, -1 when there are no rolls or all are done.
      const index = (turn.role === "gm" && turn.rolls?.findIndex((one) => !one.done)) ?? -1;
      if (index !== false && index >= 0) bram!.table.roll(turn.id, index);
    }
  };
  const breaks = [
    () => players[0]!.offline(60_000),
    () => players[1]!.reload(),
    () => host.sleep(50_000),
    () => host.reload(4000),
    () => {
      players[3]!.hero = { name: "Elin", cls: "Wizard", species: "Elf", level: "match" };
      players[3]!.join();
    },
  ];
  for (let round = 0; round < 20; round++) {
    for (const player of players) {
      if (!player.table?.seat.heroId || random() < 0.6) continue;
      // The running count makes each line unique, so a lost or doubled one shows in the
      // comparison.
      const words = `${player.name} says ${said.length}`;
      said.push(words);
      player.table.say(words);
    }
    // Rounds 1, 4, 7, 10 and 13 give breaks 0 to 4; rounds 16 and 19 find none.
    if (round % 3 === 1) breaks[(round - 1) / 3]?.();
    rollOwed();
    await pass(4000 + random() * 4000);
  }
  room.weather = CALM;
  for (let round = 0; round < 20; round++) {
    rollOwed();
    await pass(5000);
  }

  const story = storyOf();
  if (process.env.SEED) for (const { notices } of players) console.log(notices);
  const told = story.filter((line) => line.startsWith("player: ")).map((line) => line.slice(8));
  // Sorted, because lines may reach the host in another order than they were said.
  expect(told.toSorted()).toEqual(said.toSorted());
  const rolls = get().saga.turns.flatMap((turn) => (turn.role === "gm" && turn.rolls) || []);
  expect(rolls.length).toBeGreaterThan(0);
  expect(rolls.filter(({ done }) => !done)).toEqual([]);
  const results = story.filter((line) => line.startsWith("roll: ")).join();
  // Two parts mean that the label occurs exactly once. The closing bracket keeps "Listen (3)" from
  // matching "Listen (30)".
  for (const { label } of rolls) expect(results.split(label!)).toHaveLength(2);
  for (const { name, shown, table } of players) {
    expect([name, storyOf(shown)]).toEqual([name, story]);
    expect(table.seat.waiting).toEqual([]);
  }
  expect(room.told.join()).not.toContain(SECRET);
});
