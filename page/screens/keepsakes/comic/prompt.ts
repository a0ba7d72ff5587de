/*
 * Puts the whole prompt together from the campaign: the task, the steps to follow, the cast, the
 * world, the story and the present scene. Each part is made as its own text, empty where there is
 * nothing to tell; empty parts then drop out and the rest are joined by one blank line.
 */
import { own } from "../../../basics/data";
import { clamp } from "../../../basics/numbers";
import { get } from "../../../campaign/live/open";
import type { CampaignState } from "../../../campaign/record";
import { cast } from "./cast";
import { keyMoments, latest, summary } from "./story";
import { STYLES } from "./styles";

export const PAGES = 6;

/**
 * The cover counts as page 1, so a comic of 6 pages tells its story on pages 2 to 6.
 */
const steps = (name: string, pages: number, style: string): string => `HOW TO DO IT
1. First write a short page-by-page script. Page 1 is the cover: the title "${name}" and the heroes. Pages 2 to ${pages} tell the story below in order and end on a cliffhanger or a triumphant last panel. Give each page 3 to 6 panels: what we see, short captions, and short speech balloons in the characters' own voices.
2. Then draw page 1 as ONE tall comic page image (portrait, 2:3) with its panels, captions and speech balloons. Style: ${style}.
3. After each page wait for me to say "next", then draw the next page. Every character must look exactly the same on every page: face, hair, beard, colours, armour and weapons. Spell every name exactly as written. Keep it free of gore.`;

/**
 * An empty setting gives no details at all, and the world is then called classic fantasy.
 */
function world({ campaign, meta }: CampaignState): string {
  const { era, world, town, tone } = campaign.setting || {};
  const told = [era && `${era} era`, world, town && `the story began in ${town}`, tone];
  const setting = told.filter(Boolean).join(" · ") || "classic fantasy";
  return `THE WORLD: ${setting}. Now: day ${meta.day}, ${meta.time} at ${meta.location}.`;
}

/**
 * Empty text gives an empty section, so no heading is left standing alone.
 */
const section = (title: string, text: string): string => text && `${title}\n${text}`;

/** Has a service that draws make a comic of the campaign, page after page. */
export function prompt(state: CampaignState = get(), pages = PAGES, style = "classic"): string {
  // What is no number, and 0, becomes 6; then the limits hold: 1 becomes 2 and 40 becomes 16.
  const count = clamp(Math.round(Number(pages)) || PAGES, 2, 16);
  const { name } = state.campaign;
  // Only the table's own keys count: "constructor" finds nothing and falls back to classic.
  const { text } = own(STYLES, style) ?? STYLES.classic;
  return [
    `Make a ${count}-page comic book of our tabletop adventure "${name}".`,
    steps(name, count, text),
    section("THE CAST (draw them exactly like this, every time)", cast(state)),
    world(state),
    section("THE STORY SO FAR", summary(state)),
    section("KEY MOMENTS (in order)", keyMoments(state)),
    section("WHERE WE ARE NOW", latest(state)),
  ]
    .filter(Boolean)
    .join("\n\n")
    .replace(/\n{3,}/g, "\n\n")
    .trim();
}
