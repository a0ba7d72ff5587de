// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { prefs } from "../../campaign/saves/preferences";
import { draw } from "../../kit/draw";
import { TW } from "../../tw";
import "../../kit/ui";

const device = (kind: string, deviceId: string, label = "") => ({ kind, deviceId, label });
let plugged: ReturnType<typeof device>[];
const media = Object.assign(new EventTarget(), {
  enumerateDevices: async () => plugged,
  getUserMedia: vi.fn(async () => {
    throw new Error("refused");
  }),
});

/** Plays on the speakers that are plugged in, and refuses all others. */
class Sounding {
  state = "running";
  on = "?";
  async setSinkId(id: string): Promise<void> {
    if (id && !plugged.some(({ deviceId }) => deviceId === id)) throw new Error("not there");
    this.on = id;
  }
}

vi.stubGlobal("AudioContext", Sounding);
Object.defineProperty(navigator, "mediaDevices", { value: media });
await import(".");
const speakers = TW.audioOut!;

const SPEAKERS = device("audiooutput", "s1");
const HEADSET = device("audiooutput", "s2");

function block(): HTMLElement {
  draw(document.body, speakers.settings());
  return document.body;
}
const optionsOf = (selector: string): string[] =>
  [...block().querySelectorAll(`${selector} option`)].map((option) => option.textContent);

function choose(selector: string, id: string): void {
  const select = block().querySelector<HTMLSelectElement>(selector)!;
  select.value = id;
  select.dispatchEvent(new Event("change", { bubbles: true }));
}

beforeEach(async () => {
  insertDisk();
  prefs.set({ audioOut: "", audioIn: "" });
  plugged = [device("audiooutput", "default"), SPEAKERS, HEADSET, device("audioinput", "m1")];
  await speakers.list();
});

test("all that sounds moves to the chosen speakers, leaves them when they go, and comes back", async () => {
  const first = speakers.track(new Sounding());
  await vi.waitFor(() => expect(first.on).toBe(""));
  choose("[data-audio-out]", "s2");
  const second = speakers.track(new Sounding());
  await vi.waitFor(() => expect([first.on, second.on]).toEqual(["s2", "s2"]));

  plugged = [SPEAKERS];
  media.dispatchEvent(new Event("devicechange"));
  await vi.waitFor(() => expect([first.on, second.on]).toEqual(["", ""]));
  expect(optionsOf("[data-audio-out]")).toEqual([
    "System default",
    "Speakers 1",
    "Your chosen speakers (not plugged in now)",
  ]);
  plugged = [SPEAKERS, HEADSET];
  media.dispatchEvent(new Event("devicechange"));
  await vi.waitFor(() => expect([first.on, second.on]).toEqual(["s2", "s2"]));
});

test("the chosen microphone is asked for on top of the caller's wishes", () => {
  const base = { echoCancellation: true };
  expect(speakers.micConstraints(base)).toEqual(base);
  expect(speakers.micConstraints(base)).not.toBe(base);
  choose("[data-audio-in]", "m1");
  expect(speakers.micConstraints(base)).toEqual({ ...base, deviceId: { exact: "m1" } });
});

test("a refused microphone is told until a listing works", async () => {
  await speakers.list(true);
  expect(block().textContent).toContain("The microphone was not allowed");
  expect(speakers.outs).toHaveLength(2);
  plugged = [device("audiooutput", "s1", "Hall <b>")];
  await speakers.list();
  expect(block().textContent).not.toContain("not allowed");
  expect(optionsOf("[data-audio-out]")).toEqual(["System default", "Hall <b>"]);
  expect(block().querySelector("[data-audio-names]")).toBeNull();
});
