/*
 * Gives the voice service a way to run its worker in a separate Electron process, and notes its
 * failures in the log.
 */
import { utilityProcess } from "electron";
import { createVoiceService, type VoiceService } from "../voice/service";
import type { Narrator } from "../voice/settings";
import { running } from "./state";

function spawn(workerFile: string, { modelRoot }: { modelRoot: string }): Narrator {
  const narrator = utilityProcess.fork(workerFile, [modelRoot], {
    serviceName: "Talewright narrator",
    stdio: "ignore",
  });
  // Adds `terminate` to the process object itself, so its own methods and events stay usable
  // beside it.
  return Object.assign(narrator, { terminate: () => narrator.kill() });
}

/** The program's one narrator: its process starts with the first line. */
export const startVoice = (): VoiceService =>
  createVoiceService({
    spawn,
    onFailure: (reason) => running.log?.note("voice-process-failure", reason),
  });
