import { mkdirSync } from "node:fs";
import { join } from "node:path";

/** Where the player finds the campaigns. */
export interface Folders {
  dataDir: string;
  campaignsDir: string;
  pointsDir: string;
  backupDir: string;
}

/** Makes the folders that are missing. */
export function setupPaths(documents: string): Folders {
  const dataDir = join(documents, "Talewright");
  const folders: Folders = {
    dataDir,
    campaignsDir: join(dataDir, "Campaigns"),
    pointsDir: join(dataDir, "Restore points"),
    backupDir: join(dataDir, "Backups"),
  };
  for (const folder of Object.values(folders)) mkdirSync(folder, { recursive: true });
  return folders;
}

/** Whether a failure only says that there is no such file. */
export const isMissing = (error: unknown): boolean =>
  (error as NodeJS.ErrnoException).code === "ENOENT";
