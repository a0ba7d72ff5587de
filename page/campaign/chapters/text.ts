import { isRecord } from "../../basics/data";
import { fromBase64, gunzip, gzip, toBase64 } from "../../basics/gzip";
import { textOf } from "../figures/collections";
import type { Chapter, Turn } from "../record";

/** A piece of the story that has left the save, as it is stored. */
export interface StoryChapter {
  v: 1;
  /** The campaign's permanent id. */
  campaign: string;
  name: string;
  /** So many turns of the story come before it. */
  from: number;
  turns: Turn[];
}

const PACKED = "gz1:";
const PLAIN = "js1:";

/** A chapter's JSON as it is stored: packed where the platform can. */
export async function packed(json: string): Promise<string> {
  const bytes = await gzip(json);
  return bytes ? PACKED + toBase64(bytes) : PLAIN + json;
}

export async function unpacked(text: string): Promise<string> {
  if (text.startsWith(PLAIN)) return text.slice(PLAIN.length);
  if (!text.startsWith(PACKED)) throw new Error("Not a story chapter");
  return gunzip(fromBase64(text.slice(PACKED.length)));
}

/** The turns that can be read in a chapter's record; nothing when there are none. */
export function turnsOf(chapter: unknown): Turn[] | undefined {
  const turns = isRecord(chapter) && Array.isArray(chapter.turns) ? chapter.turns : [];
  const readable = turns
    .filter((turn) => isRecord(turn) && typeof turn.id === "string")
    // One turn without words would close the whole chapter, and keep the storybook from being written.
    .map((turn) => (typeof turn.text === "string" ? turn : { ...turn, text: textOf(turn.text) }));
  return readable.length ? readable : undefined;
}

/** The same for a chapter as it is stored. */
export async function turnsIn(stored: string): Promise<Turn[] | undefined> {
  try {
    return turnsOf(JSON.parse(await unpacked(stored)));
  } catch {
    return undefined;
  }
}

/** Whether the turns are all of those that the campaign's list says of the chapter. */
export function isWhole(
  ids: readonly string[],
  { turns, first, last }: Pick<Chapter, "turns" | "first" | "last">,
): boolean {
  return ids.length === Number(turns) && ids[0] === first && ids.at(-1) === last;
}

/** Their JSON, to hold against another chapter's. */
export async function turnsText(stored: string): Promise<string | undefined> {
  return JSON.stringify(await turnsIn(stored));
}

/** Their ids; none when the chapter can't be read. */
export async function turnIds(stored: string): Promise<string[]> {
  return (await turnsIn(stored))?.map(({ id }) => id) ?? [];
}
