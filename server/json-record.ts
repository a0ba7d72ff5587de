import { Worker } from "node:worker_threads";

/**
 * What the thread runs; it has no file of its own, so that the built server stays one. The database
 * reads JSON without making values of it: as values, a small upload of millions of empty lists
 * fills the memory and ends the whole server.
 */
const READER = `
  const { isUtf8 } = require("node:buffer");
  const { createRequire } = require("node:module");
  const { parentPort, workerData } = require("node:worker_threads");
  const Libsql = createRequire(workerData)("libsql");
  const question = new Libsql(":memory:").prepare(
    "SELECT CASE WHEN json_valid(text) THEN json_type(text) END AS type " +
      "FROM (SELECT CAST(? AS TEXT) AS text)",
  );
  parentPort.on("message", ({ number, text }) => {
    // To the database a text ends at its first zero.
    const isText = isUtf8(text) && !text.includes(0);
    const isRecord = isText && question.get([text]).type === "object";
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
  const thread = new Worker(READER, { eval: true, workerData: import.meta.url });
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
