/*
 * Draws the section about saves and backups and connects its buttons to the code that backs up,
 * restores and handles kept copies. The place of the buttons has two faces: while progress()
 * reports work it holds a bar and a Stop button, otherwise the buttons that start work. The
 * section keeps no state of its own and relies on atWork asking for a redraw at the start, at each
 * step told and at the end.
 */
import { html, type Markup } from "../../basics/markup";
import { library } from "../../campaign/library/library";
import { isDesktop } from "../../campaign/release";
import { native } from "../../campaign/saves/native";
import { icon } from "../../kit/icons";
import { bar } from "../../kit/pieces";
import { TW } from "../../tw";
import type { Section } from "../settings/section";
import { backUpAll, campaigns } from "./backing-up";
import { copies, downloadCopy, openCopy } from "./copies";
import { restoreFromFile } from "./restoring";
import { progress } from "./work";

function where(): Markup {
  if (isDesktop) {
    return html`The desktop app also keeps a copy of every campaign each day in the <b>Backups</b> folder next to your saves.`;
  }
  const { cloud } = TW;
  // Being signed in is not enough: until a sync has taken place, the browser is named as the only
  // home of the saves.
  return cloud?.signedIn() && cloud.lastSync
    ? html`They are in this browser and in your account — a backup file is a third place, and all your own.`
    : html`In the browser, saves live only in this browser on this computer — keep a backup file somewhere safe.`;
}

/**
 * The folder button appears only where native() offers openDataFolder; its click handler takes the
 * same optional steps.
 */
function buttons(): Markup {
  return html`
    <button type="button" class="btn ember" data-act="backUpAll">${icon("download")}Back up all campaigns</button>
    <button type="button" class="btn" data-act="restoreFromFile">${icon("upload")}Restore from a backup file</button>
    ${native()?.openDataFolder && html`<button type="button" class="btn ghost" data-act="openFolder">Open save folder</button>`}`;
}

/** In the place of the buttons while one of them is at work. */
function underWay(): Markup | undefined {
  const now = progress();
  if (!now) return undefined;
  const { doing, name, done, all } = now;
  // The count names the item after those already done: with done at 2 and all at 5 it reads "3 of
  // 5" while the bar stands at 0.4. Work that has just begun has all at 0, which gives no count
  // and an empty bar.
  const count = all > 0 && ` ${done + 1} of ${all}`;
  return html`
    <div role="status"><b>${doing}${count}</b>${name && html`<small>${name}</small>`}</div>
    ${bar(all ? done / all : 0)}
    <button type="button" class="btn" data-act="stopWork">Stop</button>`;
}

export const savesSection: Section = {
  id: "saves",
  title: "Saves & backups",
  draw() {
    const count = library().campaigns.length;
    return html`
      <div class="saves">
        <div>
          <p class="saves-call">Every change saves by itself. ${where()}</p>
          <p class="muted">One file holds all ${campaigns(count)}. Restoring adds the campaigns from the file to your list — nothing you have now is replaced.</p>
          <p class="muted">Undo keeps up to 25 recent actions; very large campaigns keep fewer to limit memory use. Chronicle restore points and backup files are separate.</p>
        </div>
        <div class="saves-acts">${underWay() ?? buttons()}</div>
      </div>
      ${copies()}`;
  },
  clicks: {
    backUpAll: () => void backUpAll(),
    restoreFromFile: () => void restoreFromFile(),
    // Stopping only aborts the signal. The progress stays on the page until the running work ends,
    // and a click after that finds nothing to stop.
    stopWork: () => progress()?.stop(),
    openFolder: () => void native()?.openDataFolder?.(),
    openCopy: ({ key = "" }) => openCopy(key),
    downloadCopy: ({ key = "" }) => downloadCopy(key),
  },
};
