import type { StockedItem } from "../../campaign/figures/derive";

/** Words that describe nothing. */
const PLAIN: ReadonlySet<string> = new Set(
  "of the a an my our your his her their its this that these those all both some last own".split(
    " ",
  ),
);

/** Rations may be counted in days, but "two days remain" tells of the road. */
const TIME: ReadonlySet<string> = new Set("hour day night week month".split(" "));

const singular = (word: string): string =>
  word
    .toLowerCase()
    .replace(/ies$/, "y")
    .replace(/(ch|sh|x)es$/, "$1")
    .replace(/(?<!s)s$/, "");

function wordsOf(name: string): string[] {
  const words = name.match(/[\p{L}\d'-]+/gu) ?? [];
  return words.map(singular).filter((word) => !PLAIN.has(word));
}

/** What a name calls the thing itself: "Potion of healing" is a potion. */
function nounOf(name: string): string {
  const [thing = ""] = name.split(/[,(]| of | with /i);
  return wordsOf(thing).at(-1) ?? "";
}

/** A thing that is said to be silver is not the one of iron. */
function fits({ name }: StockedItem, noun: string, said: readonly string[]): boolean {
  const [own, others] = [wordsOf(name), said].map((words) => words.filter((word) => word !== noun));
  return !own!.length || !others!.length || own!.some((word) => others!.includes(word));
}

/** The one item that words such as "my old wolf pelts" mean; nothing when several fit. */
export function itemMeant(items: readonly StockedItem[], things: string): StockedItem | undefined {
  const noun = nounOf(things);
  const said = wordsOf(things);
  if (!noun || things.includes("'s ")) return undefined;
  const fitting = items.filter((item) => {
    const isUnit = item.unit !== "item" && singular(item.unit) === noun && !TIME.has(noun);
    return (isUnit || nounOf(item.name) === noun) && fits(item, noun, said);
  });
  if (fitting.length < 2) return fitting[0];
  const named = fitting.filter(({ name }) => wordsOf(name).every((word) => said.includes(word)));
  return named.length === 1 ? named[0] : undefined;
}
