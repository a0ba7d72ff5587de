import { webStore } from "../saves/browser-store";
import { campaignKey } from "../saves/keys";
import { store } from "../saves/storage";

/** A chapter hangs off its campaign's key, so that it counts as part of its saves. */
export function key(id: string, name: string): string {
  return `${campaignKey(id)}.ch.${name}`;
}

export async function readRaw(place: string): Promise<string | null> {
  return webStore.getAsync ? webStore.getAsync(place) : store.getItem(place);
}

/** Done when the disk has the text: turns leave the save on this word. */
export async function writeRaw(place: string, text: string): Promise<void> {
  store.setItem(place, text);
  const hasLanded = (await webStore.landed?.(place)) ?? true;
  if (!hasLanded) throw new Error("The chapter could not be written");
}
