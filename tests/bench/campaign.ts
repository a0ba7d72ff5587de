/*
 * Times the common operations of the rules on one long campaign and divides each by the time of
 * turning that state into text, which makes the figures comparable between machines. The entries
 * run one after the other on the same state, so what one leaves behind is there for the next.
 */
import { core } from "../../page/rules/core";
import "../../page/rules/party";
import { TW } from "../../page/tw";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** What every step costs on a story of years, as a ratio to writing its state as text once. */
export default async function campaign(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const text = median(() => JSON.stringify(core.get()));
  // If the text takes 20 ms and the operation 26, the value is 1.3.
  const ratio = (name: string, run: () => unknown, goal?: string): Figure => ({
    name,
    value: median(run) / text,
    unit: "×",
    goal,
  });

  // Shared by two entries: it gives every step a new headline, and its parity picks the other hero
  // on each run, so the switch is a real one.
  let day = 0;
  const step = (): void => {
    core.commit("Step", ({ meta }) => {
      meta.headline = `Day ${++day}`;
    });
    // Inside the timed function, so that the save counts as part of the step.
    core.flushSave();
  };
  const heroes = ["H-001", "H-002"];
  const eventIds = (): void => {
    for (let count = 0; count < 100; count++) {
      // Each id is pushed before the next is asked for, so the ledger grows by 100 rows a run. The
      // row is a copy of the first one, which must exist.
      const id = core.eventId(core.get(), "GOLD");
      core.get().ledger.push({ ...core.get().ledger[0]!, id });
    }
  };

  // The shallow copy makes a new state object for every first look, while the second look asks
  // again about the one in place.
  return [
    { name: "the long campaign", value: JSON.stringify(core.get()).length / 1e6, unit: "MB" },
    { name: "its text, made once", value: text, unit: "ms" },
    ratio("a step with its save", step, "1.3"),
    ratio("a first look at the figures", () => core.derive({ ...core.get() })),
    ratio("a second look at the figures", () => core.derive(), "0"),
    ratio("the keyboard passes on", () => TW.party?.switchTo(core.get(), heroes[++day % 2]!)),
    ratio("100 ids for log rows", eventIds, "0.2"),
    ratio("start", () => core.load()),
  ];
}
