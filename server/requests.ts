import type { IncomingMessage } from "node:http";
import { promisify } from "node:util";
import { gunzip, gzip } from "node:zlib";
import type { HttpBindings } from "@hono/node-server";
import type { Context } from "hono";
import { HTTPException } from "hono/http-exception";
import type { Settings } from "./settings";
import { turns } from "./turns";

export type Request = Context<{ Bindings: HttpBindings }>;

const unpack = promisify(gunzip);
const pack = promisify(gzip);
const MB = 1024 * 1024;
/** The largest campaign or chapter, unpacked. */
const MOST_STORY = 64 * MB;

/** A small story can unpack to a thousand times its size: many at once would fill the memory. */
const inTurn = turns(4);

const tooLarge = () => new HTTPException(413, { message: "That is too large for the server." });

/**
 * So many times too large, an upload is still heard out and thrown away: a line that closes
 * while the page sends would take the refusal with it.
 */
const HEARD_OUT = 4;

async function collect(incoming: IncomingMessage, most: number): Promise<Buffer> {
  if (Number(incoming.headers["content-length"]) > most * HEARD_OUT) throw tooLarge();
  const pieces: Buffer[] = [];
  let size = 0;
  try {
    // Left to itself the loop would close the line when it stops early, and with it the refusal.
    const arriving: AsyncIterable<Buffer> = incoming.iterator({ destroyOnReturn: false });
    for await (const piece of arriving) {
      size += piece.length;
      if (size > most * HEARD_OUT) break;
      if (size <= most) pieces.push(piece);
      else pieces.length = 0;
    }
  } catch {
    throw new HTTPException(400, { message: "The upload broke off. Try again." });
  }
  if (size > most) throw tooLarge();
  return Buffer.concat(pieces);
}

/** A body as it was before it was packed, and packed when it came so; `most` holds for both. */
async function unpacked(request: Request, body: Buffer, most: number) {
  const encoding = request.req.header("Content-Encoding")?.toLowerCase() ?? "identity";
  if (encoding === "identity") return { plain: body, packed: undefined };
  if (encoding !== "gzip") {
    throw new HTTPException(415, { message: "The server unpacks gzip only." });
  }
  try {
    return { plain: await unpack(body, { maxOutputLength: most }), packed: body };
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === "ERR_BUFFER_TOO_LARGE") throw tooLarge();
    throw new HTTPException(400, { message: "The upload arrived damaged. Try again." });
  }
}

/** A story's text, checked by `good` and packed for keeping. */
export async function readStory(
  request: Request,
  good: (text: Buffer) => Promise<boolean> = async () => true,
) {
  const body = await collect(request.env.incoming, MOST_STORY);
  return inTurn(async () => {
    const { plain, packed } = await unpacked(request, body, MOST_STORY);
    if (!(await good(plain))) {
      throw new HTTPException(400, { message: "The upload arrived damaged. Try again." });
    }
    return packed ?? (await pack(plain));
  });
}

/** Answers a kept text as it was sent, and unpacks it only for those who cannot. */
export function answerStory(request: Request, packed: Buffer, type: string) {
  request.header("Content-Type", type);
  request.header("Vary", "Accept-Encoding");
  const takesPacked = /\bgzip\b/i.test(request.req.header("Accept-Encoding") ?? "");
  const bytes = new Uint8Array(packed);
  if (!takesPacked) {
    return request.body(new Blob([bytes]).stream().pipeThrough(new DecompressionStream("gzip")));
  }
  request.header("Content-Encoding", "gzip");
  return request.body(bytes);
}

export type Fields = Record<string, unknown>;

/** As a value an empty list takes fifty times its two signs, and everybody waits while it is read. */
const MOST_PARTS = 100_000;

/** Whether a text holds more lists and records than any page sends, those told of in words included. */
export function isCrowded(text: Buffer): boolean {
  let parts = 0;
  for (const sign of ["[", "{"]) {
    for (let at = text.indexOf(sign); at >= 0; at = text.indexOf(sign, at + 1)) {
      if (++parts > MOST_PARTS) return true;
    }
  }
  return false;
}

export async function readFields(request: Request, most = MB / 16): Promise<Fields> {
  const body = await collect(request.env.incoming, most);
  const { plain } = await unpacked(request, body, most);
  if (isCrowded(plain)) throw tooLarge();
  let fields: unknown;
  try {
    fields = JSON.parse(plain.toString());
  } catch {
    // The parser's own message quotes the text, and a password may stand in it.
  }
  if (typeof fields !== "object" || fields === null || Array.isArray(fields)) {
    throw new HTTPException(400, { message: "The server could not read that request." });
  }
  return fields as Fields;
}

/** A field's text; anything else counts as nothing typed. */
export const textOf = (fields: Fields, name: string, most = Number.POSITIVE_INFINITY): string => {
  const value = fields[name];
  return typeof value === "string" ? value.slice(0, most) : "";
};

/** Who is asking, as far as limits care. One IPv6 home has endless addresses, but one network. */
export function addressOf(request: Request, { behindProxy }: Settings): string {
  // Only the last entry is the proxy's own word; those before it are the sender's.
  const told = behindProxy && request.req.header("X-Forwarded-For")?.split(",").at(-1)?.trim();
  const address = told || request.env.incoming.socket.remoteAddress || "";
  const short = /\d+(\.\d+){3}/.exec(address)?.[0];
  if (short) return short;
  const [head = [], tail] = address.split("::").map((part) => part.split(":").filter(Boolean));
  const zeros = tail ? Array<string>(Math.max(0, 8 - head.length - tail.length)).fill("0") : [];
  return [...head, ...zeros, ...(tail ?? [])].slice(0, 4).join(":");
}
