import { guideForGM } from "../../campaign/figures/guide";
import { VERSION } from "../../campaign/release";
import type { Subject } from "./section";

const AUTHORITY = `Use this as the authoritative current state. The heroes own no items, gold or XP beyond what is listed. Things you described in the scene exist even when no hero owns them: add one with "newItems" when a hero takes it.`;

const GUIDE = `## CAMPAIGN GUIDE — the player's own instructions for this campaign. Follow it: it sets the world, the goals, the systems and the style. Where it asks for things the app keeps (gold, items, XP, skill tracks, businesses, quests), make them real with update keys: "tracks" and "xp" with "track" for extra skills, "newItems", "gold", "contracts", "ventures". The app's records below stay the truth for what the heroes own. Keep each reply short and never repeat the guide.`;

export function opening({ state }: Subject): string[] {
  const header = `LANTERNFALL SESSION BRIEF — app v${VERSION} — save "${state.meta.revision}"`;
  return [header, AUTHORITY];
}

export function guide({ state }: Subject): string[] {
  const text = guideForGM(state);
  return text ? ["", GUIDE, text, "## END OF CAMPAIGN GUIDE"] : [];
}

export function now({ state }: Subject): string[] {
  const { day, time, location, situation, nextAction, pending, threats } = state.meta;
  return [
    "",
    `## NOW — Day ${day}, ${time} @ ${location}`,
    ...(situation ? [`Situation: ${situation}`] : []),
    ...(nextAction ? [`Next action: ${nextAction}`] : []),
    ...(pending ? [`Pending: ${pending}`] : []),
    ...(threats ? [`Threats: ${threats}`] : []),
  ];
}
