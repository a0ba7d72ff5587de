/*
 * Measures the world memory on the long campaign: times in milliseconds, and at the end the length
 * of the brief in thousands of characters. People are spread over the places first, then a copy is
 * taken that serves most of the runs, while homes are looked up in the open campaign itself.
 */
import "../../page/rules/party";
import { touched } from "../../page/campaign/live/open";
import { core } from "../../page/rules/core";
import { memory } from "../../page/rules/world";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** What the world memory costs with 300 people and 200 places, and how long its texts are. */
export default async function worldMemory(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const places = memory.places(core.get());
  for (const [index, person] of memory.people(core.get()).entries()) {
    // The remainder starts again at the first place when there are more people than places: with
    // 200 places, person 200 goes to place 0.
    person.at = places[index % places.length]!.name;
  }
  const copy = core.clone(core.get());
  const { contacts } = copy.story;
  const entries = contacts.slice(0, 16).map(({ name }, index) => ({
    [index % 2 ? "person" : "place"]: name,
    facts: Array.from({ length: 10 }, (_, fact) => `the ${fact} broken lantern of ${name} burns`),
  }));
  const time = (name: string, run: () => unknown): Figure => ({
    name,
    value: median(run),
    unit: "ms",
  });
  // Remembering gets a new clone in each run, so that facts do not pile up; the figure after it
  // tells how much of that time is the cloning.
  return [
    time("tidy, on every load", () => memory.tidy(copy)),
    time("remember 16 entries of 10 facts", () => memory.remember(core.clone(copy), entries)),
    time("the copy of the campaign alone", () => core.clone(copy)),
    time("note where the party is", () => memory.noteLocation(copy)),
    time("find the last person in a copy", () => memory.find(copy, contacts[299]!.name, "person")),
    time("the homes of all people, after a change", () => {
      touched();
      return memory.people(core.get()).map((person) => memory.homeOf(core.get(), person));
    }),
    time("digest", () => memory.digest(copy)),
    time("brief", () => memory.brief(copy)),
    { name: "brief", value: memory.brief(copy).join("\n").length / 1000, unit: "kB" },
  ];
}
