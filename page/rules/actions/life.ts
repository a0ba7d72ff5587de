import { clamp, num } from "../../basics/numbers";
import { endConditions, isDead } from "../../campaign/figures/conditions";
import { journal } from "../../campaign/figures/journal";
import type { HeroView } from "../../campaign/record";

/** What healing does besides the hit points; only `raise` ends death. */
export function revive(s: HeroView): void {
  const { character } = s;
  if (character.hp.cur <= 0) return;
  endConditions(character, /^Stable$/);
  if (isDead(s)) return;
  endConditions(character, /^Unconscious$/);
  character.deathSaves = { ok: 0, fail: 0 };
}

/** Death under the standard rule. */
export function die(s: HeroView, { note }: { note?: string } = {}): void {
  const { character, meta } = s;
  const { name, hp } = character;
  hp.cur = 0;
  character.tempHp = 0;
  endConditions(character, /^(?:Unconscious|Stable|Dead)$/);
  character.conditions.push("Dead");
  character.deathSaves = { ok: 0, fail: 3 };
  const place = meta.location && ` at ${meta.location}`;
  const text = `${note || "Three failed death saves"}${place}. Only powerful magic can bring ${name} back.`;
  journal(s, `${name} has fallen`, text);
}

/** Brings a dead hero back with these hit points, and at least one. */
export function raise(s: HeroView, returning: number): void {
  const { character } = s;
  const { name, hp } = character;
  endConditions(character, /^(?:Dead|Unconscious)$/);
  hp.cur = clamp(Math.round(num(returning)), 1, hp.max);
  revive(s);
  journal(s, `${name} returns`, `Brought back from death with ${hp.cur} HP.`);
}
