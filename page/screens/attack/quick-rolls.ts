/*
 * Builds the dice tray's list of ready rolls from the open campaign: attacks first, then checks
 * and saves. Labels and bonuses are fixed when the list is built. Checks go straight to the dice,
 * while attacks go through attack(), which also leaves their damage waiting.
 */
import { derive } from "../../campaign/figures/derive";
import { saveBonus, signed, skillBonus } from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { dice } from "../../dice";
import type { HeroRoll } from "../../dice/hero-rolls";
import { attackList } from "../../rules/gear/attack-list";
import { attack } from "./follow-up";

const MOST_ATTACKS = 2;

/** The places on the sheet of the attacks that come first to hand. */
function atHand(state: CampaignState): number[] {
  // Places are kept instead of rows: if only the entries with i 1 and 2 are at hand, this gives
  // [1, 2].
  return attackList(state).flatMap(({ here, i }) => (here ? [i] : []));
}

function attacks(state: CampaignState): HeroRoll[] {
  return atHand(state)
    .slice(0, MOST_ATTACKS)
    .map((place) => {
      const { name, bonus } = state.character.attacks[place]!;
      // The row is read again when pressed, as the sheet may have changed; if it is gone, nothing
      // is rolled.
      const roll = (): void => void attack(get().character.attacks[place]);
      return { label: `${name} attack`, bonus, roll };
    });
}

const check = (label: string, bonus: number): HeroRoll => ({
  label,
  bonus,
  roll: () => dice.roll({ label, expr: `1d20${signed(bonus)}` }),
});

/** What the hero at the keyboard rolls most, for the dice tray. */
export function quick(): HeroRoll[] {
  const state = get();
  const { campaign, progression, character } = state;
  // Without smith levels this is false and the check is left out.
  const trade = progression.smithLevels.length > 0 && `${campaign.labels.track || "Smith"} check`;
  return [
    ...attacks(state),
    ...(trade ? [check(trade, derive(state).smithCheck)] : []),
    check("Initiative", character.initiative),
    ...(["Perception", "Athletics"] as const).map((skill) =>
      check(skill, skillBonus(state, skill)),
    ),
    ...(["STR", "CON"] as const).map((save) => check(`${save} save`, saveBonus(state, save))),
  ];
}
