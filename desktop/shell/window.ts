import { join, relative } from "node:path";
import { fileURLToPath } from "node:url";
import { BrowserWindow, dialog, type IpcMainEvent, type IpcMainInvokeEvent, shell } from "electron";
import { APPLICATION, openWindow, PAGE, running, tellPage } from "./state";

const INDEX = join(PAGE, "index.html");

/** True for the page's own file, whatever screen its address names. */
function isIndex(address: string): boolean {
  try {
    return relative(INDEX, fileURLToPath(address)) === "";
  } catch {
    return false;
  }
}

/**
 * True for the program's own page in its window. While a page closes or reloads, its frame is no
 * longer the window's own, and its last save comes just then: the address is what counts.
 */
export function isOwnPage({
  sender,
  senderFrame,
}: Pick<IpcMainEvent | IpcMainInvokeEvent, "sender" | "senderFrame">): boolean {
  const isOurs = sender === openWindow()?.webContents;
  return isOurs && senderFrame !== null && !senderFrame.parent && isIndex(senderFrame.url);
}

function openOutside(address: string): void {
  if (/^https?:/i.test(address)) void shell.openExternal(address);
}

async function offerReopening(window: BrowserWindow): Promise<void> {
  const { response } = await dialog.showMessageBox(window, {
    type: "error",
    message: "The game screen stopped unexpectedly.",
    detail:
      "Your last saved campaign can be reopened. Crash details will be included in the next test report.",
    buttons: ["Reopen campaign", "Close"],
    defaultId: 0,
    cancelId: 1,
  });
  if (window.isDestroyed()) return;
  if (response === 0) window.webContents.reload();
  else window.close();
}

/** Makes the one window. `silence` ends what the narrator says to a page that goes. */
export function createWindow(silence: () => void): void {
  const window = new BrowserWindow({
    width: 1440,
    height: 920,
    minWidth: 760,
    minHeight: 600,
    backgroundColor: "#03060b",
    show: false,
    title: "Lanternfall",
    icon: join(APPLICATION, "build", "icon.ico"),
    autoHideMenuBar: true,
    webPreferences: {
      preload: join(APPLICATION, "bridge.cjs"),
      contextIsolation: true,
      sandbox: true,
      nodeIntegration: false,
      spellcheck: true,
    },
  });
  running.window = window;
  window.once("ready-to-show", () => window.show());
  window.on("enter-full-screen", () => tellPage("window.onFullScreen", true));
  window.on("leave-full-screen", () => tellPage("window.onFullScreen", false));
  window.on("unresponsive", () => running.log?.note("window-unresponsive"));
  window.on("responsive", () => running.log?.note("window-responsive"));

  const { webContents } = window;
  webContents.on("did-start-navigation", ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) silence();
  });
  webContents.setWindowOpenHandler(({ url }) => {
    openOutside(url);
    return { action: "deny" };
  });
  // Any other file, one that is dropped on the window for example, could read every save.
  webContents.on("will-navigate", (event) => {
    if (isIndex(event.url)) return;
    event.preventDefault();
    openOutside(event.url);
  });
  webContents.on("render-process-gone", (_event, details) => {
    running.log?.note("renderer-process-gone", details);
    silence();
    if (!window.isDestroyed()) void offerReopening(window);
  });
  void window.loadFile(INDEX);
}
