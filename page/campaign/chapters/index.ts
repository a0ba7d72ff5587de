import { TW } from "../../tw";
import { fillBackup } from "../backup/export";
import { onChange } from "../live/events";
import { archive, encode, KEEP, nameFor, SIZE, seal } from "./archive";
import { decode, fullTurns, read, whole } from "./reading";
import { key, readRaw, writeRaw } from "./storage";

/** After the last change of a burst. */
const WAIT_MS = 4000;
const MOST_AT_ONCE = 20;

/** The story's oldest turns, which have left the save so that it stays quick. */
export const chapters = {
  SIZE,
  KEEP,
  key,
  nameFor,
  encode,
  decode,
  readRaw,
  writeRaw,
  read,
  seal,
  archive,
  fullTurns,
  whole,
  fillBackup,
};

type Parts = typeof chapters;

declare module "../neighbours/services" {
  interface Chapters extends Parts {}
}

/** The window in which they are read comes with the screens. */
TW.chapters = chapters as typeof TW.chapters;

async function archiveAll(): Promise<void> {
  for (let count = 0; count < MOST_AT_ONCE && (await archive()); count++);
}

let timer: ReturnType<typeof setTimeout> | undefined;

onChange((reason) => {
  // The list changes with every step that another window saves.
  if (["chapter", "remote", "library"].includes(reason)) return;
  clearTimeout(timer);
  // Another window plays: two that move turns out at one time would come in each other's way.
  if (reason === "replace") return;
  timer = setTimeout(archiveAll, WAIT_MS);
});
