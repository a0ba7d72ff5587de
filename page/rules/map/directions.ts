import type { Contact } from "../../campaign/record";

/** Degrees as the map counts them: 0 is east and 90 south, because down is the page's foot. */
export const COMPASS: Readonly<Record<string, number>> = {
  north: -90,
  south: 90,
  east: 0,
  west: 180,
  northeast: -45,
  northwest: -135,
  southeast: 45,
  southwest: 135,
};

/** Where a place lies by its own words: "north of the mill" is -90 from "mill". */
export interface Direction {
  angle: number;
  /** Empty when only a compass word was said. */
  anchor: string;
}

const WORD = "\\b(north-?east|north-?west|south-?east|south-?west|north|south|east|west)";
const ENDING = "(?:ern|wards?)?";
const FROM = new RegExp(`${WORD}${ENDING}\\s+(?:of|from)\\s+(?:the\\s+)?([^,.;]+)`, "i");
const ALONE = new RegExp(`${WORD}${ENDING}\\b`, "i");
const FACTS_READ = 4;

function directionIn(text: string): Direction | undefined {
  const found = FROM.exec(text) ?? ALONE.exec(text);
  if (!found) return undefined;
  const [, word = "", anchor = ""] = found;
  return { angle: COMPASS[word.toLowerCase().replace("-", "")]!, anchor: anchor.trim() };
}

/** "The bakery, north of the well" is the bakery: who looks for the well hasn't found it there. */
export const nameAlone = (name: string): string => name.replace(FROM, "").trim() || name;

export function directionOf({ dir = "", name, facts }: Contact): Direction | undefined {
  for (const text of [dir, name, ...facts.slice(0, FACTS_READ).map((fact) => fact.t)]) {
    const direction = text && directionIn(text);
    if (direction) return direction;
  }
  return undefined;
}
