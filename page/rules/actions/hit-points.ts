/*
 * Changes a hero's hit points in place: damage, healing and temporary hit points enter through
 * `applyHp`, which checks and rounds the amount. Damage drains temporary points first, then real
 * ones, and at 0 decides between unconsciousness, failed saves and defeat. Defeat either kills
 * through `die` or, under another death rule, is left open in the journal. The line about the
 * change itself is written last, so it shows the resulting figure.
 */
import { Refusal } from "../../basics/refusal";
import { endConditions, isDead } from "../../campaign/figures/conditions";
import { deathRule } from "../../campaign/figures/defaults";
import { journal } from "../../campaign/figures/journal";
import type { HeroView } from "../../campaign/record";
import { TW } from "../../tw";
import { die, revive } from "./life";

const MOST_SAVES = 3;

/** Under the respawn rule a hero who would die waits for the players to resolve the defeat. */
function fall(s: HeroView, note: string, unresolved: string): void {
  if (deathRule(s) === "standard") {
    die(s, { note });
    return;
  }
  // The sheet shows three failures here but gets no `Dead` condition, since setting that is the
  // work of `die`.
  s.character.deathSaves.fail = MOST_SAVES;
  const text = `${unresolved}: resolve the agreed respawn/defeat rule.`;
  journal(s, "Defeat needs resolution", text);
}

function failSaves(s: HeroView, failures: number): void {
  const { character } = s;
  // A stable hero starts dying afresh: the old count is cleared before the new failure is added,
  // so 2 failures and one plain blow end at 1, not 3.
  if (character.conditions.includes("Stable")) {
    character.deathSaves = { ok: 0, fail: 0 };
    endConditions(character, /^Stable$/);
  }
  const { deathSaves } = character;
  deathSaves.fail = Math.min(MOST_SAVES, deathSaves.fail + failures);
}

function damage(s: HeroView, amount: number, critical: boolean): void {
  const { character } = s;
  const { hp, conditions } = character;
  // Read ahead of the subtraction, because the failed saves and the test for massive damage both
  // depend on the hit points from before the blow.
  const before = hp.cur;
  const shield = character.tempHp ?? 0;
  const rest = Math.max(0, amount - shield);
  character.tempHp = Math.max(0, shield - amount);
  hp.cur = Math.max(0, before - rest);
  if (hp.cur > 0) return;
  if (!conditions.includes("Unconscious")) conditions.push("Unconscious");
  const failures = critical ? 2 : 1;
  if (before <= 0) failSaves(s, failures);
  // With 5 temporary points, 10 HP and a maximum of 20, it takes 35 damage: 30 get past the
  // shield, and 30 - 10 = 20 reaches the maximum.
  if (rest - before >= hp.max) {
    const note = "Massive damage exceeded the remaining HP plus maximum HP.";
    fall(s, note, "Massive damage");
  } else if (before <= 0 && character.deathSaves.fail >= MOST_SAVES) {
    const caused = `Damage at 0 HP caused ${critical ? "two" : "one"} failed death save(s)`;
    fall(s, `${caused}, reaching three failures.`, "Three failed death saves");
  }
}

/** Why neither healing nor a blow does anything to the dead. */
export const beyondReach = (name: string, kind: "damage" | "heal"): string =>
  kind === "damage"
    ? `${name} is dead — no blow can hurt them any more.`
    : `${name} is dead — healing can't reach them. Use "Brought back to life" (Revivify, a miracle).`;

/** The rule for every change of a hero's hit points but the Game Master's own figure. */
export function applyHp(
  s: HeroView,
  kind: "damage" | "heal" | "temp",
  given: number,
  source = "",
  { critical = false }: { critical?: boolean } = {},
): void {
  if (!Number.isFinite(given) || given < 0) {
    throw new Refusal("HP amount must be a finite nonnegative number.");
  }
  const { character } = s;
  const { name, hp } = character;
  const amount = Math.round(given);
  if (kind === "damage") {
    // The amount is already rounded, so 0.4 damage counts as nothing and isn't journaled either.
    if (!amount || isDead(s)) return;
    damage(s, amount, critical);
  } else if (kind === "heal") {
    if (isDead(s)) {
      TW.ui?.toast(beyondReach(name, kind), "bad", { ms: 6000 });
      return;
    }
    // The points are added before `revive`, which does nothing at 0 HP; healing of 0 therefore
    // doesn't wake a fallen hero.
    hp.cur = Math.min(hp.max, hp.cur + amount);
    revive(s);
  } else if (kind === "temp") {
    character.tempHp = Math.max(character.tempHp ?? 0, amount);
  } else throw new Refusal("Unknown HP change.");
  if (!source) return;
  const title = `${kind === "damage" ? "Damage" : "Healing"}: ${source}`;
  const unit = kind === "temp" ? "temp HP" : "HP";
  journal(s, title, `${amount} ${unit} · now ${hp.cur}/${hp.max}`);
}
