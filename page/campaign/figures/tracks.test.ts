/*
 * Checks how skill tracks are made, found and measured. normTrack turns loose input into a whole
 * track whose id keys the XP in the awards. trackOf leads from a written id or name back to it,
 * and trackState adds up the awards and places the sum on the track's levels. The smithing XP,
 * which has a field of its own in an award, joins the one track that smithTrack picks.
 */
import { expect, test } from "vitest";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import type { CampaignState, XpAward } from "../record";
import { normTrack, smithTrack, trackOf, trackState, trackXpFor } from "./tracks";

/**
 * What an empty or blank field falls back to; the rows below name only the fields they are about.
 */
const USUAL = { max: 20, base: 100, step: 50, desc: "", milestones: [] };

function campaign(names: string[], awards: Partial<XpAward>[] = []): CampaignState {
  const state = migrate(smallSave({ xpLog: awards }));
  state.progression.tracks = names.map((name) => normTrack({ name }));
  return state;
}

// A base of 0 falls back to 100, but a step of 0 is kept, as levels may all cost the same. A max
// of 1.4 rounds to 1 and is raised to 2. Milestones are rounded and sorted, so 4.6 becomes 5 and
// stands before 10; those without a level of at least 1 or an unlock are dropped.
test.each([
  [{ name: "  Leadership  " }, { ...USUAL, id: "leadership", name: "Leadership" }],
  [{}, { ...USUAL, id: "skill", name: "Skill" }],
  [
    { name: "X", max: 500, base: 0, step: -5 },
    { max: 200, base: 100, step: 0 },
  ],
  [
    { max: 1.4, step: 0 },
    { max: 2, step: 0 },
  ],
  [{ max: "", base: "", step: "" }, USUAL],
  // Under a forbidden record key the XP would make the campaign unloadable.
  [{ name: "Constructor" }, { id: "constructor-skill" }],
  [{ id: "prototype", name: "Inventing" }, { id: "Prototype" }],
  [
    {
      milestones: [
        { level: "10", unlock: " Rare fish " },
        { level: 0, unlock: "Nothing" },
        { level: 5, unlock: " " },
        null,
        { level: 4.6, unlock: "A boat" },
      ],
    },
    {
      milestones: [
        { level: 5, unlock: "A boat" },
        { level: 10, unlock: "Rare fish" },
      ],
    },
  ],
])("%o becomes a whole track", (given, track) => {
  const made = normTrack(given);
  expect(made).toMatchObject(track);
  // A finished track passes through unchanged, id included, so its XP stays with it.
  expect(normTrack(made)).toEqual(made);
});

test("a track is found by its id, its name, and a name too long to be kept", () => {
  const long = "The art of catching fish that nobody has ever seen";
  const state = campaign(["Deep-sea Fishing!", long, "Constructor"]);
  const [fishing, art, making] = state.progression.tracks;
  expect(trackOf(state, " DEEP-SEA-FISHING ")).toBe(fishing);
  expect(trackOf(state, "deep sea fishing")).toBe(fishing);
  // The kept name is cut to 40 characters and no longer equals the key, but the id made from the
  // whole name does match.
  expect(trackOf(state, long)).toBe(art);
  expect(trackOf(state, "constructor")).toBe(making);
  expect(trackOf(state, "Fishing")).toBeNull();
});

test("skills named in another script are different skills", () => {
  // The last two share their digit, so only a hash over all the characters tells them apart.
  const state = campaign(["钓鱼", "Меч 1", "Лук 1"]);
  const { tracks } = state.progression;
  expect(new Set(tracks.map(({ id }) => id)).size).toBe(3);
  expect(trackOf(state, "钓鱼")).toBe(tracks[0]);
  expect(trackOf(state, "弓术")).toBeNull();
});

test("each level costs a step more than the one before", () => {
  // Level 3 takes two steps: 2 × 50 plus one raise of 10 makes 110.
  const track = normTrack({ base: 50, step: 10 });
  expect([0, 1, 2, 3, 100].map((level) => trackXpFor(track, level))).toEqual([
    0, 0, 50, 110, 53460,
  ]);
});

test("a track's state comes from the awards, up to its top level", () => {
  const state = campaign(
    ["Fishing"],
    [{ trackXP: { fishing: 100.5 } }, { trackXP: { fishing: 60 } }],
  );
  // This track isn't the one in the state; the awards reach it through the same id, "fishing".
  // Level 2 starts at 100 and level 3 at 250, so 160.5 XP lies 60.5 into a stretch of 150.
  const track = normTrack({
    name: "Fishing",
    max: 3,
    milestones: [
      { level: 2, unlock: "A rod" },
      { level: 2, unlock: "A boat" },
      { level: 3, unlock: "A fleet" },
    ],
  });
  const below = trackState(state, track);
  expect(below).toMatchObject({ xp: 160.5, level: 2, next: 3, nextXp: 250, toNext: 89.5 });
  expect(below.pct).toBeCloseTo(60.5 / 150);
  expect(below.milestone(2)).toBe("A rod · A boat");
  expect(below.upcoming?.unlock).toBe("A fleet");

  // The sum of 260 passes the top level's 250: the XP itself isn't capped, only the level.
  state.xpLog.push({ ...state.xpLog[0]!, trackXP: { fishing: 99.5 } });
  expect(trackState(state, track)).toMatchObject({
    xp: 260,
    level: 3,
    next: null,
    nextXp: 250,
    toNext: 0,
    pct: 1,
    upcoming: null,
  });
});

test("smithing XP counts on the track that stands for the built-in one", () => {
  const state = campaign(["Fishing", "smithing"], [{ smithXP: 40, trackXP: { smithing: 5 } }]);
  const [fishing, smithing] = state.progression.tracks;
  expect(smithTrack(state)).toBe(smithing);
  // 40 smithing XP and 5 of the track's own.
  expect(trackState(state, smithing!).xp).toBe(45);
  expect(trackState(state, fishing!).xp).toBe(0);
  // The campaign's label is tried first, in any case of letters; the usual smithing names only
  // count when no track bears it.
  state.campaign.labels.track = "FISHING";
  expect(smithTrack(state)).toBe(fishing);
  expect(smithTrack(campaign(["Trade"]))).toBeNull();
});
