/*
 * Lets the active hero hand gold or an item to another one. giveDialog builds the form from what
 * the hero carries now, and on saving turns the answers into a Wanted, asks objection for a reason
 * against it, and commits the gift only when there is none. The check reads the state afresh, as
 * the purse or the items may have changed while the form was open.
 */
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { jobWord } from "../../campaign/figures/defaults";
import { derive } from "../../campaign/figures/derive";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { HeroView } from "../../campaign/record";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { label, list } from "../../rules/heroes/list";
import { give } from "../../rules/party/gifts";

/**
 * Sums of decimals can fall just short: 0.3 − 0.1 gives 0.19999999999999998, and without this
 * margin a gift of 0.2 would be refused.
 */
const A_HAIR = 1e-9;

/**
 * The amounts are already numbers here, and an empty itemId means that no item was picked.
 */
interface Wanted {
  gold: number;
  itemId: string;
  count: number;
}

/** Why the hero can't give that; nothing when they can. */
function objection(hero: HeroView, { gold, itemId, count }: Wanted): string | undefined {
  // The order picks the clearer reason. With 5 on hand and 2 available, asking for 6 fails on the
  // stock, while asking for 4 fails on the part held for an order.
  const { purse, items } = derive(hero);
  const item = items.find(({ id }) => id === itemId);
  if (gold > purse.carried + A_HAIR) return `You only carry ${purse.carried} gp`;
  if (item && count > item.onHand) return "Not that many on hand";
  if (item && count > item.available) {
    return `${qty(item.reserved)} of these are held for an order — release the hold on the ${jobWord(hero).many} tab first`;
  }
  // An item alone or gold alone is enough; with neither there is nothing to give.
  return gold > 0 || itemId ? undefined : "Pick gold or an item";
}

/** The hero at the keyboard hands another one gold, an item, or both. */
export function giveDialog(toId?: string): void {
  const state = get();
  // The giver is the active hero, so leaving that one out prevents a gift to oneself.
  const others = list(state).filter(({ active }) => !active);
  if (!others.length) {
    toast("Add another hero first", "bad");
    return;
  }
  const { purse, items } = derive(state);
  // One limit serves the count field whichever item is picked: the largest stack, or 1 when there
  // is none. A smaller stack is therefore checked in objection.
  const held = items.filter(({ onHand }) => onHand > 0);
  form({
    title: `${state.character.name} gives…`,
    fields: [
      {
        key: "to",
        label: "To",
        type: "select",
        full: true,
        options: others.map((hero) => ({ value: hero.id, label: label(hero) })),
      },
      {
        key: "gold",
        label: `Gold (you carry ${purse.carried} gp)`,
        type: "number",
        step: 0.01,
        full: true,
      },
      {
        key: "itemId",
        label: "Item",
        type: "select",
        options: [
          { value: "", label: "— no item —" },
          ...held.map(({ id, name, onHand, unit }) => ({
            value: id,
            label: `${name} (${qty(onHand)} ${unit})`,
          })),
        ],
      },
      {
        key: "qty",
        label: "How many",
        type: "number",
        most: Math.max(1, ...held.map(({ onHand }) => onHand)),
      },
    ],
    value: { to: toId ?? others[0]!.id, qty: 1 },
    submit: "Give",
    onSave({ to, itemId, ...given }) {
      // The count is read even when no item is chosen; objection ignores it then.
      const wanted = { gold: num(given.gold), itemId, count: num(given.qty) };
      const refused = objection(get(), wanted);
      // Throwing stops the save before the commit, so a refused gift leaves no step.
      if (refused) throw new Refusal(refused);
      commit("Gift between heroes", (now) =>
        give(now, to, { gold: wanted.gold, itemId, qty: wanted.count }),
      );
    },
  });
}
