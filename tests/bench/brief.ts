/*
 * Builds the request for a long campaign and reports the length of its parts, the time it takes to
 * make and how much it grows when the story doubles. All of it works on the one campaign held by
 * core, so the order matters: the brief's sections, the first request and its timing are taken
 * before the commit. The list returned at the end is put together after it, so the instructions,
 * the latest turns and the second request come from the doubled story.
 */
import type { CampaignState } from "../../page/campaign/record";
import "../../page/master";
import { sections } from "../../page/master/brief";
import { standingInstructions } from "../../page/master/instructions";
import { history, storyRequest } from "../../page/master/request";
import "../../page/master/plan";
import "../../page/rules/continuity";
import { core } from "../../page/rules/core";
import "../../page/rules/gear";
import "../../page/rules/party";
import "../../page/rules/world";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/**
 * Length counts UTF-16 units, not bytes: a text of 2,500 gives 2.5.
 */
const size = (name: string, text: string): Figure => ({
  name,
  value: text.length / 1000,
  unit: "k letters",
});

const wholeRequest = (): string => JSON.stringify(storyRequest());

/** The same heroes with the same belongings, after twice as many turns, deeds and people. */
function playOn({ saga, journal, ledger, xpLog, story }: CampaignState): void {
  // Must come before the turns are doubled, as it adds their old number. With 100 turns of which
  // 90 are summarized, it becomes 190 of 200, so ten are still left over.
  saga.summarizedUpTo += saga.turns.length;
  const logs: unknown[][] = [saga.turns, journal, ledger, xpLog, story.contacts];
  // The clone is finished before anything is pushed, and its rows are separate objects, so a later
  // change to one half can't reach the other.
  for (const log of logs) log.push(...structuredClone(log));
}

/** What the Game Master is sent with every move of a story of years. */
export default async function brief(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const options = { plan: true, recipes: false, forge: false, history: 4 };
  const told = sections(options).filter(({ lines }) => lines.length);
  // Kept as the divisor for the comparison after the commit: 100,000 characters may grow to
  // 101,000 within the goal.
  const request = wholeRequest();
  const made = median(wholeRequest);
  core.commit("A year later", playOn);
  return [
    size("the standing instructions", standingInstructions()),
    ...told.map(({ name, lines }) => size(`the brief: ${name}`, lines.join("\n"))),
    size(
      "the latest turns",
      history(core.get())
        .map(({ content }) => content)
        .join("\n"),
    ),
    size("the whole request", request),
    {
      name: "the same when the story is twice as long",
      value: wholeRequest().length / request.length,
      unit: "×",
      goal: "1.01",
    },
    { name: "made in", value: made, unit: "ms" },
  ];
}
