/*
 * Sets the application menu and shows the message boxes behind two of its entries. "Back up now"
 * runs `dailyBackup` to its end and hands the result to `tellResult`, while "About" shows the
 * version and the data folder. Both end in `tell`.
 */
import { app, dialog, Menu, type MenuItemConstructorOptions, shell } from "electron";
import { type BackupResult, dailyBackup } from "../saves/backup";
import type { Folders } from "../saves/folders";
import { openWindow } from "./state";

function tell(options: Electron.MessageBoxOptions): void {
  // With a window the box is attached to it; without one it stands alone, so the answer is shown
  // either way.
  const window = openWindow();
  void (window ? dialog.showMessageBox(window, options) : dialog.showMessageBox(options));
}

function tellResult({ ok, copied, skipped, dir }: BackupResult, { backupDir }: Folders): void {
  const done = `Today's copy of every campaign (${copied} files) is in:\n${dir}`;
  // `dir` is empty when the day's folder could not be made, and the text then names the backup
  // folder instead. `skipped` may hold an error message as well as file names, since `dailyBackup`
  // adds whatever ended the run.
  const partly = [
    `${copied} files were copied to:\n${dir || backupDir}`,
    `Not copied (unreadable or missing): ${skipped.join(", ")}.\nEarlier good copies were kept.`,
  ].join("\n\n");
  tell(
    ok
      ? { type: "info", message: "Backup saved", detail: done }
      : { type: "warning", message: "Backup incomplete", detail: partly },
  );
}

const about = ({ dataDir }: Folders): void =>
  tell({
    type: "info",
    title: "Lanternfall",
    message: `Lanternfall ${app.getVersion()}`,
    detail: `Tabletop RPG campaign companion with an AI Game Master.\n\nYour campaigns are saved in:\n${dataDir}`,
  });

export function buildMenu(folders: Folders): void {
  // `as const` keeps the type as the literal "separator"; a plain string would not fit the menu's
  // type.
  const separator = { type: "separator" } as const;
  // On a Mac copying and pasting by key work only through a menu.
  const edit: MenuItemConstructorOptions[] =
    process.platform === "darwin" ? [{ role: "editMenu" }] : [];
  const menu: MenuItemConstructorOptions[] = [
    {
      label: "File",
      submenu: [
        { label: "Open save folder", click: () => void shell.openPath(folders.dataDir) },
        { label: "Back up now", click: () => tellResult(dailyBackup(folders), folders) },
        separator,
        { role: "quit" },
      ],
    },
    ...edit,
    {
      label: "View",
      submenu: [
        { role: "reload" },
        { role: "togglefullscreen" },
        separator,
        { role: "zoomIn" },
        { role: "zoomOut" },
        { role: "resetZoom" },
        separator,
        { role: "toggleDevTools" },
      ],
    },
    { label: "Help", submenu: [{ label: "About Lanternfall", click: () => about(folders) }] },
  ];
  Menu.setApplicationMenu(Menu.buildFromTemplate(menu));
}
