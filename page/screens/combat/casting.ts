/*
 * Casts the hero's spells on the Combat screen and brings their result to those concerned. A spell
 * that has to hit goes to one standing foe through castAt and blow, like a weapon. Any other spell
 * is cast through castDialog and unleash; land then waits for the dice and opens a form asking who
 * is healed or who takes damage. The forms write their result in one commit each. A guest's cast
 * turns into a story move before the dialog opens.
 */
import { num } from "../../basics/numbers";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import type { RollResult } from "../../campaign/figures/rolls";
import { signed } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { ListedSpell } from "../../campaign/neighbours";
import type { CampaignState, Combatant } from "../../campaign/record";
import { dice } from "../../dice";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { stillCurrent } from "../../master/current";
import { applyHp } from "../../rules/actions/hit-points";
import { note } from "../../rules/combat/order";
import { eligible, list } from "../../rules/heroes/list";
import { withHero } from "../../rules/heroes/model";
import { stats } from "../../rules/spells/figures";
import { find } from "../../rules/spells/list";
import { blow } from "../attack/blow";
import { castDialog, unleash } from "../spells/casting";
import { spellAttack, spellDice } from "../spells/rolls";
import { blowAt, hurtFoe, tellDone } from "./blows-told";
import { toldAsMove } from "./guest-move";
import { readySpells } from "./spells";

/* Spells cast on the Combat screen reach those they are meant for. */

const standing = ({ combat }: CampaignState): Combatant[] =>
  combat.list.filter((one) => isFoe(one) && !isDefeated(one));

/** What can be hurled at one foe, as the choice of weapons lists it. */
export const attackSpells = (state: CampaignState): { name: string; words: string }[] =>
  readySpells(state)
    .filter(({ spell, canCast }) => canCast && spell?.kind === "attack")
    .map(({ name, dice }) => ({
      name,
      words: `${name} (${signed(stats(state)!.attack)} · ${dice})`,
    }));

/** Casts a spell that has to hit, at that foe. */
export function castAt(foe: Combatant, name: string): void {
  if (toldAsMove(`I cast ${name} at ${foe.name}.`)) return;
  // The name handed back by the dialog is ignored in favour of the one asked for; the slot is kept
  // for the damage dice. The spell must be known to find, because its result is used unchecked.
  castDialog(name, (_name, slot) => {
    const spell = find(name)!;
    const hero = get().character.name;
    // A weapon counts as a step only when it uses ammunition, a spell in every case. A miss is
    // thus undone in one press together with the cast and its slot.
    void blow({
      ...blowAt(foe, hero, () => ({ name: spell.name, isStep: true })),
      attack: () =>
        spellAttack(spell.name, { partOfLast: true, dc: foe.ac, lucky: dice.hasLucky(get()) }),
      damage: (isCritical) => spellDice(spell, slot, { crit: isCritical, mode: "normal" }),
    });
  });
}

/**
 * Expects at least one foe. With exactly one there is nothing to choose, so the spell goes
 * straight at it.
 */
function chooseFoe(name: string, foes: readonly Combatant[]): void {
  const [only, another] = foes;
  if (only && !another) {
    castAt(only, name);
    return;
  }
  form({
    title: `Cast ${name}`,
    fields: [
      {
        key: "at",
        label: "At",
        type: "select",
        options: foes.map(({ id, name: foe, ac }) => ({ value: id, label: `${foe} (AC ${ac})` })),
      },
    ],
    submit: "Cast",
    onSave({ at }) {
      // The foe is looked up again among those standing now, since it may have fallen or left
      // while the form was open. In that case nothing is cast.
      const foe = standing(get()).find(({ id }) => id === at);
      if (foe) castAt(foe, name);
    },
  });
}

/** Who saves against any other spell takes nothing. */
const HALVED = /\bhalf on a\b/;

/** Who fails the save takes all of it: only the players and the Game Master know who. */
function askWhoIsHit(spell: ListedSpell, total: number): void {
  const foes = standing(get());
  const { name, type, save, text } = spell;
  // Half is rounded down, so 15 becomes 7. It is 0 when the text promises no half, and also for a
  // total of 1; either way the middle option drops out below.
  const half = HALVED.test(text) ? Math.floor(total / 2) : 0;
  const options = [
    { value: 0, label: "Nothing" },
    ...(half ? [{ value: half, label: `Half: ${half}` }] : []),
    { value: total, label: `All: ${total}` },
  ];
  // Each field is keyed by the foe's id, which onSave uses to read it back. A lone foe starts with
  // the full total, several start with 0. With a save the choice is among fixed amounts, without
  // one the damage is typed in freely.
  const fields = foes.map(({ id, name: foe }): FormField => {
    const first = foes.length === 1 ? total : 0;
    return save
      ? { key: id, label: foe, type: "select", options, default: first }
      : { key: id, label: foe, type: "number", default: first };
  });
  form({
    title: `${name}: ${total} ${type} damage`,
    help: save ? `${text} Difficulty ${stats(get())?.dc}.` : `${text} Share the damage out.`,
    fields,
    submit: "Apply damage",
    onSave(values) {
      const taken = foes.flatMap((foe) => {
        // Typed amounts are rounded and negatives become 0: 4.6 counts as 5, and -3 drops the foe
        // from the list.
        const harm = Math.max(0, Math.round(num(values[foe.id])));
        return harm ? [{ foe, harm }] : [];
      });
      // Without this, a form saved with nothing but zeros would commit a step in which nobody was
      // hurt.
      if (!taken.length) return;
      commit(`${name} strikes`, (state) => {
        const told = taken.map(({ foe, harm }) => {
          // hurtFoe may return nothing; the empty text keeps "undefined" out of the log line.
          const end = hurtFoe(state.combat, foe.id, harm) ?? "";
          note(state.combat, `${name} → ${foe.name}: ${harm} damage${end}`);
          return `${foe.name} took ${harm} damage`;
        });
        tellDone(state, told.join(", "));
      });
    },
  });
}

function askWhoIsHealed({ name }: ListedSpell, total: number): void {
  const heroes = list(get()).filter(eligible);
  // Missing hit points, used to list the worst hurt first: a hero at 4/12 lacks 8 and comes before
  // one at 20/25, who lacks 5.
  const hurt = ({ view }: (typeof heroes)[number]): number =>
    num(view.character.hp.max) - num(view.character.hp.cur);
  form({
    title: `${name}: ${total} hit points`,
    fields: [
      {
        key: "who",
        label: "Heals",
        type: "select",
        options: heroes
          .toSorted((one, other) => hurt(other) - hurt(one))
          .map((hero) => {
            const { cur, max } = hero.view.character.hp;
            return { value: hero.id, label: `${hero.name} (${cur}/${max})` };
          }),
      },
    ],
    submit: "Heal",
    onSave({ who }) {
      const healed = heroes.find(({ id }) => id === who);
      if (!healed) return;
      commit(`${healed.name} heals ${total}`, (state) => {
        // The healed hero need not be the one at the keyboard, so the change goes through withHero
        // by id.
        withHero(state, healed.id, (hero) => applyHp(hero, "heal", total));
        note(state.combat, `${name} heals ${healed.name} for ${total}`);
        tellDone(state, `${healed.name} regained ${total} hit points`);
      });
    },
  });
}

async function land(spell: ListedSpell, roll: RollResult): Promise<void> {
  // Must be taken before the wait, as it marks the moment to compare with. If things have moved on
  // by the time the dice are shown, no form opens.
  const isCurrent = stillCurrent();
  await roll.shown;
  if (!isCurrent()) return;
  if (spell.kind === "heal") askWhoIsHealed(spell, roll.total);
  else if (spell.type && standing(get()).length) askWhoIsHit(spell, roll.total);
}

/** Casts a spell of the hero at the keyboard at whoever it is for. */
export function castSpell(name: string): void {
  const spell = find(name);
  const foes = standing(get());
  // This comes before the guest check below because castAt makes its own, with words that also
  // name the foe. With no foe standing, an attack spell falls through and is cast like any other.
  if (spell?.kind === "attack" && foes.length) {
    chooseFoe(name, foes);
    return;
  }
  if (toldAsMove(`I cast ${name}.`)) return;
  castDialog(name, (known, slot) => {
    const roll = unleash(known, slot);
    // unleash may give no roll, and then there is nothing to hand out.
    if (spell && roll) void land(spell, roll);
  });
}
