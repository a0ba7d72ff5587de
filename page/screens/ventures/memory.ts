import type { CampaignState, Venture } from "../../campaign/record";
import { vs } from "../../kit/memory";
import { list } from "../../rules/economy/ventures/records";

export type Tab = "crew" | "stock" | "books";

interface Memory {
  /** The selected venture's id. */
  sel: string;
  tab: Tab;
}

export const memory = (): Memory => vs<Memory>("ventures", { sel: "", tab: "crew" });

/** The venture whose book lies open; what was selected before may be gone by now. */
export function selected(state: CampaignState): Venture | undefined {
  const all = list(state);
  const { sel } = memory();
  return all.find(({ id }) => id === sel) ?? all.find(({ active }) => active !== false) ?? all[0];
}
