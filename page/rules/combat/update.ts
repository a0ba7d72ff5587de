import { isRecord, type Loose } from "../../basics/data";
import { isNumeric } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../../campaign/figures/collections";
import { feet, isDefeated, isFoe, noCombat, square } from "../../campaign/figures/combatants";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState } from "../../campaign/record";
import { actionsTold, foesDefeated, foesHeal, foesHurt, foesLeave } from "./blows";
import { type CombatChange, recordsOf } from "./change";
import { faultOf } from "./faults";
import { companionsRoll, foesJoin, start } from "./joining";
import { named } from "./names";
import { beginFirstTurn } from "./order";
import { close } from "./receipts";
import { fallenPassedOver, turnPasses } from "./turns";

function placesTaken({ state: { combat }, value, warn }: CombatChange): void {
  for (const { name, x, y, dist, from } of recordsOf(value.positions)) {
    if (typeof name !== "string") continue;
    const [one] = named(combat.list, name);
    if (!one) {
      warn(`No one called "${name}" in the fight to place`);
    } else if (isNumeric(x) && isNumeric(y)) {
      one.pos = { x: square(x), y: square(y) };
      delete one.dist;
      delete one.distFrom;
    } else if (feet(dist)) {
      delete one.pos;
      delete one.distFrom;
      one.dist = feet(dist);
      if (from) one.distFrom = textOf(from).slice(0, 60);
    }
  }
}

function fightEnds({ state, value, op, warn }: CombatChange): void {
  if (!value.end) return;
  const { active, list, log, round } = state.combat;
  const foes = list.filter(isFoe);
  // The player has ended it already, on the Combat screen.
  if (!active && !foes.length) return;
  const fallen = `${foes.filter(isDefeated).length} of ${foes.length} foes defeated`;
  const names = foes.map((foe) => foe.name).join(", ");
  const told = log
    .slice(0, 12)
    .map(({ text }) => text)
    .filter((text) => !/^— Round \d+ —$/.test(text))
    .reverse();
  const text = (foes.length ? `${fallen} (${names}). ` : "") + told.join(" · ");
  journal(state, `Fight ends — round ${round}`, text.slice(0, 900));

  const receipt = close(state, value);
  if (receipt) {
    // What the fight taught is shown with its end: here it stands among the notes.
    op(`Encounter ${receipt.id} saved; ${receipt.credited} XP per participant`);
    if (receipt.pending) {
      warn("Some combat outcomes or XP need review. The encounter receipt has been preserved.");
    }
  }
  const heroes = list.filter((one) => !isFoe(one));
  state.combat = { ...noCombat(), list: heroes.map((hero) => ({ ...hero, init: null })) };
  op(`Combat over${foes.length ? ` (${fallen})` : ""}`);
}

/** In the order in which they take effect. */
const STEPS = [
  start,
  foesJoin,
  companionsRoll,
  // The turns are counted without those who fell meanwhile: they played none.
  actionsTold,
  foesHurt,
  foesDefeated,
  foesHeal,
  turnPasses,
  foesLeave,
  fallenPassedOver,
  placesTaken,
  fightEnds,
];

/**
 * What the Game Master wrote of a fight; what it throws refuses the whole update. Foes and
 * the companions it plays roll here, with `random`. The whole block tells which hit points it
 * sends itself.
 */
export function combatUpdate(
  state: CampaignState,
  value: unknown,
  op: CombatChange["op"],
  warn: (text: string) => void,
  random: () => number = Math.random,
  block: Readonly<Loose> = {},
): void {
  if (!isRecord(value)) return;
  const fault = faultOf(value);
  if (fault) throw new Refusal(fault);
  const d20 = (): number => 1 + Math.floor(random() * 20);
  for (const step of STEPS) step({ state, value, block, op, warn, d20 });
  beginFirstTurn(state.combat);
}
