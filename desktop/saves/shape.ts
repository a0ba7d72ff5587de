/**
 * Decides whether the text of a save file is fit to be backed up. `hasShape` parses it, accepts
 * only an object that is no array, and applies the check for that file name, or the campaign check
 * when the name has none.
 */
type Loose = Record<string, unknown>;

/**
 * `typeof null` is "object" too, hence the second test. Arrays pass here, so `hasShape` has to
 * exclude them itself.
 */
const isObject = (value: unknown): value is Loose => typeof value === "object" && value !== null;
const hasLists = (record: unknown, ...names: string[]): boolean =>
  isObject(record) && names.every((name) => Array.isArray(record[name]));

const isHero = (hero: unknown): boolean =>
  isObject(hero) && !!hero.name && isObject(hero.hp) && isObject(hero.abilities);

const isCampaign = (save: Loose): boolean =>
  isObject(save.meta) &&
  isHero(save.character) &&
  hasLists(save, "ledger", "materialLog", "items", "xpLog") &&
  hasLists(save.progression, "charLevels", "smithLevels");

const SHAPES: ReadonlyMap<string, (save: Loose) => boolean> = new Map([
  ["library.json", (save: Loose) => hasLists(save, "campaigns")],
  ["settings.json", () => true],
]);

/** Whether a text is what its file should hold: a damaged one must not replace a good copy. */
export function hasShape(name: string, text: string): boolean {
  try {
    const save: unknown = JSON.parse(text);
    return isObject(save) && !Array.isArray(save) && (SHAPES.get(name) ?? isCampaign)(save);
  } catch {
    return false;
  }
}
