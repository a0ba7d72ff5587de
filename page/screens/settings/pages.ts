import type { Section } from "./section";

interface Page {
  id: string;
  label: string;
  /** Tried on a section's title in lower case. */
  holds: RegExp;
}

/** The pages in the order of their tabs; the first one that holds a title gets the section. */
export const PAGES = [
  { id: "account", label: "Account", holds: /account/ },
  { id: "look", label: "Look & play", holds: /play style|display/ },
  { id: "dice", label: "Dice", holds: /^dice/ },
  { id: "voice", label: "Voice & sound", holds: /voice|sound/ },
  { id: "campaign", label: "This campaign", holds: /this campaign/ },
  { id: "saves", label: "Saves & about", holds: /saves|backup|about/ },
  { id: "polls", label: "Polls", holds: /^polls/ },
] as const satisfies readonly Page[];

export type PageId = (typeof PAGES)[number]["id"];

/**
 * The page of a section. Its subtitle has no say: it may be a campaign's name, and one called
 * "Voices of the Deep" would carry the campaign's rules off to the voices.
 */
export function pageOf({ title }: Pick<Section, "title">): PageId {
  const words = title.trim().toLowerCase();
  return PAGES.find(({ holds }) => holds.test(words))?.id ?? "look";
}
