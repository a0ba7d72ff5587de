import { html } from "../../basics/markup";
import { toldOf } from "../../basics/refusal";
import { queueLine } from "../../campaign/figures/queued-lines";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { delegate } from "../../kit/delegate";
import { modal } from "../../kit/dialogs";
import { toast } from "../../kit/notices";
import { cast, knownSpell, notReady } from "../../rules/spells/casting";
import { diceFor } from "../../rules/spells/dice";
import { find } from "../../rules/spells/list";
import { free, ORD, openSlots } from "../../rules/spells/slots";
import { TW } from "../../tw";
import { spellAttack, spellDice } from "./rolls";

/** What a cast spell does at once. Undo takes the roll's note back together with the cast. */
function unleash(name: string, slot: number): void {
  const spell = find(name);
  const partOfLast = true;
  if (spell?.kind === "attack") spellAttack(spell.name, { partOfLast });
  else if (spell && diceFor(get(), spell, slot)) {
    spellDice(spell, slot, { partOfLast, word: spell.type ? "damage" : "roll" });
  } else {
    const element = TW.sfx?.spellElement(spell?.name ?? name, spell?.type);
    if (element) TW.sfx?.play(element === "heal" ? element : `${element}:cast`);
  }
}

function castWith(name: string, slot: number): void {
  try {
    const line = commit(
      `Cast ${name}`,
      (state) => {
        const told = cast(state, name, slot);
        if (TW.gm && state.saga.turns.length) queueLine(state, told);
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
  unleash(name, slot);
}

/**
 * Casts a spell of the hero at the keyboard. Its level is the one that the hero has learned it at,
 * whatever the list says; where several slots would do, the player chooses.
 */
export function castDialog(name: string): void {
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
    castWith(name, slots[0]!);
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
          castWith(name, Number(slot));
        },
      });
    },
  });
}
