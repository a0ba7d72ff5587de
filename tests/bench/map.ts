/*
 * Times the map's calculations by calling them directly, without a browser. The long campaign is
 * loaded once into the core, and its page yields the positions from which the name marks and the
 * land are made. Those inputs are prepared outside the clock and shared by the runs, so each
 * figure holds only the work it names.
 */
import { touched } from "../../page/campaign/live/open";
import { core } from "../../page/rules/core";
import { groundOf, type Land } from "../../page/rules/map/ground";
import { layout } from "../../page/rules/map/layout";
import { mapPage } from "../../page/rules/map/page";
import { relief } from "../../page/rules/map/relief";
import { randomPlaces } from "../../page/rules/map/samples";
import "../../page/rules/party";
import { placeNames } from "../../page/screens/map/labels";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** What the map costs with 200 places: at each change, at each move of the camera, and its land. */
export default async function map(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const state = core.get();
  const time = (name: string, run: () => unknown, goal?: string): Figure => ({
    name,
    value: median(run),
    unit: "ms",
    goal,
  });
  const { positions } = mapPage(state, {});
  const points = [...positions.values()];
  // Positions are halved for the marks and the land alike: a place at (400, 300) gets a mark of
  // 110 by 16 at (200, 150).
  const marks = points.map(({ x, y }) => ({ x: x / 2, y: y / 2, width: 110, height: 16 }));
  const places = points.map(({ x, y }) => ({ x: x / 2, y: y / 2 }));
  const land: Land = { key: "bench", ground: "temperate", places };
  // Made once ahead of time, so that the figure for the colours doesn't include the heights.
  const ground = groundOf(land);
  const crowd = randomPlaces(1, 500);
  return [
    time(
      "the page after a change elsewhere",
      () => {
        // Called in each run, so that every page is built after a change and not just the first.
        touched();
        mapPage(state, {});
      },
      "4",
    ),
    time("the layout of 500 places, when one of them changes", () => layout(crowd), "100"),
    time(
      "the names, at each move of the camera",
      () => {
        placeNames(marks, [], { width: 810, height: 500 });
      },
      "2",
    ),
    time("the land's heights, in a worker", () => groundOf(land)),
    time("the land's colours, in a worker", () => relief(land, ground)),
  ];
}
