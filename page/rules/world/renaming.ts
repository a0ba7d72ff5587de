import type { CampaignState, Contact } from "../../campaign/record";
import { isPlace } from "./contacts";
import { splitLocation } from "./whereabouts";
import { key } from "./wording";

/** The text with the new name where it names the place itself: "Old mill (attic)" keeps its attic. */
function renamedIn(text: string | undefined, before: string, after: string): string | undefined {
  if (!text) return text;
  if (key(text) === key(before)) return after;
  const { place } = splitLocation(text);
  return key(place) === key(before) ? text.replace(place, after) : text;
}

/**
 * Gives a place another name. What lies in it, who was seen there and where the party is follow;
 * the story may go on using the old name, so it stays as another one for the same place.
 */
export function renamePlace(state: CampaignState, place: Contact, name: string): void {
  const before = place.name;
  place.name = name;
  if (key(before) === key(name)) return;
  place.aka = [...new Set([...(place.aka ?? []), before])].filter((one) => key(one) !== key(name));
  for (const contact of state.story.contacts) {
    const field = isPlace(contact) ? "parent" : "at";
    const told = renamedIn(contact[field], before, name);
    if (told !== contact[field]) contact[field] = told;
  }
  state.meta.location = renamedIn(state.meta.location, before, name)!;
}
