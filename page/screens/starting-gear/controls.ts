/*
 * Connects the drawn starting-gear picker to the hero's answers. Changes of era, kit or place and
 * presses on the item buttons edit the `KitChoice` object in place, then call `redraw`, so the
 * markup is always drawn from the hero and holds no answers of its own. A caller has to bind after
 * drawing, since the picker is looked up at that moment.
 */
import { isKeyOf } from "../../basics/data";
import type { KitChoice } from "../../campaign/neighbours";
import { delegate, fields } from "../../kit/delegate";
import { form } from "../../kit/forms";
import { addCustom, CATEGORIES } from "../../rules/gear-kits/custom";
import { ensure, FIELDS, firstLoadout, kit, NONE, PLACES } from "../../rules/gear-kits/loadouts";

/** An item that the player makes up for the hero. */
function askForItem(hero: KitChoice, done: () => void): void {
  form({
    title: "Custom starting item",
    guard: false,
    fields: [
      { key: "name", label: "Item name", required: true },
      { key: "category", label: "Type", type: "select", options: CATEGORIES },
      { key: "qty", label: "Quantity", type: "number", default: 1 },
      {
        key: "props",
        label: "Game effects / statistics",
        type: "textarea",
        help: "Examples: sees in darkness while powered; 1d8 piercing; AC 12 + DEX; +2 AC (a shield). Use game rules, not real-world specifications.",
      },
    ],
    onSave(item) {
      // `done` runs only after `addCustom` has returned, so the redrawn picker already lists the
      // new item.
      addCustom(ensure(hero), item);
      done();
    },
  });
}

function removeItem(hero: KitChoice, index: number): void {
  const loadout = ensure(hero);
  const [removed] = loadout.custom?.splice(index, 1) ?? [];
  // A place may still hold the key of the item just removed. It goes back to `NONE`, or the
  // loadout would name an item that is no longer in it.
  for (const place of PLACES) if (loadout[place] === removed?.key) loadout[place] = NONE;
}

/** Wires the picker inside the root; every change edits the answers and draws it again. */
export function bind(root: HTMLElement, hero: KitChoice, redraw: () => void): void {
  const picker = root.matches(".kit-picker") ? root : root.querySelector(".kit-picker");
  if (!(picker instanceof HTMLElement)) return;
  // Wraps a handler so that the redraw follows the change. `addItem` goes without it: opening the
  // form changes nothing yet, and the form itself redraws after saving.
  const changing =
    <Given extends unknown[]>(change: (...given: Given) => void) =>
    (...given: Given): void => {
      change(...given);
      redraw();
    };
  fields(
    picker,
    {},
    {
      era: changing((era) => {
        hero.era = String(era);
        // The era is set first because the new loadout is made from it. Nothing is carried over,
        // so the player's own items go with the old era.
        hero.loadout = firstLoadout(hero.era);
      }),
      kit: changing((chosen) => {
        // The items are taken out before the loadout is replaced, and spread in last so that they
        // win over whatever the kit brings.
        const { custom } = ensure(hero);
        hero.loadout = { ...kit(hero.era ?? "", String(chosen)), custom };
      }),
      place: changing((key, { place }) => {
        // `place` comes from a data attribute as plain text, so it must prove to be a known field
        // before it may index the loadout.
        if (isKeyOf(FIELDS, place)) ensure(hero)[place] = String(key);
      }),
    },
  );
  delegate(picker, {
    addItem: () => askForItem(hero, redraw),
    removeItem: changing(({ index }) => removeItem(hero, Number(index))),
  });
}
