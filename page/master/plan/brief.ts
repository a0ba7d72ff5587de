/*
 * Turns the stored plan into the lines that the Game Master reads with its secrets, and into a
 * count that gives nothing away. The part about the place comes first: either the site's plan with
 * advice on pacing, or a request to plan a dangerous place that has none. Active threads and
 * curious items follow, each cut to a limit. The plan is only read here, so nothing in the
 * campaign changes.
 */
import type { HeroView, SitePlan, StoryThread } from "../../campaign/record";
import { here } from "../../rules/world/whereabouts";
import { anyOf } from "../nets/sentences";
import { curiosities } from "./curiosities";
import { planOf } from "./ensure";
import { explored, siteHere } from "./sites";

export const DUNGEON = anyOf(
  "tunnels?|caves?|caverns?|dungeons?|ruins?|crypts?|tombs?|mines?|catacombs?|lair|sewers?",
  "barrows?|vaults?|undercroft|temple|keep|fortress|labyrinth|grotto|burrows?|warrens?|depths",
  "delve|hollow hill|sunken",
);

const HEADING =
  "## THE GM'S SECRET PLAN — for you only: never show, quote or hint numbers to the players; let them discover it through play";
const NO_THREAD =
  "NO ACTIVE STORY THREAD: start one soon (somebody or something from a hero's past, a mystery, a rescue, a rival, a treasure map) — record it with plan.threads and plant its first hook in the story.";
const NO_PURPOSE =
  'ITEMS WITH NO PURPOSE YET — decide what each is really for (here or elsewhere, ideally tied to a thread) and record it with plan.items [{"hero","itemId","purpose"}]: ';

/**
 * These limits only shorten what is shown; the plan itself keeps the rest.
 */
const MOST_THREADS = 5;
const MOST_SECRETS = 12;
const MOST_OPEN = 8;

/**
 * Empty text gives an empty string, so no label stands without a value.
 */
const more = (label: string, text: string): string => (text ? ` · ${label}: ${text}` : "");

/**
 * Takes the planned areas less the explored ones. The branches run from the lowest number up, so
 * their order matters. Planned 4 with 2 explored leaves 2: build toward the end. Planned 1 with 2
 * explored gives -1, which still asks for the final chamber. Planned 0 with 2 explored gives -2,
 * and the text says 2 areas past the plan.
 */
function advice(left: number): string {
  if (left <= -2) {
    return `→ OVERDUE: ${-left} areas past the plan. End this place now: in THIS reply the way leads straight to the final challenge (or the party finds the goal and the way out). No new rooms, passages or tunnels. The players want short dungeons.`;
  }
  if (left <= 0) {
    return '→ The planned areas are explored: the NEXT area is the final chamber with the final challenge and the treasure. Do not add new passages. When it is resolved, send plan.site with "done": true.';
  }
  if (left <= 2) {
    return `→ ${left} area(s) left: build toward the final challenge now (signs of the boss, the treasure, the way out).`;
  }
  return "→ Keep every area eventful (see STORY DESIGN in your instructions) and stay inside the plan.";
}

function siteLines(state: HeroView, site: SitePlan): string[] {
  const { place, done, areas, goal, boss, treasure, secret, remaining } = site;
  // Counted anew from the recorded places on each call; the plan holds no tally that could fall
  // behind.
  const been = explored(state, site);
  const line = [
    `SITE: ${place}${done ? " (finished)" : ""} · planned ${areas} areas, ${been} explored so far`,
    ` · goal: ${goal || "—"} · final challenge: ${boss || "—"} · treasure: ${treasure || "—"}`,
    more("ties in", secret),
    more("still ahead", remaining),
  ].join("");
  // A finished site gets no advice, so the thread lines move up by one.
  return done ? [line] : [line, advice(areas - been)];
}

/** Asks for the plan of a dangerous place that has none. */
function unplanned(state: HeroView): string[] {
  const place = here(state);
  // The name and the parent's name are tested together, so a "Low chamber" inside an "Old Mine"
  // counts as well.
  const isDeep =
    place && (place.mapStatus === "danger" || DUNGEON.test(`${place.name} ${place.parent ?? ""}`));
  if (!isDeep) return [];
  // The plan is asked for the whole site, not for one room of it. Site plans are also found by a
  // place's parent, so one plan serves its rooms.
  const name = place.parent || place.name;
  // Quotation marks in the name would end the JSON string early: 'The "Wet" Cave' is written as
  // The Wet Cave.
  const template = `"plan": {"site": {"place":"${name.replaceAll('"', "")}","areas":N,"goal","boss","treasure","secret","remaining"}}`;
  return [
    `SITE WITHOUT A PLAN: ${name}. In THIS reply plan it with ${template} — if the party has already explored a lot here, plan only the few areas left and bring it to an end with a real final challenge and reward, built from what they already found.`,
  ];
}

function threadLine({ id, title, kind, secret, next, clues }: StoryThread): string {
  const about = `- ${id} ${title}${kind ? ` [${kind}]` : ""}`;
  return `${about}: ${secret || "—"} → next: ${next || "decide it"}${more("clues found", clues.join("; "))}`;
}

function threadLines(state: HeroView): string[] {
  // Finished threads go before the limit is applied, so they take no room from active ones.
  const open = planOf(state).threads.filter((thread) => thread.status !== "done");
  if (!open.length) return [NO_THREAD];
  const lines = open.slice(0, MOST_THREADS).map(threadLine);
  return ["STORY THREADS (secret truth → next clue):", ...lines];
}

function itemLines(state: HeroView): string[] {
  // Items with and without a purpose have separate limits, so many known secrets can't crowd out
  // the open questions.
  const items = curiosities(state);
  const secrets = items.filter(({ purpose }) => purpose).slice(0, MOST_SECRETS);
  const open = items.filter(({ purpose }) => !purpose).slice(0, MOST_OPEN);
  return [
    ...(secrets.length ? ["ITEM SECRETS:"] : []),
    ...secrets.map(({ what, purpose }) => `- ${what}: ${purpose}`),
    ...(open.length ? [NO_PURPOSE + open.map(({ what }) => what).join(" · ")] : []),
  ];
}

/** The plan for the Game Master's own eyes, with what it should do next. */
export function brief(state: HeroView): string[] {
  // A finished site is still found here, which keeps its place from being reported as unplanned.
  const site = siteHere(state);
  const place = site ? siteLines(state, site) : unplanned(state);
  return ["", HEADING, ...place, ...threadLines(state), ...itemLines(state)];
}

/** How much is planned, without a word of what. */
export function summary(state: HeroView): string {
  const { sites, threads, purposes } = planOf(state);
  // Sites are counted whether done or not, threads only while they are active.
  const open = threads.filter((thread) => thread.status !== "done");
  return `GM plan (kept secret): ${sites.length} site plan(s), ${open.length} active thread(s), ${Object.keys(purposes).length} item purpose(s)`;
}
