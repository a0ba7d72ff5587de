import type { Change, GameMasterTurn } from "../../campaign/record";
import { inWords } from "./in-words";

const note = (text: string): Change => ({ kind: "note", figure: "", text, tone: "plain" });

const allInWords = (lines: readonly string[]): string[] => lines.map(inWords).filter(Boolean);

/** A blow that only the story told, and that the app has taken off. */
const readInStory = ({ appHeroDamage = [] }: GameMasterTurn, { kind, figure }: Change): boolean =>
  kind === "hp" && appHeroDamage.some(({ amount }) => figure === `−${amount} HP`);

/** What a reply changed: what has a figure of its own, and all else as notes. */
export function changesOf(turn: GameMasterTurn): Change[] {
  const { changes = [], glances = [] } = turn;
  const told = new Set(glances.map(({ words }) => words));
  const notes = allInWords(changes.filter((line) => !told.has(line)));
  const figures = glances.map((one) => ({
    ...one,
    ...(one.words && { words: inWords(one.words) }),
    ...(readInStory(turn, one) && { text: `${one.text} · read in the story` }),
  }));
  return [...figures, ...notes.map(note)];
}

/** The same in full words. */
export const toldChanges = ({ changes = [] }: GameMasterTurn): string[] => allInWords(changes);

/** What a reply could not change, and what else its players should know: damage is told once. */
export function toldWarnings(turn: GameMasterTurn): string[] {
  const { warnings = [], glances = [], appHeroDamage = [] } = turn;
  const isTold = glances.some((one) => readInStory(turn, one));
  const twice = appHeroDamage.map(({ name, amount }) => `${name} −${amount} HP (`);
  const others = warnings.filter((line) => !twice.some((start) => line.startsWith(start)));
  return allInWords(isTold ? others : warnings);
}
