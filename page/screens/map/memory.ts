import type { CampaignState } from "../../campaign/record";
import { vs } from "../../kit/memory";
import { atlasOf } from "../../rules/map/atlas";
import { type MapPage, mapPage } from "../../rules/map/page";
import type { Camera } from "./camera";

/** What the player looks at; it lasts until the page closes. */
interface MapMemory {
  /** Whose map it is: ids like LOC-003 come again in every campaign. */
  campaign?: string | undefined;
  region?: string | undefined;
  /** The picked place. */
  sel?: string | undefined;
  /** The place whose inside map is open; empty for a region's page, missing before the first visit. */
  inside?: string | undefined;
  cam: Record<string, Camera>;
}

const FRESH = { campaign: undefined, region: undefined, sel: undefined, inside: undefined };

export function memoryOf({ campaign }: CampaignState): MapMemory {
  const memory = vs<MapMemory>("map", { cam: {} });
  const id = campaign.uid || campaign.id || campaign.name;
  if (memory.campaign !== id) Object.assign(memory, FRESH, { campaign: id, cam: {} });
  return memory;
}

let last: { page: MapPage; sel: string | undefined } | undefined;

/** The page that is shown now. The memory follows it: what is gone isn't come back to. */
export function shownPage(state: CampaignState): MapPage {
  const memory = memoryOf(state);
  const { region, inside, sel } = memory;
  // The atlas is a new one after every change, so the rest can't have changed without it.
  const isSame =
    last?.page.atlas === atlasOf(state) &&
    last.sel === sel &&
    last.page.region === (region ?? "") &&
    (last.page.open?.id ?? "") === inside;
  if (isSame) return last!.page;
  const page = mapPage(state, { region, inside, picked: sel });
  memory.region = page.region || undefined;
  memory.inside = page.open?.id ?? "";
  last = { page, sel };
  return page;
}

/** Every page has a camera of its own. */
export const cameraKey = ({ open, region }: MapPage): string =>
  open ? `in:${open.id}` : `r:${region}`;
