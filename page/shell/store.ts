import { copyKept, textChanged } from "../campaign/library/following";
import { isUntouchedStarter } from "../campaign/library/starter";
import { writtenBeside } from "../campaign/saves/beside";
import { webStore } from "../campaign/saves/browser-store";
import { indexedDatabase, type SaveDatabase } from "../campaign/saves/indexed-database";
import { native } from "../campaign/saves/native";
import type { PageStorage } from "../campaign/saves/page-storage";
import { writeEnded, writeUnsaved } from "../campaign/saves/saves";
import { noteWriting } from "../campaign/saves/status";
import { type SaveStore, useStore } from "../campaign/saves/storage";
import writer from "../campaign/saves/writer-worker?worker&url";
import { workerOf } from "./beside";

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

/** A window in the background must not read along with every step of the one in front. */
const HIDDEN_MS = 1000;

const FIRST_PAINT_MS = 300;

/** The desktop has one window: its files need no word on what another one wrote. */
const filesStore = (files: SaveStore): SaveStore => ({
  getItem: (key) => files.getItem(key),
  setItem: (key, text) => files.setItem(key, text),
  removeItem: (key, keptAs) => files.removeItem(key, keptAs),
  keys: () => files.keys(),
});

function database(): SaveDatabase | undefined {
  const [saves, helper] = [indexedDatabase(), workerOf(writer)];
  return saves && helper ? writtenBeside(saves, helper) : saves;
}

function chooseStore(): SaveStore {
  const files = native()?.storage;
  const browser = webStore.begin(files ? undefined : database(), {
    pageStorage: pageStorage(),
    isUntouchedStarter,
    writing: noteWriting,
    written: writeEnded,
    writeUnsaved,
    changed: textChanged,
    kept: copyKept,
    restAfter: FIRST_PAINT_MS,
    idle: () => (document.hidden ? HIDDEN_MS : 0),
    channel: globalThis.BroadcastChannel && new BroadcastChannel("lanternfall.saves"),
    persist: () => navigator.storage.persist(),
  });
  return files ? filesStore(files) : browser;
}

// While this file loads: modules that load after it read their preferences at once.
useStore(chooseStore());
