import { num } from "../../basics/numbers";
import { isDead } from "../../campaign/figures/conditions";
import type { CampaignState } from "../../campaign/record";
import type { HeroGlance, HeroState } from "../../kit/shared/hero";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { TW } from "../../tw";

/** Large enough for the card; rows show the same picture smaller. */
const PORTRAIT = 60;

function stateOf({ active, away, present, view }: PartyEntry): HeroState {
  if (isDead(view)) return "dead";
  if (away) return "away";
  if (!present) return "elsewhere";
  return active ? "playing" : "waiting";
}

export function glanceOf(entry: PartyEntry): HeroGlance {
  const { character } = entry.view;
  const { ancestry, classPath, level, hp, tempHp, ac, conditions, inspiration } = character;
  const portrait = TW.portrait?.badge(character, PORTRAIT, "", entry.color);
  return {
    id: entry.id,
    name: entry.name,
    player: entry.player,
    color: entry.color,
    isGuided: entry.gm,
    isCompanion: entry.companion,
    kin: `${[ancestry, classPath].filter(Boolean).join(" ")}\u00a0·\u00a0L${num(level) || 1}`,
    hp: num(hp.cur),
    maxHp: num(hp.max),
    tempHp: num(tempHp),
    ac: num(ac),
    conditions,
    inspiration: !!inspiration,
    state: stateOf(entry),
    place: entry.location,
    ...(portrait && { portrait }),
  };
}

/** Every hero of the party as chips, rows, cards and plates show them, in party order. */
export function glances(state: CampaignState): HeroGlance[] {
  return list(state).map(glanceOf);
}

/** One hero; nothing for an id that isn't in the party. */
export function glance(state: CampaignState, heroId: string): HeroGlance | undefined {
  const entry = list(state).find(({ id }) => id === heroId);
  return entry && glanceOf(entry);
}
