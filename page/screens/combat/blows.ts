/*
 * Plays out single attacks on the Combat screen, a foe's against the hero at the keyboard and that
 * hero's against a foe. Both directions hand a set of callbacks to blow. The foe's side spells out
 * its own miss, question and write steps, while the hero's side takes what it does not define from
 * blowAt. For the hero, weapons and attack spells are first gathered into one list of ways, and a
 * form opens only when there is more than one. A guest's attack leaves this path before any dice
 * and becomes a move in the story.
 */
import { num } from "../../basics/numbers";
import { signed } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Attack, CampaignState, Combatant } from "../../campaign/record";
import { dice } from "../../dice";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { shortName } from "../../kit/shared";
import { applyHp } from "../../rules/actions/hit-points";
import { parseAtk } from "../../rules/combat/foes";
import { note } from "../../rules/combat/order";
import { equipment } from "../../rules/gear";
import { activeId, withHero } from "../../rules/heroes/model";
import { guestLock } from "../../rules/party/keyboard";
import { blow } from "../attack/blow";
import { damage } from "../attack/damage";
import { strike } from "../attack/strike";
import { blowAt, noteBlow, silently, tellDone } from "./blows-told";
import { attackSpells, castAt } from "./casting";
import { toldAsMove } from "./guest-move";

/* Attack, wait, damage, question, step: for a foe's blow and for the hero's. */

/** A foe attacks the hero at the keyboard. */
export function foeAttacks(foe: Combatant): void {
  // Name, AC, hero id and campaign name are read once, before any roll. The callbacks run later,
  // when another hero or campaign may be open, and must still speak of the one who was attacked.
  const state = get();
  const { name, ac } = state.character;
  const heroId = activeId(state);
  const campaign = state.campaign.name;
  const line = parseAtk(foe.attack);
  // An attack text that parseAtk cannot read ends here, with no roll and no notice.
  if (!line) return;
  const weapon = { name: foe.attack ?? "", type: "", notes: foe.notes ?? "" };
  void blow({
    target: num(ac),
    attack: () =>
      dice.roll({
        label: `${foe.name} attacks (vs AC ${ac})`,
        foe: true,
        expr: `1d20${signed(line.bonus)}`,
        weapon,
        dc: num(ac),
      }),
    miss: ({ total }) =>
      silently(`${foe.name} misses`, `${foe.name} attacks: ${total} vs AC ${ac} — miss`),
    // The damage dice stay as parsed, and a critical hit goes along only as the crit flag. The
    // mode is set to normal here, whereas the roll to hit leaves it out.
    damage: (isCritical) =>
      dice.roll({
        label: `${foe.name} ${isCritical ? "CRIT " : ""}damage`,
        foe: true,
        expr: line.damage,
        crit: isCritical,
        mode: "normal",
        weapon,
        damage: true,
      }),
    question: ({ total }) => ({
      title: `${foe.name} hits!`,
      text: `${total} damage to ${name}. Apply it?`,
    }),
    tooLate: () => toast(`That hit belonged to ${campaign} — nothing was changed here.`, "bad"),
    // The hero is looked up by id in the state being committed, not taken from the one read at the
    // start. Hit points, log line and told result share one commit, so a single undo takes them
    // all back.
    write: ({ natural }, { total }) =>
      commit(`${name} takes ${total}`, (now) => {
        withHero(now, heroId, (hero) =>
          applyHp(hero, "damage", total, foe.name, { critical: natural === 20 }),
        );
        note(now.combat, `${foe.name} hits ${name} for ${total}`);
        tellDone(now, `${name} took ${total} damage`);
      }),
    struck: () => noteBlow(foe.id),
  });
}

function attackWith(foe: Combatant, row: Attack): void {
  if (toldAsMove(`I attack ${foe.name} with my ${row.name}.`)) return;
  const { character, combat } = get();
  const { name } = character;
  // Starts as the chosen row and is replaced by what strike really used. For this reason blowAt
  // gets a function and not a finished name: it has to read the variable after the attack.
  let weapon = row;
  void blow({
    ...blowAt(foe, name, () => ({ name: weapon.name, isStep: !!weapon.ammo })),
    attack() {
      const struck = strike(row, {
        label: `${name}: ${row.name} → ${foe.name} (vs AC ${foe.ac})`,
        dc: foe.ac,
        lucky: dice.hasLucky(get()),
      });
      weapon = struck?.attack ?? row;
      return struck?.result;
    },
    damage: (isCritical) => damage(weapon, isCritical),
    // The hero is the attacker here, so the pc row of the order is noted; without such a row the
    // id is undefined.
    struck: () => noteBlow(combat.list.find(({ pc }) => pc)?.id),
  });
}

/**
 * One entry in the choice of attacks. Spells leave inHand out, so they are never preselected as
 * the weapon in hand.
 */
interface Way {
  words: string;
  inHand?: boolean;
  strike(): void;
}

/** The weapons at hand, then the spells that have to hit. */
const waysTo = (state: CampaignState, foe: Combatant): Way[] => [
  ...equipment
    .attackList(state)
    .filter(({ here }) => here)
    .map(({ a, inHand }) => ({
      words: `${a.name} (${signed(a.bonus)} · ${a.damage})`,
      inHand,
      strike: () => attackWith(foe, a),
    })),
  ...attackSpells(state).map(({ name, words }) => ({ words, strike: () => castAt(foe, name) })),
];

/** The hero at the keyboard attacks a foe; with several ways to do so the player chooses. */
export function attackFoe(foe: Combatant): void {
  const state = get();
  const ways = waysTo(state, foe);
  // Two entries are enough to tell none, one and several apart.
  const [first, another] = ways;
  if (!first) {
    toast(
      `${shortName(state.character.name)} has no weapon at hand. Add one on the Character tab, or tell the Game Master what you do.`,
      "bad",
    );
    return;
  }
  if (!another) {
    first.strike();
    return;
  }
  // The first weapon in hand is preselected. If none is, findIndex gives -1 and Math.max turns it
  // into 0, the first way.
  form({
    title: `Attack ${foe.name}`,
    fields: [
      {
        key: "with",
        label: "With",
        type: "select",
        options: ways.map(({ words }, value) => ({ value, label: words })),
      },
    ],
    value: {
      with: Math.max(
        0,
        ways.findIndex(({ inHand }) => inHand),
      ),
    },
    submit: guestLock() ? "Attack" : "Roll the attack",
    // The option values are positions in ways, turned back into numbers here; one that matches no
    // entry falls back to the first way.
    onSave: (values) => (ways[Number(values.with)] ?? first).strike(),
  });
}
