import { join } from "node:path";
import { Worker } from "node:worker_threads";
import type { Answer, Call, Cancelling } from "./messages";

/** The process, or a thread, in which the model runs. */
export interface Narrator {
  on(event: "message", listener: (answer: Answer) => void): unknown;
  on(event: "error", listener: (error: unknown) => void): unknown;
  on(event: "exit", listener: (code: number) => void): unknown;
  postMessage(message: Call | Cancelling): void;
  terminate(): unknown;
}

interface StartData {
  modelRoot: string;
}

export interface VoiceSettings {
  workerFile: string;
  /** A real folder: the model is not read from inside a packed program. */
  modelRoot: string;
  WorkerClass: new (file: string, options: { workerData: StartData }) => Narrator;
  /** How the process is started; by itself a thread is. */
  spawn?(workerFile: string, start: StartData): Narrator;
  /** Hears the reason of every failure of the process. */
  onFailure?(reason: string): void;
  /** How long the process is kept while nobody speaks. */
  idleMs: number;
  loadMs: number;
  generationMs: number;
}

export const DEFAULTS: VoiceSettings = {
  workerFile: join(__dirname, "narrator.cjs"),
  modelRoot: join(__dirname, "app/vendor/kokoro/model").replace("app.asar", "app.asar.unpacked"),
  WorkerClass: Worker,
  idleMs: 300_000,
  loadMs: 180_000,
  generationMs: 60_000,
};
