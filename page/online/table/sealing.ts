import { fromBase64, gunzip, gzip, toBase64 } from "../../basics/gzip";
import { Refusal } from "../../basics/refusal";
import { hexOf, normalize } from "./code";

/** Every app that is to share tables has the same. */
const SALT = "lantern-table-of-tales";
const ROUNDS = 200_000;
/** A short message gains nothing by being packed. */
const LONGEST_PLAIN = 4096;
/** The copy of a campaign of years is some MB: whoever holds the code could send gigabytes. */
const LONGEST = 32 * 1024 * 1024;
const NONCE = 12;

/** A message as the server and everybody without the code see it. */
export interface Box {
  iv: string;
  ct: string;
  /** 1 when the text was packed before it was sealed. */
  z: 0 | 1;
}

export interface TableKeys {
  /** What the server knows the table by. */
  room: string;
  key: CryptoKey;
}

const utf8 = new TextEncoder();

/** Room and key both come from the code alone, so that it is all a friend needs. */
export async function derive(code: string): Promise<TableKeys> {
  const { subtle } = crypto;
  if (!subtle) {
    throw new Refusal("Playing together needs a secure address: open this page with https://.");
  }
  const letters = normalize(code);
  const digest = await subtle.digest("SHA-256", utf8.encode(`tw-room:${letters}`));
  const password = await subtle.importKey("raw", utf8.encode(letters), "PBKDF2", false, [
    "deriveKey",
  ]);
  const key = await subtle.deriveKey(
    { name: "PBKDF2", hash: "SHA-256", salt: utf8.encode(SALT), iterations: ROUNDS },
    password,
    { name: "AES-GCM", length: 256 },
    false,
    ["encrypt", "decrypt"],
  );
  return { room: hexOf(new Uint8Array(digest)).slice(0, 32), key };
}

export async function seal(key: CryptoKey, message: object): Promise<Box> {
  const text = JSON.stringify(message);
  const plain = utf8.encode(text);
  const packed = plain.length > LONGEST_PLAIN ? await gzip(text) : undefined;
  const iv = crypto.getRandomValues(new Uint8Array(NONCE));
  const sealed = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, packed ?? plain);
  return { iv: toBase64(iv.buffer), ct: toBase64(sealed), z: packed ? 1 : 0 };
}

/** Rejects whatever wasn't sealed under this key, or has been changed since. */
export async function open(key: CryptoKey, { iv, ct, z }: Box): Promise<unknown> {
  const sealed = fromBase64(ct);
  const bytes = await crypto.subtle.decrypt({ name: "AES-GCM", iv: fromBase64(iv) }, key, sealed);
  const text = z ? await gunzip(new Uint8Array(bytes), LONGEST) : new TextDecoder().decode(bytes);
  return JSON.parse(text);
}
