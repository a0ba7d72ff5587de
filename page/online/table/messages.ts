import { isKeyOf, type Loose } from "../../basics/data";
import {
  diceStyle,
  drafts,
  level,
  list,
  NAME,
  names,
  number,
  type Reader,
  record,
  text,
  throwOptions,
  throwResult,
  truth,
  typed,
} from "./fields";

/*
 * All that the apps at a table say to each other. Each field is read on arrival as it stands here;
 * a type that isn't listed is nobody's.
 */

export const SAY_LENGTH = 600;
export const LABEL_LENGTH = 80;
const HERO_ID = 20;
/** What a hero or a campaign is called. */
const TITLE = 60;
const CAMPAIGN = 80;
const REASON = 240;
const NOTICE = 200;

/** Of a request that must not be lost: it may come twice, and is done once. */
const mark = text(40);

const ownHero = (value: unknown) => {
  const hero = record(value);
  return {
    id: text(HERO_ID)(hero.id),
    name: text(TITLE)(hero.name),
    cls: text(TITLE)(hero.cls),
    level: level(hero.level),
  };
};

/** What the host tells the guests. */
export const FROM_HOST = {
  "host-here": {},
  welcome: {
    heroId: text(HERO_ID),
    heroName: text(TITLE),
    hostName: text(TITLE),
    campaign: text(CAMPAIGN),
    state: record,
    count: number,
  },
  "make-hero": {
    campaign: text(CAMPAIGN),
    era: text(TITLE, "medieval"),
    partyLevel: level,
    error: text(REASON),
    mine: list(6, ownHero),
  },
  bye: { why: text(NOTICE, "The table closed.") },
  /** With `again`, the request only came too soon. */
  notice: { text: text(NOTICE), mark, again: truth },
  /** The campaign; of two copies the one with the higher count is the newer. */
  state: { state: record, count: number },
  gm: { busy: truth, stream: text(20_000), error: text(1000) },
  dice: { o: throwOptions, res: throwResult },
  typing: { who: names, drafts },
  queued: { text: text(120) },
  brb: {},
  /** The answer to a ping, and with its mark to a request that has arrived. */
  pong: { mark, count: number },
} as const satisfies Catalogue;

/** What a guest asks of the host. */
export const FROM_GUEST = {
  hello: { name: text(200) },
  ping: {},
  leave: {},
  "dice-style": { style: diceStyle },
  act: { what: text(TITLE), d: record },
  hero: { hero: record },
  claim: { heroId: text(HERO_ID) },
  "hero-change": { label: text(LABEL_LENGTH), change: record, mark },
  say: { text: text(SAY_LENGTH), mark },
  roll: { turnId: text(TITLE), i: number },
  typing: { text: typed },
} as const satisfies Catalogue;

type Catalogue = Readonly<Record<string, Readonly<Record<string, Reader<unknown>>>>>;

type Fields<Row extends Catalogue[string]> = { [Name in keyof Row]: ReturnType<Row[Name]> };

/** One message as its reader gets it: known by its `t`, with every field there. */
type Message<Table extends Catalogue> = {
  [Type in keyof Table]: { t: Type } & Fields<Table[Type]>;
}[keyof Table];

export type HostMessage = Message<typeof FROM_HOST>;
export type GuestMessage = Message<typeof FROM_GUEST>;

/** What an app does with each message; one that it doesn't list means nothing to it. */
export type Hears<Told extends { t: string }> = {
  [Type in Told["t"]]?: (message: Extract<Told, { t: Type }>) => void;
};

export function deliver<Told extends { t: string }>(hears: Hears<Told>, message: Told): void {
  const type: Told["t"] = message.t;
  const hear = hears[type] as ((message: Told) => void) | undefined;
  hear?.(message);
}

function read<Table extends Catalogue>(table: Table, message: Loose): Message<Table> | undefined {
  const { t } = message;
  if (typeof t !== "string" || !isKeyOf(table, t)) return undefined;
  const fields = Object.entries(table[t]!).map(([name, reader]) => [name, reader(message[name])]);
  return { t, ...Object.fromEntries(fields) } as Message<Table>;
}

export const readHost = (message: Loose): HostMessage | undefined => read(FROM_HOST, message);
export const readGuest = (message: Loose): GuestMessage | undefined => read(FROM_GUEST, message);

export const playerName = (name: string): string => name.trim().slice(0, NAME) || "A friend";
