import { isRecord } from "../../basics/data";
import { heavy } from "../../campaign/heavy";
import { type ApiOptions, api, needed, ServerFailure } from "../api";
import { authToken } from "../keeping";
import type { Link } from "./device";

const isList = (value: unknown): value is { id: string; rev: number }[] =>
  Array.isArray(value) &&
  value.every((one) => isRecord(one) && typeof one.id === "string" && Number.isInteger(one.rev));

const isRevision = (value: unknown): value is number => Number.isInteger(value);

const NOT_THERE = 404;

async function found<Result>(request: Promise<Result>): Promise<Result | undefined> {
  try {
    return await request;
  } catch (error) {
    if (error instanceof ServerFailure && error.status === NOT_THERE) return undefined;
    throw error;
  }
}

/** Throws once another account, or none, is signed in: a run belongs to the one it began with. */
export function sameAccount(): () => void {
  const token = authToken();
  return () => {
    if (authToken() !== token) throw new ServerFailure("You have signed out.", { status: 401 });
  };
}

/** The road to the campaigns of the account that is signed in now. */
export function linkHere(check: () => void): Link {
  const ask: typeof api = async (method, path, options) => {
    check();
    const answer = await api(method, path, options);
    check();
    return answer;
  };
  const place = (uid: string): string => `/api/campaigns/${encodeURIComponent(uid)}`;
  const chapterPlace = (uid: string, name: string): string =>
    `${place(uid)}/chapters/${encodeURIComponent(name)}`;

  return {
    // An answer without a list is none: taken as an empty one, all would count as deleted.
    list: async () => needed((await ask("GET", "/api/campaigns")).json, "campaigns", isList),
    download: async (uid) => (await found(ask("GET", place(uid))))?.text,
    async upload(uid, text, base) {
      const packed = await heavy("gzip", text);
      const headers: ApiOptions["headers"] = {
        "Content-Type": "application/json",
        "If-Match": String(base),
        ...(packed && { "Content-Encoding": "gzip" }),
      };
      const { json } = await ask("PUT", place(uid), { body: packed ?? text, headers });
      return needed(json, "rev", isRevision);
    },
    chapter: async (uid, name) => (await found(ask("GET", chapterPlace(uid, name))))?.text ?? null,
    async sendChapter(uid, name, text) {
      const headers = { "Content-Type": "text/plain" };
      await ask("PUT", chapterPlace(uid, name), { body: text, headers });
    },
  };
}
