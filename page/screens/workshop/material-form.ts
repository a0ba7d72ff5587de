/*
 * Asks which stock item serves as iron or charcoal and commits the answer through nameMaterial.
 * When nothing at all is in stock, a notice takes the place of the dialog.
 */
import { derive } from "../../campaign/figures/derive";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { type Material, nameMaterial } from "../../rules/economy/crafting/materials";

/** Names the item in the hero's stock that jobs take as iron or charcoal. */
export function materialForm(material: Material): void {
  const there = derive(get()).items.filter(({ onHand }) => onHand > 0);
  if (!there.length) {
    toast(`You have no ${material} yet. Log what you buy in the inventory.`, "bad");
    return;
  }
  // Matches the material as a whole word in any letter case: "Iron bar" fits iron, "Andiron" does
  // not. The first match is only preselected; without one the player chooses unaided.
  const likely = there.find(({ name }) => new RegExp(`\\b${material}\\b`, "i").test(name));
  form({
    title: `Which is your ${material}?`,
    help: "Jobs count and reserve this item from now on.",
    fields: [
      {
        key: "id",
        label: "Item",
        type: "select",
        full: true,
        options: there.map(({ id, name, onHand, unit }) => ({
          value: id,
          label: `${name} (${qty(onHand)} ${unit})`,
        })),
      },
    ],
    value: { id: likely?.id },
    submit: "Use it",
    onSave({ id }) {
      // The name serves the notice alone; what gets stored is the id.
      const name = there.find((item) => item.id === id)?.name;
      commit(`The workshop’s ${material}: ${name}`, (now) => nameMaterial(now, material, id));
    },
  });
}
