/*
 * Builds the server once and runs it as a process of its own, so that kills, signals, exit codes
 * and printed lines are the real ones. `run` starts a process and gathers what it says;
 * `runToAddress` also waits for the address it prints. The tests kill the server amid uploads,
 * stop it amid an answer, and start it where it must refuse.
 */
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, rmSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { build } from "vite";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import { startFakeChat } from "../tests/fake-chat";
import { Database } from "./database";
import { caller, temporaryFolder, testServer } from "./testing";

/** The built server, as players run it, beside the one that may be in use. */
const BUILT = "dist/test-server";

beforeAll(async () => {
  const configFile = "vite.server.config.ts";
  await build({ configFile, logLevel: "error", build: { outDir: BUILT } });
}, 60_000);
afterAll(() => rmSync(BUILT, { recursive: true, force: true }));

/**
 * The given settings come last, so they win over the shell's variables and over port 0, which lets
 * the system pick a free port.
 */
function run(settings: Record<string, string>) {
  const server: ChildProcess = spawn(process.execPath, [join(BUILT, "main.js")], {
    env: { ...process.env, PORT: "0", ...settings },
  });
  onTestFinished(() => void server.kill("SIGKILL"));
  const said = { out: "", error: "" };
  server.stdout?.on("data", (text) => (said.out += text));
  server.stderr?.on("data", (text) => (said.error += text));
  // "close" comes once the process has ended and its streams are shut, so `said` is complete by
  // then. It gives the exit code and the signal.
  return { server, said, ended: once(server, "close") };
}

async function runToAddress(settings: Record<string, string>) {
  const running = run(settings);
  // A server that cannot start prints no address; its end settles the race, and the check below
  // fails instead of hanging.
  await Promise.race([once(running.server.stdout!, "data"), running.ended]);
  expect(running.said.out).toMatch(/^http:\/\/127\.0\.0\.1:\d+\/\n$/);
  return { ...running, url: running.said.out.trim().replace(/\/$/, "") };
}

test("killed in the middle of uploads, it comes back with every answered revision", async () => {
  const settings = { DATA_DIR: temporaryFolder() };
  const first = await runToAddress(settings);
  const fields = { username: "Mira", email: "mira@example.org", password: "lantern light" };
  const { json } = await caller(first.url)("POST", "/api/signup", fields);
  const token = String(json.token);
  const call = caller(first.url, token);

  const story = "The rain had not stopped since Blackwater. ".repeat(5000);
  const textOf = (uid: string, rev: number) => JSON.stringify({ uid, rev, story });
  const answered = new Map<string, number>();
  let total = 0;
  const play = async (uid: string) => {
    // Only a failing request ends this loop, so every `play` rejects after the kill. The first
    // turn sends If-Match 0 with the text of revision 1.
    for (let rev = 0; ; rev++) {
      const headers = { "If-Match": String(rev), "Content-Encoding": "gzip" };
      const body = gzipSync(textOf(uid, rev + 1));
      const answer = await call("PUT", `/api/campaigns/${uid}`, body, headers);
      answered.set(uid, Number(answer.json.rev));
      // The six campaigns share this count, so at the sixtieth answer the other five may each have
      // an upload under way.
      if (++total === 60) first.server.kill("SIGKILL");
    }
  };
  const uids = ["C-1", "C-2", "C-3", "C-4", "C-5", "C-6"];
  await Promise.allSettled(uids.map(play));
  // The killed process must be gone before another opens the same data folder.
  await first.ended;

  const second = await runToAddress(settings);
  const again = caller(second.url, token);
  const { campaigns } = (await again("GET", "/api/campaigns")).json as {
    campaigns: { id: string; rev: number }[];
  };
  expect(campaigns.map(({ id }) => id).sort()).toEqual(uids);
  for (const { id, rev } of campaigns) {
    // One more may have been kept whose answer never left.
    expect(rev - (answered.get(id) ?? 0)).toBeOneOf([0, 1]);
    expect((await again("GET", `/api/campaigns/${id}`)).text).toBe(textOf(id, rev));
  }
});

test("a signal lets the answer finish, then the database closes", async () => {
  const chat = await startFakeChat();
  onTestFinished(chat.close);
  const data = temporaryFolder();
  const running = await runToAddress({ DATA_DIR: data, GM_URL: `${chat.url}/`, GM_MODEL: "m" });
  const fields = { username: "Mira", email: "mira@example.org", password: "lantern light" };
  const { json } = await caller(running.url)("POST", "/api/signup", fields);
  chat.next({ pieces: ["The ", "door ", "opens."], pause: 150 });
  const answer = await fetch(`${running.url}/api/gm/v1/chat/completions`, {
    method: "POST",
    headers: { Authorization: `Bearer ${json.token}` },
    body: JSON.stringify({ messages: [] }),
  });
  // `fetch` resolves at the headers, so the signal can arrive while pieces of the answer are still
  // to come.
  running.server.kill("SIGTERM");
  expect(await answer.text()).toContain("[DONE]");
  // Code 0 and no signal: the process left by itself. Killed outright by the signal, it would give
  // null and "SIGTERM".
  expect(await running.ended).toEqual([0, null]);
  // All of it lies in the one file: a copy of that file is a whole copy.
  const log = join(data, "lanternfall.db-wal");
  expect(existsSync(log) ? statSync(log).size : 0).toBe(0);
});

test("what keeps it from starting is one clear sentence and exit code 1", async () => {
  // This server keeps its port busy for the second case; its database file, being no folder, makes
  // the path below it impossible for the third.
  const { url, dataFolder } = await testServer();
  const file = join(dataFolder, "lanternfall.db");
  const damaged = temporaryFolder();
  writeFileSync(join(damaged, "lanternfall.db"), "no database ".repeat(100));
  const newer = temporaryFolder();
  const later = new Database(newer);
  later.run("PRAGMA user_version = 99");
  later.close();
  const cases: [Record<string, string>, RegExp][] = [
    [{ DATA_DIR: newer }, /newer Lanternfall/],
    [{ PORT: new URL(url).port }, /another program uses it/],
    [{ DATA_DIR: join(file, "below") }, /data folder .* set DATA_DIR/],
    [{ DATA_DIR: damaged }, /data folder .* set DATA_DIR/],
    [{ PORT: "high" }, /^PORT must be/],
    [{ GM_URL: "localhost:1234" }, /^GM_URL must be/],
  ];
  const ends = cases.map(async ([settings, sentence]) => {
    // Cases that name no folder get a fresh one, so only the setting under test can stop them.
    const { said, ended } = run({ DATA_DIR: temporaryFolder(), ...settings });
    expect(await ended).toEqual([1, null]);
    expect(said.error).toMatch(sentence);
    expect(said.error).toMatch(/^[^\n]+\n$/);
  });
  await Promise.all(ends);
});
