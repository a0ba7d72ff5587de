// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { CampaignState, Turn } from "../../campaign/record";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { excerpt } from "./excerpt";
import { evening, moments } from "./moments";
import { show } from "./show";
import { slides } from "./slides";

const MINUTE = 60_000;

/**
 * The text serves as the id too. Turns share one time unless told otherwise, so no pause falls
 * between them.
 */
const told = (text: string, more: object = {}): Turn =>
  ({ id: text, role: "gm", text, at: MINUTE, day: 3, time: "9:00 p.m.", ...more }) as Turn;

function campaign(turns: Turn[]): CampaignState {
  const state = core.blankState({ name: "The Drowned Bells" });
  state.meta.location = "Wendmere";
  state.saga.turns = turns;
  return state;
}

// The blank after "p.m." does end a sentence, so "sharp." is the second one taken and the rain is
// left out. In the long row, "A" and 51 times " very" make 256 letters, and one more would pass
// the limit of 260. After "Short." the next sentence would pass it as well, so it is dropped
// whole.
test.each([
  ["One. Two! Three?", "One. Two!"],
  ["[[Bessa]] “Stay.” She left. He stayed.", "“Stay.” She left."],
  ["It costs 3.5 gp at 6:40 p.m. sharp. Then it rains.", "It costs 3.5 gp at 6:40 p.m. sharp."],
  ['**Bold** and _soft_.\n\n```json\n{"gold": 5}\n``` The end', "Bold and soft. The end"],
  ["The door [Perception DC 12] is shut", "The door is shut"],
  [`A ${"very ".repeat(60)}long way.`, `A ${"very ".repeat(51).trim()}…`],
  [`Short. ${"Long ".repeat(60)}.`, "Short."],
  [undefined, ""],
])("%j is told as %j", (text, short) => {
  expect(excerpt(text)).toBe(short);
});

// A moment starts at 1 point. A fight, a move or a big event adds 3, loot adds 2, and length adds
// up to 2, one for each 900 letters: 1800 letters give 1 + 2 = 3, a fight with loot 1 + 3 + 2 = 6.
test.each([
  ["a short line", {}, 1],
  ["a long one", { text: "x".repeat(1800) }, 3],
  ["a fight", { changes: ["Grik takes 7 damage"] }, 4],
  ["a blow in a fight", { changes: ["Grik −3 HP (4/7)"] }, 4],
  ["its end", { changes: ["Combat over"] }, 4],
  ["a way", { loc: "The mill" }, 4],
  ["a level", { changes: ["Level 4: Aster"] }, 4],
  ["loot", { changes: ["+1,200 gp"] }, 3],
  ["a find", { changes: ["New item EQ-005 Ruby ×1"] }, 3],
  ["a fight with its loot", { changes: ["Combat begins", "Treasure: a ring"] }, 6],
])("%s has its worth", (_, more, worth) => {
  const ends = { loc: "Wendmere" };
  // The tested turn stands in the middle, at the same place as the first, so it gets no points for
  // an end of the tale or for a move unless the row changes its place.
  const turns = [
    told("First.", ends),
    told("It rains.", { ...ends, ...more }),
    told("Last.", ends),
  ];
  // One decimal is enough: the nine letters of "It rains." add 0.01.
  expect(moments(campaign(turns), turns)[1]!.score).toBeCloseTo(worth, 1);
});

test("an evening begins after the last long pause, and has forty turns at most", () => {
  const at = (minutes: number): Turn => told("Rain.", { at: minutes * MINUTE });
  const long = Array.from({ length: 60 }, (_, index) => at(index));
  // Sixty turns a minute apart are one evening, cut to the newest forty.
  expect(evening(long)).toEqual(long.slice(20));
  // From minute 59 to minute 400 is more than the three hours that end an evening.
  const next = [at(400), at(401)];
  expect(evening([...long, ...next])).toEqual(next);
  expect(evening([])).toEqual([]);
});

test("a place that was never noted is the one that the text names last", () => {
  const state = campaign([]);
  const place = (id: string, name: string) => ({ id, name }) as (typeof state.story.contacts)[0];
  state.story.contacts = [place("LOC-001", "The Mill"), place("LOC-002", "Old Bridge")];
  // The first text names both places, and the later one counts. "Rain." names none and keeps the
  // place of the turn before.
  const texts = ["From the old bridge they saw the mill.", "Rain.", "They reach the Old Bridge."];
  const found = moments(
    state,
    texts.map((text) => told(text)),
  );
  expect(found.map(({ place }) => place)).toEqual(["The Mill", "The Mill", "Old Bridge"]);
});

test("the best moments stand in the story's order between two covers", () => {
  const turns = Array.from({ length: 30 }, (_, index) =>
    told(`Moment ${index + 10}.`, {
      at: index * MINUTE,
      loc: "Wendmere",
      changes: index % 3 === 1 ? ["Combat begins"] : [],
    }),
  );
  // A turn without narration is not told, so the one before it still counts as the last of the
  // tale.
  turns.push(told("(The Game Master gave no narration.)"));
  const shown = slides(campaign(turns));
  // Of nine places, turn 0 and turn 29 take two for being the ends. The ten fights from 1 to 28
  // are of equal worth, so the seven earliest fill the rest.
  const numbers = [0, 1, 4, 7, 10, 13, 16, 19, 29];
  expect(shown.map(({ kind, text }) => (kind === "moment" ? text : kind))).toEqual([
    "intro",
    ...numbers.map((number) => `Moment ${number + 10}.`),
    "outro",
  ]);
  expect(shown[1]).toMatchObject({ title: "Wendmere", sub: "Day 3 · 9:00 p.m." });
  // The whole story allows 14 moments, and the covers make 16.
  expect(slides(campaign(turns), { whole: true })).toHaveLength(16);
  expect(slides(campaign(turns.slice(-1)))).toHaveLength(2);
});

const said: string[] = [];
/**
 * Holds the callback of the latest speech, so a test decides when the narrator has come to the
 * end.
 */
let finish: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  said.length = 0;
  TW.voice = {
    ok: true,
    speak(text: string, _: undefined, done: () => void) {
      said.push(text);
      finish = done;
    },
    // Stops are noted among the spoken words as "-", which lets a test check the order of both.
    stop: () => void said.push("-"),
  } as typeof TW.voice;
});

afterEach(() => {
  delete TW.voice;
  vi.useRealTimers();
  document.body.replaceChildren();
});

const three = () => slides(campaign([told("The bell rings.", { loc: "The weir" })]));
const isOpen = () => document.querySelector(".recap") !== null;
/**
 * The newest slide is the last child, as the one before may still lie under it.
 */
const title = () => document.querySelector(".recap-slide:last-child h3")?.textContent;
const press = (name: string) =>
  document.querySelector<HTMLElement>(`.recap [data-act=${name}]`)!.click();

test("the narrator leads on; who never ends holds a slide eight seconds longer", () => {
  show(three(), []);
  expect(said.at(-1)).toBe("Previously… The Drowned Bells.");
  finish();
  // After the narrator ends, a slide stays another 900 ms.
  vi.advanceTimersByTime(900);
  expect([title(), said.at(-1)]).toEqual(["The weir", "The bell rings."]);
  const late = finish;
  // Fifteen letters at 62 ms are below the least time of 4500 ms, so the slide holds 4500 + 8000 =
  // 12,500 ms; this stops one short of it.
  vi.advanceTimersByTime(12_499);
  expect(title()).toBe("The weir");
  vi.advanceTimersByTime(1);
  expect(title()).toBe("To be continued…");
  // The end of an earlier slide's speech comes late here and must not move the show on, or it
  // would close within the next 900 ms.
  late();
  vi.advanceTimersByTime(900);
  expect(isOpen()).toBe(true);
  finish();
  vi.advanceTimersByTime(900);
  expect(isOpen()).toBe(false);
  expect(said.at(-1)).toBe("-");
});

test("paused, slides change in silence until Play", () => {
  show(three(), []);
  press("pause");
  press("next");
  vi.advanceTimersByTime(60_000);
  // Opening the show stops the voice first, so said[0] is "-" and said[1] is the intro, the one
  // thing read before the pause.
  expect([title(), said.filter((words) => words !== "-")]).toEqual(["The weir", [said[1]]]);
  press("pause");
  expect(said.at(-1)).toBe("The bell rings.");
  press("mute");
  expect(said.at(-1)).toBe("-");
  press("next");
  // Muted, the slide gets its reading time without the narrator's 8000 ms.
  vi.advanceTimersByTime(4500);
  expect(isOpen()).toBe(false);
});
