import { heavy } from "../../campaign/heavy";
import type { Survey } from "../../campaign/heavy/survey";
import type { Device } from "./device";

export interface Seen extends Survey {
  text: string;
}

/** What is known of each campaign's text: while that stays the same, it is never read again. */
export function surveys(device: Pick<Device, "text">) {
  const known = new Map<string, Seen>();

  /** The campaign as it stands now; nothing when there is none that can be read. */
  return async function look(id: string): Promise<Seen | undefined> {
    const text = device.text(id);
    if (!text) return undefined;
    const before = known.get(id);
    if (before?.text === text) return before;
    const found = await heavy("survey", text);
    if (!found) return undefined;
    const seen = { ...found, text };
    known.set(id, seen);
    return seen;
  };
}

export type Look = ReturnType<typeof surveys>;
