import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Attack } from "../../campaign/record";
import { type ClickTable, once } from "../../kit/delegate";
import { itemOf } from "../../rules/actions/items";
import { setAC } from "../../rules/gear/armor-class";
import { attackFor } from "../../rules/gear/attack-rows";
import { damage } from "../attack/damage";
import { attack } from "../attack/follow-up";
import { showAll } from "../gear/long-list";
import { review } from "../gear/placement-review";
import { pick, quickEquip } from "./choosing";

/** The sheet's attack with an item, as both are at the click. */
function attackWith(id = ""): Attack | undefined {
  const item = itemOf(get(), id);
  return (item && attackFor(get(), item)) ?? undefined;
}

function useAC(ac: number): void {
  commit(`AC set to ${ac} from gear`, (state) => setAC(state, ac));
}

/** What the buttons of the equipment panel do, on whatever screen it stands. */
export const equipmentClicks: ClickTable = {
  gearSlot: ({ slot = "" }) => pick(slot),
  gearWear: ({ id = "" }) => quickEquip(id),
  gearHit: once(({ id }) => attack(attackWith(id))),
  gearDamage: ({ id }) => {
    const row = attackWith(id);
    if (row) damage(row);
  },
  gearAC: ({ ac }) => useAC(Number(ac)),
  gearReview: review,
  listAll: showAll,
};
