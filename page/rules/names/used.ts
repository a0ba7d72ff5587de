import { asText, parsed } from "../../basics/data";
import type { HeroView } from "../../campaign/record";
import { readAgain, store, storedValue } from "../../campaign/saves/storage";
import { list } from "../heroes/list";
import { tokens } from "./words";

const DEVICE_KEY = "talewright.namesUsed.v1";
const MOST_WORDS = 4000;

const textsIn = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter((word) => typeof word === "string") : [];

/** The name words of every campaign on this device. */
export const deviceUsed = (): Set<string> => new Set(textsIn(storedValue(DEVICE_KEY)));

/** Adds name words to the device's list, which keeps its newest ones. */
export function noteUsed(words: Iterable<string>): void {
  try {
    // A list that can't be read now throws here, and is not written over.
    const known = textsIn(parsed(readAgain(DEVICE_KEY)));
    const all = new Set([...known, ...words]);
    if (all.size === new Set(known).size) return;
    store.setItem(DEVICE_KEY, JSON.stringify([...all].slice(-MOST_WORDS)));
  } catch {
    // The campaign's own names still count.
  }
}

const SPEAKER = /\[\[([^|\]]{2,60})\|/g;

/** Who has spoken in one campaign: a long story is read once, and then only what is new in it. */
let speakers = { campaign: "", turns: 0, words: new Set<string>() };

function speakersOf({ campaign, saga }: HeroView): ReadonlySet<string> {
  const id = campaign.uid || campaign.id;
  if (speakers.campaign !== id || speakers.turns > saga.turns.length) {
    speakers = { campaign: id, turns: 0, words: new Set() };
  }
  for (const { role, text } of saga.turns.slice(speakers.turns)) {
    if (role !== "gm") continue;
    for (const [, name = ""] of text.matchAll(SPEAKER)) {
      for (const word of tokens(name)) speakers.words.add(word);
    }
  }
  speakers.turns = saga.turns.length;
  return speakers.words;
}

const isPlace = (id: string): boolean => /^(?:LOC|ROUTE)/i.test(id);

/** The words of every name that somebody in the campaign has. */
export function used(state: HeroView): Set<string> {
  const people = state.story.contacts.filter(({ id }) => !isPlace(id));
  const names = [
    state.character.name,
    ...list(state).map(({ name }) => name),
    ...people.flatMap(({ name, aka }) => [name, ...textsIn(aka)]),
    ...(state.guild?.members ?? []).map(({ name }) => name),
  ];
  return new Set([...speakersOf(state), ...names.flatMap((name) => tokens(asText(name ?? "")))]);
}
