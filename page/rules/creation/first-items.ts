import type { CampaignState, Item } from "../../campaign/record";

const SOURCE = "Starting equipment";

export type FirstItem = Pick<Item, "id" | "name" | "category"> & Partial<Item>;

/** Puts an item into the bag of a hero being made; what is on hand comes from the log alone. */
export function giveItem(
  state: CampaignState,
  piece: FirstItem,
  qty: number,
  eventId: string,
): void {
  state.items.push({
    location: "Carried",
    unit: "item",
    reserved: 0,
    props: "",
    source: SOURCE,
    status: "Recorded",
    ...piece,
  });
  state.itemNames[piece.id] = piece.name;
  state.materialLog.push({
    id: eventId,
    day: 1,
    itemId: piece.id,
    reason: SOURCE,
    qty,
    project: "SETUP",
    evidence: "",
  });
}
