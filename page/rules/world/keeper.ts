import { isRecord, parsed } from "../../basics/data";
import type { Contact, HeroView } from "../../campaign/record";
import { people, places } from "./contacts";
import { KEEPER_SYSTEM } from "./instructions";

/** A chat request that lets the model read part of the story for lasting facts. */
export interface KeeperRequest {
  system: string;
  messages: { role: "user"; content: string }[];
  maxTokens: number;
  temperature: number;
}

const MOST_EXCERPT = 14_000;

/** The end of a text: what is newest stands there. */
const endOf = (text: string, most: number): string => text.slice(Math.max(0, text.length - most));

const factsOf = ({ facts }: Contact): string => facts.map((fact) => fact.t).join("; ");

/** Everything that is known of places and people, a line each. */
export function digest(s: HeroView, most = 6000): string {
  const lines = [
    ...places(s).map(
      (place) =>
        `PLACE ${place.name}${place.region ? ` (${place.region})` : ""}: ${factsOf(place)}`,
    ),
    ...people(s).map(
      (person) => `PERSON ${person.name}${person.at ? ` at ${person.at}` : ""}: ${factsOf(person)}`,
    ),
  ];
  return endOf(lines.join("\n"), most);
}

export function keeperRequest(s: HeroView, excerpt: string): KeeperRequest {
  const known = digest(s) || "(nothing yet)";
  const content = `KNOWN MEMORY:\n${known}\n\nSTORY EXCERPT:\n${endOf(excerpt, MOST_EXCERPT)}`;
  return {
    system: KEEPER_SYSTEM,
    messages: [{ role: "user", content }],
    maxTokens: 900,
    temperature: 0.2,
  };
}

/** The entries to remember in the keeper's answer, which may stand among other words. */
export function parseKeeper(answer: string): unknown[] {
  const read = parsed(answer.slice(answer.indexOf("{"), answer.lastIndexOf("}") + 1));
  return isRecord(read) && Array.isArray(read.remember) ? read.remember : [];
}
