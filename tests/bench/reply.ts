/*
 * Measures what a finished reply costs when it is recorded into a long story, and what it costs to
 * split a reply again with each piece that streams in. Both parts run directly on the page's
 * modules, with the long campaign loaded into the core first. Recording is given as a multiple of
 * one JSON copy of the whole state, so that the figure depends less on the computer's speed.
 */
import { record } from "../../page/master/recording/record";
import { split } from "../../page/master/reply/split";
import "../../page/master";
import "../../page/rules/party";
import { core } from "../../page/rules/core";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

const PIECES = 1000;
const story = "The lantern by the gate still burned, though no hand had lit it for years. ";
const update = (count: number): string =>
  JSON.stringify({
    gold: [{ desc: `Find ${count}`, change: 5 }],
    character: { hp: { cur: 5 } },
    summary: "The party went on.",
  });

/** A reply on its way into a story that has grown for years, without its drawing. */
export default async function reply(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const once = median(() => JSON.parse(JSON.stringify(core.get())));

  let count = 0;
  const told = { heroId: "H-001", ms: 0, usage: { in: 0, out: 0 } };
  // Each run has a new number in its update, so no two replies enter the same find.
  const land = (): unknown =>
    record(`${story.repeat(12)}\n\`\`\`tolve-update\n${update(++count)}\n\`\`\``, told);

  // The sentence has 75 characters; 54 of them make 4,050, just enough to cut 4,000 from.
  const text = story.repeat(54).slice(0, 4 * PIECES);
  const stream = (): void => {
    // Each step splits everything so far and not just the new piece: 4 characters first, 4,000
    // last, about two million in all.
    for (let piece = 1; piece <= PIECES; piece++) split(text.slice(0, 4 * piece));
  };
  return [
    { name: "a finished reply and its update", value: median(land) / once, unit: "×", goal: "3" },
    { name: "4,000 characters read in 1,000 pieces", value: median(stream), unit: "ms" },
  ];
}
