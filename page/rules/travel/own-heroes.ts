import { isRecord, parsed } from "../../basics/data";
import { num } from "../../basics/numbers";
import { library } from "../../campaign/library/library";
import { campaignJSON } from "../../campaign/library/lifecycle";
import { migrate } from "../../campaign/migrate";
import type { CampaignState } from "../../campaign/record";
import { list } from "../heroes/list";
import { keptHere, type TravellingHero, travelHero } from "./leaving-home";

/** A campaign of this device, read from its text; nothing when it holds no hero. */
export function campaignFrom(text: string | null): CampaignState | undefined {
  const save = parsed(text);
  return isRecord(save) && isRecord(save.character) ? migrate(save) : undefined;
}

/** A hero of this device who may travel to a friend's table. */
export interface Traveller {
  key: string;
  name: string;
  level: number;
  cls: string;
  /** The campaign that they come from. */
  campaign: string;
  travel: TravellingHero;
}

function travellersOf(id: string, text: string | null): Traveller[] {
  const state = campaignFrom(text);
  if (!state) return [];
  const heroes = list(state).filter(({ companion }) => !companion);
  // Where only companions are listed, the campaign's own slots hold its one hero.
  const ids = heroes.length ? heroes.map((hero) => hero.id) : [""];
  return ids
    .filter((heroId) => !keptHere(state, heroId))
    .map((heroId) => {
      const travel = travelHero(state, heroId);
      const { name, level, classPath } = travel.character;
      return {
        key: `${id}|${state.party ? heroId : null}`,
        name,
        level: num(level) || 1,
        cls: classPath || "",
        campaign: travel.from,
        travel,
      };
    });
}

/** What each campaign gave: the builder asks with every press, and a long campaign takes a while. */
const known = new Map<string, { text: string | null; travellers: Traveller[] }>();

function fromCampaign(id: string): Traveller[] {
  try {
    const text = campaignJSON(id);
    const before = known.get(id);
    if (before?.text === text) return before.travellers;
    const travellers = travellersOf(id, text);
    known.set(id, { text, travellers });
    return travellers;
  } catch {
    // One campaign that can't be read takes no other along.
    return [];
  }
}

/** Every hero of this device who may come along to a friend's game. */
export const myHeroes = (): Traveller[] =>
  library().campaigns.flatMap(({ id }) => fromCampaign(id));
