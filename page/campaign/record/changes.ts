/** What a change is about: a line's icon and place follow from it. */
export type ChangeKind =
  "hp" | "condition" | "quest" | "xp" | "gold" | "item" | "companion" | "foe" | "note";

/** "great" is a finished quest or a new level: a line of its own between two rules. */
export type ChangeTone = "good" | "bad" | "plain" | "great";

/** One thing that a reply changed, kept with the reply when it is applied. */
export interface Change {
  kind: ChangeKind;
  /** What is read first: "−9 HP", "Poisoned", "+50 gp". Notes have none. */
  figure: string;
  /** Whom it befell, what is left, or why: "Maren Holt, 2 left". */
  text: string;
  tone: ChangeTone;
  /** The full words, where the line shortens them. */
  words?: string;
}
