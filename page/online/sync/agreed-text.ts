import { key, readRaw } from "../../campaign/chapters/storage";
import { heavy } from "../../campaign/heavy";
import { webStore } from "../../campaign/saves/browser-store";
import { native } from "../../campaign/saves/native";
import { store } from "../../campaign/saves/storage";

/*
 * What this device and the account last agreed on lies packed beside the campaign, where the story
 * chapters lie: nobody reads it at the start. Without it a sync can't tell who changed what, and
 * keeps both versions whole.
 */

/** No chapter has such a name: theirs are made of letters, numbers and dashes. */
const place = (id: string): string => key(id, "last.agreed");

/** Page storage alone has no room to spare: the next save needs it. */
const hasRoom = (): boolean => !!native()?.storage || webStore.backend === "indexeddb";

function write(id: string, text: string): void {
  // Whichever window syncs, its text is the newest.
  store.setItem(place(id), text, () => text);
}

/** False when it could not be kept. */
export async function keepAgreed(id: string, text: string): Promise<boolean> {
  if (!hasRoom()) return false;
  try {
    write(id, await heavy("packed", text));
    return true;
  } catch {
    return false;
  }
}

export async function agreedText(id: string): Promise<string | undefined> {
  try {
    const stored = await readRaw(place(id));
    return stored ? await heavy("unpacked", stored) : undefined;
  } catch {
    return undefined;
  }
}

/** The campaign is gone: an empty text takes no room. */
export function forgetAgreed(id: string): void {
  try {
    if (hasRoom()) write(id, "");
  } catch {
    // It only takes room.
  }
}
