import type { HeroView } from "../campaign/record";

/** Whether the hero may throw a natural 1 again: every halfling, and whoever learned it. */
export function hasLucky({ character, features }: HeroView): boolean {
  if (!character) return false;
  if (/halfling/i.test(character.ancestry)) return true;
  return (features ?? []).some(({ name, effect }) => {
    const words = `${name} ${effect}`;
    return /\blucky\b/i.test(words) && /natural 1|re-?roll/i.test(words);
  });
}
