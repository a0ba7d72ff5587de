import { isWhole, turnsIn } from "../chapters/text";
import { putBack } from "../chapters/whole";
import type { CampaignState, Chapter } from "../record";

export const KIND = "talewright-backup";

/** What the file says before its campaigns. */
export interface Head {
  kind: typeof KIND;
  app: string;
  build: string;
  /** ISO 8601 time. */
  at: string;
  /** The id of the campaign that was open. */
  active: string;
}

/** One campaign of the backup. */
export interface Part {
  id: string;
  name: string;
  text: string;
  /** Those that its text lists and doesn't hold. */
  chapters: readonly Chapter[];
}

export interface Backup {
  head: Head;
  parts: readonly Part[];
  /** Campaigns in the file. */
  count: number;
  /** Names of those that could not be read. */
  skipped: readonly string[];
  /** Names of those whose story lacks chapters, once the chapters were written back. */
  torn: readonly string[];
  /** The file's text: long, and made at once. The page takes it in pieces. */
  readonly json: string;
}

/** A campaign's text as it stands in the file, where each level is indented by one space. */
const indented = (text: string): string =>
  JSON.stringify(JSON.parse(text), null, 1).replaceAll("\n", "\n  ");

export const pieceOf = (text: string): Blob => new Blob([indented(text)]);

/** The file in an order of pieces: at no time is all of it one record. */
export function joined<Piece>(head: Head, pieces: readonly Piece[]): (string | Piece)[] {
  const empty = JSON.stringify({ ...head, campaigns: [] }, null, 1);
  if (!pieces.length) return [empty];
  const between = pieces.flatMap((piece, place) => [place ? ",\n  " : "\n  ", piece]);
  return [empty.slice(0, -"]\n}".length), ...between, "\n ]\n}"];
}

export function backupOf({
  head,
  parts,
  skipped,
  torn,
}: Pick<Backup, "head" | "parts" | "skipped" | "torn">): Backup {
  return {
    head,
    parts,
    skipped,
    torn,
    count: parts.length,
    get json() {
      return joined(
        head,
        parts.map(({ text }) => indented(text)),
      ).join("");
    },
  };
}

/** The campaign's text with its stored chapters in it, and how many of them are not all there. */
export async function filled(
  text: string,
  stored: readonly (string | null)[],
): Promise<{ text: string; missing: number }> {
  const state = JSON.parse(text) as CampaignState;
  const chapters = await Promise.all(
    stored.map(async (one) => (one === null ? null : ((await turnsIn(one)) ?? null))),
  );
  const list = state.saga.archive?.list ?? [];
  const isThere = (chapter: Chapter, place: number): boolean =>
    isWhole(chapters[place]?.map(({ id }) => id) ?? [], chapter);
  const missing = list.filter((chapter, place) => !isThere(chapter, place)).length;
  return { text: JSON.stringify(putBack(state, chapters)), missing };
}
