import type { RollOptions, RollResult } from "../../campaign/figures/rolls";
import { find } from "../../rules/spells/list";
import type { SoundName } from "../effects/recipes";
import { spellElement } from "./spell-element";
import { weaponKind } from "./weapon-kind";

type Outcome = "crit" | "fumble" | "hit" | "miss" | "";
type Rolled = Pick<RollResult, "natural" | "total">;
type Told = Partial<Omit<RollOptions, "dc">> & { dc?: unknown };

const DEATH_SAVE = /death sav/i;
const DAMAGE = /\bdamage\b/i;
const ATTACK = /attack|\bhits?\b/i;
const SPELL_ATTACK = /spell attack/i;
const HEALING = /healing/i;
const CASTING = /spell|cast|cantrip/i;
/** After a spell's name: "Fire Bolt — spell attack". */
const SPELL_ROLL = / — (?:spell attack|damage|healing|roll)/;
/** What a label says of the roll and not of the weapon. */
const ROLL_WORDS = /\b(?:attacks?|damage|to hit|critical|crit)\b|\([^)]*\)/gi;

function outcomeOf({ dc }: Told, { natural, total }: Rolled): Outcome {
  if (natural === 20) return "crit";
  if (natural === 1) return "fumble";
  if (dc === undefined || dc === null || dc === "" || !Number.isFinite(total)) return "";
  return total >= Number(dc) ? "hit" : "miss";
}

/** The spell that is rolled for, if the options or the label name one. */
function spellIn({ spell }: Told, label: string): string {
  if (spell) return spell;
  const [name = ""] = label.split(" — ");
  return SPELL_ROLL.test(label) && find(name) ? name : "";
}

function spellSound(spell: string, label: string, isDamage: boolean, outcome: Outcome): SoundName {
  const element = spellElement(spell);
  if (element === "heal" || HEALING.test(label)) return "heal";
  if (outcome === "fumble") return "fumble";
  if (isDamage) return `${element}:${outcome === "miss" ? "miss" : "hit"}`;
  return `${element}:${outcome || "cast"}`;
}

function weaponSound(
  { weapon }: Told,
  label: string,
  isDamage: boolean,
  outcome: Outcome,
): SoundName {
  const kind = weaponKind(weapon) || weaponKind(label.replace(ROLL_WORDS, ""));
  if (isDamage) return kind ? `${kind}:damage` : "hit";
  if (outcome === "fumble") return "fumble";
  return kind ? `${kind}:${outcome || "swing"}` : outcome || "swing";
}

/** What a roll sounds like once its dice lie; empty for most of them. */
export function soundFor(options: Told | undefined, result: Rolled): SoundName | "" {
  // Rolls of the story are quiet only so that the tray stays shut.
  if (!options || (options.quiet && !options.story)) return "";
  const { label = "", attack, weapon } = options;
  if (DEATH_SAVE.test(label)) return "";
  const outcome = outcomeOf(options, result);
  const isDamage = !!options.damage || DAMAGE.test(label);
  const spell = spellIn(options, label);
  if (spell || SPELL_ATTACK.test(label)) return spellSound(spell, label, isDamage, outcome);
  if (attack || weapon || ATTACK.test(label)) {
    return weaponSound(options, label, isDamage, outcome);
  }
  if (isDamage) return "hit";
  if (CASTING.test(label)) {
    const element = spellElement(label);
    return element === "heal" ? element : `${element}:cast`;
  }
  return outcome === "crit" || outcome === "fumble" ? outcome : "";
}
