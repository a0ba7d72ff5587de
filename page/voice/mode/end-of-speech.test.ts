/*
 * Feeds blocks of even loudness to the collector and checks at which block it stops and how many
 * it keeps.
 */
import { expect, it } from "vitest";
import { BLOCK, speechCollector } from "./end-of-speech";

/**
 * One block of 4096 samples then lasts 0.256 seconds.
 */
const RATE = 16_000;
/** Blocks of that loudness, until the collector says that it was the end. */
function listen(...said: [loudness: number, blocks: number][]) {
  const collector = speechCollector(RATE);
  let taken = 0;
  for (const [loudness, blocks] of said) {
    for (let count = 0; count < blocks; count++) {
      taken++;
      if (collector.take(new Float32Array(BLOCK).fill(loudness))) {
        return { taken, kept: (collector.speech()?.length ?? 0) / BLOCK };
      }
    }
  }
  return { taken: 0, kept: (collector.speech()?.length ?? 0) / BLOCK };
}

// Seven quiet blocks last 1.792 seconds, just under the pause of 1.8, so the eighth ends it.
// Speech in blocks 6 to 9 keeps 4 to 12, which makes nine.
it.each([
  [
    "ends with the eighth quiet block",
    [
      [0.001, 6],
      [0.1, 4],
      [0.001, 20],
    ],
    { taken: 18, kept: 9 },
  ],
  [
    "goes on after a short pause",
    [
      [0.1, 4],
      [0.001, 6],
      [0.1, 2],
    ],
    { taken: 0, kept: 12 },
  ],
  ["ends after 40 seconds of talk", [[0.1, 999]], { taken: 157, kept: 157 }],
  ["gives up when nobody speaks", [[0.001, 999]], { taken: 40, kept: 0 }],
  ["takes a humming room for silence", [[0.0079, 999]], { taken: 40, kept: 0 }],
] as [string, [number, number][], object][])("listening %s", (_, said, heard) => {
  expect(listen(...said)).toEqual(heard);
});
