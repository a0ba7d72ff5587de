import { isRecord, type Loose, parsed } from "../../basics/data";
import { fingerprint } from "../../basics/fingerprint";
import type { Chapter } from "../record";

/** What a sync has to know of a campaign's text. */
export interface Survey {
  hash: string;
  /** Empty for a save of the first versions. */
  uid: string;
  chapters: Pick<Chapter, "name" | "turns" | "first" | "last">[];
  /** The ids of the turns in the save, oldest first. */
  turns: string[];
  day: unknown;
  time: unknown;
  /** The release whose rules it follows: what two releases wrote is not to be laid side by side. */
  rules: unknown;
  /** Somebody has begun to play: a starter without it is nobody's campaign yet. */
  isPlayed: boolean;
}

const listIn = (holder: unknown, key: string): Loose[] => {
  const list = isRecord(holder) ? holder[key] : undefined;
  return Array.isArray(list) ? list.filter(isRecord) : [];
};

/** A campaign's fingerprint: saving alone, which only sets the time of it, is no change. */
export function campaignHash(text: string): string {
  return fingerprint(text.replace(/"savedAt":"[^"]*"/g, ""));
}

/** Nothing for a text that holds no campaign. */
export function survey(text: string): Survey | undefined {
  const state = parsed(text);
  if (!isRecord(state)) return undefined;
  const { campaign, saga, meta, settings } = state;
  const { day, time } = isRecord(meta) ? meta : {};
  const turns = listIn(saga, "turns");
  const archive = isRecord(saga) ? saga.archive : undefined;
  return {
    hash: campaignHash(text),
    uid: isRecord(campaign) && typeof campaign.uid === "string" ? campaign.uid : "",
    chapters: listIn(archive, "list").map((chapter) => ({
      name: String(chapter.name),
      turns: Number(chapter.turns),
      first: String(chapter.first),
      last: String(chapter.last),
    })),
    turns: turns.map(({ id }) => String(id)),
    day,
    time,
    rules: isRecord(settings) ? settings.rulesVersion : undefined,
    isPlayed:
      turns.length > 0 ||
      listIn(state, "journal").length > 1 ||
      listIn(state, "ledger").length > 0 ||
      listIn(state, "xpLog").length > 0,
  };
}

/** What makes a row of each log the row that it is. */
const LOGS = {
  ledger: ["id", "desc", "change"],
  materialLog: ["id", "itemId", "qty"],
  xpLog: ["id", "charXP", "smithXP"],
  journal: ["k", "v"],
} as const;

/** The rows of a log in each hero's hands: the keyboard may have passed on meanwhile. */
function logsOf(state: unknown, log: keyof typeof LOGS): string[][] {
  const party = isRecord(state) ? state.party : undefined;
  const holders = [state, ...listIn(party, "heroes").map(({ bundle }) => bundle)];
  const mark = (row: Loose): string => JSON.stringify(LOGS[log].map((key) => row[key] ?? ""));
  return holders.map((holder) => listIn(holder, log).map(mark));
}

/**
 * Whether a campaign has the newest rows of another one's logs. Gold spent and gear bought at the
 * table leave no turn in the story, and are play all the same.
 */
export function holdsLogs(text: string, others: string): boolean {
  const [state, other] = [parsed(text), parsed(others)];
  return Object.keys(LOGS).every((name) => {
    const log = name as keyof typeof LOGS;
    const rows = new Set(logsOf(state, log).flat());
    return logsOf(other, log).every((theirs) => !theirs.length || rows.has(theirs.at(-1)!));
  });
}
