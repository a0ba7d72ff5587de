/*
 * Checks the banner that says whose move it is, mostly by fixing what `gm.whoseTurn` returns and
 * reading the markup that comes out. `lines` reduces that markup to its visible text, while
 * attributes and spoken text are looked up in the raw string. The shared table is played through
 * `TW.coop`, which `sit` fills and the cleanup removes; without it the player is alone at this
 * device.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { esc, html, plain } from "../../basics/markup";
import type { Coop } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";
import { gm } from "../../master";
import { show } from "../../master/live";
import type { WhoseTurn } from "../../master/whose-turn";
import { TW } from "../../tw";
import { turnBanner, typingLine } from "./turn-banner";

let state: CampaignState;
// A new party each time, since some tests change its heroes.
beforeEach(() => {
  state = play("Aster", "Birch");
  state.party!.heroes[1]!.color = "#39e6d2";
});

// `TW.coop` and the queue outlive a test, and either one alone is enough to make a banner appear.
afterEach(() => {
  delete TW.coop;
  show({ busy: false, queue: [] });
});

/**
 * Aster has no player's name and counts as the one at this device; Birch belongs to Ivo and is
 * shown as "Birch (Ivo)".
 */
const ASTER = { id: "H-001", name: "Aster", player: "" };
const BIRCH = { id: "H-002", name: "Birch", player: "Ivo" };
/**
 * Somebody without a hero: the name equals the player's, so it is shown once, without brackets.
 */
const OWL = { id: null, name: "Owl", player: "Owl" };

/** The banner's lines, without the tools of the party. */
const lines = (): string[] =>
  plain({
    text: turnBanner(state)
      .text.replaceAll("</p>", "\n")
      .replaceAll(/<span.*?<\/span>/g, ""),
  })
    .split("\n")
    .map((line) => line.trim())
    .filter((line) => line && line !== "Take turns");

/**
 * Replaces the whole table on each call, so nothing from an earlier `sit` in the same test
 * remains. Unless told otherwise, we are the guest who plays Birch.
 */
const sit = (coop: Partial<Coop>): void => {
  TW.coop = { role: "guest", heroId: "H-002", guests: new Map(), ...coop } as Coop;
};

/**
 * A roll asked of several heroes is "yours" as soon as one of them is: Birch with Aster gives
 * "Your roll", Birch with Owl names both.
 */
const CASES: [turn: WhoseTurn, headline: string, below?: string][] = [
  [
    { kind: "roll", heroes: [BIRCH, ASTER], what: "Stealth" },
    "Your roll: Stealth",
    "Press Roll on the request above.",
  ],
  [
    { kind: "roll", heroes: [BIRCH, OWL], what: "" },
    "Birch (Ivo) & Owl to roll",
    "Waiting for their dice.",
  ],
  [{ kind: "combat", heroes: [ASTER], round: 2 }, "Round 2 · your turn"],
  [{ kind: "combat", heroes: [BIRCH], round: 2 }, "Round 2 · Birch (Ivo)'s turn"],
  [
    { kind: "combat-foe", foe: "Goblin", round: 3 },
    "Round 3 · Goblin's turn",
    "The Game Master acts for them.",
  ],
  [{ kind: "turn", heroes: [ASTER] }, "Your move", "Taking turns."],
  [
    { kind: "addressed", heroes: [BIRCH] },
    "Birch (Ivo)'s move",
    "The Game Master spoke to them last.",
  ],
  [{ kind: "anyone" }, "Anyone can act"],
];

test.each(CASES)("%j", (turn, ...told) => {
  // Headline and explanation are joined by a full stop and a space, as in "Your move. Taking
  // turns.", and must be the whole text of the status element.
  vi.spyOn(gm, "whoseTurn").mockReturnValue(turn);
  // However short the headline, a screen reader says it all.
  expect(turnBanner(state).text).toContain(
    `role="status" aria-live="off">${esc(told.join(". "))}<`,
  );
  // The visible line may be cut short, so it only has to be the beginning of the headline.
  const [headline] = told;
  expect(headline!.startsWith(lines()[0]!)).toBe(true);
});

// The keyboard can be handed over only for another hero's move at one device: not for our own, not
// for a roll, and not when anyone can act.
test.each<[turn: WhoseTurn, who: string | undefined]>([
  [{ kind: "combat", heroes: [BIRCH], round: 2 }, "H-002"],
  [{ kind: "addressed", heroes: [BIRCH] }, "H-002"],
  [{ kind: "combat", heroes: [ASTER], round: 2 }, undefined],
  [{ kind: "roll", heroes: [BIRCH], what: "Stealth" }, undefined],
  [{ kind: "anyone" }, undefined],
])("whose move it is can be given the keyboard: %j", (turn, who) => {
  vi.spyOn(gm, "whoseTurn").mockReturnValue(turn);
  // Draws the banner again on each call, so it sees the table that is set up between the two
  // checks.
  const given = (): string | undefined => /data-hero="(.*?)"/.exec(turnBanner(state).text)?.[1];
  expect(given()).toBe(who);
  // At a shared table the friends have keyboards of their own, so the offer goes away.
  sit({ role: "host" });
  expect(given()).toBeUndefined();
});

test("the banner has the colour of the hero it shows, and says when it is mine", () => {
  const whose = vi.spyOn(gm, "whoseTurn").mockReturnValue({ kind: "addressed", heroes: [BIRCH] });
  expect(turnBanner(state).text).toContain("--hero: #39e6d2");
  expect(lines()[0]).toBe("Birch (Ivo)'s move");
  // The same turn now reads as ours, because this guest plays the hero who was spoken to.
  sit({});
  expect(lines()[0]).toBe("Your move");
  whose.mockReturnValue({ kind: "anyone" });
  expect(turnBanner(state).text).not.toContain("--hero:");
});

test("while the Game Master answers, the next moves wait, four of them in sight", () => {
  // Each entry tries another way to a name: the first has a hero, the second only a player, and
  // the rest have neither and fall to Aster.
  const queue = Array.from({ length: 6 }, (_, index) => ({
    text: `${index} `.padEnd(100, "x"),
    heroId: index ? null : "H-002",
    by: index === 1 ? "Ivo" : "",
    camp: "",
  }));
  show({ busy: true, queue });
  // The second line is skipped, as only the headline and the waiting moves are checked.
  const [headline, , ...waiting] = lines();
  expect(headline).toBe("The Game Master is answering…");
  expect(waiting.map((line) => line.slice(0, 20))).toEqual([
    "Waiting · Birch: 0 x",
    "Waiting · Ivo: 1 xxx",
    "Waiting · Aster: 2 x",
    "Waiting · Aster: 3 x",
  ]);
  // The text of 100 letters is cut to 70, not counting the words before it.
  expect(waiting[0]).toHaveLength("Waiting · Birch: ".length + 70);
});

test("a guest plays one hero, keeps no turns, and learns when the host has gone", () => {
  vi.spyOn(gm, "whoseTurn").mockReturnValue({ kind: "anyone" });
  sit({ heroName: "Birch", waiting: ["I climb."], typingNow: () => ["Mira"] });
  expect(turnBanner(state).text).not.toContain("data-turns");
  expect(lines()).toEqual([
    "Anyone can act",
    "Mira is typing…",
    "You play Birch.",
    "Waiting · I climb.",
  ]);
  // This table has no waiting moves and nobody typing; the lost host takes the headline even
  // though anyone could act.
  sit({ hostLost: true });
  expect(lines()[0]).toBe("Lost the host…");
});

// Combat and taking turns bind a move to its hero, so a friend's choices are held back. Being
// spoken to does not bind, so there they are still offered.
test.each<[turn: WhoseTurn, isOffered: boolean]>([
  [{ kind: "combat", heroes: [BIRCH], round: 2 }, false],
  [{ kind: "turn", heroes: [BIRCH] }, false],
  [{ kind: "turn", heroes: [ASTER] }, true],
  [{ kind: "addressed", heroes: [BIRCH] }, true],
])(
  "what is proposed to a friend whose turn it is can't be taken by another: %j",
  (turn, isOffered) => {
    vi.spyOn(gm, "whoseTurn").mockReturnValue(turn);
    // The guest's entry in the map is what marks Birch as played by a friend.
    sit({ role: "host", guests: new Map([["link", { heroId: "H-002" }]]) } as unknown as Coop);
    const choices = [{ label: "I bless the shards.", press: html`data-act="choose"` }];
    expect(turnBanner(state, { choices }).text.includes("I bless the shards.")).toBe(isOffered);
  },
);

test("who has only companions of the Game Master's beside them is alone", () => {
  vi.spyOn(gm, "whoseTurn").mockReturnValue({ kind: "anyone" });
  // First shows that two heroes do get the tools, so their absence below comes from the companion
  // alone.
  expect(turnBanner(state).text).toContain("data-turns");
  // With Birch led by the Game Master only one player's hero is left, and the banner goes as it
  // does for a party of one.
  Object.assign(state.party!.heroes[1]!, { companion: true, control: "gm" });
  expect(lines()).toEqual([]);
  expect(turnBanner(state).text).not.toContain("data-turns");
});

test("one hero alone sees no banner; at a table of friends it comes without the party's tools", () => {
  state = play("Aster");
  expect(lines()).toEqual([]);
  // A waiting move brings the banner back for a lone hero, but without a headline.
  show({ queue: [{ text: "I climb.", heroId: null, by: "", camp: "" }] });
  expect(lines()).toEqual(["Waiting · Aster: I climb."]);
  // The headline returns because friends may act too; the tools stay away, since there is one hero
  // to take turns.
  sit({ role: "host" });
  expect(lines()[0]).toBe("Anyone can act");
  expect(turnBanner(state).text).not.toContain("data-turns");
});

// Names are given for up to two people; from three on the line no longer grows.
test.each([
  [[], ""],
  [["Ivo"], "Ivo is typing…"],
  [["Ivo", "Mira"], "Ivo and Mira are typing…"],
  [["Ivo", "Mira", "Tam"], "Several people are typing…"],
])("who is typing: %j", (names, line) => {
  expect(typingLine(names)).toBe(line);
});
