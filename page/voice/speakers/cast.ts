import { isRecord, parsed } from "../../basics/data";
import { get } from "../../campaign/live/open";
import { find } from "../../rules/world/contacts";
import { type Choice, pickVoice } from "./pick-voice";
import { isNamed, keyOf, type Speaker } from "./speaker";

/* Who has which voice: every character of a campaign keeps its own on this device. */

type Cast = Map<string, Choice>;

let storedAs = "";
/** A character may be called "Constructor". */
let cast: Cast = new Map();

function read(key: string): Cast {
  try {
    const stored = parsed(localStorage.getItem(key));
    return new Map(isRecord(stored) ? (Object.entries(stored) as [string, Choice][]) : []);
  } catch {
    return new Map();
  }
}

function current(): Cast {
  const key = `talewright.voiceCast.${get().campaign?.id ?? "x"}`;
  if (key !== storedAs) cast = read(key);
  storedAs = key;
  return cast;
}

function keep(key: string, choice: Choice): void {
  current().set(key, choice);
  try {
    localStorage.setItem(storedAs, JSON.stringify(Object.fromEntries(cast)));
  } catch {
    // A private window: they are the same until the page is closed.
  }
}

const firstWord = (key: string): string => key.split(" ", 1)[0]!;
const fits = ({ g }: Choice, wanted: string): boolean =>
  !["f", "m"].includes(wanted) || g === wanted;

/** "Mara" is "Mara Venn", unless one of them is a man: then two people share a name. */
function entryFor(key: string, g: string): [string, Choice] | undefined {
  const all = current();
  const exact = all.get(key);
  if (exact) return [key, exact];
  return [...all].find(
    ([other, choice]) => (firstWord(other) === key || other === firstWord(key)) && fits(choice, g),
  );
}

/** The gender that a speaker is known to have. */
export function knownGender({ name, g }: Speaker): string {
  const key = keyOf(name);
  return g || (isNamed(key) && entryFor(key, "")?.[1].g) || "";
}

/** The voice of one character, the same for the whole campaign. */
export function voiceFor(who: Speaker, narrator: string): Choice {
  const key = keyOf(who.name);
  if (!isNamed(key)) return pickVoice(who, narrator);
  const remembered = who.g ? "" : (find(get(), who.name, "person")?.g ?? "");
  const known = { ...who, g: ["f", "m"].includes(remembered) ? remembered : who.g };
  const [name, entry] = entryFor(key, known.g) ?? [key];
  if (entry && fits(entry, known.g)) return entry;
  const choice = pickVoice(known, narrator);
  keep(name, choice);
  return choice;
}
