import type { CampaignState } from "../../campaign/record";
import { scenePicture } from "../story/scene/drawing";

/** Words that no scene knows, and a word that it does. The first row that matches counts. */
const ALIAS: readonly (readonly [RegExp, string])[] = [
  [/\b(?:manor|mansion|estate|keep|fort|fortress|citadel|palace|hall)\b/i, "castle"],
  [/\b(?:monastery|abbey|chapel|church|shrine|cathedral|priory)\b/i, "temple"],
  [/\b(?:graveyard|cemetery|crypt|tomb|barrow)\b/i, "graveyard"],
  [/\b(?:mill|farm|barn|orchard|field)\b/i, "farm"],
  [/\b(?:inn|tavern|alehouse|pub)\b/i, "tavern"],
  [/\b(?:smithy|forge|workshop)\b/i, "forge"],
];

/** The picture of a place at an hour: its painting, or else the drawing of it. */
export function art(state: CampaignState, place: string, time = "", fight = false): string {
  const alias = ALIAS.find(([words]) => words.test(place))?.[1];
  return scenePicture({
    meta: { location: alias ? `${place} ${alias}` : place, time: time || "12:00 p.m." },
    campaign: state.campaign,
    combat: { active: fight },
  });
}
