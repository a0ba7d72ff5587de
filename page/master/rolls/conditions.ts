import { own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import type { RollMode } from "../../campaign/figures/rolls";
import type { Ability, HeroSheet, HeroView } from "../../campaign/record";

/** The rolls that conditions act on. */
export type Test = "attack" | "check" | "save";

interface Effect {
  condition: string;
  /** From this level of exhaustion on. */
  level?: number;
  dis?: readonly (Test | "DEX save")[];
  adv?: readonly Test[];
}

const EFFECTS: readonly Effect[] = [
  { condition: "Poisoned", dis: ["attack", "check"] },
  { condition: "Frightened", dis: ["attack", "check"] },
  { condition: "Blinded", dis: ["attack"] },
  { condition: "Prone", dis: ["attack"] },
  { condition: "Restrained", dis: ["attack", "DEX save"] },
  { condition: "Exhaustion", level: 1, dis: ["check"] },
  { condition: "Exhaustion", level: 3, dis: ["attack", "save"] },
  { condition: "Invisible", adv: ["attack"] },
];

/** Fear hinders only while its source is in sight. */
const OUT_OF_SIGHT =
  /out of (?:sight|view)|outside (?:of )?(?:(?:my|the) )?(?:line of )?(?:sight|view)|no line of sight|not in (?:sight|view)|(?:can(?: ?not|['’]?t)|unable to|do(?:es)?n['’]?t) see|hidden from (?:view|me)|behind (?:an? |the )?wall/i;

/** Why a condition acts on the hero now; nothing when it doesn't. */
function reason(character: HeroSheet, { condition, level }: Effect): string | undefined {
  const { conditions, conditionNotes = {}, exhaustion } = character;
  if (level) return num(exhaustion) >= level ? `exhaustion ${num(exhaustion)}` : undefined;
  const name = conditions.find((one) => sameName(one, condition));
  if (!name) return undefined;
  const note = condition === "Frightened" ? own(conditionNotes, name) : undefined;
  return OUT_OF_SIGHT.test(note ?? "") ? undefined : condition.toLowerCase();
}

export interface Flags {
  /** Reasons for disadvantage. */
  why: string[];
  /** Reasons for advantage. */
  plus: string[];
}

/** What a hero's conditions and exhaustion do to a roll. */
export function conditionFlags(character: HeroSheet, test: Test, ability?: Ability | ""): Flags {
  const reasons = (side: "dis" | "adv"): string[] =>
    EFFECTS.filter((effect) => {
      const tests: readonly string[] = effect[side] ?? [];
      return tests.includes(test) || tests.includes(`${ability} ${test}`);
    }).flatMap((effect) => reason(character, effect) ?? []);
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
