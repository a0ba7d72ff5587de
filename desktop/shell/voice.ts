import { type UtilityProcess, utilityProcess } from "electron";
import type { Speech, SpeechRequest } from "../../page/campaign/neighbours/desktop/records";
import { running } from "./state";

/** Turns lines of the story into sound, in a process of its own. */
export interface VoiceService {
  load(): Promise<{ device: string }>;
  generate(request: SpeechRequest): Promise<Speech>;
  /** Skips every line whose token is lower. */
  cancel(token: number): void;
  /** Ends the process; the next line starts it again. */
  stop(reason?: string): void;
  diagnostics(): Record<string, unknown>;
}

type Narrator = UtilityProcess & { terminate(): void };

interface VoiceSettings {
  spawn(workerFile: string, start: { modelRoot: string }): Narrator;
  /** Hears the reason of every failure of the process. */
  onFailure(reason: string): void;
}

function spawn(workerFile: string, { modelRoot }: { modelRoot: string }): Narrator {
  const narrator = utilityProcess.fork(workerFile, [modelRoot], {
    serviceName: "Talewright narrator",
    stdio: "ignore",
  });
  return Object.assign(narrator, { terminate: () => void narrator.kill() });
}

/** Not written yet: the bridge offers no voice, and the page reads aloud as in a browser. */
const createVoiceService = undefined as ((settings: VoiceSettings) => VoiceService) | undefined;

const refuse = () => Promise.reject(new Error("Lifelike voices are not part of this release."));
const SILENT: VoiceService = {
  load: refuse,
  generate: refuse,
  cancel() {},
  stop() {},
  diagnostics: () => ({ running: false }),
};

export const startVoice = (): VoiceService =>
  createVoiceService?.({
    spawn,
    onFailure: (reason) => running.log?.note("voice-process-failure", reason),
  }) ?? SILENT;
