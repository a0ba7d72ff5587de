import { isUntouchedStarter } from "../campaign/library/starter";
import { webStore } from "../campaign/saves/browser-store";
import { indexedDatabase } from "../campaign/saves/indexed-database";
import { native } from "../campaign/saves/native";
import type { PageStorage } from "../campaign/saves/page-storage";
import { noteWritten } from "../campaign/saves/status";
import { type SaveStore, useStore } from "../campaign/saves/storage";

declare module "../campaign/saves/native" {
  interface Native {
    /** The desktop's save files. */
    storage: SaveStore;
  }
}

/** In a browser that keeps nothing, every save says that it failed. */
const NOTHING_KEPT: PageStorage = {
  length: 0,
  key: () => null,
  getItem: () => null,
  setItem() {
    throw new Error("This browser keeps no data.");
  },
  removeItem() {},
};

function pageStorage(): PageStorage {
  try {
    return localStorage;
  } catch {
    return NOTHING_KEPT;
  }
}

function chooseStore(): SaveStore {
  const files = native()?.storage;
  const browser = webStore.begin(files ? undefined : indexedDatabase(), {
    pageStorage: pageStorage(),
    isUntouchedStarter,
    written: noteWritten,
    persist: () => navigator.storage.persist(),
  });
  return files ?? browser;
}

// While this file loads: modules that load after it read their preferences at once.
useStore(chooseStore());
