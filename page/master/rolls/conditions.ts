import { num } from "../../basics/numbers";
import { effectsOn, type Test } from "../../campaign/figures/conditions";
import type { RollMode } from "../../campaign/figures/rolls";
import type { Ability, HeroSheet, HeroView } from "../../campaign/record";

export interface Flags {
  /** Reasons for disadvantage. */
  why: string[];
  /** Reasons for advantage. */
  plus: string[];
}

/** What a hero's conditions and exhaustion do to a roll. */
export function conditionFlags(character: HeroSheet, test: Test, ability?: Ability | ""): Flags {
  const reasons = (side: "dis" | "adv"): string[] =>
    effectsOn(character)
      .filter((effect) => {
        const tests: readonly string[] = effect[side] ?? [];
        return tests.includes(test) || tests.includes(`${ability} ${test}`);
      })
      .map(({ condition, level }) =>
        level ? `exhaustion ${num(character.exhaustion)}` : condition.toLowerCase(),
      );
  return { why: reasons("dis"), plus: reasons("adv") };
}

/** Advantage and disadvantage cancel, however many there are of each. */
export function modeOf(adv: unknown, dis: unknown): RollMode {
  if (!adv === !dis) return "normal";
  return adv ? "adv" : "dis";
}

/** For rolls made outside the story; nothing when no rule applies, so that the tray decides. */
export function conditionMode(
  { character }: HeroView,
  test: Test,
  ability?: Ability | "",
  hindered = false,
): RollMode | undefined {
  const { why, plus } = conditionFlags(character, test, ability);
  const dis = hindered || why.length > 0;
  return dis || plus.length ? modeOf(plus.length, dis) : undefined;
}
