import { purseOf } from "../../../campaign/figures/ledger";
import type { HeroView, LedgerEntry, Venture, VentureEntry } from "../../../campaign/record";
import { campaignOf, on, viewIfHere } from "../../heroes/model";

/** Whose stored gold a venture with shared books uses; nobody's name where one hero plays. */
export function ownerId(state: HeroView, { owner }: Venture): string | undefined {
  return owner || (on(state) ? state.party?.heroes[0]?.id : undefined);
}

export function ownerExists(state: HeroView, id: string): boolean {
  return viewIfHere(state, id) !== undefined;
}

/** The hero who pays; nothing when the one who owned it has left the party. */
export function ownerView(state: HeroView, venture: Venture): HeroView | undefined {
  const id = ownerId(state, venture);
  return id ? viewIfHere(state, id) : campaignOf(state);
}

export function ownerName(state: HeroView, venture: Venture): string | undefined {
  const id = ownerId(state, venture);
  if (!id) return undefined;
  return viewIfHere(state, id)?.character.name ?? "Former owner — choose an owner";
}

/** The gold that the owner keeps stored; nothing when there is no owner any more. */
export function ownerFunds(state: HeroView, venture: Venture): number | undefined {
  const owner = ownerView(state, venture);
  return owner && purseOf(owner).forge;
}

/** The rows that make up a venture's books, wherever they are kept. */
export function bookEntries(
  state: HeroView,
  venture: Venture,
): readonly (VentureEntry | LedgerEntry)[] {
  if (venture.books !== "shared") return venture.ledger;
  const owner = ownerView(state, venture);
  return owner?.ledger.filter(({ relatedId }) => relatedId === venture.id) ?? [];
}
