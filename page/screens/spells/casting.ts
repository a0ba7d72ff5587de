import { html } from "../../basics/markup";
import { toldOf } from "../../basics/refusal";
import { queueLine } from "../../campaign/figures/queued-lines";
import type { RollResult } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { toast } from "../../kit/notices";
import { note } from "../../rules/combat/order";
import { spendTurn, WHOLE_ACTION } from "../../rules/combat/spent-turns";
import { cast, knownSpell, notReady } from "../../rules/spells/casting";
import { diceFor } from "../../rules/spells/dice";
import { find } from "../../rules/spells/list";
import { free, ORD, openSlots } from "../../rules/spells/slots";
import { TW } from "../../tw";
import { spellAttack, spellDice } from "./rolls";

/** What a cast spell does at once. Undo takes the roll's note back together with the cast. */
export function unleash(name: string, slot: number): RollResult | null {
  const spell = find(name);
  const partOfLast = true;
  if (spell?.kind === "attack") return spellAttack(spell.name, { partOfLast });
  if (spell && diceFor(get(), spell, slot)) {
    return spellDice(spell, slot, { partOfLast, word: spell.type ? "damage" : "roll" });
  }
  const element = TW.sfx?.spellElement(spell?.name ?? name, spell?.type);
  if (element) TW.sfx?.play(element === "heal" ? element : `${element}:cast`);
  return null;
}

const BESIDE_THE_ACTION = /\b(?:bonus action|reaction)\b/;

/** A fight's log tells of the spell, and its caster has used the turn. */
function noteInFight({ combat }: CampaignState, name: string, told: string): void {
  if (!combat.active) return;
  note(combat, told);
  if (BESIDE_THE_ACTION.test(find(name)?.text ?? "")) return;
  spendTurn(combat, combat.list.find(({ pc }) => pc)?.id, WHOLE_ACTION);
}

type Unleash = (name: string, slot: number) => unknown;

function castWith(name: string, slot: number, then: Unleash): void {
  try {
    const line = commit(
      `Cast ${name}`,
      (state) => {
        const told = cast(state, name, slot);
        if (TW.gm && state.saga.turns.length) queueLine(state, told);
        noteInFight(state, name, told);
        return told;
      },
      { silent: true },
    );
    // At a friend's table the step may have been refused.
    if (!line) return;
    toast(line, "good", { undo: true });
  } catch (error) {
    toast(toldOf(error, "This spell could not be cast."), "bad");
    return;
  }
  then(name, slot);
}

/**
 * Casts a spell of the hero at the keyboard. Its level is the one that the hero has learned it at,
 * whatever the list says; where several slots would do, the player chooses. A fight unleashes
 * the spell at its foes.
 */
export function castDialog(name: string, then: Unleash = unleash): void {
  const state = get();
  const known = knownSpell(state, name);
  const issue = known && notReady(known);
  if (issue) {
    toast(issue, "bad");
    return;
  }
  const level = known?.level ?? find(name)?.level ?? 0;
  const slots = level ? openSlots(state, level) : [0];
  if (slots.length === 1) {
    castWith(name, slots[0]!, then);
    return;
  }
  const button = (slot: number) => html`
    <button type="button" class="btn ${slot === level && "primary"}" data-act="cast" data-slot="${slot}">${ORD(slot)} level (${free(state, slot)} left)</button>`;
  modal({
    title: `Cast ${name}`,
    body: html`
      <p class="prose">Which slot? Higher slots make many spells stronger.</p>
      <div class="row">${slots.map(button)}</div>`,
    actions: [{ label: "Cancel" }],
    onMount(root, close) {
      delegate(root, {
        cast({ slot }) {
          close();
          castWith(name, Number(slot), then);
        },
      });
    },
  });
}
