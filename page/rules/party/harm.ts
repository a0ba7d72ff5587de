import { isRecord, type Loose } from "../../basics/data";
import type { CampaignState, HeroView } from "../../campaign/record";
import { applyHp } from "../actions/hit-points";
import { withHero } from "../heroes/model";
import { byName } from "./names";

const hasHp = (sheet: unknown): boolean => isRecord(sheet) && sheet.hp !== undefined;

/**
 * Whether an update gives this hero's hit points as a figure. A blow told beside it is the
 * same one: taken off as well, it would count twice.
 */
export function sendsHp(
  s: HeroView,
  { character, heroes }: Loose,
  heroId: string,
  actingId: string,
): boolean {
  if (heroId === actingId && hasHp(character)) return true;
  const entries = isRecord(heroes) ? Object.entries(heroes) : [];
  return entries.some(
    ([name, entry]) => isRecord(entry) && hasHp(entry.character) && byName(s, name)?.id === heroId,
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
