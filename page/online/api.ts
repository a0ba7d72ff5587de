import { isRecord, parsed } from "../basics/data";
import { Refusal } from "../basics/refusal";
import { authToken } from "./keeping";
import { server } from "./server";
import { refused } from "./session";

const NO_SERVER = "No server address yet. Settings → Account → Server address.";
const UNREACHABLE = "Can't reach the Lanternfall server. Check your internet connection.";
/**
 * Enough for years of story on a bad line. After a computer's sleep a line may be dead without a
 * word: the sync would wait for its answer as long as the page is open.
 */
const LONGEST_MS = 5 * 60_000;
const FOREIGN =
  "That answer did not come from the Lanternfall server. Check your internet connection and try again.";

interface FailureDetails {
  status?: number;
  json?: unknown;
  offline?: boolean;
}

/** Why a request to the game's server brought nothing, in a sentence for the player. */
export class ServerFailure extends Refusal {
  /** Absent when the server gave no answer. */
  readonly status: number | undefined;
  readonly json: unknown;
  /** No server was reached: the same request may succeed later. */
  readonly offline: boolean;

  constructor(message: string, { status, json = null, offline = false }: FailureDetails = {}) {
    super(message);
    this.status = status;
    this.json = json;
    this.offline = offline;
  }
}

export interface ApiOptions {
  /** Text and bytes go as they are, anything else as JSON. */
  body?: unknown;
  headers?: Record<string, string>;
  /** False keeps the account's token out of the request. */
  token?: boolean;
}

export interface Answer {
  /** null when the answer was empty or no JSON. */
  json: unknown;
  headers: Headers;
  text: string;
}

const isRaw = (body: unknown): body is BodyInit =>
  typeof body === "string" ||
  body instanceof Blob ||
  body instanceof ArrayBuffer ||
  ArrayBuffer.isView(body);

function packed({ body, headers = {} }: ApiOptions, token: string): RequestInit {
  const all = token ? { ...headers, Authorization: `Bearer ${token}` } : headers;
  if (body === undefined) return { headers: all };
  if (isRaw(body)) return { headers: all, body };
  return {
    headers: { ...all, "Content-Type": "application/json" },
    body: JSON.stringify(body),
  };
}

/** The one door to the game's server. */
export async function api(method: string, path: string, options: ApiOptions = {}): Promise<Answer> {
  const address = server();
  if (!address) throw new ServerFailure(NO_SERVER);
  const token = options.token === false ? "" : authToken();
  let response: Response;
  let text: string;
  try {
    const signal = AbortSignal.timeout(LONGEST_MS);
    response = await fetch(address + path, { method, signal, ...packed(options, token) });
    text = await response.text();
  } catch {
    throw new ServerFailure(UNREACHABLE, { offline: true });
  }
  const { status, headers } = response;
  if (status === 401) refused(token);
  if (!response.ok) {
    const json = parsed(text) ?? null;
    const told = isRecord(json) && typeof json.error === "string" ? json.error : "";
    throw new ServerFailure(told || `The server answered ${status}.`, { status, json });
  }
  // A guest network's login page answers everything with 200: nothing has been done.
  if (headers.get("Content-Type")?.startsWith("text/html")) {
    throw new ServerFailure(FOREIGN, { status, offline: true });
  }
  return {
    headers,
    text,
    // Read only when it is asked for: a campaign of years is taken as the text that it is.
    get json() {
      return parsed(text) ?? null;
    },
  };
}

/** A field without which the answer is none: taking it as empty could cost what is there. */
export function needed<Value>(
  json: unknown,
  field: string,
  fits: (value: unknown) => value is Value,
): Value {
  const value = isRecord(json) ? json[field] : undefined;
  if (!fits(value)) throw new ServerFailure(FOREIGN);
  return value;
}

/** A signed-in request for other modules; its answer is the JSON alone. */
export async function call(method: string, path: string, body?: unknown): Promise<unknown> {
  return (await api(method, path, { body })).json;
}
