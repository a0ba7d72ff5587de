import { own } from "../../../basics/data";
import { num, round } from "../../../basics/numbers";
import { sameName } from "../../../basics/texts";
import { onHandOf } from "../../../campaign/figures/derive";
import type { CampaignState, CraftingProject, HeroView, Item } from "../../../campaign/record";
import { itemOf } from "../../actions/items";
import { activeId, campaignOf, idOf, viewIfHere } from "../../heroes/model";

export type Material = "iron" | "charcoal" | "handles";

/** The hero whose item a material slot names; older saves don't say it. */
const slotOwner = ({ settings, party }: HeroView, slot: string): string | undefined =>
  settings.resourceOwners?.[slot] ?? party?.heroes[0]?.id;

/** What a client supplied for an order is never the workshop's own. */
const SUPPLIED = /^CM-/i;

/** Whether a material slot names an item of this very hero. */
export const ownsSlot = (s: HeroView, slot: string): boolean =>
  (slotOwner(s, slot) ?? activeId(s)) === idOf(s);

/**
 * The hero's own item for a material slot of the campaign. The slot names an item of one hero:
 * in another's bag that id may be their silver bells, so there its name decides. While no item is
 * named, the one that is called like the material is meant.
 */
export function slotItem(s: HeroView, slot: Material): Item | undefined {
  const id = s.settings.resources[slot];
  if (!id) return s.items.find((one) => sameName(one.name, slot) && !SUPPLIED.test(one.id));
  if (ownsSlot(s, slot)) return itemOf(s, id);
  const name = own(viewIfHere(s, slotOwner(s, slot)!)?.itemNames ?? {}, id);
  return s.items.find((item) => sameName(item.name, name));
}

/** Names the hero's item for a material, so that the planner can count and reserve it. */
export function nameMaterial(s: HeroView, slot: Material, itemId: string): void {
  const { settings } = campaignOf(s);
  settings.resources[slot] = itemId;
  settings.resourceOwners = { ...settings.resourceOwners, [slot]: idOf(s) };
}

const materialOf = (s: HeroView, material: Material): Item | undefined =>
  slotItem(s, material) ??
  (material === "handles"
    ? s.items.find(({ id, name }) => /\bhandles?\b/i.test(name) && !SUPPLIED.test(id))
    : undefined);

export interface MaterialStock {
  item?: Item;
  onHand: number;
  /** Set aside for nobody. */
  free: number;
}

export function stockOf(s: HeroView, item: Item | undefined): MaterialStock {
  if (!item) return { onHand: 0, free: 0 };
  // Not from the whole of the figures: within a step they would be computed for every question.
  const onHand = onHandOf(s)[item.id] ?? 0;
  return { item, onHand, free: round(onHand - num(item.reserved), 3) };
}

export const materialStock = (s: HeroView, material: Material): MaterialStock =>
  stockOf(s, materialOf(s, material));

/** The hero whose material a job uses and who gets its goods and its XP. */
export function smithOf(state: CampaignState, { plan }: CraftingProject): HeroView {
  return (plan?.hero && viewIfHere(state, plan.hero)) || state;
}

const PLANNED = { iron: "ironItem", charcoal: "charcoalItem", handles: "handleItem" } as const;

/** What a job may use of a material: the free stock and what it reserved itself. */
export function jobMaterial(
  state: CampaignState,
  job: CraftingProject,
  material: Material,
): MaterialStock & { usable: number } {
  const { plan } = job;
  const smith = smithOf(state, job);
  const planned = plan?.[PLANNED[material]];
  const stock = stockOf(
    smith,
    (planned ? itemOf(smith, planned) : undefined) ?? materialOf(smith, material),
  );
  // Reserved by a hero who has left, it is none of this one's.
  const isOwn = plan && !plan.released && (!plan.hero || plan.hero === idOf(smith));
  return { ...stock, usable: stock.free + (isOwn ? num(plan[material]) : 0) };
}
