import { isRecord, parsed } from "../../basics/data";
import { heavy } from "../heavy";
import { type LibraryEntry, shelf } from "../library/library";
import { campaignJSON, isOnScreen, isUntouched } from "../library/lifecycle";
import { get } from "../live/open";
import { admit } from "../migrate";
import type { CampaignState } from "../record";
import { BUILD, VERSION } from "../release";
import { webStore } from "../saves/browser-store";
import { persist } from "../saves/saves";
import { saving } from "../saves/status";
import { type Backup, backupOf, joined, KIND, type Part } from "./file";
import { withStory } from "./story";
import { breathe, type Work } from "./work";

/** The campaign as it stands in a backup; nothing when it can't be read. */
function partOf({ id, name = id }: LibraryEntry): Part | undefined {
  try {
    const text = campaignJSON(id);
    const state = isOnScreen(id) ? get() : parsed(text);
    if (!text || !isRecord(state) || (!isOnScreen(id) && admit(state).length)) return undefined;
    const { saga } = state as unknown as CampaignState;
    return { id, name, text, chapters: saga.archive?.list ?? [] };
  } catch {
    return undefined;
  }
}

/** Every campaign of the player's in one file; nobody loses anything but untouched starters. */
export async function exportAll(work: Work = {}): Promise<Backup> {
  if (!saving.paused) persist();
  await webStore.catchUp?.().catch(() => {});
  const { active, campaigns } = shelf.library;
  const listed = campaigns.filter((entry) => !entry.placeholder || !isUntouched(entry));
  const skipped: string[] = [];
  const parts: Part[] = [];
  for (const [place, entry] of listed.entries()) {
    const name = entry.name || entry.id;
    await breathe(work, name, place, listed.length);
    const part = partOf(entry);
    // What stands in for an unreadable save is on screen; the save itself is still not in the file.
    if (!part || (saving.paused && isOnScreen(entry.id))) skipped.push(name);
    if (part) parts.push(part);
  }
  const at = new Date().toISOString();
  const head = { kind: KIND, app: VERSION, build: BUILD, at, active } as const;
  return backupOf({ head, parts, skipped, torn: [] });
}

/** The same backup with every campaign's story whole. */
export async function fillBackup(backup: Backup, work: Work = {}): Promise<Backup> {
  if (!backup.parts.some(({ chapters }) => chapters.length)) return backup;
  const torn: string[] = [];
  const parts: Part[] = [];
  for (const [place, part] of backup.parts.entries()) {
    await breathe(work, part.name, place, backup.count);
    if (!part.chapters.length) {
      parts.push(part);
      continue;
    }
    const { text, missing } = await withStory(part);
    if (missing) torn.push(part.name);
    parts.push({ ...part, text, chapters: [] });
  }
  const { head, skipped } = backup;
  return backupOf({ head, parts, skipped, torn });
}

/** The backup as a file for the player. */
export async function backupFile({ head, parts }: Backup, work: Work = {}): Promise<Blob> {
  const pieces: Blob[] = [];
  for (const [place, { name, text }] of parts.entries()) {
    await breathe(work, name, place, parts.length);
    pieces.push(await heavy("pieceOf", text));
  }
  return new Blob(joined(head, pieces));
}
