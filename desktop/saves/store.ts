import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync } from "node:fs";
import { dirname, join } from "node:path";
import { UNREADABLE } from "../../page/campaign/neighbours/desktop/requests";
import { type Folders, isMissing } from "./folders";
import { fileFor, oldPlace, SPECIAL_FILES } from "./places";
import { atomicWrite } from "./whole-file";

/** Every value of the page's storage as a file that the player can see and copy. */
export interface SaveFiles {
  getItem(key: string): string | null;
  setItem(key: string, text: string): boolean;
  removeItem(key: string): boolean;
  keys(): string[];
}

const succeeds = (work: () => void): boolean => {
  try {
    work();
    return true;
  } catch {
    return false;
  }
};

export function saveFiles(folders: Folders): SaveFiles {
  const { dataDir, campaignsDir, pointsDir } = folders;

  /** The files that may hold a key's value, the newest first. */
  const placesOf = (key: string): string[] => [
    ...new Set([fileFor(folders, key), oldPlace(folders, key)]),
  ];

  function read(key: string): string | null {
    for (const file of placesOf(key)) {
      try {
        return readFileSync(file, "utf8");
      } catch (error) {
        if (!isMissing(error)) throw error;
      }
    }
    // On a drive that has gone every file is missing, and the page would begin anew.
    statSync(dataDir);
    return null;
  }

  const endingsCut = (folder: string): string[] =>
    readdirSync(folder)
      .filter((name) => name.endsWith(".json"))
      .map((name) => name.slice(0, -".json".length));

  return {
    getItem(key) {
      try {
        return read(key);
      } catch (error) {
        const { code, message } = error as NodeJS.ErrnoException;
        return UNREADABLE + (code ?? message);
      }
    },

    setItem: (key, text) =>
      succeeds(() => {
        const [file = "", ...old] = placesOf(key);
        if (file.endsWith(".txt")) mkdirSync(dirname(file), { recursive: true });
        atomicWrite(file, text);
        for (const place of old) rmSync(place, { force: true });
      }),

    /** The older place first: a copy that stayed there would come back as the save. */
    removeItem: (key) =>
      succeeds(() => {
        for (const place of placesOf(key).reverse()) rmSync(place, { force: true });
      }),

    keys() {
      try {
        const special = [...SPECIAL_FILES].filter(([, name]) => existsSync(join(dataDir, name)));
        const campaigns = endingsCut(campaignsDir).map((id) => `talewright.campaign.${id}.v1`);
        return [
          ...new Set([...special.map(([key]) => key), ...campaigns, ...endingsCut(pointsDir)]),
        ];
      } catch {
        return [];
      }
    },
  };
}
