import { isRecord, type Loose } from "../../basics/data";
import type { CampaignState, HeroView } from "../../campaign/record";
import { applyHp } from "../actions/hit-points";
import { idOf, view, withHero } from "../heroes/model";
import { partsOf } from "./update-keys";

const hasHp = (sheet: unknown): boolean => isRecord(sheet) && sheet.hp !== undefined;

/**
 * Whether an update gives this hero's hit points as a figure. A blow told beside it is the
 * same one: taken off as well, it would count twice.
 */
export function sendsHp(s: HeroView, update: Loose, heroId: string, actingId: string): boolean {
  return partsOf(view(s, actingId), update).some(
    ([hero, { character }]) => idOf(hero) === heroId && hasHp(character),
  );
}

/** Hurts or heals a hero by the rule, at the keyboard or not; gives the line that tells it. */
export function changeHp(
  st: CampaignState,
  heroId: string,
  kind: "damage" | "heal",
  amount: number,
): string {
  return withHero(st, heroId, (hero) => {
    applyHp(hero, kind, amount);
    const { name, hp } = hero.character;
    return `${name} ${kind === "damage" ? "−" : "+"}${amount} HP (${hp.cur}/${hp.max})`;
  });
}
