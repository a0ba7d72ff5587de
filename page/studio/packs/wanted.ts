import type { CampaignState } from "../../campaign/record";
import { list } from "../../rules/heroes/list";
import { of, type StudioLook } from "../look/look";
import { ready } from "./download";
import { eraOf, packOf } from "./manifest";

/** For each piece of a look that comes in a pack, the eras that carry it. */
export function erasFor(look: StudioLook | undefined): string[][] {
  if (!look) return [];
  const single = ["clothing", "head", "hair", "beard", "background"] as const;
  return [
    ...single.map((key) => eraOf(key, look[key])),
    ...look.accessories.map((id) => eraOf("accessories", id)),
  ].filter((eras) => eras.length > 0);
}

/** The packs that a campaign lacks: its own era's, and what its heroes wear. */
export function forState(state: CampaignState): string[] {
  const era = (state.campaign?.setting || undefined)?.era ?? "";
  const wanted = new Set(packOf(era) ? [era] : []);
  for (const { view } of list(state)) {
    for (const eras of erasFor(of(view.character))) {
      if (eras.some((one) => wanted.has(one) || ready(one))) continue;
      wanted.add(eras.includes(era) ? era : eras[0]!);
    }
  }
  return [...wanted].filter((one) => !ready(one));
}
