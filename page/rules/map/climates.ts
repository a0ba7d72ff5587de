import type { CampaignState, Contact } from "../../campaign/record";

/** The climates of the land, each with its words; the first that fits holds. */
const CLIMATES = {
  ash: /\b(?:ash|volcan\w*|lava|cinder|burnt|scorch\w*|obsidian|magma)\b/i,
  jungle: /\b(?:jungle|rainforest|tropic\w*|canopy|vine)\b/i,
  north: /\b(?:snow|ice|frost|frozen|north|tundra|glacier|winter|skald|arctic)\b/i,
  desert: /\b(?:desert|sand|dune|arid|waste|oasis|mesa)\b/i,
  marsh: /\b(?:swamp|marsh|bog|fen|mire|bayou|wetland)\b/i,
  coast: /\b(?:coast|sea|harbou?r|port|bay|island|isle|cove|shore|cliff)\b/i,
} as const;

export type Climate = keyof typeof CLIMATES | "temperate";
/** How the ground inside a place looks. */
export type Ground = Climate | "town" | "cave";

const CLIMATE_LIST = Object.entries(CLIMATES) as [Climate, RegExp][];

const climateIn = (text: string): Climate | undefined =>
  CLIMATE_LIST.find(([, sign]) => sign.test(text))?.[0];

/** The region and its places decide; how the campaign began counts when they say nothing. */
export function biomeOf(
  { campaign: { setting }, story }: Pick<CampaignState, "campaign" | "story">,
  region: string,
  places: readonly Contact[],
): Climate {
  const { world, town, tone } = setting || {};
  return (
    climateIn(region) ??
    climateIn(places.map(({ name }) => name).join(" ")) ??
    climateIn([world, town, tone, ...story.setting].join(" ")) ??
    "temperate"
  );
}
