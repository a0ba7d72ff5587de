import type { Guard } from "./guard";
import type { SaveDatabase } from "./indexed-database";
import { type Parcel, unpacker } from "./parcel";

/** What else than "landed" becomes of a text is the page's to decide: "met" says that it must. */
export type Written = "landed" | "met" | { name: string; message: string };

/** Writes long texts to the database, in another place than the page. */
export function writer(database: SaveDatabase) {
  const unpacked = unpacker();
  return {
    isHere: () => true,
    async write(key: string, parcel: Parcel, guard: Omit<Guard, "merge">): Promise<Written> {
      const text = unpacked(parcel);
      try {
        const met = await database.put(key, text, { ...guard, merge: () => null });
        return met ? "met" : "landed";
      } catch (error) {
        // The page tells a full disk from other faults by the name.
        const { name, message } = error as Error;
        return { name, message };
      }
    },
  };
}
