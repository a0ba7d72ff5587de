/*
 * Times the rules at work on a long campaign and divides each time by that of one JSON round trip
 * of the same state, which makes the figures depend less on the speed of the machine. The campaign
 * is completed and added first, then the round trip is timed, and the ratios come last because
 * they need its result.
 */
import { core } from "../../page/rules/core";
import { newHoldings } from "../../page/rules/creation/holdings";
import "../../page/rules/party";
import "../../page/rules/survival";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** Ten keys, as a busy turn sends them. */
const turn = (count: number): Record<string, unknown> => ({
  updateId: `GM-${count}`,
  time: { advanceMinutes: 10 },
  meta: { situation: `Turn ${count}` },
  character: { hp: { cur: 5 } },
  newItems: [{ name: `Find ${count}`, qty: 1 }],
  items: [{ itemId: "EQ-010", qty: 1, reason: "Found" }],
  gold: [{ desc: "Reward", change: 5 }],
  xp: [{ activity: "A clever plan", charXP: 10 }],
  quests: [{ title: "The lost mine", note: `Clue ${count}` }],
  journal: [{ k: "Today", v: "The party went on." }],
  summary: "The party went on.",
});

/** What comes in from the Game Master, as a ratio to one writing and one reading of the state. */
export default async function update(): Promise<Figure[]> {
  insertDisk();
  core.load();
  const campaign = longCampaign();
  campaign.campaign.modules.push("survival", "holdings");
  campaign.holdings = newHoldings("town");
  core.addCampaign(campaign);
  const once = median(() => JSON.parse(JSON.stringify(core.get())));
  // If the round trip takes 2 ms and a run takes 5 ms, the figure is 2.5, which keeps within a
  // goal of 3.
  const ratio = (name: string, goal: string, run: () => unknown): Figure => ({
    name,
    value: median(run) / once,
    unit: "×",
    goal,
  });

  let count = 0;
  const land = (): void => {
    const { next } = core.previewUpdate(turn(++count));
    core.commitUpdate(next, "GM: The party went on.");
  };
  // Taken before `land` runs for the first time, so the clock and the check start from a campaign
  // without the items and clues that the updates add.
  const copy = core.clone(core.get());
  return [
    { name: "the state's text written and read once", value: once, unit: "ms" },
    ratio("an update of ten keys, previewed and committed", "3", land),
    ratio("a year of the clock", "5", () => core.advance(copy, 525_600)),
    ratio("the check of a save, with its migration", "4", () => core.validateSave(copy)),
  ];
}
