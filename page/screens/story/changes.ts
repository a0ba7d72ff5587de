import type { Change, GameMasterTurn } from "../../campaign/record";
import { inWords } from "./in-words";

const note = (text: string): Change => ({ kind: "note", figure: "", text, tone: "plain" });

const allInWords = (lines: readonly string[]): string[] => lines.map(inWords).filter(Boolean);

/** What a reply changed: what has a figure of its own, and all else as notes. */
export function changesOf({ changes = [], glances = [] }: GameMasterTurn): Change[] {
  const told = new Set(glances.map(({ words }) => words));
  const notes = allInWords(changes.filter((line) => !told.has(line)));
  const figures = glances.map((one) => (one.words ? { ...one, words: inWords(one.words) } : one));
  return [...figures, ...notes.map(note)];
}

/** The same in full words. */
export const toldChanges = ({ changes = [] }: GameMasterTurn): string[] => allInWords(changes);

/** What a reply could not change, and what else its players should know. */
export const toldWarnings = ({ warnings = [] }: GameMasterTurn): string[] => allInWords(warnings);
