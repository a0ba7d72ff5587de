/*
 * Builds the table of answers that the main process gives to the page's requests. One call of
 * `answersFor` creates the save store, the token, key and account files, the ChatGPT connection
 * and the masters, and the returned functions share them. Graphics, voice and updates are handed
 * in by the caller. Most entries pass a request straight on; a few small functions here deal with
 * the window and the platform.
 */
import { join } from "node:path";
import { app, safeStorage, shell } from "electron";
import type { NativeAnswers } from "../../page/campaign/neighbours/desktop/requests";
import { missingAppearanceAssets, saveAppearanceAsset } from "../assets/studio-pictures";
import { createChatGpt } from "../chatgpt";
import { accountFile } from "../chatgpt/accounts";
import { mainProcessMasters } from "../chatgpt/masters";
import type { createGraphicsSafety } from "../safety/graphics-safety";
import { type Cipher, keyFile, tokenFile } from "../safety/secrets";
import type { Folders } from "../saves/folders";
import { saveFiles } from "../saves/store";
import type { Updates } from "../updates/updates";
import type { VoiceService } from "../voice/service";
import { bringForward, openWindow, PAGE, running, tellPiece, userFile } from "./state";

interface Parts {
  graphics: ReturnType<typeof createGraphicsSafety>;
  voice: VoiceService;
  /** Nothing until the window is there, and in a program that can't update itself. */
  updates(): Updates | undefined;
}

/** A store that only pretends to encrypt counts as none. */
const cipher: Cipher = {
  // The platform is tested before the backend because `getSelectedStorageBackend` exists only on
  // Linux; elsewhere the first condition decides alone.
  isAvailable: () =>
    safeStorage.isEncryptionAvailable() &&
    (process.platform !== "linux" || safeStorage.getSelectedStorageBackend() !== "basic_text"),
  encrypt: (text) => safeStorage.encryptString(text),
  decrypt: (bytes) => safeStorage.decryptString(bytes),
};

/** Set when the program is built, like the game's server; without them nobody can connect. */
const {
  VITE_CHATGPT_ISSUER: issuer = "",
  VITE_CHATGPT_API: api = "",
  VITE_CHATGPT_CLIENT: firstClient = "",
} = import.meta.env;

function flashUntilSeen(): void {
  const window = openWindow();
  // A window that already has the focus would send no "focus" event, so nothing would end the
  // flashing.
  if (!window || window.isFocused()) return;
  window.flashFrame(true);
  window.once("focus", () => window.flashFrame(false));
}

function fullScreen(on?: boolean): boolean {
  const window = openWindow();
  // Compared with undefined because false is a real request, to leave full screen; without an
  // argument the function only reads the state. With no window the answer is false.
  if (on !== undefined) window?.setFullScreen(on);
  return window?.isFullScreen() ?? false;
}

/** What the page gets for each of its requests. */
export function answersFor(folders: Folders, { graphics, voice, updates }: Parts): NativeAnswers {
  const { dataDir, campaignsDir, backupDir } = folders;
  // The store's functions use no `this`, so the table below can pass them on bare.
  const files = saveFiles(folders);
  const token = tokenFile(userFile("account.json"), cipher);
  const keys = keyFile(userFile("keys.json"), cipher);
  const pictures = userFile("appearance-packs");
  const chatgpt = createChatGpt({
    service: { issuer, api, firstClient },
    file: accountFile(userFile("chatgpt.json"), cipher),
    open: (address) => shell.openExternal(address),
    comeBack: bringForward,
  });
  // Must come after `keys` and `chatgpt`, which it is given. `keys.get` goes only to the masters:
  // the table has entries to ask for a key and to set one, but none that hands `get` to the page.
  const masters = mainProcessMasters({ keyOf: keys.get, chatgpt, tell: tellPiece });
  return {
    "storage.getItem": files.getItem,
    "storage.setItem": files.setItem,
    "storage.removeItem": files.removeItem,
    "storage.keys": files.keys,
    info: () => ({
      dataDir,
      saveFile: join(dataDir, "library.json"),
      campaignsDir,
      backupDir,
      version: app.getVersion(),
    }),
    // `openPath` resolves with a text that describes any error; `void` drops it, so the page
    // learns only that the attempt is over.
    openDataFolder: async () => void (await shell.openPath(dataDir)),
    attention: flashUntilSeen,
    "window.fullScreen": fullScreen,
    // Without a log the spread adds nothing. `voice` and `graphics` come after it, so they win
    // over log fields of the same name.
    diagnostics: () => ({
      ...running.log?.read(),
      voice: voice.diagnostics(),
      graphics: graphics.read(),
    }),
    "graphics.setDisabled": (isOff) => graphics.set(isOff),
    "cloudToken.get": token.get,
    "cloudToken.set": (given = "") => token.set(given),
    "secrets.has": keys.has,
    "secrets.set": (service, key = "") => keys.set(service, key),
    "appearance.missing": (names) => missingAppearanceAssets(names, PAGE, pictures),
    "appearance.save": (name, bytes) => saveAppearanceAsset(name, bytes, pictures),
    "update.state": () => updates()?.state() ?? { state: "idle" },
    "update.install": () => void updates()?.install(),
    "chatgpt.status": chatgpt.status,
    "chatgpt.signIn": chatgpt.signIn,
    "chatgpt.signOut": chatgpt.signOut,
    "chatgpt.cancel": chatgpt.cancel,
    "chatgpt.welcomed": chatgpt.welcomed,
    "ai.chat": masters.chat,
    "ai.abort": masters.abort,
    "ai.models": masters.models,
    "voice.load": voice.load,
    "voice.generate": voice.generate,
    "voice.cancel": voice.cancel,
  };
}
