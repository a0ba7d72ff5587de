// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { insertDisk } from "../../tests/fixtures/disk";
import { shelf } from "../campaign/library/library";
import { VERSION } from "../campaign/release";
import { prefs } from "../campaign/saves/preferences";
import { core } from "../rules/core";
import { TW } from "../tw";
import type { FeatureCard } from "./feature-cards";
import { markSeenIfNew } from "./seen-versions";
import { whatsNew } from "./whats-new";

/**
 * Vitest moves vi.mock above the imports, so the object its factory uses has to be hoisted too.
 * Tests change this one object in place, as the mock hands out the same reference.
 */
const cards = vi.hoisted((): Record<string, FeatureCard[]> => ({}));
vi.mock("./feature-cards", () => ({ WHATS_NEW: cards }));
// Each date repeats its version, so the headings tell which entries were shown.
vi.mock("../campaign/release-notes", () => ({
  WHATS_NEW_LOG: ["2.6.82", "2.6.81", "2.6.80", "2.6.79", "2.6.78"].map((version) => ({
    version,
    date: version,
    notes: ["A & B"],
  })),
}));

beforeEach(() => {
  insertDisk();
  core.load();
  document.body.replaceChildren();
  prefs.set({ seenVersion: undefined, seenPatch: undefined });
  delete cards["2.6"];
  TW.lightDevice = false;
});

/**
 * A campaign of one's own and a cleared firstRun, as whatsNew opens no dialog during a first run.
 */
const isVeteran = (): void => {
  core.addCampaign(core.blankState({ name: "The mill" }));
  shelf.firstRun = false;
};

const shown = (selector: string): (string | null)[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent?.trim() ?? null);

// From 2.6.78 on, four versions were missed and the oldest, 2.6.79, is cut off. 2.6.100 guards the
// numeric comparison: as text it would sort before 2.6.82 and count as old.
it.each([
  ["2.6.78", ["2.6.82", "2.6.81", "2.6.80"]],
  ["2.6.81", ["2.6.82"]],
  ["2.6.82", []],
  ["2.6.100", []],
])("who last saw %s reads the three newest notes missed, once", (seenPatch, entries) => {
  isVeteran();
  prefs.set({ seenVersion: "2.6", seenPatch });
  whatsNew();
  expect(shown(".release h3")).toEqual(entries);
  document.body.replaceChildren();
  whatsNew();
  expect(shown(".release")).toEqual([]);
});

it("shows the cards of a new minor version once, in place of the notes", () => {
  cards["2.6"] = [
    { icon: "mic", title: "Voices", text: "They speak." },
    { icon: "play", title: "Talk", text: "You speak.", screen: "story" },
  ];
  isVeteran();
  prefs.set({ seenVersion: "2.5", seenPatch: "2.5.9" });
  // A light device drops the card with the mic icon, so only Talk is left.
  TW.lightDevice = true;
  whatsNew();
  expect(shown(".feature b")).toEqual(["Talk"]);
  document.body.replaceChildren();
  whatsNew();
  expect(shown(".modal")).toEqual([]);
});

it("has no old news for a new player", () => {
  cards["2.6"] = [{ icon: "play", title: "Talk", text: "You speak." }];
  markSeenIfNew();
  expect(prefs.get()).toMatchObject({ seenVersion: "2.6", seenPatch: VERSION });
  // With both records gone, only the placeholder campaign tells this player from a veteran;
  // whatsNew must stay silent and still write the records.
  prefs.set({ seenVersion: undefined, seenPatch: undefined });
  // The next start, with nothing but the untouched starter.
  shelf.firstRun = false;
  whatsNew();
  expect(shown(".modal")).toEqual([]);
  expect(prefs.get()).toMatchObject({ seenVersion: "2.6", seenPatch: VERSION });
});
