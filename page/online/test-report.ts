/*
 * Sends a player's test report to the server as JSON, together with the version of the program,
 * gzipped where that works.
 */
import type { Loose } from "../basics/data";
import { gzip } from "../basics/gzip";
import { BUILD, RELEASE, VERSION } from "../campaign/release";
import { api } from "./api";
import { signedIn } from "./session";

function versionText(): string {
  const build = BUILD && BUILD !== "dev" ? ` (${BUILD})` : "";
  return `${RELEASE} · ${VERSION}${build}`;
}

/** Sends a test report as the player has read it; `extra` says what kind it is. */
export async function sendReport(text: string, extra: Loose = {}): Promise<unknown> {
  // `text` and `version` stand after the spread, so `extra` can't replace them.
  const json = JSON.stringify({ ...extra, text, version: versionText() });
  const packed = await gzip(json);
  const headers: Record<string, string> = { "Content-Type": "application/json" };
  // Without a packed body the plain JSON goes out, and must not be labelled gzip.
  if (packed) headers["Content-Encoding"] = "gzip";
  const answer = await api("POST", "/api/reports", {
    body: packed ?? json,
    headers,
    token: signedIn(),
  });
  return answer.json;
}
