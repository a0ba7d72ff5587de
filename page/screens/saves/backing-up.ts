/*
 * Gathers the campaigns into one backup, hands it to the player as a download, and then tells what
 * is in it and what is not.
 */
import { backupFile, exportAll, fillBackup } from "../../campaign/backup/export";
import { download } from "../../kit/files";
import { toast } from "../../kit/notices";
import { atWork } from "./work";

export const campaigns = (count: number): string =>
  `${count} ${count === 1 ? "campaign" : "campaigns"}`;

/** Gives the player every campaign with its whole story in one file. */
export function backUpAll(): Promise<void> {
  return atWork("Backing up", "The backup could not be made.", async (work) => {
    // The export comes first, as fillBackup works on its result; the counts and names for the
    // messages are read from the filled backup.
    const backup = await fillBackup(await exportAll(work), work);
    const { count, skipped, torn } = backup;
    // The first ten characters are year, month and day in UTC, which near midnight can differ from
    // the player's own date.
    const day = new Date().toISOString().slice(0, 10);
    download(`talewright-backup-${day}.json`, await backupFile(backup, work));
    if (torn.length) {
      const text = `Some of the oldest story of ${torn.join(", ")} is on another device and not in the file. Sync both devices, then back up again.`;
      toast(text, "bad", { ms: 9000 });
    }
    // Independent of the message above: a torn story can be reported together with either of these
    // two.
    if (skipped.length) {
      const they = skipped.length === 1 ? "it is" : "they are";
      const text = `Backed up ${campaigns(count)} — couldn't read ${skipped.join(", ")}, so ${they} not in the file.`;
      toast(text, "bad", { ms: 9000 });
    } else {
      const text = `Backup of ${campaigns(count)} saved — keep the file somewhere safe`;
      toast(text, "good", { ms: 5000 });
    }
  });
}
