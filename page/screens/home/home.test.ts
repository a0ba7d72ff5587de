// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { longCampaign } from "../../../tests/fixtures/long-campaign";
import { html, nothing } from "../../basics/markup";
import { get, setState } from "../../campaign/live/open";
import type { CampaignState, Feature, Turn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { drawView, view, views } from "../../kit/views";
import { blankState } from "../../rules/creation/blank-state";
import { TW } from "../../tw";
import "../../kit/ui";
import "../../rules/party";
import ".";

for (const id of ["story", "settings"]) view({ id, label: id, icon: "map", render: () => nothing });
/**
 * Found only because the import of "." has run by now and registered the home view.
 */
const hub = views.find(({ id }) => id === "home")!;
const root = document.createElement("main");
document.body.append(root);

/**
 * Records the feature's index and the change, -1 for a use spent and 1 for one restored.
 */
const featureUse = vi.fn();
const TURN: Turn = { id: "T1", role: "player", text: "I knock.", at: 0, day: 1, time: "8:00 a.m." };

/**
 * Line breaks and indents of the templates shrink to single spaces, so the expected texts don't
 * depend on how the markup is laid out.
 */
const words = (element: Element): string => element.textContent!.replace(/\s+/g, " ").trim();
const texts = (selector: string): string[] => [...root.querySelectorAll(selector)].map(words);
const cards = (): string[] => texts("h2");
/**
 * Takes the first match, and throws when there is none, so a button that wasn't drawn fails the
 * test by itself.
 */
const press = (selector: string): void => root.querySelector<HTMLElement>(selector)!.click();

/** Draws the Hub of a new campaign, changed like this. */
function show(change: (state: CampaignState) => void = () => {}, preset = "standard"): void {
  const state = blankState({ name: "The ford", preset, hero: { name: "Mira" } });
  // A fixed id, so that two calls of `show` draw the same campaign unless `change` sets another.
  state.campaign.id = "ford";
  change(state);
  setState(state);
  TW.render!();
}

// Preferences and `TW` outlive a test, so each one starts from the defaults, with no tour done and
// no portrait drawer.
beforeEach(() => {
  insertDisk();
  prefs.set({ ...prefs.DEFAULTS, tourDone: [] });
  TW.render = () => drawView(root, hub);
  TW.flows = { featureUse } as unknown as typeof TW.flows;
  // A heading is enough: `cards` reads the `h2` elements, and so tells whether the party card was
  // drawn.
  TW.party!.panel = () => html`<h2>The party</h2>`;
  delete TW.portrait;
});

it("shows a new player the first steps, and whom they could invite afterwards", () => {
  show();
  expect(cards()).toContain("Getting started 0 of 5 done Hide");
  expect(cards()).not.toContain("The party");
  expect(texts(".hub-step b")).toContain("Playing with friends? (optional)");

  // The test doesn't draw again after this press, so the press itself has to bring the new
  // picture. The party card, held back while there are first steps, then takes their place.
  press("[data-act=tourDone]");
  expect(cards()).toContain("The party");
  expect(texts(".hub-step")).toEqual([]);
  // Hiding the steps counts for one campaign: under another id all five are back.
  show(({ campaign }) => {
    campaign.id = "another";
  });
  expect(texts(".hub-step")).toHaveLength(5);
});

// The two sides of the limit: six turns still show the steps, the seventh ends them.
it.each([
  [6, true],
  [7, false],
])("after %i turns the first steps are shown: %s", (turns, shown) => {
  show(({ saga }) => {
    saga.turns = Array.from({ length: turns }, () => TURN);
  });
  expect(texts(".hub-step").length > 0).toBe(shown);
});

it("leads to no screen that isn't there", () => {
  show(undefined, "forge");
  const hooks = [...root.querySelectorAll<HTMLElement>("[data-goto]")].map(
    ({ dataset }) => dataset.goto,
  );
  // Compared as sets, since several buttons may lead to the same screen. Both must turn up, and
  // nothing else.
  expect(new Set(hooks)).toEqual(new Set(["story", "settings"]));
});

it("draws only the cards of the campaign's modules", () => {
  const own = ["Forge stock", "Open contracts", "Smithing XP · Level 1"];
  show(undefined, "forge");
  // Other cards may stand beside these three, so the list is only searched for them.
  expect(cards()).toEqual(expect.arrayContaining(own));
  show(undefined, "blank");
  expect(cards().filter((name) => own.includes(name))).toEqual([]);
  expect(cards()).toContain("Story");
});

it("shows a hero without a title, a name or hit points", () => {
  show(({ character }) => {
    // With 0 of 0 hit points the bar must come out as "0.0%", not as the result of a division by
    // zero.
    Object.assign(character, { name: "", title: "", hp: { cur: 0, max: 0 } });
  });
  expect(texts(".hub-face")).toEqual(["?"]);
  expect(texts(".hub-hero p")[0]).toBe("Human Fighter");
  expect(root.querySelector<HTMLElement>(".bar.low i")?.style.width).toBe("0.0%");
});

it("shows the hero's initial to who plays in the mind, and still opens the look", () => {
  TW.portrait = { svg: () => html`<svg></svg>` } as unknown as typeof TW.portrait;
  show();
  expect(root.querySelector("[data-portrait-edit] svg")).not.toBeNull();
  // The picture gives way to the "M" of Mira, while the attribute that opens the editor stays on
  // the face.
  prefs.set({ mode: "imagination" });
  show();
  expect(texts(".hub-face[data-portrait-edit]")).toEqual(["M"]);
});

it("lists the latest of all logs, the newest day first", () => {
  const xp = { id: "", relatedId: "", notes: "" };
  show((state) => {
    state.itemNames["EQ-001"] = "Rope";
    state.materialLog = [
      {
        id: "",
        day: 2,
        itemId: "EQ-001",
        qty: 1.5,
        reason: "Cut",
        project: "The raft",
        evidence: "",
      },
    ];
    state.xpLog = [
      { ...xp, day: 2, activity: "A botched hook", smithXP: -5, charXP: 40 },
      { ...xp, day: 2, activity: "Nothing learned", smithXP: 0, charXP: 0 },
      { ...xp, day: 3, activity: "A tale told", smithXP: 0, charXP: 5 },
    ];
    state.ledger = [
      { id: "", day: 2, category: "", desc: "Bread", change: -0.2, relatedId: "", notes: "" },
    ];
  });
  // Day 3 comes first. Within day 2 the ledger stands before the XP log and that before the
  // materials. An XP part of 0 is left out, and if both are 0 a plain "XP" remains; a change of
  // -0.2 gp is told as 2 sp.
  expect(texts(".hub-events li")).toEqual([
    "+5 XP · Day 3 A tale told",
    "−2 sp · Day 2 Bread",
    "-5 smithing XP · +40 XP · Day 2 A botched hook",
    "XP · Day 2 Nothing learned",
    "+1.5 × Rope · Day 2 Cut · The raft",
  ]);
});

it("spends a full pip and restores an empty one", () => {
  const feature = { name: "Ki", recovery: "Short rest", usesMax: 3, usesLeft: 1 } as Feature;
  show((state) => {
    // The feature without a maximum gets no row but still counts, so the pips of Ki must report
    // index 1, not 0.
    state.features = [{ ...feature, usesMax: null }, feature];
  });
  press(".pip:first-child");
  press(".pip:last-child");
  expect(featureUse.mock.calls).toEqual([
    [1, -1],
    [1, 1],
  ]);
});

it("tells a large pool in figures, with a press to spend and one to restore", () => {
  show((state) => {
    state.features = [{ name: "Lay on Hands", usesMax: 25, usesLeft: 7 } as Feature];
  });
  expect(texts(".pips")).toEqual(["−7 / 25+"]);
  press(".pips :first-child");
  press(".pips :last-child");
  // The mock may still hold the calls of the test before, so only the last two are compared.
  expect(featureUse.mock.calls.slice(-2)).toEqual([
    [0, -1],
    [0, 1],
  ]);
});

it("keeps where the story was left off in one step", () => {
  show(({ meta }) => {
    meta.threats = "The river";
  });
  press("[data-act=editNow]");
  document.querySelector<HTMLTextAreaElement>("#f_pending")!.value = " Cross, or wait? ";
  document.querySelector<HTMLTextAreaElement>("#f_threats")!.value = "";
  document.querySelector<HTMLElement>(".modal-back .actions .primary")!.click();
  // The new text is trimmed, the emptied one is stored as empty, and the day, which the form
  // doesn't offer, stays as it was.
  expect(get().meta).toMatchObject({ pending: "Cross, or wait?", threats: "", day: 1 });
  expect(TW.core!.peekUndo()).toBe("Campaign status updated");
});

it("changes nothing in the campaign that it draws", () => {
  // The copy is taken before the campaign is opened, so a change made by opening it would show as
  // well as one made by drawing.
  const state = longCampaign();
  const before = JSON.stringify(state);
  setState(state);
  TW.render!();
  expect(JSON.stringify(state)).toBe(before);
  expect(cards()).toContain("The party");
});
