import { join } from "node:path";
import { app, type BrowserWindow } from "electron";
import { type Piece, piecesOf } from "../../page/campaign/neighbours/desktop/kinds";
import type { NativePushes } from "../../page/campaign/neighbours/desktop/requests";
import type { RuntimeLog } from "../safety/runtime-log";
import type { Folders } from "../saves/folders";

/** What there is one of in a run. Nothing here exists in a second copy of the program. */
export const running: {
  window?: BrowserWindow;
  /** Notes from before the platform is ready are dropped. */
  log?: RuntimeLog;
  folders?: Folders;
} = {};

/** The folder of the main script: bridge, page and icon lie around it. */
export const APPLICATION: string = __dirname;
export const PAGE: string = join(APPLICATION, "app");

/** A file in the program's private folder, away from the saves. */
export const userFile = (name: string): string => join(app.getPath("userData"), name);

/** The window while it can be used. */
export const openWindow = (): BrowserWindow | undefined =>
  running.window?.isDestroyed() ? undefined : running.window;

export function tellPage<Name extends keyof NativePushes>(
  name: Name,
  news: NativePushes[Name],
): void {
  openWindow()?.webContents.send(name, news);
}

export const tellPiece = (piece: Piece): void =>
  openWindow()?.webContents.send(piecesOf("ai.chat"), piece);

export function bringForward(): void {
  const window = openWindow();
  if (window?.isMinimized()) window.restore();
  window?.focus();
}
