/**
 * A chat service for tests: answers any `…/chat/completions` with a stream of server-sent events
 * and any `…/models` with a list, as scripted.
 *
 *   const chat = await startFakeChat();
 *   chat.next({ pieces: ["The door ", "opens."] });    // one reply for each request, in order
 *   chat.next({ status: 502 }, { pieces: ["Again."] });
 *   chat.refused = "temperature";                      // 400 while a request holds that field
 *   … send requests to chat.url (the game's server takes it as GM_URL) …
 *   chat.requests[0].body.messages
 *   await chat.close();
 *
 * With nothing scripted it says "The lantern flickers." For the page's own way of reading
 * failures, use `${chat.url}/api/gm/v1` as the base address.
 */
import { createServer, type IncomingHttpHeaders, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { setTimeout as wait } from "node:timers/promises";

export interface FakeReply {
  /** The texts of the stream's events. */
  pieces?: string[];
  /** Milliseconds before each piece. */
  pause?: number;
  /** Sends every byte by itself, so that characters and lines arrive split. */
  split?: boolean;
  /** After the pieces: a proper end, a broken line, or nothing more until the caller gives up. */
  end?: "whole" | "cut" | "silence";
  usage?: { prompt_tokens: number; completion_tokens: number };
  /** A failure in place of a stream: with `error` as JSON, without it as a page of markup. */
  status?: number;
  error?: string;
}

export interface FakeRequest {
  path: string;
  headers: IncomingHttpHeaders;
  body: Record<string, unknown>;
}

const CORS = {
  "Access-Control-Allow-Origin": "*",
  "Access-Control-Allow-Headers": "*, Authorization",
};

function fail(response: ServerResponse, status: number, error?: string): void {
  const type = error === undefined ? "text/html" : "application/json";
  response.writeHead(status, { ...CORS, "Content-Type": type });
  response.end(
    error === undefined ? "<h1>Bad luck</h1>" : JSON.stringify({ error: { message: error } }),
  );
}

async function stream(response: ServerResponse, reply: FakeReply): Promise<void> {
  response.writeHead(200, { ...CORS, "Content-Type": "text/event-stream" });
  response.flushHeaders();
  const say = async (event: unknown) => {
    const line = Buffer.from(
      `data: ${typeof event === "string" ? event : JSON.stringify(event)}\n\n`,
    );
    if (!reply.split) return void response.write(line);
    for (const byte of line) {
      response.write(Buffer.of(byte));
      // A turn of the loop between them, or the bytes would leave together.
      await wait(0);
    }
  };
  for (const content of reply.pieces ?? []) {
    if (reply.pause) await wait(reply.pause);
    await say({ choices: [{ delta: { content } }] });
  }
  if (reply.end === "silence") return;
  if (reply.end === "cut") {
    // The pieces get a moment to leave before the line goes.
    await wait(20);
    response.destroy();
    return;
  }
  if (reply.usage) await say({ choices: [], usage: reply.usage });
  await say("[DONE]");
  response.end();
}

export async function startFakeChat() {
  const replies: FakeReply[] = [];
  const chat = {
    url: "",
    requests: [] as FakeRequest[],
    refused: "",
    /** How many answers are being written right now. */
    open: 0,
    next: (...more: FakeReply[]) => void replies.push(...more),
    close: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
  const server = createServer(async (request, response) => {
    const path = request.url ?? "";
    if (request.method === "OPTIONS") return void response.writeHead(204, CORS).end();
    if (path.endsWith("/models")) {
      response.writeHead(200, { ...CORS, "Content-Type": "application/json" });
      return void response.end(
        JSON.stringify({ data: [{ id: "lantern-2" }, { id: "lantern-1" }] }),
      );
    }
    let text = "";
    for await (const piece of request.setEncoding("utf8")) text += piece;
    const body = JSON.parse(text);
    chat.requests.push({ path, headers: request.headers, body });
    if (chat.refused && chat.refused in body) {
      const hint = chat.refused === "max_tokens" ? " Use 'max_completion_tokens' instead." : "";
      return fail(response, 400, `Unsupported parameter: '${chat.refused}'.${hint}`);
    }
    const reply = replies.shift() ?? { pieces: ["The lantern ", "flickers."] };
    if (reply.status) return fail(response, reply.status, reply.error);
    chat.open++;
    response.on("close", () => chat.open--);
    await stream(response, reply);
  });
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  chat.url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return chat;
}
