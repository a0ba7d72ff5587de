import { isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { HERO_KEYS } from "../record";

/** The one hero of a campaign that has no party record. */
const FIRST_HERO = "H-001";
const PURSE = ["goldCarried", "openingGold"];
const CLOCK = ["day", "time"];

export const recordOf = (value: unknown): Loose => (isRecord(value) ? value : {});
export const rowsOf = (value: unknown): Loose[] =>
  Array.isArray(value) ? value.filter(isRecord) : [];

const fields = (from: Loose, isWanted: (key: string) => boolean): Loose =>
  Object.fromEntries(
    Object.entries(from).filter(([key, value]) => isWanted(key) && value !== undefined),
  );
const only = (from: Loose, keys: readonly string[]): Loose =>
  fields(from, (key) => keys.includes(key));
const without = (from: Loose, keys: readonly string[]): Loose =>
  fields(from, (key) => !keys.includes(key));

/** A campaign in an order in which two can be laid side by side. */
export interface Spread extends Loose {
  /** Every hero's row with their data in it, whoever is at the keyboard. */
  heroes: Loose[];
  /** The world memory's people and places, which have ids of their own. */
  contacts: unknown;
  turns: Loose[];
  archive: Loose;
}

export function spread(state: Loose): Spread {
  const [meta, saga, story] = [state.meta, state.saga, state.story].map(recordOf) as [
    Loose,
    Loose,
    Loose,
  ];
  const { turns, archive, summary, summarizedUpTo, ...tale } = saga;
  const party = isRecord(state.party) ? state.party : undefined;
  const live = { ...only(state, HERO_KEYS), ...only(meta, PURSE) };
  const rows = party ? rowsOf(party.heroes) : [{ id: FIRST_HERO }];
  return {
    ...without(state, [...HERO_KEYS, "party", "meta", "saga", "story"]),
    meta: { ...without(meta, [...PURSE, ...CLOCK]), clock: only(meta, CLOCK) },
    party: party && without(party, ["heroes"]),
    heroes: rows.map((row) => (isRecord(row.bundle) ? row : { ...row, bundle: live })),
    story: without(story, ["contacts"]),
    contacts: story.contacts,
    // The boundary counts turns of the save: it moves when some leave for a chapter.
    saga: {
      ...tale,
      told: { summary, upTo: num(recordOf(archive).count) + num(summarizedUpTo) },
    },
    turns: rowsOf(turns),
    archive: recordOf(archive),
  };
}

/** The campaign as it is stored. */
export function gathered({ heroes, party, contacts, turns, archive, ...rest }: Spread): Loose {
  const { clock, ...meta } = recordOf(rest.meta);
  const { told, ...tale } = recordOf(rest.saga);
  const { summary, upTo } = recordOf(told);
  const atKeyboard = heroes.find(({ id }) => id === recordOf(party).active) ?? heroes[0];
  const live = recordOf(atKeyboard?.bundle);
  const summarizedUpTo = Math.min(turns.length, Math.max(0, num(upTo) - num(archive.count)));
  const rows = heroes.map((row) => (row === atKeyboard ? without(row, ["bundle"]) : row));
  return {
    ...rest,
    ...only(live, HERO_KEYS),
    meta: { ...meta, ...recordOf(clock), ...only(live, PURSE) },
    story: without({ ...recordOf(rest.story), contacts }, []),
    saga: { ...tale, turns, summary, summarizedUpTo, ...(archive.list ? { archive } : {}) },
    ...(isRecord(party) && { party: { ...party, active: atKeyboard?.id, heroes: rows } }),
  };
}
