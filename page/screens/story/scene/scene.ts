import { parseTime } from "../../../campaign/figures/clock";
import { art } from "../../../kit/art";
import { withoutRegion } from "../../../rules/map/kinds";
import { FINE, outsideOf, SCENES, type SceneBase } from "./places";

export type Hour = "night" | "dawn" | "day" | "dusk";

/** What the moment looks and sounds like. */
export interface Scene {
  /** The most specific kind of place that is known. */
  type: string;
  base: SceneBase;
  fight: boolean;
  tod: Hour;
}

/** All that is asked of a campaign: a recap knows no more of an old moment. */
export type Moment = { meta: { location?: string; time?: string } } & {
  campaign?: { setting?: { town?: string; world?: string } | "" };
  combat?: { active?: boolean };
};

/** The hour at which each part of the day begins. */
const HOURS: readonly (readonly [number, Hour])[] = [
  [20, "night"],
  [17, "dusk"],
  [7, "day"],
  [5, "dawn"],
  [0, "night"],
];

function hourOf(time: unknown): Hour {
  const minutes = parseTime(time) ?? 12 * 60;
  return HOURS.find(([from]) => minutes >= from * 60)![1];
}

/** Where the party is and what the clock says, as one small record. */
export function sceneOf({ meta, campaign, combat }: Moment): Scene {
  const { town = "", world } = campaign?.setting || {};
  const location = withoutRegion(meta.location ?? "", world);
  const fine = FINE.find(([, words]) => words.test(location));
  const isHome = !!town && location.toLowerCase().includes(town.toLowerCase());
  const place =
    SCENES.find(([, words]) => words.test(location))?.[0] ??
    fine?.[2] ??
    (isHome ? "town" : "wild");
  const outside = outsideOf(place, location);
  const base = outside ?? place;
  return {
    type: outside ?? fine?.[0] ?? base,
    base,
    fight: !!combat?.active,
    tod: hourOf(meta.time),
  };
}

/** The address of the painting that fits the moment; empty when there is none. */
export function sceneArt(state: Moment): string {
  const listed = art("scenes");
  if (!listed.length) return "";
  const { type, base, fight, tod } = sceneOf(state);
  const halves = tod === "night" ? ["night", "day"] : ["day", "night"];
  const names = [type, base].flatMap((word) => [
    `${word}-${halves[0]}`,
    word,
    `${word}-${halves[1]}`,
  ]);
  const name = [...(fight ? ["battle"] : []), ...names].find((one) => listed.includes(one));
  return name ? `art/scenes/${name}.jpg` : "";
}
