/*
 * Keeps the planner's choices in view memory and finds the recipe they point to. An unknown or
 * blank id falls back to the first recipe, so undefined means there are none.
 */
import type { CampaignState, Recipe } from "../../campaign/record";
import { vs } from "../../kit/memory";

/** What the player plans; never saved. */
interface Memory {
  recipe: string;
  count: number;
  batch: boolean;
  fine: boolean;
  contract: string;
  buyHandles: boolean;
}

export const memory = (): Memory =>
  vs<Memory>("forge", {
    recipe: "",
    count: 1,
    batch: true,
    fine: false,
    contract: "",
    buyHandles: true,
  });

export function chosenRecipe({ recipes }: CampaignState): Recipe | undefined {
  return recipes.find(({ id }) => id === memory().recipe) ?? recipes[0];
}
