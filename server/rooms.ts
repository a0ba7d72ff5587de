import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";
import { isCrowded } from "./requests";
import { hashToken, type Tokens } from "./tokens";

const MB = 1024 * 1024;
/** A sealed copy of a long campaign is some MB. */
const MOST_FRAME = 16 * MB;
/** What may wait for one slow member before it is let go; its app comes back by itself. */
const MOST_WAITING = 64 * MB;
const MOST_MEMBERS = 32;
const BEAT = 30_000;

interface Member {
  socket: WebSocket;
  account: string;
  token: string;
  /** Whether it has answered the last beat. */
  heard: boolean;
}

/** Closes both ends: a caller that never closes its own would keep the server from stopping. */
const refuse = (socket: Duplex, status: string) =>
  socket.end(`HTTP/1.1 ${status}\r\nConnection: close\r\nContent-Length: 0\r\n\r\n`, () =>
    socket.destroy(),
  );

/** The frame under its sender's account, as bytes that all members share; nothing for no frame. */
function stamped(text: Buffer, account: string): Buffer | undefined {
  if (isCrowded(text)) return undefined;
  try {
    const frame: unknown = JSON.parse(text.toString());
    if (typeof frame !== "object" || frame === null || Array.isArray(frame)) return undefined;
    // Last, so that it stands over any `uid` the sender wrote.
    return Buffer.from(JSON.stringify({ ...frame, uid: account }));
  } catch {
    // No JSON, or nested so deep that it can be read but not written.
    return undefined;
  }
}

/** Passes sealed frames between the apps at a table. It opens, keeps and logs none of them. */
export class Rooms {
  readonly #rooms = new Map<string, Set<Member>>();
  readonly #sockets = new WebSocketServer({ noServer: true, maxPayload: MOST_FRAME });
  readonly #tokens: Tokens;
  readonly #beat = setInterval(() => this.#listen(), BEAT);

  constructor(tokens: Tokens) {
    this.#tokens = tokens;
  }

  /** Lets a connection into "/room/<name>?token=<token>", or closes it. */
  admit(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    // Without a listener a broken line would end the whole server.
    socket.on("error", () => {});
    const [, name, query] = /^\/room\/([\w-]{1,100})\?(.*)$/.exec(request.url ?? "") ?? [];
    if (!name) return void refuse(socket, "404 Not Found");
    const token = hashToken(new URLSearchParams(query).get("token") ?? "");
    let account: string | undefined;
    try {
      account = this.#tokens.holder(token)?.id;
    } catch (error) {
      // Behind an upgrade nobody else catches it, and it would end the whole server.
      console.error("A room could not be entered:", error);
      return void refuse(socket, "503 Service Unavailable");
    }
    if (!account) return void refuse(socket, "401 Unauthorized");
    if ((this.#rooms.get(name)?.size ?? 0) >= MOST_MEMBERS) {
      return void refuse(socket, "409 Conflict");
    }
    this.#sockets.handleUpgrade(request, socket, head, (open) =>
      this.#join(name, { socket: open, account, token, heard: true }),
    );
  }

  #join(name: string, member: Member): void {
    const room = this.#rooms.get(name) ?? new Set();
    this.#rooms.set(name, room.add(member));
    member.socket.on("message", (data, binary) => {
      if (!binary) this.#pass(room, member, data as Buffer);
    });
    member.socket.on("pong", () => {
      member.heard = true;
    });
    member.socket.on("error", () => member.socket.terminate());
    member.socket.on("close", () => {
      room.delete(member);
      if (!room.size && this.#rooms.get(name) === room) this.#rooms.delete(name);
    });
  }

  #pass(room: Set<Member>, sender: Member, text: Buffer): void {
    const frame = stamped(text, sender.account);
    if (!frame) return;
    for (const { socket } of room) {
      if (socket === sender.socket) continue;
      if (socket.bufferedAmount > MOST_WAITING) socket.terminate();
      else socket.send(frame, { binary: false });
    }
  }

  *#members(): Iterable<Member> {
    for (const room of this.#rooms.values()) yield* room;
  }

  /** A line that died without a word would otherwise stay at the table for hours. */
  #listen(): void {
    for (const member of this.#members()) {
      if (!member.heard) member.socket.terminate();
      member.heard = false;
      member.socket.ping();
    }
  }

  /** Closes the connections whose sign-in has ended. */
  recheck(): void {
    for (const { socket, token } of this.#members()) {
      if (!this.#tokens.holder(token)) socket.close(1008, "Signed out");
    }
  }

  close(): void {
    clearInterval(this.#beat);
    this.#sockets.close();
    for (const { socket } of this.#members()) {
      socket.close(1001, "The server stops");
      // An app that is asleep never says goodbye.
      setTimeout(() => socket.terminate(), 1000).unref();
    }
  }
}
