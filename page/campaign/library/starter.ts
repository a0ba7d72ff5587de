import { isRecord, parsed } from "../../basics/data";
import { TW } from "../../tw";
import { migrate } from "../migrate";
import type { CampaignState } from "../record";
import { type LibraryEntry, STARTER_NAME } from "./library";

/** The campaign that an entry without a save opens with. */
export function freshState(entry: LibraryEntry): CampaignState {
  const build = TW.core?.blankState;
  if (!build) throw new Error("The campaign builder is not loaded.");
  const standard = entry.format === "standard";
  return build({
    name: entry.name,
    format: standard ? "standard" : "custom",
    preset: standard ? "standard" : undefined,
    hero: { name: "Your hero" },
  });
}

/** What differs between two starters that nobody has played. */
const OWN_MARKS = new Set(["id", "uid", "created", "savedAt", "sessionMark"]);

const comparable = (state: unknown): string =>
  JSON.stringify(state, (key, value: unknown) => (OWN_MARKS.has(key) ? undefined : value));

/** True for the text of a starter campaign that nobody has changed in any way. */
export function isUntouchedStarter(text: string): boolean {
  const state = parsed(text);
  if (!isRecord(state)) return false;
  const starter = freshState({ id: "", name: STARTER_NAME, format: "standard" });
  return comparable(state) === comparable(migrate(starter));
}
