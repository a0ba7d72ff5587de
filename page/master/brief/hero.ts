/*
 * Writes the sheet of the hero at the keyboard as lines for the brief: who they are, what state
 * they are in, and what they can do. The function hero sets the order and fills in the scores
 * itself; the heading, the condition and the training come from the helpers below it, while
 * attacks, gear and spells arrive as finished text from the rules. Lines that apply only at times
 * are passed through told.
 */
import {
  ABILITIES,
  mod,
  saveBonus,
  signed,
  skillBonus,
  stealthDis,
} from "../../campaign/figures/skills";
import { briefAttacks, brief as gearBrief } from "../../rules/gear/attack-list";
import { list } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { vitalsOf } from "../../rules/party/hero-brief";
import { brief as spellsBrief } from "../../rules/spells/brief";
import { inline, type Subject, told } from "./section";

const PLAYER =
  "the hero whose player is at the keyboard right now (other party members are listed under PARTY)";
const COMPANION =
  "a COMPANION you (the GM) play; the players selected it to give it an instruction this turn. Their message is the party telling the companion what to do: it follows reasonable orders, in character. Ask the players to roll for it as usual";

/** The sheet of the hero at the keyboard: what they are now, and how they fight. */
export function hero(subject: Subject): string[] {
  const { state } = subject;
  const { character } = state;
  const { hp, deathSaves, abilities } = character;
  const scores = Object.entries(abilities);
  // The line about death saves is there only at 0 hit points or fewer, ahead of the abilities, so
  // that the model meets it early.
  return [
    "",
    heading(subject),
    condition(subject),
    ...told(
      hp.cur <= 0 &&
        `AT 0 HP — death saves: ${deathSaves.ok} successes, ${deathSaves.fail} failures (3 failures = defeat per house rules).`,
      `Abilities: ${scores.map(([name, score]) => `${name} ${score} (${signed(mod(score))})`).join(", ")}`,
      training(subject),
      `Attacks: ${briefAttacks(state)}`,
      gearBrief(state),
      spellsBrief(state),
    ),
  ];
}

function heading({ state, figures: { char, charXP } }: Subject): string {
  const { name, ancestry, classPath } = state.character;
  const xp = char.next ? `${charXP}/${char.next.xp}` : charXP;
  // Looks only at the active entry, so another companion in the party doesn't change this heading.
  // A hero playing alone gets neither of the two texts, as there is nobody to tell them apart
  // from.
  const isCompanion = list(state).some((entry) => entry.active && entry.gm);
  const played = on(state) ? ` — ${isCompanion ? COMPANION : PLAYER}` : "";
  return `## ${name} — ${ancestry} ${classPath}, character level ${char.level} (XP ${xp})${played}`;
}

function condition({ state: { character }, figures }: Subject): string {
  const { hitDice, hitDie, inspiration } = character;
  // This "state" is the second group of texts from vitalsOf, not the campaign's state. Proficiency
  // and Hit Dice are set between the two groups.
  const { body, state } = vitalsOf(character);
  return inline(
    ...body,
    `Prof +${figures.prof}`,
    `Hit Dice ${hitDice.cur}/${hitDice.max}${hitDie}`,
    ...state,
    `Inspiration: ${inspiration ? "YES (the player can spend it for advantage)" : "no"}`,
  );
}

function training({ state }: Subject): string {
  const { saveProfs, skillProfs } = state.character;
  // Saves follow the fixed order of ABILITIES, whatever the order on the sheet, and an entry that
  // isn't an ability drops out. Skills are told as the sheet lists them.
  const saves = ABILITIES.filter((ability) => saveProfs.includes(ability)).map(
    (ability) => `${ability} ${signed(saveBonus(state, ability))}`,
  );
  const skills = skillProfs.map((skill) => `${skill} ${signed(skillBonus(state, skill))}`);
  // An empty list joins to an empty text, which gives way to "none", so the model can tell no
  // proficiency from a line left out.
  return inline(
    `Proficient saves: ${saves.join(", ") || "none"}`,
    `Proficient skills: ${skills.join(", ") || "none"}`,
    stealthDis(state) && "Stealth at disadvantage (armor)",
  );
}
