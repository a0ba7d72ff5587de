/**
 * The game's server under a full evening's load, from this computer alone: 200 players save, 50
 * tables talk, for half a minute. The built server runs in a process of its own, on a data folder
 * that goes afterwards.
 */
import { type ChildProcess, spawn } from "node:child_process";
import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";
import { promisify } from "node:util";
import { gzip } from "node:zlib";
import { WebSocket } from "ws";
import { Database } from "../../server/database";
import { hashPassword } from "../../server/passwords";
import { Tokens } from "../../server/tokens";
import { startFakeChat } from "../fake-chat";
import { seededRandom } from "../fixtures/random";
import type { Figure } from "./measure";

const PLAYERS = 200;
const SAVE_LENGTH = 1_700_000;
const SAVES = 3;
/**
 * Players at one table: 200 players fill 50 tables.
 */
const TABLE = 4;
const SECONDS = 30;
/**
 * Each player sends a frame every half second, so 60 in 30 seconds. This has to match the wait in
 * `talk`.
 */
const FRAMES = SECONDS * 2;
const PASSWORD = "lantern light";

/**
 * The value below which about `part` of the others lie: of 100 values, 0.99 takes index 98. An
 * empty list gives 0. Sorting makes a copy, so the callers' lists keep their order in time, on
 * which the halves of the memory depend.
 */
const at = (values: number[], part: number): number =>
  values.toSorted((a, b) => a - b)[Math.floor((values.length - 1) * part)] ?? 0;

/** Players who are already signed in: 200 sign-ups would measure nothing but hashing. */
async function seat(folder: string): Promise<string[]> {
  const database = new Database(folder);
  const tokens = new Tokens(database);
  // Hashed once and shared by all accounts. It has to be a real hash, because `measureLogins`
  // signs in with this password.
  const password = await hashPassword(PASSWORD);
  const sql =
    "INSERT INTO accounts (id, email, username, password, created) VALUES (?, ?, ?, ?, 0)";
  const seated = Array.from({ length: PLAYERS }, (_, index) => {
    const id = randomUUID();
    database.run(sql, id, `player${index}@example.org`, `player${index}`, password);
    return tokens.issue(id, "Bench");
  });
  // Closed before the server's process opens the same folder.
  database.close();
  return seated;
}

async function run(folder: string, masterUrl: string) {
  const memory: number[] = [];
  // The server tells its memory itself: no other way works on every system.
  const tell = "setInterval(() => process.send(process.memoryUsage.rss()), 250).unref()";
  // The extra script comes in through `--import`, so the built server itself stays as it is. It
  // sends its resident memory four times a second over the `ipc` channel, and `unref` keeps its
  // timer from holding the process open. Port 0 lets the system choose a free one.
  const server: ChildProcess = spawn(
    process.execPath,
    ["--import", `data:text/javascript,${encodeURIComponent(tell)}`, "dist/server/main.js"],
    {
      env: {
        ...process.env,
        PORT: "0",
        HOST: "127.0.0.1",
        DATA_DIR: folder,
        GM_URL: masterUrl,
        GM_MODEL: "m",
      },
      stdio: ["ignore", "pipe", "inherit", "ipc"],
    },
  );
  server.on("message", (bytes) => memory.push(Number(bytes) / 1024 / 1024));
  // The first thing the server prints has to be its address and nothing else. The slash at its end
  // is dropped because callers append paths that begin with one.
  const [address] = await once(server.stdout!, "data");
  return { server, memory, url: String(address).trim().replace(/\/$/, "") };
}

/** Milliseconds from the question to the first piece of the answer. */
async function firstWord(base: string, token: string): Promise<number> {
  const begun = performance.now();
  const answer = await fetch(`${base}/chat/completions`, {
    method: "POST",
    headers: { "Content-Type": "application/json", Authorization: `Bearer ${token}` },
    body: JSON.stringify({ messages: [{ role: "user", content: "word ".repeat(5000) }] }),
  });
  const reader = answer.body!.getReader();
  // The clock stops at the first piece of the body, not at the headers.
  await reader.read();
  const time = performance.now() - begun;
  // The rest is read as well, so that this answer is over before the next question is timed.
  while (!(await reader.read()).done);
  return time;
}

async function measureMaster(url: string, chat: string, token: string): Promise<Figure[]> {
  const direct: number[] = [];
  const through: number[] = [];
  for (let turn = 0; turn < 120; turn++) {
    // The same question goes straight to the chat and then through the server, in turns, so that a
    // slow spell of the computer strikes both lists alike.
    direct.push(await firstWord(chat, token));
    through.push(await firstWord(`${url}/api/gm/v1`, token));
  }
  // The first 20 of 120 are left out as a warm-up. What remains is the difference between two
  // percentiles: 9 ms through the server and 6 ms directly give 3 ms added.
  const added = (part: number) => at(through.slice(20), part) - at(direct.slice(20), part);
  return [
    {
      name: "added to the first streamed word, median",
      value: added(0.5),
      unit: "ms",
      goal: "< 5",
    },
    { name: "added to the first streamed word, 95th percentile", value: added(0.95), unit: "ms" },
  ];
}

async function measureLogins(url: string): Promise<Figure[]> {
  // All eight start at once. The field called `email` carries a username here.
  const logins = Array.from({ length: 8 }, async (_, index) => {
    const begun = performance.now();
    const body = JSON.stringify({ email: `player${index}`, password: PASSWORD });
    const answer = await fetch(`${url}/api/login`, { method: "POST", body });
    if (!answer.ok) throw new Error(`A login was answered ${answer.status}.`);
    await answer.text();
    return performance.now() - begun;
  });
  let loggingIn = true;
  // `finally` also runs when a login fails, so the loop below ends in either case; the failure
  // itself comes out where `all` is awaited.
  const all = Promise.all(logins).finally(() => {
    loggingIn = false;
  });
  const others: number[] = [];
  // Asks one after another for as long as the logins run, which shows how much hashing holds up
  // everybody else.
  while (loggingIn) {
    const begun = performance.now();
    await (await fetch(`${url}/api/health`)).text();
    others.push(performance.now() - begun);
  }
  return [
    { name: "a login, the quickest of 8 at once", value: Math.min(...(await all)), unit: "ms" },
    { name: "other requests meanwhile, 99th percentile", value: at(others, 0.99), unit: "ms" },
  ];
}

/** Saves a campaign a few times over the half minute, then reads it back. */
async function play(url: string, token: string, index: number, times: number[]): Promise<number> {
  // The index is the seed: a player's story is the same in every run, but differs from the other
  // players'.
  const { pick } = seededRandom(index);
  const words = "the old miller said nobody had crossed river since bridge fell lantern".split(" ");
  let story = "";
  // The growing number between the words keeps the text from being a mere repetition, which gzip
  // would shrink to almost nothing.
  while (story.length < SAVE_LENGTH) story += `${pick(words)} ${Math.floor(story.length / 7)} `;
  const text = JSON.stringify({ uid: `C-${index}`, story });
  // Packed once before the first save, so the times hold only the request and its answer.
  const body = await promisify(gzip)(text);
  const path = `${url}/api/campaigns/C-${index}`;
  const headers = { Authorization: `Bearer ${token}` };
  let failures = 0;
  const pause = (SECONDS * 1000) / SAVES;
  // Spreads the players evenly over the ten seconds between two saves: number 50 of 200 starts
  // after 2.5 seconds.
  await wait((index / PLAYERS) * pause);
  for (let rev = 0; rev < SAVES; rev++) {
    const begun = performance.now();
    // `If-Match` names the revision that this save replaces, beginning with 0 for a new campaign.
    // A save counts as kept only if the answer gives the next number.
    const answer = await fetch(path, {
      method: "PUT",
      headers: { ...headers, "If-Match": String(rev), "Content-Encoding": "gzip" },
      body,
    });
    const kept = (await answer.json()) as { rev?: number };
    times.push(performance.now() - begun);
    if (kept.rev !== rev + 1) failures++;
    // The save's own time is taken off the pause: after one of 400 ms it waits 9,600. There is no
    // pause after the last.
    if (rev < SAVES - 1) await wait(Math.max(0, pause - (performance.now() - begun)));
  }
  const back = await (await fetch(path, { headers })).text();
  // A story that doesn't come back exactly as it was sent counts as one more failure.
  return back === text ? failures : failures + 1;
}

/** Four friends talk; gives how many frames were lost or came out of order. */
async function talk(url: string, tokens: string[], room: number, times: number[]): Promise<number> {
  const sockets = tokens.map(
    (token) => new WebSocket(`${url.replace("http", "ws")}/room/bench-${room}?token=${token}`),
  );
  let heard = 0;
  for (const socket of sockets) {
    // Each listener keeps the next expected number for every sender. If 2 arrives when 1 was due,
    // it isn't counted as heard, and 3 is expected from then on.
    const next = new Map<string, number>();
    socket.on("message", (data) => {
      const { from, n, at: sent } = JSON.parse(data.toString());
      if (n === (next.get(from) ?? 0)) heard++;
      next.set(from, n + 1);
      // Both ends of the talk are in this process, so the sender's and the listener's clocks are
      // the same.
      times.push(performance.now() - sent);
    });
  }
  // The listeners for messages are attached before this wait, so no early frame is missed.
  await Promise.all(sockets.map((socket) => once(socket, "open")));
  const ct = "x".repeat(2000);
  for (let n = 0; n < FRAMES; n++) {
    await wait(500);
    sockets.forEach((socket, from) => {
      socket.send(JSON.stringify({ from: String(from), n, ct, at: performance.now() }));
    });
  }
  // Leaves the last frames a second to arrive before the sockets close.
  await wait(1000);
  for (const socket of sockets) socket.close();
  // Each frame should reach the other three at the table: 60 × 4 × 3 = 720 for a room.
  return FRAMES * TABLE * (TABLE - 1) - heard;
}

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

export default async function measure(): Promise<Figure[]> {
  const folder = mkdtempSync(join(tmpdir(), "lanternfall-bench-"));
  const chat = await startFakeChat();
  // The accounts are written before the server starts, and the tokens come back in the order of
  // the players.
  const tokens = await seat(folder);
  const { server, memory, url } = await run(folder, chat.url);
  try {
    // Measured one after the other before the load begins, so that the players' saves and talk
    // don't disturb these figures.
    const quiet = [
      ...(await measureMaster(url, chat.url, tokens[0] ?? "")),
      ...(await measureLogins(url)),
    ];
    const saves: number[] = [];
    const frames: number[] = [];
    // Marks where the load begins in the list of memory samples; the peak below still looks at all
    // of them.
    const begun = memory.length;
    const rooms = Array.from({ length: PLAYERS / TABLE }, (_, room) =>
      talk(url, tokens.slice(room * TABLE, (room + 1) * TABLE), room, frames),
    );
    // Not awaited here: the saves have to run at the same time as the talk that has already begun.
    const players = tokens.map((token, index) => play(url, token, index, saves));
    const [lost, failed] = [sum(await Promise.all(rooms)), sum(await Promise.all(players))];
    const load = memory.slice(begun);
    // The median of one half of the samples. `slice` cuts fractions off: of 121 samples the first
    // half is 0 to 59 and the second 60 to 119.
    const half = (part: number) =>
      at(load.slice((load.length / 2) * part).slice(0, load.length / 2), 0.5);
    return [
      ...quiet,
      { name: `failures in ${saves.length} saves of 1.7 MB`, value: failed, unit: "", goal: "0" },
      { name: "a save, 99th percentile", value: at(saves, 0.99), unit: "ms" },
      { name: `frames lost of ${frames.length + lost}`, value: lost, unit: "", goal: "0" },
      { name: "a frame to its table, 99th percentile", value: at(frames, 0.99), unit: "ms" },
      { name: "memory, peak", value: Math.max(...memory), unit: "MB" },
      {
        name: "memory, second half over first",
        value: half(1) - half(0),
        unit: "MB",
        goal: "steady",
      },
    ];
  } finally {
    server.kill();
    // Waits until the process has really ended, since it may still use its files in the folder
    // until then.
    await once(server, "exit");
    await chat.close();
    rmSync(folder, { recursive: true, force: true });
  }
}
