import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync } from "node:fs";
import { join } from "node:path";
import type { Folders } from "./folders";
import { SPECIAL_FILES } from "./places";
import { hasShape } from "./shape";
import { atomicCopy, isCopyOf } from "./whole-file";

export interface BackupResult {
  /** Nothing was skipped. */
  ok: boolean;
  copied: number;
  /** The files that were not copied, and what went wrong. */
  skipped: string[];
  /** The day's folder; empty when it could not be made. */
  dir: string;
}

const DAYS_KEPT = 30;
/** A day's folder, or the one file of a day that an earlier release left. */
const OF_A_DAY = /^(?:(\d{4}-\d\d-\d\d)|campaign-(\d{4}-\d\d-\d\d)\.json)$/;
const LIBRARY = "library.json";

const dayOf = (name: string): string => {
  const [, folder, file] = OF_A_DAY.exec(name) ?? [];
  return folder ?? file ?? "";
};

const namesIn = (folder: string, ending: string): string[] =>
  readdirSync(folder).filter((name) => name.endsWith(ending));

/** The campaigns that a library promises; throws when it can't be read. */
function listedIn(library: string): string[] {
  const { campaigns } = JSON.parse(readFileSync(library, "utf8"));
  return campaigns
    .filter(({ placeholder }: { placeholder?: boolean }) => !placeholder)
    .map(({ id }: { id: string }) => id);
}

function isGood(file: string, name: string): boolean {
  try {
    return hasShape(name, readFileSync(file, "utf8"));
  } catch {
    return false;
  }
}

/** One run into a day's folder. A copy that can't be written ends it. */
function copyAll(folders: Folders, day: string, result: BackupResult): void {
  const { dataDir, campaignsDir, backupDir } = folders;
  const dir = join(backupDir, day);
  mkdirSync(dir, { recursive: true });
  result.dir = dir;
  const dayBefore = readdirSync(backupDir)
    .filter((name) => dayOf(name) === name && name < day)
    .sort()
    .at(-1);

  function copy(from: string, name: string): void {
    const source = join(from, name);
    const target = join(dir, name);
    const lastCopy = dayBefore && join(backupDir, dayBefore, name);
    // What has been copied before was found good then, and years of stories take long to read.
    if (!isCopyOf(source, target)) {
      if (lastCopy && isCopyOf(source, lastCopy)) atomicCopy(lastCopy, target);
      else if (isGood(source, name)) atomicCopy(source, target);
      else return void result.skipped.push(name);
    }
    result.copied++;
  }

  for (const name of namesIn(campaignsDir, ".json")) copy(campaignsDir, name);

  for (const folder of namesIn(campaignsDir, "-chapters")) {
    const kept = join(backupDir, "chapters", folder);
    mkdirSync(kept, { recursive: true });
    for (const name of namesIn(join(campaignsDir, folder), ".txt")) {
      if (existsSync(join(kept, name))) continue;
      atomicCopy(join(campaignsDir, folder, name), join(kept, name));
      result.copied++;
    }
  }

  const single = [...SPECIAL_FILES.values()].filter((name) => existsSync(join(dataDir, name)));
  for (const name of single) if (name !== LIBRARY) copy(dataDir, name);
  if (!single.includes(LIBRARY)) return;
  if (isWhole(join(dataDir, LIBRARY), dir)) copy(dataDir, LIBRARY);
  else result.skipped.push(`${LIBRARY} (a campaign it lists is missing)`);
}

/** Whether the day's folder holds every campaign that the library lists. */
function isWhole(library: string, dir: string): boolean {
  try {
    return listedIn(library).every((id) => existsSync(join(dir, `${id}.json`)));
  } catch {
    return false;
  }
}

/** By the date inside the name: sorted as texts, old files would push out the newest folder. */
function removeOldest({ backupDir }: Folders): void {
  const days = readdirSync(backupDir).filter((name) => dayOf(name));
  const newestFirst = days.sort((one, other) => (dayOf(one) < dayOf(other) ? 1 : -1));
  for (const name of newestFirst.slice(DAYS_KEPT)) {
    rmSync(join(backupDir, name), { recursive: true, force: true });
  }
}

/** Copies every save into the folder of the day. It never throws: the game goes on without it. */
export function dailyBackup(folders: Folders, now = new Date()): BackupResult {
  const result: BackupResult = { ok: false, copied: 0, skipped: [], dir: "" };
  try {
    copyAll(folders, now.toISOString().slice(0, 10), result);
    removeOldest(folders);
    result.ok = result.skipped.length === 0;
  } catch (error) {
    result.skipped.push((error as Error).message);
  }
  return result;
}
