// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import "../../kit/ui";
import "../../master";
import { show } from "../../master/live";
import { core } from "../../rules/core";
import { TW } from "../../tw";

/**
 * The test calls onend by hand, since the fake speech never ends by itself.
 */
interface Spoken {
  text: string;
  onend?: () => void;
}
let spoken: Spoken[] = [];
/**
 * Read afresh at each getVoices call, so a test can add or remove voices midway.
 */
let voices: object[] = [];

class Utterance {
  text: string;
  constructor(text: string) {
    this.text = text;
  }
}
vi.stubGlobal("SpeechSynthesisUtterance", Utterance);
vi.stubGlobal("speechSynthesis", {
  speaking: false,
  getVoices: () => voices,
  speak: (one: Spoken) => spoken.push(one),
  // Emptying the list makes silence visible: what is left was spoken since the last cancel.
  cancel: () => {
    spoken = [];
  },
});
// Loaded only after the stubs are in place, which a static import would run ahead of.
await import("..");

const said = (): string[] => spoken.map(({ text }) => text);

beforeEach(() => {
  vi.useFakeTimers();
  play();
  prefs.set({ readAloud: true, voicePack: "storyteller", voiceCast: true });
  // David counts as a man's voice, which is what the storyteller asks for.
  voices = [{ name: "David", lang: "en-US", localService: true }];
  TW.voice!.stop();
  show({ busy: false, stream: "", failure: null });
  // The page hears of its campaign.
  core.commit("Begin", () => {});
  // Forgets whatever the preparation itself caused to be spoken.
  spoken = [];
  document.body.replaceChildren();
});
afterEach(() => vi.useRealTimers());

/** The Game Master has written so much of a reply. */
function write(stream: string): void {
  show({ busy: true, stream });
  // The clock is faked, so work waiting on a timer runs only when a test moves time on.
  vi.advanceTimersByTime(20);
}

let count = 0;
function record(text: string): void {
  core.commit("Reply", ({ saga, meta: { day, time } }: CampaignState) => {
    saga.turns.push({ id: `T${++count}`, role: "gm", text, at: Date.now(), day, time });
  });
}

/**
 * The finished text is recorded before the stream is cleared, so it is already there when the
 * reply stops being busy.
 */
function end(text: string): void {
  record(text);
  show({ busy: false, stream: "" });
}

// Half a sentence stays unspoken until its end arrives. The choices after the question are not
// read, and a further update without news must not repeat anything.
test("a reply is heard while it is written, and once", () => {
  write("The door cre");
  expect(said()).toEqual([]);
  write("The door creaks. “Who");
  expect(said()).toEqual(["The door creaks."]);
  write("The door creaks. “Who is there?” asks a voice. What do you do?\n1. Run\n2. Hi");
  end("The door creaks. “Who is there?” asks a voice. What do you do?\n1. Run\n2. Hide");
  show({});
  vi.advanceTimersByTime(100);
  const whole = ["The door creaks.", "Who is there?", "asks a voice.", "What do you do?"];
  expect(said()).toEqual(whole);
});

// Each row interrupts after one spoken sentence; nothing may be heard from then on, however the
// reply continues.
test.each([
  ["a stop", () => TW.voice!.stop()],
  [
    "a reply that fails",
    () => show({ busy: false, failure: { text: "Stopped.", camp: core.get().campaign.id } }),
  ],
  ["another reply text", () => end("Something else is told. It is new.")],
  ["reading aloud turned off", () => prefs.set({ readAloud: false })],
])("%s silences it for the rest of the reply", (_, happens) => {
  write("Rain falls. It ");
  expect(said()).toEqual(["Rain falls."]);
  happens();
  // The failure and the other text have already ended the reply; only the remaining rows still
  // have more to write.
  if (TW.gm!.busy) {
    write("Rain falls. It is cold. You ");
    end("Rain falls. It is cold. You shiver.");
  }
  vi.advanceTimersByTime(100);
  expect(said()).toEqual([]);
});

// Speaking something else stops the reading of the reply, and later pieces of that reply must
// neither resume it nor cut off the newer speech.
test("newer speech goes on when the reply does", () => {
  write("Rain falls. It ");
  TW.voice!.speak("An older reply.");
  write("Rain falls. It is cold. You ");
  end("Rain falls. It is cold. You shiver.");
  expect(said()).toEqual(["An older reply."]);
});

// Three replies that come by themselves give one notice between them. Asking without a callback
// counts as the player's own wish, so it complains again.
test("a device without voices says so once a visit, and to whoever asks", () => {
  voices = [];
  const notices = (): number =>
    [...document.querySelectorAll(".toast")].filter((one) => /voice/.test(one.textContent)).length;
  for (const text of ["One.", "Two.", "Three."]) {
    write(text);
    end(text);
  }
  expect(notices()).toBe(1);
  TW.voice!.speak("Four.");
  expect(notices()).toBe(2);
});

// The first piece holds no whole sentence, so the lack of voices must not yet be held against the
// device.
test("a browser that finds its voices while the reply begins reads it", () => {
  voices = [];
  write("Rain ");
  voices = [{ name: "David", lang: "en-US", localService: true }];
  write("Rain falls. It ");
  expect(said()).toEqual(["Rain falls."]);
  expect(document.querySelector(".toast.bad")).toBeNull();
});

// The bracketed note and the emoji leave nothing to say, so no utterance would ever report an end;
// the callback has to come without the clock moving.
test("who waits for the end of a text without words goes on at once", () => {
  const done = vi.fn();
  TW.voice!.speak("[Note: 2 HP] 🎲", undefined, done);
  expect(done).toHaveBeenCalledOnce();
});

test("the end of an older reading does nothing", () => {
  const done = vi.fn();
  TW.voice!.speak("Hear me.", undefined, done);
  // Taken before the second speak, whose cancel replaces the list.
  const [older] = spoken;
  TW.voice!.speak("No, me.");
  older!.onend!();
  expect(done).not.toHaveBeenCalled();
});
