import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import type { Bundle, CampaignState, HeroSlots, HeroView, PartyHero } from "../../campaign/record";

/** The one hero of a campaign that has no party record. */
export const FIRST_HERO_ID = "H-001";

/** True when several heroes play: only then the party's features show and act. */
export function on(s: HeroView): boolean {
  return (s.party?.heroes.length ?? 0) > 1;
}

/** The hero at the keyboard. */
export function activeId(s: HeroView): string {
  return s.party?.active ?? FIRST_HERO_ID;
}

export function hero(s: HeroView, id: string): PartyHero | undefined {
  return s.party?.heroes.find((row) => row.id === id);
}

/**
 * Whose view it is and of which campaign. A view's own slots can't tell: its party record
 * is the campaign's and names the hero at the keyboard.
 */
const origins = new WeakMap<HeroView, { id: string; campaign: CampaignState }>();

const isCampaign = (s: HeroView): s is CampaignState => !origins.has(s);

/** The id of the hero that a view or a whole campaign stands for. */
export function idOf(s: HeroView): string {
  return origins.get(s)?.id ?? activeId(s);
}

/** The campaign itself: what is replaced on a view's shared slots would never reach it. */
export function campaignOf(s: HeroView): CampaignState {
  return isCampaign(s) ? s : origins.get(s)!.campaign;
}

/** The hero's slots themselves: nothing is copied, however long the logs have grown. */
function slotsOf(from: HeroSlots): HeroSlots {
  return {
    character: from.character,
    features: from.features ?? [],
    items: from.items ?? [],
    itemNames: from.itemNames ?? {},
    materialLog: from.materialLog ?? [],
    ledger: from.ledger ?? [],
    xpLog: from.xpLog ?? [],
    caches: from.caches ?? [],
  };
}

export function pack(s: HeroView): Bundle {
  const { goldCarried, openingGold } = s.meta;
  return { ...slotsOf(s), goldCarried: num(goldCarried), openingGold: num(openingGold) };
}

/** Puts a parked hero's data in the live slots. */
export function unpack(st: CampaignState, bundle: Bundle): void {
  Object.assign(st, slotsOf(bundle));
  st.meta.goldCarried = num(bundle.goldCarried);
  st.meta.openingGold = num(bundle.openingGold);
}

/** The data of a hero who is away from the keyboard; nothing for any other id. */
export function parked(s: HeroView, id: string): Bundle | undefined {
  const row = id === activeId(s) ? undefined : hero(s, id);
  if (row && !row.bundle) throw new Error(`The data of the hero ${id} is missing.`);
  return row?.bundle;
}

/** One hero's own data: the parked bundle itself, or the live slots packed as one. */
export function packOf(s: HeroView, id: string): Bundle {
  return parked(s, id) ?? pack(campaignOf(s));
}

/** The campaign as one hero sees it. An id without a row gives the campaign itself. */
export function view(s: HeroView, id: string): HeroView {
  if (id === idOf(s)) return s;
  const campaign = campaignOf(s);
  const bundle = parked(campaign, id);
  if (!bundle) return campaign;
  const { goldCarried, openingGold } = bundle;
  const seen: HeroView = {
    ...campaign,
    ...slotsOf(bundle),
    meta: { ...campaign.meta, goldCarried, openingGold },
  };
  origins.set(seen, { id, campaign });
  return seen;
}

/** The same for a hero who may have left the party: nothing then. */
export function viewIfHere(s: HeroView, id: string): HeroView | undefined {
  const isHere = s.party?.heroes.some((row) => row.id === id) ?? id === activeId(s);
  return isHere ? view(campaignOf(s), id) : undefined;
}

/**
 * Runs a rule on one hero, at the keyboard or not. Slots that the rule replaced on the view
 * reach the hero here, and only when it didn't throw.
 */
export function withHero<Result>(
  st: CampaignState,
  id: string | undefined,
  rule: (view: HeroView) => Result,
): Result {
  if (!id || id === activeId(st)) return rule(st);
  const bundle = parked(st, id);
  if (!bundle) {
    throw new Refusal("That hero is no longer in this campaign. Select a current party member.");
  }
  const seen = view(st, id);
  const result = rule(seen);
  Object.assign(bundle, pack(seen));
  return result;
}
