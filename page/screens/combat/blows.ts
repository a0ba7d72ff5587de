import { num } from "../../basics/numbers";
import { queueLine } from "../../campaign/figures/queued-lines";
import { signed } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Attack, CampaignState, Combat, Combatant } from "../../campaign/record";
import { dice } from "../../dice";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { shortName } from "../../kit/shared";
import { applyHp } from "../../rules/actions/hit-points";
import { parseAtk } from "../../rules/combat/foes";
import { note } from "../../rules/combat/order";
import { equipment } from "../../rules/gear";
import { activeId, withHero } from "../../rules/party/model";
import { blow } from "../attack/blow";
import { damage } from "../attack/damage";
import { strike } from "../attack/strike";

/* Attack, wait, damage, question, step: for a foe's blow and for the hero's. */

const silently = (label: string, text: string): void =>
  void commit(label, ({ combat }) => note(combat, text), { silent: true });

/** The Game Master reads the dice of this blow too, and would take the damage off once more. */
function tellTaken(state: CampaignState, name: string, damage: number): void {
  if (state.saga.turns.length)
    queueLine(state, `${name} took ${damage} damage, already on the sheet`);
}

/** A foe attacks the hero at the keyboard. */
export function foeAttacks(foe: Combatant): void {
  const state = get();
  const { name, ac } = state.character;
  const heroId = activeId(state);
  const campaign = state.campaign.name;
  const line = parseAtk(foe.attack);
  if (!line) return;
  const weapon = { name: foe.attack ?? "", type: "", notes: foe.notes ?? "" };
  void blow({
    target: num(ac),
    attack: () =>
      dice.roll({
        label: `${foe.name} attacks (vs AC ${ac})`,
        expr: `1d20${signed(line.bonus)}`,
        weapon,
        dc: num(ac),
      }),
    miss: ({ total }) =>
      silently(`${foe.name} misses`, `${foe.name} attacks: ${total} vs AC ${ac} — miss`),
    damage: (isCritical) =>
      dice.roll({
        label: `${foe.name} ${isCritical ? "CRIT " : ""}damage`,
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
    write: ({ natural }, { total }) =>
      commit(`${name} takes ${total}`, (now) => {
        withHero(now, heroId, (hero) =>
          applyHp(hero, "damage", total, foe.name, { critical: natural === 20 }),
        );
        note(now.combat, `${foe.name} hits ${name} for ${total}`);
        tellTaken(now, name, total);
      }),
  });
}

/** Takes hit points from a foe, and says when it falls. */
export function hurtFoe(combat: Combat, id: string, amount: number): string | undefined {
  const foe = combat.list.find((one) => one.id === id);
  if (!foe) return undefined;
  foe.hp = Math.max(0, num(foe.hp) - amount);
  return foe.hp ? "" : " — defeated";
}

function attackWith(foe: Combatant, row: Attack): void {
  const { name } = get().character;
  const vs = `AC ${foe.ac}`;
  let weapon = row;
  const told = (total: number): string =>
    `${name}: ${weapon.name} → ${foe.name} (${total} vs ${vs})`;
  void blow({
    target: foe.ac,
    attack() {
      const struck = strike(row, {
        label: `${name}: ${row.name} → ${foe.name} (vs ${vs})`,
        dc: foe.ac,
      });
      weapon = struck?.attack ?? row;
      return struck?.result;
    },
    miss: ({ total }) => silently(`${name} misses ${foe.name}`, `${told(total)} — miss`),
    damage: (isCritical) => damage(weapon, isCritical),
    question: ({ total }) => ({
      title: `${name} hits ${foe.name}!`,
      text: `${total} damage to ${foe.name}. Apply it?`,
    }),
    write: ({ total }, { total: harm }) => {
      // It may have been taken off the list while the question stood there.
      if (!get().combat.list.some(({ id }) => id === foe.id)) return;
      commit(`${foe.name} takes ${harm}`, (now) => {
        const end = hurtFoe(now.combat, foe.id, harm);
        note(now.combat, `${told(total)} — hit, ${harm} damage${end}`);
        tellTaken(now, foe.name, harm);
      });
    },
  });
}

/** The hero at the keyboard attacks a foe; with several weapons at hand the player chooses. */
export function attackFoe(foe: Combatant): void {
  const state = get();
  const usable = equipment.attackList(state).filter(({ here }) => here);
  const [first] = usable;
  if (!first) {
    toast(
      `${shortName(state.character.name)} has no weapon at hand. Add one on the Character tab, or tell the Game Master what you do.`,
      "bad",
    );
    return;
  }
  if (usable.length === 1) {
    attackWith(foe, first.a);
    return;
  }
  const wielded = usable.find((one) => one.inHand) ?? first;
  form({
    title: `Attack ${foe.name}`,
    fields: [
      {
        key: "with",
        label: "With",
        type: "select",
        options: usable.map(({ a, i }) => ({
          value: i,
          label: `${a.name} (${signed(a.bonus)} · ${a.damage})`,
        })),
      },
    ],
    value: { with: wielded.i },
    submit: "Roll the attack",
    onSave(values) {
      const chosen = usable.find(({ i }) => i === Number(values.with)) ?? wielded;
      attackWith(foe, chosen.a);
    },
  });
}
