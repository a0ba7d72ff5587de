/*
 * Sets up the program's updates where an updater is to be had, and otherwise returns undefined.
 * The updater is configured first and then handed to `createUpdates`; after that, timers and the
 * window's focus ask for checks.
 */
import { app } from "electron";
import { dailyBackup } from "../saves/backup";
import { createUpdates, type Updates } from "../updates/updates";
import { running, tellPage } from "./state";

const FIRST_CHECK_MS = 15_000;
const CHECK_EVERY_MS = 30 * 60_000;
const STALE_MS = 10 * 60_000;
/** Long enough to read why the window closes. */
const INSTALL_DELAY_MS = 2500;

/** Nothing in a development run and in the portable program, which can't replace itself. */
function platformUpdater(): typeof import("electron-updater").autoUpdater | undefined {
  if (!app.isPackaged || process.env.PORTABLE_EXECUTABLE_DIR) return undefined;
  try {
    return require("electron-updater").autoUpdater;
  } catch (error) {
    // The package is loaded inside the `try`, so a failure to load it leaves a note and the
    // program runs on without updates.
    running.log?.note("update-missing", error as Error);
    return undefined;
  }
}

export function setupUpdates(): Updates | undefined {
  const updater = platformUpdater();
  if (!updater) return undefined;
  updater.autoDownload = true;
  updater.autoInstallOnAppQuit = true;
  updater.allowPrerelease = false;
  updater.allowDowngrade = false;
  const updates = createUpdates({
    updater,
    send: (state) => tellPage("update.onChange", state),
    // The folders are looked up when the backup is called for; if none are set, no backup is made.
    backup: () => running.folders && dailyBackup(running.folders),
    note: (kind, reason) => running.log?.note(kind, reason),
    installDelay: INSTALL_DELAY_MS,
  });
  setTimeout(updates.check, FIRST_CHECK_MS);
  setInterval(updates.check, CHECK_EVERY_MS);
  app.on("browser-window-focus", () => {
    // Focus can come often: 9 minutes after a check it asks for nothing, after 11 it does.
    if (updates.sinceCheck() > STALE_MS) void updates.check();
  });
  return updates;
}
