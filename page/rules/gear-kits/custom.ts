import { wholeIn } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import type { CustomGear, Loadout } from "../../campaign/neighbours";

export const CATEGORIES = ["Equipment", "Weapon", "Armor", "Consumable"] as const;

const MOST = 1000;
const MOST_NAME = 100;

/** What the rules read in the statistics of a weapon and of an armor. */
const NEEDED: Readonly<Record<string, readonly [RegExp, message: string]>> = {
  Weapon: [/\d+d\d+/i, "Add a game damage die, such as 1d8 piercing."],
  Armor: [
    /ac\s*\+?\d+|\+\d+\s*ac/i,
    "Add an armor class, such as AC 12 + DEX, or +2 AC for a shield.",
  ],
};

/** Adds a starting item of the player's own to a loadout, or refuses it. */
export function addCustom(
  loadout: Loadout,
  given: Omit<CustomGear, "key" | "qty"> & { qty: unknown },
): void {
  const name = given.name.trim();
  const qty = wholeIn(given.qty, 1, MOST);
  if (!name || !qty) throw new Refusal("Enter a name and quantity from 1 to 1000.");
  const category = CATEGORIES.find((one) => one === given.category) ?? CATEGORIES[0];
  const [words, message] = NEEDED[category] ?? [];
  if (words && !words.test(given.props)) throw new Refusal(message);
  loadout.custom ??= [];
  const { custom } = loadout;
  custom.push({
    key: `c${Date.now().toString(36)}${custom.length}`,
    name: name.slice(0, MOST_NAME),
    category,
    qty,
    props: given.props.slice(0, MOST),
  });
}
