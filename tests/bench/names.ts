import { core } from "../../page/rules/core";
import { names } from "../../page/rules/names";
import "../../page/rules/party";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** What fresh names cost each request of a story of years; the first one reads all its turns. */
export default async function freshNames(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const state = core.get();
  const started = performance.now();
  names.forPrompt(state);
  const first = performance.now() - started;
  return [
    { name: "names for the first request", value: first, unit: "ms" },
    {
      name: "names for every further one",
      value: median(() => names.forPrompt(state)),
      unit: "ms",
    },
  ];
}
