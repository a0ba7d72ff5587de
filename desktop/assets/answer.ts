/*
 * Resolves a `twasset` address to a file and streams it back. An address is first tried as a
 * studio picture, and otherwise looked up under the page folder's `vendor` directory. The path is
 * then checked on disk, so a refused address, a missing file and a folder all end in the same 404.
 * An exception while the answer is being prepared becomes a 500.
 */
import { createReadStream, statSync } from "node:fs";
import { extname, join, resolve, sep } from "node:path";
import { Readable } from "node:stream";
import { resolveAppearanceAsset } from "./studio-pictures";

export const ASSET_TYPES: Readonly<Record<string, string>> = {
  ".js": "text/javascript",
  ".mjs": "text/javascript",
  ".wasm": "application/wasm",
  ".json": "application/json",
  ".onnx": "application/octet-stream",
  ".txt": "text/plain",
  ".webp": "image/webp",
};
const OTHER_TYPE = "application/octet-stream";

const FOR_ALL = { "access-control-allow-origin": "*" };

/** The file that an address may be answered with: nothing outside its folder. */
function fileOf(address: string, pageFolder: string, packFolder: string): string | undefined {
  const picture = resolveAppearanceAsset(address, pageFolder, packFolder);
  if (picture) return picture;
  const { host, pathname } = new URL(address);
  const vendor = join(pageFolder, "vendor");
  // Decoding comes first, so that an encoded `../` is already a real folder step when the check
  // below sees it. Leading slashes go because `resolve` would take an absolute path and drop
  // `vendor`.
  const file = resolve(vendor, decodeURIComponent(pathname).replace(/^\/+/, ""));
  // The separator keeps out a sibling folder whose name merely starts with `vendor`.
  return host === "app" && file.startsWith(vendor + sep) ? file : undefined;
}

/** Answers a request to the scheme `twasset`: large files that the page only reads. */
export function answerAsset(address: string, pageFolder: string, packFolder: string): Response {
  try {
    const file = fileOf(address, pageFolder, packFolder);
    const found = file ? statSync(file, { throwIfNoEntry: false }) : undefined;
    if (!file || !found?.isFile()) {
      return new Response("Not found", { status: 404, headers: FOR_ALL });
    }
    const stream = Readable.toWeb(createReadStream(file)) as ReadableStream<Uint8Array>;
    return new Response(stream, {
      headers: {
        ...FOR_ALL,
        "content-type": ASSET_TYPES[extname(file).toLowerCase()] ?? OTHER_TYPE,
        "content-length": String(found.size),
      },
    });
  } catch {
    return new Response("Error", { status: 500, headers: FOR_ALL });
  }
}
