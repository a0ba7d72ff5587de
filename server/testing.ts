import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { format } from "node:util";
import { onTestFailed, onTestFinished, vi } from "vitest";
import type { Settings } from "./settings";
import { startServer } from "./start";

// Hashing a password is slow on purpose, and slower beside the other tests.
vi.setConfig({ testTimeout: 60_000 });

export function temporaryFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), "lanternfall-"));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

export interface Answer {
  status: number;
  headers: Headers;
  /** Empty when the answer is no JSON. */
  json: Record<string, unknown>;
  text: string;
}

/** Sends requests as the page does: objects as JSON, text and bytes as they are. */
export const caller =
  (url: string, token = "") =>
  async (
    method: string,
    path: string,
    body?: object | string | Uint8Array,
    headers: Record<string, string> = {},
  ): Promise<Answer> => {
    const raw = body === undefined || typeof body === "string" || body instanceof Uint8Array;
    const answer = await fetch(url + path, {
      method,
      headers: {
        // A line that idles on a busy machine may be closed just as the next request takes it.
        Connection: "close",
        ...(token && { Authorization: `Bearer ${token}` }),
        ...headers,
      },
      body: (raw ? body : JSON.stringify(body)) as RequestInit["body"],
    });
    const text = await answer.text();
    const isJson = answer.headers.get("Content-Type")?.startsWith("application/json");
    const json = isJson ? JSON.parse(text) : {};
    return { status: answer.status, headers: answer.headers, json, text };
  };

/** Keeps what the server prints; it shows only when the test fails. */
function quietLog(): string[] {
  const log: string[] = [];
  const note = (...parts: unknown[]) => void log.push(format(...parts));
  const spies = [
    vi.spyOn(console, "log").mockImplementation(note),
    vi.spyOn(console, "error").mockImplementation(note),
  ];
  onTestFailed(() => void process.stderr.write(`${log.join("\n")}\n`));
  onTestFinished(() => {
    for (const spy of spies) spy.mockRestore();
  });
  return log;
}

/** A server of the test's own, on a free port and a new folder; both go when the test ends. */
export async function testServer(changes: Partial<Settings> = {}) {
  const dataFolder = temporaryFolder();
  const { url, close } = await startServer({ port: 0, dataFolder, ...changes });
  onTestFinished(close);
  const call = caller(url);
  return {
    url,
    log: quietLog(),
    dataFolder,
    call,
    /** Signs a new player up and gives the way to call the server as that player. */
    async player(username: string) {
      const email = `${username.toLowerCase()}@example.org`;
      const fields = { device: "Test", username, email, password: "lantern light" };
      const { json } = await call("POST", "/api/signup", fields);
      const { token, user } = json as { token: string; user: { id: string } };
      return { token, id: user.id, email, call: caller(url, token) };
    },
  };
}
