/*
 * Counts a hero's limited feature uses up and down, and rolls Second Wind. A manual change is
 * clamped and committed at once, while Second Wind throws dice first and commits when the throw is
 * written. The state may change between those two moments, so the remaining use is checked before
 * the throw and again inside the commit.
 */
import { clamp, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { derive } from "../../campaign/figures/derive";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Feature, HeroView } from "../../campaign/record";
import { toast } from "../../kit/notices";
import { applyHp } from "../../rules/actions/hit-points";
import { withHero } from "../../rules/heroes/model";
import { throwDice } from "./throwing";

/** Spends (-1) or restores (1) a use of the feature at that place in the hero's list. */
export function featureUse(place: number, step: 1 | -1): void {
  const feature = get().features[place];
  if (!feature?.usesMax) return;
  const { name, usesMax, usesLeft } = feature;
  // With usesMax 3 and usesLeft 3, a step of 1 clamps back to 3, and the next check returns
  // without committing a step.
  const left = clamp(num(usesLeft) + step, 0, usesMax);
  if (left === num(usesLeft)) return;
  const change = ({ features }: CampaignState): void => {
    features[place]!.usesLeft = left;
  };
  commit(`${name}: ${left}/${usesMax}`, change, { silent: true });
}

const SPENT = "Second Wind is spent — it returns on a short or long rest";

/** The hero's Second Wind, as long as a use of it is left. */
function secondWindOf({ features }: HeroView): Feature | undefined {
  const wind = features.find(({ name }) => /second wind/i.test(name));
  return wind && num(wind.usesLeft) > 0 ? wind : undefined;
}

/** Rolls Second Wind and heals the hero with it. */
export function secondWind(): void {
  const state = get();
  if (!secondWindOf(state)) {
    toast(SPENT, "bad");
    return;
  }
  const expr = `1d10+${derive(state).char.level}`;
  throwDice({
    options: { expr, label: "Second Wind (bonus action)" },
    // The hero's id comes with the throw, so the healing goes to that hero even if another one has
    // the keyboard by then.
    write: ({ total }, heroId) =>
      commit(`Second Wind heals ${total}`, (now) => {
        const { name } = withHero(now, heroId, (hero) => breathe(hero, total));
        const { active, round, log } = now.combat;
        if (active) log.unshift({ r: round, text: `${name} uses Second Wind, heals ${total}` });
      }),
  });
}

function breathe(hero: HeroView, total: number): HeroView["character"] {
  const wind = secondWindOf(hero);
  // Refusing before applyHp leaves the hero untouched when the last use was spent while the dice
  // were rolling.
  if (!wind) throw new Refusal(SPENT);
  applyHp(hero, "heal", total);
  wind.usesLeft = num(wind.usesLeft) - 1;
  return hero.character;
}
