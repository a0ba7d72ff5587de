// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { answerWith, play, replyWith } from "../../../tests/fixtures/game-master";
import { gm } from "../../master";
import { show } from "../../master/live";
import { core } from "../../rules/core";
import { blankState } from "../../rules/creation/blank-state";
import { TW } from "../../tw";
import { keepWords, takeUpWords } from "./kept-words";
import { memory } from "./memory";
import { sendMove, sendTyped, tryAgain } from "./sending";

let box: HTMLTextAreaElement;

// The order matters: storage is emptied and the draft reset before `takeUpWords`, so nothing from
// the last test comes back. The box needs the id `storyIn`, by which `sending` finds it.
beforeEach(() => {
  sessionStorage.clear();
  play();
  show({ busy: false, failure: null, queue: [] });
  box = document.createElement("textarea");
  box.id = "storyIn";
  document.body.replaceChildren(box);
  Object.assign(memory, { draft: "", campaign: "" });
  takeUpWords();
});

/**
 * Typing leaves its words in three places: the box that is sent from, the draft in memory, and the
 * kept words that outlast a reload.
 */
function type(words: string): void {
  box.value = words;
  memory.draft = words;
  keepWords();
}

/** The page as it is after a reload. */
function reload(): string {
  // Queue and memory are emptied but storage is not, so whatever comes back was kept there.
  show({ queue: [] });
  Object.assign(memory, { draft: "", campaign: "" });
  takeUpWords();
  return memory.draft;
}

test("a suggestion leaves a half-typed move in the box; a sent one is gone", async () => {
  await answerWith({ pieces: [replyWith({ options: ["Wait"] })] });
  type("I tell him that");
  expect(sendMove("Wait")).toBe(true);
  expect([box.value, memory.draft]).toEqual(["I tell him that", "I tell him that"]);
  // The reply must be finished first, or the typed move would wait in line instead of being sent
  // at once.
  await vi.waitFor(() => expect(gm.busy).toBe(false), 10_000);
  sendTyped();
  expect([box.value, reload()]).toEqual(["", ""]);
  await vi.waitFor(() => expect(gm.busy).toBe(false), 10_000);
});

test("what waits and what is half typed stands in the box after a reload, and in its campaign", async () => {
  // The pause keeps the Game Master busy, so the long move below has to wait in line.
  await answerWith({ pieces: ["Rain."], pause: 300 });
  void gm.send("I knock.");
  // About 2,000 letters, to show that a long waiting move comes back whole.
  const long = `I wait. ${"And wait. ".repeat(200)}`.trim();
  type(long);
  sendTyped();
  type("Then I");
  const home = core.get().campaign.id;
  core.switchCampaign(core.addCampaign(blankState({ name: "Elsewhere" })));
  // The other campaign must start with an empty box, though the first still has words kept.
  takeUpWords();
  expect(memory.draft).toBe("");
  core.switchCampaign(home);
  // The waiting move comes first and the half-typed one follows on a line of its own.
  expect(reload()).toBe(`${long}\nThen I`);
  await vi.waitFor(() => expect(gm.busy).toBe(false), 10_000);
});

// No roll is owed here, so the dice picker opens. The words stay in the box because the move was
// not taken.
test("a message that only reports a roll opens the dice, and says why", () => {
  type("[roll 20]");
  sendTyped();
  expect([box.value, !!document.querySelector(".modal")]).toEqual(["[roll 20]", true]);
  expect(document.body.textContent).toContain("Rolls only count from the app dice");
});

// Nothing is owed an answer and the box has words, so they are sent as a new move. One request
// shows that the retry did not run as well.
test("Try again sends what was not taken", async () => {
  const chat = await answerWith({ pieces: ["Rain."] });
  const { cloud } = await import("../../online/cloud");
  vi.spyOn(cloud, "probe").mockResolvedValue();
  type("I wait.");
  await tryAgain();
  await vi.waitFor(() => expect(core.get().saga.turns).toHaveLength(2), 10_000);
  expect([chat.requests.length, box.value]).toEqual([1, ""]);
});

test.each([
  ["is sent once this device has the newest", false, ["", "I knock."]],
  ["stays in the box when another device has played on", true, ["I knock.", "Elsewhere."]],
])("a move after a while %s", async (_name, isNews, expected) => {
  await answerWith({ pieces: ["Rain."] });
  // Collects the functions that end each wait, so the test decides when the newest state has
  // arrived.
  const arriving: (() => void)[] = [];
  const newest = vi.fn(() => new Promise<void>((done) => void arriving.push(done)));
  Object.assign(TW.cloud!, { newest });
  type("I knock.");
  sendTyped();
  sendTyped();
  // The second press during the wait asks for nothing new, and the box keeps its words until the
  // move is really taken.
  expect([box.value, newest.mock.calls.length]).toEqual(["I knock.", 1]);
  // A turn that arrives during the wait changes what the move would answer, so the move must not
  // go out by itself.
  if (isNews) {
    core.commit("From another device", ({ saga }) => {
      saga.turns.push({ id: "T-far", role: "player", text: "Elsewhere." } as never);
    });
  }
  // A later call would return a promise that nothing here resolves.
  delete TW.cloud!.newest;
  arriving[0]!();
  await vi.waitFor(() => {
    const told = core.get().saga.turns.findLast(({ role }) => role === "player")?.text;
    expect([box.value, told]).toEqual(expected);
  });
  // The sent move is still being answered; waiting keeps that reply out of the next test.
  await vi.waitFor(() => expect(gm.busy).toBe(false), 10_000);
});
