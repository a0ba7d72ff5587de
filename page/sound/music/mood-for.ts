import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import type { MoodKey } from "./moods";

const DEEP = ["dungeon", "cave"];
const DREAD = ["graveyard", "sewer", "ruins"];
/** Rooms that look like an inn's, and in which nobody dances. */
const QUIET = ["library", "shop", "room", "throne", "temple"];

/** The music of the moment; of no campaign as well. */
export function moodFor(state: CampaignState): MoodKey {
  if (!state.meta) return "calm";
  if (state.combat.active) return "battle";
  const { type, base, tod } = TW.sceneOf?.(state) ?? { type: "wild", base: "wild", tod: "day" };
  if (base === "tavern" && !QUIET.includes(type)) return "tavern";
  if (base === "forge") return "forge";
  if (DEEP.includes(base) || DREAD.includes(type)) return "dark";
  return tod === "night" ? "night" : "calm";
}
