import { homedir } from "node:os";
import { app, crashReporter, dialog, protocol } from "electron";
import { answerAsset } from "./assets/answer";
import { createGraphicsSafety } from "./safety/graphics-safety";
import { createRuntimeLog } from "./safety/runtime-log";
import { dailyBackup } from "./saves/backup";
import { setupPaths } from "./saves/folders";
import { answerPage } from "./shell/answer";
import { answersFor } from "./shell/answers";
import { buildMenu } from "./shell/menu";
import { setupUpdates } from "./shell/self-update";
import { bringForward, PAGE, running, userFile } from "./shell/state";
import { startVoice } from "./shell/voice";
import { createWindow, isOwnPage } from "./shell/window";
import type { Updates } from "./updates/updates";

const note = (...event: Parameters<NonNullable<typeof running.log>["note"]>): void =>
  running.log?.note(...event);

/** Empty when the system can't name it: it may lie on a drive that isn't there. */
function documentsFolder(): string {
  try {
    return app.getPath("documents");
  } catch {
    return "";
  }
}

function begin(): void {
  try {
    crashReporter.start({ uploadToServer: false });
  } catch {
    // The game goes on without them.
  }
  const graphics = createGraphicsSafety(userFile("graphics-safety.json"));
  if (graphics.read().activeDisabled) app.disableHardwareAcceleration();
  const voice = startVoice();
  let updates: Updates | undefined;

  app.on("child-process-gone", (_event, details) => {
    note("child-process-gone", details);
    try {
      graphics.record(details);
    } catch (error) {
      note("graphics-recovery-save-failed", error as Error);
    }
  });
  process.on("uncaughtExceptionMonitor", ({ name, message, stack }) => {
    const frame = /^\s*at .*/m.exec(stack ?? "")?.[0].trim();
    note("main-process-exception", { name, reason: frame ? `${message} @ ${frame}` : message });
  });

  // The voices of the page run on several cores only with memory that threads share.
  app.commandLine.appendSwitch("enable-features", "SharedArrayBuffer");
  // Recording tools hear the process that owns the window, and no other.
  app.commandLine.appendSwitch("disable-features", "AudioServiceOutOfProcess");
  const privileges = {
    standard: true,
    secure: true,
    supportFetchAPI: true,
    corsEnabled: true,
    stream: true,
  };
  protocol.registerSchemesAsPrivileged([{ scheme: "twasset", privileges }]);

  app.on("second-instance", bringForward);
  app.on("window-all-closed", () => app.quit());
  // The window has closed by then, and its last save is written.
  app.on("will-quit", () => {
    running.log?.close();
    voice.stop();
    if (running.folders) dailyBackup(running.folders);
  });

  void app.whenReady().then(() => {
    const documents = documentsFolder();
    running.log = createRuntimeLog(userFile("runtime-diagnostics.json"), [
      homedir(),
      documents,
      app.getPath("userData"),
    ]);
    running.log.start();
    try {
      if (!documents) throw new Error("There is no documents folder.");
      running.folders = setupPaths(documents);
    } catch (error) {
      // Without its folders the page would show a player of many years an empty shelf.
      note("main-process-exception", error as Error);
      dialog.showErrorBox(
        "Lanternfall can't reach your save folder",
        `Nothing was changed. Look after the folder "Talewright" in your documents, then start Lanternfall again.\n${documents}`,
      );
      return app.quit();
    }
    answerPage(answersFor(running.folders, { graphics, voice, updates: () => updates }), isOwnPage);
    protocol.handle("twasset", ({ url }) => answerAsset(url, PAGE, userFile("appearance-packs")));
    dailyBackup(running.folders);
    buildMenu(running.folders);
    createWindow(() => voice.stop());
    updates = setupUpdates();
  });
}

// Only one copy may write the saves: a second one brings the first to the front, and writes nothing.
if (app.requestSingleInstanceLock()) begin();
else app.quit();
