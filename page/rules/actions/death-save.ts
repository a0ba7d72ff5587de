/*
 * Counts death saves until three of one kind decide between stable and dead. `deathSave` changes
 * the hero in place, does nothing unless `isDying` holds, and hands the outcome to `settle`, `die`
 * or `revive`.
 */
import { isDead } from "../../campaign/figures/conditions";
import { deathRule } from "../../campaign/figures/defaults";
import { journal } from "../../campaign/figures/journal";
import type { DiceOutcome } from "../../campaign/figures/rolls";
import type { HeroView } from "../../campaign/record";
import { die, revive } from "./life";

const NEEDED = 3;

export type DeathSaveRoll = Pick<DiceOutcome, "total" | "natural">;

/** Whether a hero is between life and death: only then a death save counts. */
export function isDying(s: HeroView): boolean {
  const { hp, conditions } = s.character;
  return hp.cur <= 0 && !isDead(s) && !conditions.includes("Stable");
}

/**
 * The counts start afresh for a later fall, and "Stable" makes `isDying` false, which ends the
 * saves.
 */
function settle(s: HeroView): void {
  const { character } = s;
  const { name, conditions } = character;
  character.deathSaves = { ok: 0, fail: 0 };
  for (const one of ["Unconscious", "Stable"]) if (!conditions.includes(one)) conditions.push(one);
  const text = `${name} is stable at 0 HP (unconscious) — no more death saves unless they take damage.`;
  journal(s, "Stabilized", text);
}

/** Counts one death save. Under the respawn rule a third failure waits for the players. */
export function deathSave(s: HeroView, { total, natural }: DeathSaveRoll): void {
  if (!isDying(s)) return;
  const { hp, deathSaves } = s.character;
  // The hit point has to come before `revive`, which leaves a hero at 0 HP unconscious.
  if (natural === 20) {
    hp.cur = 1;
    revive(s);
    return;
  }
  // A natural 1 fails even when bonuses lift the total to 10.
  const isSaved = natural !== 1 && total >= 10;
  const kind = isSaved ? "ok" : "fail";
  deathSaves[kind] = Math.min(NEEDED, deathSaves[kind] + (natural === 1 ? 2 : 1));
  if (deathSaves[kind] < NEEDED) return;
  if (isSaved) settle(s);
  else if (deathRule(s) === "standard") die(s);
}
