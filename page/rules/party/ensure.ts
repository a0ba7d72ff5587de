import type { CampaignState, Party } from "../../campaign/record";
import { COLORS } from "../heroes/colors";
import { FIRST_HERO_ID } from "../heroes/model";

/**
 * Every hero id that the campaign still names. A removed hero may live on only in an old
 * receipt or turn, and a new hero of that id would take over their deeds.
 */
function namedIds(st: CampaignState, party: Party): unknown[] {
  return [
    ...(Array.isArray(party.usedIds) ? party.usedIds : []),
    ...party.heroes.map((row) => row.id),
    ...(st.encounters ?? []).flatMap((fight) => fight.participants.map(({ id }) => id)),
    ...(st.combat.participants ?? []).map(({ id }) => id),
    ...st.saga.turns.map((turn) => ("heroId" in turn ? turn.heroId : "")),
    ...(st.ventures ?? []).map((venture) => venture.owner),
    ...(st.guild?.members ?? []).map((member) => member.inParty),
  ];
}

/** The party record, made around the one hero or repaired. */
export function ensure(st: CampaignState): Party {
  let { party } = st;
  if (!Array.isArray(party?.heroes) || !party.heroes.length) {
    const first = { id: FIRST_HERO_ID, player: "", color: COLORS[0] };
    party = { active: FIRST_HERO_ID, heroes: [first], usedIds: [] };
    st.party = party;
  }
  const { heroes, active } = party;
  if (!heroes.some((row) => row.id === active)) {
    // The live slots belong to the row without a bundle: any other hero, called the active
    // one, would lose their own data at the next switch.
    party.active = (heroes.find((row) => !row.bundle) ?? heroes[0]!).id;
  }
  const ids = namedIds(st, party).filter((id) => typeof id === "string");
  party.usedIds = [...new Set(ids)].filter(Boolean);
  return party;
}
