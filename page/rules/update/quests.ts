import { isRecord, type Loose } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { textOf, ungrouped } from "../../campaign/figures/collections";
import { nextRecordId } from "../../campaign/figures/ids";
import { isActive, statusTone } from "../../campaign/figures/tones";
import type { Contract, HeroView } from "../../campaign/record";
import { bareWords } from "../world/wording";
import { releaseFromAll } from "./records";

export interface QuestChange {
  x: Contract;
  how: "started" | "updated" | "completed" | "failed";
  /** What was found, as the Game Master told it. */
  note: string;
}

const LONGEST_TITLE = 160;
const LONGEST_NOTE = 300;

/** The fields a quest keeps in words, by what the Game Master calls them. */
const TEXTS = [
  { field: "client", words: ["giver", "client", "from"], most: 80 },
  { field: "reward", words: ["reward"], most: 200 },
  { field: "project", words: ["where"], most: 120 },
  { field: "summary", words: ["summary"], most: LONGEST_NOTE },
] as const;

const DONE = ["done", "complete", "completed", "success", "finished"];
const FAILED = ["fail", "failed", "abandoned", "lost"];
const UNDER_WAY = ["active", "accepted", "started", "in progress"];

/** The first of the fields that says something, as text of at most so many characters. */
function told(entry: Loose, fields: readonly string[], most: number): string {
  const texts = fields.map((field) => textOf(entry[field]).trim());
  return texts.find(Boolean)?.slice(0, most) ?? "";
}

/** A title without its article and signs; one of signs alone stands for itself. */
function plainTitle(title: string): string {
  const text = title.trim().toLowerCase();
  return bareWords(text.replace(/^the\s+/, "")) || text;
}

/** Equal for two notes that say the same in another order. */
function plainNote(note: string): string {
  const words = plainTitle(note).split(" ");
  const long = words.filter((word) => word.length > 3);
  return (long.length ? long.sort() : words).join(" ");
}

/**
 * The quest of that id, else the one whose title says the same. What ends one often says less of
 * it: "Find Wick" is over, not a second quest beside "Find Wick the lamplighter".
 */
export function questOf(
  { contracts }: HeroView,
  id: string,
  title: string,
  isEnd: boolean,
): Contract | undefined {
  const byId = contracts.find((row) => id && row.id === id);
  if (byId || !title) return byId;
  const wanted = plainTitle(title);
  const exact = contracts.find((row) => plainTitle(row.objective) === wanted);
  if (exact || !isEnd) return exact;
  const [only, another] = contracts.filter(({ objective, status }) => {
    const words = plainTitle(objective).split(" ");
    return isActive(status) && wanted.split(" ").every((word) => words.includes(word));
  });
  return another ? undefined : only;
}

function start(s: HeroView, title: string): Contract {
  if (!title) throw new Refusal('A new quest needs a "title"');
  const quest: Contract = {
    id: nextRecordId(s, "contracts", "QUEST"),
    kind: "quest",
    client: "",
    objective: title,
    status: "Accepted",
    acceptedDay: s.meta.day,
    dueDay: null,
    pay: null,
    project: "",
    notes: "",
    log: [],
  };
  s.contracts.push(quest);
  return quest;
}

/** "50 gp", and nothing else promised. */
const IN_GOLD = /^([\d.,]+) ?(?:gp|gold(?: pieces| coins)?)\.?$/i;

function fillIn(quest: Contract, entry: Loose): void {
  for (const { field, words, most } of TEXTS) {
    const text = told(entry, words, most);
    if (text) quest[field] = text;
  }
  const inGold = IN_GOLD.exec(textOf(entry.reward).trim())?.[1];
  const pay = ungrouped(entry.rewardGp ?? inGold);
  if (isNumeric(pay)) quest.pay = num(pay);
  // Kept in words as well, it would be promised twice: "50 gp + 50 gp".
  if (inGold) delete quest.reward;
  if (isNumeric(entry.dueDay)) quest.dueDay = num(entry.dueDay);
}

function addNote(quest: Contract, note: string, { meta }: HeroView): void {
  const log = Array.isArray(quest.log) ? quest.log : [];
  quest.log = log;
  const noted = log.some(({ t }) => plainNote(t) === plainNote(note));
  if (note && !noted) log.push({ day: meta.day, time: meta.time, t: note });
}

const isEnd = (word: string): boolean => DONE.includes(word) || FAILED.includes(word);

/** Ends the quest or takes it up again; other words leave its status as it is. */
function setStatus(s: HeroView, quest: Contract, word: string): QuestChange["how"] | undefined {
  if (UNDER_WAY.includes(word) && statusTone(quest.status) !== "warn") quest.status = "In progress";
  if (!isEnd(word)) return undefined;
  const done = DONE.includes(word);
  quest.status = done ? "Complete" : "Failed";
  quest.doneDay = s.meta.day;
  if (!done) releaseFromAll(s, quest.id);
  return done ? "completed" : "failed";
}

/** Starts a quest, or adds to the one of that id or title; null for what is no record. */
export function quest(s: HeroView, entry: unknown): QuestChange | null {
  if (!isRecord(entry)) return null;
  const title = told(entry, ["title", "objective", "name"], LONGEST_TITLE);
  const status = textOf(entry.status).trim().toLowerCase();
  const known = questOf(s, textOf(entry.id), title, isEnd(status));
  const x = known ?? start(s, title);
  x.kind = "quest";
  x.objective ||= title;
  fillIn(x, entry);
  const note = told(entry, ["note", "found"], LONGEST_NOTE);
  addNote(x, note, s);
  const ended = setStatus(s, x, status);
  return { x, how: ended ?? (known ? "updated" : "started"), note };
}
