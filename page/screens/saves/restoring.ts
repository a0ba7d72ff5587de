/*
 * Brings campaigns from a picked file into the campaign list, in two stretches of work with a
 * question between them. The first parses the file and finds the campaigns in it, and ends by
 * opening a dialog that shows the state of each one. Only the dialog's Restore button starts the
 * second, which adds the campaigns and then tells the player what came in.
 */
import { parsed } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import {
  canBeAdded,
  type FileCampaign,
  readBackup,
  restoreBackup,
} from "../../campaign/backup/restore";
import { modal } from "../../kit/dialogs";
import { pickFile } from "../../kit/files";
import { toast } from "../../kit/notices";
import { type TagTone, tag } from "../../kit/pieces";
import { campaigns } from "./backing-up";
import { atWork } from "./work";

function stateOf({ problems, same }: FileCampaign): Markup {
  // Problems are looked at first: a campaign that has some shows as not loadable even if it is
  // also marked as the same.
  if (problems.length) return tag("Can't load", "bad");
  const [words, tone]: [string, TagTone] = same
    ? ["Already here", "muted"]
    : ["Will be added", "good"];
  return tag(words, tone);
}

function card(one: FileCampaign): Markup {
  const { name, hero, day, problems, exists } = one;
  // At most two problems are named, which keeps the card short however many were found.
  const why = problems.length > 0 && ` · ${problems.slice(0, 2).join("; ")}`;
  return html`
    <li class="card">
      <b>${name}</b>${stateOf(one)}
      ${exists && canBeAdded(one) && html`<small>→ added as “(restored)”</small>`}
      <small>${hero} · Day ${day}${why}</small>
    </li>`;
}

function whatHappens(found: readonly FileCampaign[]): Markup {
  if (found.some(canBeAdded)) {
    return html`The ones marked <b>Will be added</b> join your campaign list. Nothing you have now is replaced.`;
  }
  // Reached only when nothing can be added. A single campaign that is not the same as one here is
  // enough for the second sentence.
  return found.every(({ same }) => same)
    ? html`You already have every campaign in it, exactly as saved — nothing to restore.`
    : html`None of them can be loaded.`;
}

function restore(found: readonly FileCampaign[]): void {
  void atWork("Restoring", "The campaigns could not be restored.", async (work) => {
    const added = await restoreBackup(found, work);
    const names = added.map(({ name }) => name).join(", ");
    toast(`Restored ${campaigns(added.length)}: ${names}`, "good", { ms: 6000 });
    // These campaigns were added all the same, so this message comes on top of the good one and
    // stays longer, 9 seconds against 6.
    const torn = added.filter(({ lacks }) => lacks).map(({ name }) => name);
    if (torn.length) {
      const text = `Some of the oldest story of ${torn.join(", ")} is not in the file. A note in the story marks the place.`;
      toast(text, "bad", { ms: 9000 });
    }
  });
}

function ask(file: string, found: readonly FileCampaign[]): void {
  // With none to add the dialog offers Cancel alone, but still shows the state of each campaign.
  const count = found.filter(canBeAdded).length;
  const main = { label: `Restore ${count}`, primary: true, onClick: () => restore(found) };
  modal({
    title: "Restore campaigns",
    wide: true,
    body: html`
      <p class="prose">"${file}" holds ${campaigns(found.length)}. ${whatHappens(found)}</p>
      <ul class="file-campaigns">${found.map(card)}</ul>`,
    actions: [{ label: "Cancel" }, ...(count ? [main] : [])],
  });
}

/** Brings campaigns back from a file of the player's choice; what is here stays. */
export async function restoreFromFile(): Promise<void> {
  const file = await pickFile();
  if (!file) return;
  const nothing = (why: string): void =>
    toast(`"${file.name}" ${why} — nothing was changed`, "bad", { ms: 6000 });
  await atWork("Reading the file", "The file could not be read.", async (work) => {
    const value = parsed(file.text);
    if (value === undefined) return nothing("isn't a Lanternfall backup");
    const found = await readBackup(value, work);
    if (!found?.length) return nothing("has no campaigns in it");
    // The dialog's answer is not awaited, so this work can end. If it waited, the restore begun
    // from the dialog would find work still under way, and atWork would turn it away.
    ask(file.name, found);
  });
}
