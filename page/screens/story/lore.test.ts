// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import type { CampaignState, Contact, Turn } from "../../campaign/record";
import { core } from "../../rules/core";
import { lore, loreCard } from "./lore";
import { words } from "./prose";

let state: CampaignState;
// The page is emptied so that a dialog found by a test was opened in that test.
beforeEach(() => {
  state = play("Aster");
  document.body.replaceChildren();
});

/**
 * Replaces the contacts rather than adding to them. Ids count up from NPC-0 in the order of the
 * names, and the expected links rely on that.
 */
const know = (...names: string[]): void =>
  core.commit("Met", ({ story }) => {
    story.contacts = names.map((name, index): Contact => {
      return { id: `NPC-${index}`, name, role: "Smith", status: "", facts: [] } as never;
    });
  });

const turn: Turn = { id: "T1", role: "gm", text: "", at: 0, day: 1, time: "8:00" };

/** The told text with its links in brackets. */
function told(text: string): string {
  const { text: markup } = words({ ...turn, text } as Turn, lore(core.get()));
  return markup.replace(/<span[^>]*data-lore="(.*?)"[^>]*>(.*?)<\/span>/g, "[$1 $2]");
}

// The long name has no space, so it enters the pattern whole and, being the longest, comes first.
// Mira is still found by the first word of Mira Holt.
test("a name of forty thousand letters doesn't close the story", () => {
  know("Mira Holt", `"${"a".repeat(40_000)}`);
  expect(told("Mira waved.")).toBe("<p>[NPC-0 Mira] waved.</p>");
});

test.each([
  ["Mira Holt waved. Mira left.", "<p>[NPC-1 Mira Holt] waved. [NPC-1 Mira] left.</p>"],
  ["mira holt and Mirabel met Bo.", "<p>mira holt and Mirabel met Bo.</p>"],
  ["Captain Rourke, the Captain", "<p>[NPC-2 Captain Rourke], the Captain</p>"],
  ["Élodie sees André.", "<p>[NPC-3 Élodie] sees [NPC-4 André].</p>"],
  ["Andréas, DÉlodie", "<p>Andréas, DÉlodie</p>"],
  ["**Mira** Holt", "<p><b>[NPC-1 Mira]</b> Holt</p>"],
  ["At Keeper's Lock", "<p>At [NPC-5 Keeper’s Lock]</p>"],
  ["Nogai Eagle-Hand nods.", "<p>[NPC-7 Nogai Eagle-Hand] nods.</p>"],
  ["At Pier 3/4 (east).", "<p>At [NPC-8 Pier 3/4 (east)].</p>"],
  ['A "quot" <b> quot', "<p>A “[NPC-6 quot]” &lt;b&gt; [NPC-6 quot]</p>"],
])("%s", (text, markup) => {
  const names = ["Bo", "Mira Holt", "Captain Rourke", "Élodie", "André", "Keeper's Lock", "quot"];
  // Mira Holt stands at 1 and again at 9: the earlier contact keeps the links, so no row expects
  // NPC-9. Bo is shorter than four letters and gets none.
  know(...names, "Nogai Eagle-Hand", "Pier 3/4 (east)", "Mira Holt");
  expect(told(text)).toBe(markup);
});

test("a renamed person is linked by the new name, in turns that are drawn already too", () => {
  know("Mira Holt");
  const old = { ...turn, text: "Mira Holt and Odile." } as Turn;
  expect(words(old, lore(core.get())).text).toContain(">Mira Holt</span>");
  // Odile takes over NPC-0, so the key of ids and names changes and a new pattern is built. The
  // turn is the same object as before: markup kept by turn alone would still link Mira Holt.
  know("Odile");
  expect(words(old, lore(core.get())).text).toContain("Mira Holt and <span");
  const before = lore(core.get());
  // A new day leaves ids and names alone, so the very same object has to come back.
  core.commit("Later", ({ meta }) => void meta.day++);
  expect(lore(core.get())).toBe(before);
});

test("the card of a person says what is known, as text", () => {
  know("<i>Mira</i>");
  // An unknown id opens nothing; this is checked first, while the page has no dialog yet.
  loreCard("NPC-9");
  expect(document.querySelector(".modal")).toBeNull();
  loreCard("NPC-0");
  expect(document.querySelector(".modal h2")!.textContent).toBe("<i>Mira</i>");
  expect(document.querySelector(".modal")!.textContent).toContain("Smith");
  expect(state.campaign.id).toBe(core.get().campaign.id);
});
