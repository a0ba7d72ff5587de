import { touched } from "../../page/campaign/live/open";
import type { HeroView } from "../../page/campaign/record";
import { core } from "../../page/rules/core";
import { equipment, items } from "../../page/rules/gear";
import "../../page/rules/party";
import { view } from "../../page/rules/heroes/model";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** Run so many times at once that the clock can see it. */
const TIMES = 50;

/** What the gear rules cost on a story of years, as a share of writing its state as text once. */
export default async function gear(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const text = median(() => JSON.stringify(core.get()));
  const share = (name: string, run: () => unknown, goal?: string): Figure => {
    const repeated = (): void => {
      for (let count = 0; count < TIMES; count++) run();
    };
    return { name, value: (median(repeated) / TIMES / text) * 100, unit: "%", goal };
  };
  const lines = (state: HeroView): void => {
    // As after a change: what the last call summed is forgotten.
    touched();
    equipment.gearAC(state);
    equipment.attackList(state);
    equipment.briefAttacks(state);
    equipment.brief(state);
  };
  const parked = view(core.get(), "H-002");
  const arrow = { name: "Arrows", qty: 5, category: "Ammunition" };
  return [
    share(
      "armor class, attacks and gear lines of the hero at the keyboard",
      () => lines(core.get()),
      "1",
    ),
    share("the same of another hero", () => lines(parked), "1"),
    share("the row that a new item joins", () => items.stackFor(core.get(), arrow)),
    share("filling in and stacking all items, on every load", () => items.migrate(core.get())),
  ];
}
