import { existsSync, mkdirSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const NAME = /^[a-z0-9-]+\.webp$/;
const ADDRESS = /^twasset:\/\/appearance\/([a-z0-9-]+\.webp)$/;
const SMALLEST = 16;
const LARGEST = 4 * 1024 * 1024;

const shipped = (name: string, pageFolder: string): string =>
  join(pageFolder, "art", "appearance", name);

/**
 * The file of a studio picture's address; nothing for any other address. It is matched as it
 * stands, before any decoding, so that no name can hold a folder step.
 */
export function resolveAppearanceAsset(
  address: unknown,
  pageFolder: string,
  packFolder?: string,
): string | undefined {
  const [, name] = (typeof address === "string" && ADDRESS.exec(address)) || [];
  if (!name) return undefined;
  const own = shipped(name, pageFolder);
  const downloaded = packFolder && join(packFolder, name);
  return downloaded && !existsSync(own) && existsSync(downloaded) ? downloaded : own;
}

/** The names of studio pictures that are neither shipped nor downloaded. */
export function missingAppearanceAssets(
  names: unknown,
  pageFolder: string,
  packFolder: string,
): string[] {
  if (!Array.isArray(names)) return [];
  return names.filter(
    (name) =>
      typeof name === "string" &&
      NAME.test(name) &&
      !existsSync(shipped(name, pageFolder)) &&
      !existsSync(join(packFolder, name)),
  );
}

function bytesOf(given: unknown): Buffer {
  if (ArrayBuffer.isView(given)) {
    return Buffer.from(given.buffer, given.byteOffset, given.byteLength);
  }
  return given instanceof ArrayBuffer ? Buffer.from(given) : Buffer.alloc(0);
}

/** Keeps a downloaded picture, whole or not at all. */
export function saveAppearanceAsset(name: unknown, given: unknown, packFolder: string): true {
  if (typeof name !== "string" || !NAME.test(name)) throw new Error("Not a studio picture name");
  const bytes = bytesOf(given);
  if (bytes.length < SMALLEST || bytes.length > LARGEST) throw new Error("Not a studio picture");
  const marks = bytes.toString("latin1", 0, 4) + bytes.toString("latin1", 8, 12);
  if (marks !== "RIFFWEBP") throw new Error("Not a WebP picture");
  mkdirSync(packFolder, { recursive: true });
  const part = join(packFolder, `${name}.part`);
  writeFileSync(part, bytes);
  renameSync(part, join(packFolder, name));
  return true;
}
