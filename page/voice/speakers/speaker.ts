/** Who says a line, as far as the story tells. */
export interface Speaker {
  name: string;
  /** "f" or "m"; anything else says nothing. */
  g: string;
  age: string;
  tone: string;
  /** The words from which the speaker was found. */
  hint: string;
}

export const speaker = (name: string, found: Partial<Speaker> = {}): Speaker => ({
  name,
  g: "",
  age: "",
  tone: "",
  hint: "",
  ...found,
});

const ARTICLE = /^(?:the|an?)\s+/i;

/** The name as people are told apart by it: "The guard" is "guard". */
export const keyOf = (name: string): string =>
  name.trim().toLowerCase().replace(ARTICLE, "").trim();

export const isSame = (one: string, other: string): boolean => keyOf(one) === keyOf(other);

/** Somebody speaks whom nobody named. */
const UNNAMED = "someone-";
export const someone = (count: number): string => `${UNNAMED}${count}`;
export const isNamed = (key: string): boolean => key !== "" && !key.startsWith(UNNAMED);
