import { accessSync, constants, mkdirSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { setTimeout as wait } from "node:timers/promises";
import { getRequestListener } from "@hono/node-server";
import { makeApp } from "./app";
import { Database } from "./database";
import { Limits } from "./limits";
import { Rooms } from "./rooms";
import { defaultSettings, type Settings, StartFault } from "./settings";
import { Tokens } from "./tokens";

/** How long answers may still take once the server stops. */
const PATIENCE = 30_000;

/** On every answer, failures too: without them an app from another origin sees no reason at all. */
const HEADERS = {
  "Access-Control-Allow-Origin": "*",
  "Content-Security-Policy": "frame-ancestors 'none'",
  // Sealed off from other pages, the lifelike voices may use several threads.
  "Cross-Origin-Embedder-Policy": "require-corp",
  "Cross-Origin-Opener-Policy": "same-origin",
  "Referrer-Policy": "no-referrer",
  "X-Content-Type-Options": "nosniff",
};
const PREFLIGHT = {
  "Access-Control-Allow-Methods": "GET, POST, PUT, DELETE",
  "Access-Control-Allow-Headers": "Authorization, Content-Type, Content-Encoding, If-Match",
  "Access-Control-Max-Age": "600",
};

function openData(folder: string): Database {
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    accessSync(folder, constants.W_OK);
    return new Database(folder);
  } catch (error) {
    if (error instanceof StartFault) throw error;
    const reason = (error as Error).message;
    throw new StartFault(`The data folder ${folder} cannot be used (${reason}): set DATA_DIR.`);
  }
}

const listen = (server: Server, { host, port }: Settings) =>
  new Promise<string>((resolve, reject) => {
    server.once("error", ({ code, message }: NodeJS.ErrnoException) => {
      const reason =
        code === "EADDRINUSE"
          ? "another program uses it, perhaps a Lanternfall that already runs"
          : message;
      const sentence = `Port ${port} on ${host} cannot be opened (${reason}): set PORT or HOST.`;
      reject(new StartFault(sentence));
    });
    server.listen(port, host, () => {
      const { address, family, port: given } = server.address() as AddressInfo;
      // "Every address" is none that a browser can open.
      const open = /^(0\.0\.0\.0|::)$/.test(address) ? "127.0.0.1" : address;
      resolve(`http://${family === "IPv6" && open === address ? `[${open}]` : open}:${given}`);
    });
  });

/** Starts a server; `url` has no slash at its end. Tests give a data folder and port 0. */
export async function startServer(changes: Partial<Settings> = {}) {
  const settings = defaultSettings(changes);
  const database = openData(settings.dataFolder);
  const tokens = new Tokens(database);
  const rooms = new Rooms(tokens);
  tokens.ended = () => rooms.recheck();

  const working = new Set<Promise<unknown>>();
  const track = (work: Promise<unknown>) => {
    const done = work
      .catch((error) => console.error("Work behind an answer failed:", error))
      .finally(() => working.delete(done));
    working.add(done);
  };

  const limits = new Limits();
  const later = (work: () => Promise<void>) => track(work());
  const answer = getRequestListener(makeApp({ settings, database, tokens, limits, later }).fetch);
  const server = createServer((request, response) => {
    for (const [name, value] of Object.entries(HEADERS)) response.setHeader(name, value);
    if (request.url?.startsWith("/api/")) response.setHeader("Cache-Control", "no-store");
    // Once the server stops, a busy page must not keep it up with one request after another.
    if (!server.listening) response.setHeader("Connection", "close");
    if (request.method === "OPTIONS") return void response.writeHead(204, PREFLIGHT).end();
    track(
      Promise.all([answer(request, response), new Promise((sent) => response.once("close", sent))]),
    );
  });
  server.on("upgrade", (request, socket, head) => rooms.admit(request, socket, head));

  const close = async () => {
    const closed = new Promise((resolve) => server.close(resolve));
    rooms.close();
    const late = wait(PATIENCE, undefined, { ref: false });
    const drained = async () => {
      while (working.size) await Promise.all(working);
    };
    await Promise.race([drained(), late]);
    // Browsers hold lines open that they never used; waiting for those would take a minute.
    server.closeAllConnections();
    await closed;
    database.close();
  };

  try {
    return { url: await listen(server, settings), close };
  } catch (error) {
    rooms.close();
    database.close();
    throw error;
  }
}
