/*
 * Carries out what the fight's buttons ask for, from the first turn to damage, healing and the
 * hero's own deeds. combatClicks leads from a button's action name to its handler; a row's button
 * first finds its combatant by id in the open campaign. Changes made here are committed, usually
 * through step, which also tells the player of a refusal. An attack or shove is rolled first and
 * noted as a blow only once it gave a result.
 */
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { isFoe } from "../../campaign/figures/combatants";
import { signed, skillBonus } from "../../campaign/figures/skills";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Attack, CampaignState, Combatant } from "../../campaign/record";
import { dice } from "../../dice";
import { type ClickHandler, type ClickTable, once } from "../../kit/delegate";
import { form } from "../../kit/forms";
import { tellReader } from "../../kit/heard";
import { refuse, toast } from "../../kit/notices";
import { isPhone } from "../../kit/phone";
import { applyHp } from "../../rules/actions/hit-points";
import { beginFight, ensureCurrent, joinParty, rowOf } from "../../rules/combat/heroes";
import {
  acting,
  beginFirstTurn,
  note,
  order,
  removeCombatant,
  setInitiative,
} from "../../rules/combat/order";
import { nextTurn, takesTurns } from "../../rules/combat/turns";
import { eligible, list } from "../../rules/heroes/list";
import { activeId, withHero } from "../../rules/heroes/model";
import { switchUI } from "../../rules/party/keyboard";
import { damage } from "../attack/damage";
import { attack } from "../attack/follow-up";
import { deathSave } from "../play/death-saves";
import { defeat } from "../play/fallen";
import { secondWind } from "../play/features";
import { addCombatants } from "./adding";
import { attackFoe, foeAttacks } from "./blows";
import { hurtFoe, noteBlow } from "./blows-told";
import { castSpell } from "./casting";
import { featureNamed } from "./deeds";
import { endCombat } from "./ending";
import { toldAsMove } from "./guest-move";

/** One of the fight's steps; what a rule refuses is told, and changes nothing. */
function step(label: string, change: (state: CampaignState) => unknown, silent = false): void {
  try {
    commit(label, change, { silent });
  } catch (error) {
    refuse(error, "The fight could not be changed.");
  }
}

/**
 * The bonus brings its own sign into the expression: 3 gives "1d20+3".
 */
const d20 = (bonus: number): number =>
  dice.evaluate({ expr: `1d20${signed(bonus)}`, mode: "normal" }).total;

function rollFor(state: CampaignState, row: Combatant): void {
  // The pc row takes its bonus from the open sheet, the others from what their row holds.
  const total = d20(num(row.pc ? state.character.initiative : row.initBonus));
  setInitiative(state.combat, row, total);
  note(state.combat, `${row.name} initiative ${total}`);
}

function rollAll(state: CampaignState): void {
  if (!state.combat.active) ensureCurrent(state);
  // Goes through a copy of the list, so each row is rolled once even if setting initiative moves
  // rows about.
  for (const row of [...state.combat.list]) rollFor(state, row);
}

function begin(): void {
  // Checked before the step, so a fight without foes ends in a notice and no commit is tried.
  if (!get().combat.list.some(isFoe)) {
    toast("Add at least one foe first", "bad");
    return;
  }
  step("Combat begins!", (state) => {
    const { combat } = state;
    if (!ensureCurrent(state)) {
      throw new Refusal("Select a present, living hero before starting combat.");
    }
    const fighting = list(state)
      .filter(eligible)
      .map((entry) => rowOf(combat, entry));
    // Drops the rows of heroes who are not eligible and keeps all foes. The test is by identity,
    // so it relies on rowOf giving the row object that stands in combat.list.
    combat.list = combat.list.filter((row) => isFoe(row) || fighting.includes(row));
    beginFight(state);
    for (const row of combat.list) {
      // A total that was set or rolled beforehand stands, even 0; only null is rolled.
      if (row.init === null)
        row.init = d20(num(row.pc ? state.character.initiative : row.initBonus));
    }
    // Has to follow the loop above: who comes first depends on initiative, and until then a row
    // may have none.
    beginFirstTurn(combat);
    note(combat, "Combat begins");
  });
}

/** Back to whoever acted before: the defeated are passed over, as "Next turn" passes them. */
function previousTurn(state: CampaignState): void {
  const { combat } = state;
  const line = order(combat.list);
  let { round } = combat;
  // The turn may point past the end of a line that has become shorter: 4 in a line of three
  // becomes 1.
  let turn = combat.turn % line.length;
  // Steps back on local values, written to the fight only at the end. With four rows, round 2,
  // turn 0 leads to round 1, turn 3. From round 1, turn 0 the round falls to 0 and the fight stays
  // as it was. Each lap lowers the round, so a line in which nobody takes turns ends the loop too.
  do {
    if (turn === 0) round--;
    turn = (turn || line.length) - 1;
    if (round < 1) return;
  } while (!takesTurns(state, line[turn]!));
  Object.assign(combat, { round, turn });
}

/** The buttons of whoever acts now stand in their row, which a phone may not show yet. */
function passTurn(label: string, change: (state: CampaignState) => void): void {
  step(label, change, true);
  // Read only after the step, since the change decides who acts now. After a refusal the reader
  // hears the unchanged turn again.
  const { combat } = get();
  const next = acting(combat);
  if (next) tellReader(`Round ${combat.round}: ${next.name}'s turn.`);
  // Elsewhere "Next turn" would be scrolled away.
  if (isPhone()) document.querySelector(".turn-row.acting")?.scrollIntoView({ block: "nearest" });
}

/** The row that a button stands in, as the fight is now. */
const onRow =
  (act: (row: Combatant) => unknown): ClickHandler =>
  ({ id }) => {
    // A button may outlast its row; the click then does nothing.
    const row = get().combat.list.find((one) => one.id === id);
    return row && act(row);
  };

/** With the amount beside the button, which is empty again afterwards. */
const withAmount = (act: (row: Combatant, amount: number) => void): ClickHandler =>
  onRow((row) => {
    const field = document.getElementById(`amount-${row.id}`);
    const typed = field instanceof HTMLInputElement ? field.valueAsNumber : 0;
    // Whole and never negative: 2.6 becomes 3, while -4, 0.4 and an empty field are all refused
    // below.
    const amount = Math.max(0, Math.round(num(typed)));
    if (!amount) {
      toast("Type an amount first", "bad");
      return;
    }
    if (field instanceof HTMLInputElement) field.value = "";
    act(row, amount);
  });

function change(row: Combatant, amount: number, kind: "damage" | "heal"): void {
  const { name, id } = row;
  const verb = kind === "damage" ? "takes" : "heals";
  step(`${name} ${verb} ${amount}`, (state) => {
    const { combat } = state;
    let end = "";
    // Heroes lose and regain hit points on their own sheet, foes in their row. A row without a
    // hero id that is no foe stands for the active hero.
    if (!isFoe(row)) {
      withHero(state, row.hero ?? activeId(state), (hero) => applyHp(hero, kind, amount));
    } else if (kind === "damage") end = hurtFoe(combat, id, amount) ?? "";
    else {
      // Looked up again by id, because the row passed in comes from the campaign at the time of
      // the click, while the change belongs in the state that is being committed.
      const foe = combat.list.find((one) => one.id === id);
      // Healing stops at the maximum: a foe at 5 of 7 healed by 4 ends at 7.
      if (foe) foe.hp = Math.min(num(foe.maxHp), num(foe.hp) + amount);
    }
    note(combat, `${name} ${verb} ${amount}${kind === "damage" ? " damage" : ""}${end}`);
  });
}

function askInitiative({ id, name, init }: Combatant): void {
  form({
    title: `Initiative — ${name}`,
    fields: [{ key: "init", label: "Initiative total", type: "number" }],
    value: { init },
    // Commits without step, so an error goes back to the form that called. The row is sought anew,
    // as it may have left the fight while the form was open.
    onSave: (values) =>
      commit(
        "Initiative set",
        ({ combat }) => {
          const row = combat.list.find((one) => one.id === id);
          if (row) setInitiative(combat, row, values.init);
        },
        { silent: true },
      ),
  });
}

function surge(): void {
  const words = /action surge/i;
  if (num(featureNamed(get(), words)?.usesLeft) <= 0) return;
  step("Action Surge!", (state) => {
    // The check for a use left, made before the step, is what allows the feature to be taken as
    // present.
    const feature = featureNamed(state, words)!;
    feature.usesLeft = Math.max(0, num(feature.usesLeft) - 1);
    note(state.combat, `${state.character.name} uses Action Surge — one extra action`);
    // Forgets what was spent this turn, so the hero's blows count from none again.
    state.combat.spent = null;
  });
}

const rollHero = (label: string, bonus: number) =>
  dice.roll({ label, expr: `1d20${signed(bonus)}`, lucky: dice.hasLucky(get()) });

/**
 * A missing or outdated index gives undefined, which both strike and dmg check for.
 */
const attackAt = (place: string | undefined) => get().character.attacks[Number(place)];

const noteOwnBlow = (): void => noteBlow(get().combat.list.find(({ pc }) => pc)?.id);

function strike(row: Attack | undefined): void {
  // Once the attack is told as a move, nothing is rolled or noted here.
  if (!row || toldAsMove(`I attack with my ${row.name}.`)) return;
  if (attack(row)) noteOwnBlow();
}

/**
 * The keys are the data-act values of the buttons, so renaming one means changing the markup too.
 */
export const combatClicks: ClickTable = {
  addParty: () => step("The party joins the fight", joinParty),
  add: addCombatants,
  rollAll: () => step("Initiative rolled", rollAll),
  begin,
  next: () => passTurn("Next turn", (state) => nextTurn(state)),
  prev: () => passTurn("Previous turn", previousTurn),
  end: endCombat,
  setInit: onRow(askInitiative),
  hit: withAmount((row, amount) => change(row, amount, "damage")),
  mend: withAmount((row, amount) => change(row, amount, "heal")),
  foeAtk: once(onRow(foeAttacks)),
  atkFoe: once(onRow(attackFoe)),
  rm: onRow(({ id, name }) => step(`Removed ${name}`, (state) => removeCombatant(state, id))),
  rmPreset: ({ name }) =>
    step("Preset removed", (state) => {
      const place = state.enemyPresets.findIndex((preset) => preset.name === name);
      // findIndex gives -1 for a name that is gone, and splice(-1, 1) would remove the last
      // preset.
      if (place >= 0) state.enemyPresets.splice(place, 1);
    }),
  atk: once(({ i }) => strike(attackAt(i))),
  dmg({ i }) {
    const row = attackAt(i);
    if (row) damage(row);
  },
  shove() {
    if (toldAsMove("I try to shove or grapple the nearest foe.")) return;
    const roll = rollHero("Athletics (shove / grapple)", skillBonus(get(), "Athletics"));
    // A shove costs one blow like a weapon attack, but only if a roll came back.
    if (roll) noteOwnBlow();
  },
  castSpell: once(({ name = "" }) => castSpell(name)),
  handOver: onRow(({ hero }) => hero && switchUI(hero)),
  initRoll: () => rollHero("Initiative", get().character.initiative),
  wind: () => secondWind(),
  deathSave: () => deathSave(),
  defeat: () => defeat(),
  surge,
};
