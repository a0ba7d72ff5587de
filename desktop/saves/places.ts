import { join } from "node:path";
import type { Folders } from "./folders";

/** The keys whose files lie in the data folder itself. */
export const SPECIAL_FILES = new Map([
  ["talewright.save.v1", "campaign.json"],
  ["talewright.library.v1", "library.json"],
  ["talewright.prefs.v1", "settings.json"],
]);

const CAMPAIGN = /^talewright\.campaign\.([\w-]+)\.v1$/;
const CHAPTER = /^talewright\.campaign\.([\w-]+)\.v1\.ch\.([\w-]+)$/;

/** An earlier release kept every key but the special ones here; all but campaigns still are. */
export const oldPlace = ({ pointsDir }: Folders, key: string): string =>
  join(pointsDir, `${key.replace(/[^\w.-]/g, "_")}.json`);

export function fileFor(folders: Folders, key: string): string {
  const special = SPECIAL_FILES.get(key);
  if (special) return join(folders.dataDir, special);
  const [, campaign] = CAMPAIGN.exec(key) ?? [];
  if (campaign) return join(folders.campaignsDir, `${campaign}.json`);
  const [, owner, chapter] = CHAPTER.exec(key) ?? [];
  if (owner) return join(folders.campaignsDir, `${owner}-chapters`, `${chapter}.txt`);
  return oldPlace(folders, key);
}
