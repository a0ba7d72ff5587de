import { isDead } from "../../campaign/figures/conditions";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { toast } from "../../kit/notices";
import { gm } from "../../master";
import { stillCurrent } from "../../master/current";
import {
  deathSave as countSave,
  type DeathSaveRoll,
  isDying,
} from "../../rules/actions/death-save";
import { rowOf } from "../../rules/combat/heroes";
import { spendTurn, WHOLE_ACTION } from "../../rules/combat/spent-turns";
import { list } from "../../rules/heroes/list";
import { activeId, hero, view, withHero } from "../../rules/heroes/model";
import { byName } from "../../rules/party/names";
import { defeat } from "./fallen";
import { throwDice } from "./throwing";

const SHOWN_MS = 6000;
/** The player sees the third failure before anything is asked. */
const FALL_MS = 700;

/** Rolls the death save that the newest reply asks of this hero; false when it asks for none. */
function rollAsked(): boolean {
  const state = get();
  const turn = gm.openRequest?.();
  const at = (turn?.rolls ?? []).findIndex((request) => {
    const asked = gm.reqFor(state, turn!, request);
    const roller = asked.hero ? byName(state, asked.hero)?.id : activeId(state);
    return !request.done && roller === activeId(state) && !!gm.rollExpr(asked).death;
  });
  if (!turn || at < 0) return false;
  void gm.roll(turn.id, at);
  return true;
}

/** Rolls a death save for the hero at the keyboard. */
export function deathSave(): void {
  const { name, conditions } = get().character;
  if (conditions.includes("Stable")) {
    const text = `${name} is stable — no death saves needed. Healing wakes them; damage makes them dying again.`;
    toast(text, "good", { ms: SHOWN_MS });
    return;
  }
  // Thrown beside the request it would count, and the request would ask for another one.
  if (rollAsked()) return;
  throwDice({
    options: { expr: "1d20", label: "Death saving throw" },
    write: recordDeathSave,
  });
}

function labelFor({ total, natural }: DeathSaveRoll): string {
  if (natural === 20) return "Natural 20 — back up with 1 HP!";
  return `Death save: ${total >= 10 ? "success" : "failure"}`;
}

/** Under the respawn rule a hero with three failures waits for the players' answer. */
function isFallen(heroId: string): boolean {
  const seen = view(get(), heroId);
  return isDying(seen) && seen.character.deathSaves.fail >= 3 && !isDead(seen);
}

/** Writes a rolled death save onto the sheet of the hero who rolled it. */
export function recordDeathSave(roll: DeathSaveRoll, heroId: string = activeId(get())): void {
  const state = get();
  if (heroId !== activeId(state) && !hero(state, heroId)) {
    toast("The hero who owns this death save is no longer in the party.", "bad");
    return;
  }
  if (!isDying(view(state, heroId))) return;
  commit(labelFor(roll), (now) => {
    withHero(now, heroId, (own) => countSave(own, roll));
    const entry = list(now).find(({ id }) => id === heroId);
    // Who is on their feet again acts at once.
    if (entry && entry.view.character.hp.cur > 0) return;
    spendTurn(now.combat, entry && rowOf(now.combat, entry)?.id, WHOLE_ACTION);
  });
  if (!isFallen(heroId)) return;
  const isCurrent = stillCurrent();
  setTimeout(() => {
    if (isCurrent({ heroId }) && isFallen(heroId)) defeat(true, heroId);
  }, FALL_MS);
}
