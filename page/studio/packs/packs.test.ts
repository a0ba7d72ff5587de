// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { setState } from "../../campaign/live/open";
import { blankState } from "../../rules/creation/blank-state";
import type { Bridge } from "./bridge";

/**
 * The packs overlap in both.webp, and the desert is carried by two eras, so that shared files and
 * the choice between eras can be tested.
 */
const PACKS = {
  eras: {
    modern: { files: ["a.webp", "b.webp", "both.webp"], bytes: 30 },
    ancient: { files: ["both.webp", "c.webp"], bytes: 20 },
  },
  items: { "clothing.fatigues": "modern", "background.desert": "modern ancient" },
};

const answer = vi.fn<(address: string) => Promise<Response>>();
/**
 * Makes a new Response for each call, because a body can be read only once.
 */
const whole = async () => new Response("picture");

beforeEach(() => {
  // The download module keeps finished and running packs in module variables. Each test therefore
  // imports it afresh after this reset.
  vi.resetModules();
  // Also removes the desktop of an earlier test, so a test that doesn't call desktop() runs as a
  // browser.
  vi.unstubAllGlobals();
  localStorage.clear();
  answer.mockReset().mockImplementation(whole);
  vi.stubGlobal("fetch", answer);
  vi.stubGlobal("TW_APPEARANCE_PACKS", PACKS);
});

/** A desktop that keeps what is saved; `save` may take its time. */
function desktop(save: Bridge["save"] = async () => true) {
  const here = new Set<string>();
  const bridge = {
    missing: (files: readonly string[]) => files.filter((file) => !here.has(file)),
    save: vi.fn(async (file: string, bytes: ArrayBuffer) => {
      // The file counts as here only after its write has ended; until then, or if the write fails,
      // missing still lists it.
      await save(file, bytes);
      here.add(file);
    }),
  };
  vi.stubGlobal("twNative", { appearance: bridge });
  return bridge;
}

test("without a list of packs everything is here", async () => {
  vi.stubGlobal("TW_APPEARANCE_PACKS", undefined);
  const { ready, ensure } = await import("./download");
  // With no manifest packOf finds nothing, so ready is true and ensure resolves before any fetch.
  expect([ready("modern"), await ensure("modern")]).toEqual([true, true]);
  expect(answer).not.toHaveBeenCalled();
});

test("a browser fetches a pack once, for this and later visits", async () => {
  const { ready, ensure } = await import("./download");
  expect(ready("modern")).toBe(false);
  // The second call gets the promise of the first, so there are three fetches and not six.
  await Promise.all([ensure("modern"), ensure("modern")]);
  expect(answer.mock.calls.map(([address]) => address)).toEqual(
    PACKS.eras.modern.files.map((file) => `art/appearance/${file}`),
  );
  // Forgets the set of complete packs, so the next answer can come only from localStorage.
  vi.resetModules();
  expect((await import("./download")).ready("modern")).toBe(true);
});

test("a pack that broke off is asked for again, and only what is missing", async () => {
  const bridge = desktop();
  const { ready, fetchWithNote } = await import("./download");
  // One file of three fails, which rejects the whole download while the other two go on.
  answer.mockImplementation(async (address) =>
    address.endsWith("b.webp") ? new Response("", { status: 503 }) : whole(),
  );
  expect(await fetchWithNote("modern")).toBe(false);
  // The false arrives without waiting for the other workers, so their two saves have to be awaited
  // here.
  await vi.waitFor(() => expect(bridge.save).toHaveBeenCalledTimes(2));
  expect(ready("modern")).toBe(false);
  answer.mockClear().mockImplementation(whole);
  expect(await fetchWithNote("modern")).toBe(true);
  // The desktop now lacks only b.webp, so the second attempt fetches one file instead of three.
  expect(answer).toHaveBeenCalledTimes(1);
});

test("two packs with one picture never write it at the same time", async () => {
  const writing = new Set<string>();
  const bridge = desktop(async (file) => {
    // A failed check rejects the write, and with it the ensure that waits for it.
    expect(writing).not.toContain(file);
    writing.add(file);
    // Keeps the write open long enough for the other pack to come with the same picture.
    await new Promise((resolve) => setTimeout(resolve, 5));
    writing.delete(file);
    return true;
  });
  const { ensure } = await import("./download");
  await Promise.all([ensure("modern"), ensure("ancient")]);
  expect(bridge.missing(["a.webp", "both.webp", "c.webp"])).toEqual([]);
});

test("a campaign wants its own era, and what its heroes wear", async () => {
  insertDisk();
  const state = blankState({ name: "The ford", preset: "standard", hero: { name: "Mira" } });
  const { forState } = await import("./wanted");
  // Changes and sets the same state each time; nothing is downloaded in between, so each call
  // starts from the same missing packs.
  const wear = (era: string, realistic: object): string[] => {
    state.campaign.setting = { era };
    state.character.portrait = { realistic: { version: 1, body: "human_f", ...realistic } };
    setState(state);
    return forState(state);
  };
  // The medieval era has no pack in the list, so it asks for none.
  expect(wear("medieval", {})).toEqual([]);
  expect(wear("medieval", { clothing: "fatigues" })).toEqual(["modern"]);
  // The desert is in both packs, but the campaign's own era is already wanted and serves for it,
  // so modern isn't added.
  expect(wear("ancient", { background: "desert" })).toEqual(["ancient"]);
  // The campaign's era enters the set first, which fixes the order.
  expect(wear("ancient", { clothing: "fatigues" })).toEqual(["ancient", "modern"]);
});

test("a press waits for the piece's pack, and is done once", async () => {
  let isFree = false;
  // Each save hangs until isFree is set, which keeps the pack incomplete during both presses.
  desktop(() => vi.waitFor(() => expect(isFree).toBe(true)));
  const { startPacks } = await import(".");
  const picked = vi.fn();
  const button = document.createElement("button");
  Object.assign(button.dataset, { appearanceKey: "clothing", appearanceValue: "fatigues" });
  button.onclick = picked;
  document.body.replaceChildren(button);
  // Puts a capturing click listener on the document, which can stop a press before the button's
  // own onclick sees it.
  startPacks();
  button.click();
  // As after a redraw, which knows nothing of the mark.
  button.removeAttribute("aria-busy");
  // This press is held back by the set of waiting pieces, not by the mark on the button, and
  // starts no second replay.
  button.click();
  expect(picked).not.toHaveBeenCalled();
  isFree = true;
  // The one call comes from the click that the code itself repeats once the pack is here.
  await vi.waitFor(() => expect(picked).toHaveBeenCalledTimes(1));
});
