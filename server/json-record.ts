import { Worker } from "node:worker_threads";

/** What the thread runs; it has no file of its own, so that the built server stays one. */
const READER = `
  const { parentPort } = require("node:worker_threads");
  const utf8 = new TextDecoder("utf-8", { fatal: true });
  parentPort.on("message", ({ number, text }) => {
    let value;
    try {
      value = JSON.parse(utf8.decode(text));
    } catch {}
    const isRecord = typeof value === "object" && value !== null && !Array.isArray(value);
    parentPort.postMessage({ number, isRecord });
  });
`;

interface Question {
  resolve(isRecord: boolean): void;
  reject(error: Error): void;
}

const waiting = new Map<number, Question>();
let reader: Worker | undefined;
let questions = 0;

function begin(): Worker {
  const thread = new Worker(READER, { eval: true });
  // A server that has stopped must not live on for it.
  thread.unref();
  thread.on("message", ({ number, isRecord }: { number: number; isRecord: boolean }) => {
    waiting.get(number)?.resolve(isRecord);
    waiting.delete(number);
  });
  thread.on("error", (error) => {
    reader = undefined;
    for (const { reject } of waiting.values()) reject(error);
    waiting.clear();
  });
  return thread;
}

/** Whether a text is one JSON record, read in a thread of its own: a long one takes a while. */
export function isJsonRecord(text: Buffer): Promise<boolean> {
  reader ??= begin();
  const number = ++questions;
  const answer = new Promise<boolean>((resolve, reject) => {
    waiting.set(number, { resolve, reject });
  });
  reader.postMessage({ number, text });
  return answer;
}
