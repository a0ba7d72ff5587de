import type { Change, GameMasterTurn } from "../../campaign/record";

const note = (text: string): Change => ({ kind: "note", figure: "", text, tone: "plain" });

/** What a reply changed: what has a figure of its own, and all else as notes. */
export function changesOf({ changes = [], glances = [] }: GameMasterTurn): Change[] {
  const told = new Set(glances.map(({ words }) => words));
  return [...glances, ...changes.filter((line) => !told.has(line)).map(note)];
}

/** The same in full words. */
export const toldChanges = ({ changes = [] }: GameMasterTurn): readonly string[] => changes;
