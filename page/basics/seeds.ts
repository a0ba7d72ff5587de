/**
 * The 32-bit FNV-1a hash of a text: the first code unit of each of its characters. Where
 * every code unit counts, hand in `text.split("")`.
 */
export function hashOf(characters: Iterable<string>): number {
  let hash = 2166136261;
  for (const character of characters) {
    hash = Math.imul(hash ^ character.charCodeAt(0), 16777619);
  }
  return hash >>> 0;
}
