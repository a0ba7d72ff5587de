import { Readable } from "node:stream";
import { pipeline } from "node:stream/promises";
import { RESPONSE_ALREADY_SENT } from "@hono/node-server/utils/response";
import { HTTPException } from "hono/http-exception";
import { countAnswer, usageOf } from "../answers";
import { type Fields, readFields } from "../requests";
import type { Routes } from "../services";
import { hasMaster, type Settings } from "../settings";

const MOST = 8 * 1024 * 1024;
const DAY = 24 * 60;
/** What of a player's request goes on to the service; the rest could run up its owner's bill. */
const PASSED = ["messages", "max_tokens", "temperature", "stream_options"];

/**
 * The page reads these sentences to decide whether to try again by itself: "busy" and
 * "temporarily unavailable" say yes; "limit reached" and "today" say no, as any other words do.
 */
const UNAVAILABLE = "The Game Master is temporarily unavailable. Try again in a moment.";
const UNSET =
  "This server has no Game Master yet. Whoever runs it can set GM_URL, GM_KEY and GM_MODEL and start it again.";
const DAILY = "Today's limit reached: your Game Master answers again tomorrow.";
const MENDABLE = /roles must alternate|context (?:size|length|window)/i;
/** Failures of the service, and what the page is told; any other is told in the service's words. */
const FAILURES: {
  when: (status: number, detail: string) => boolean;
  as: 400 | 429 | 502;
  sentence: string;
}[] = [
  {
    when: (status) => status === 401 || status === 403,
    as: 502,
    sentence:
      "The Game Master's service refused this server's key. Whoever runs it can correct GM_KEY.",
  },
  {
    when: (status) => status === 404,
    as: 502,
    sentence:
      "The Game Master's service does not know that model. Whoever runs this server can correct GM_URL and GM_MODEL.",
  },
  {
    when: (status, detail) =>
      status === 402 || (status === 429 && /quota|billing|credit/i.test(detail)),
    as: 429,
    sentence: "Limit reached: the Game Master's service wants to be paid before it goes on.",
  },
  {
    when: (status) => status === 429,
    as: 429,
    sentence: "The Game Master is busy. Try again in a moment.",
  },
  {
    // Some report a request that they can't take as their own fault: the page can mend that one.
    when: (status, detail) =>
      status < 400 || status === 408 || (status >= 500 && !MENDABLE.test(detail)),
    as: 502,
    sentence: UNAVAILABLE,
  },
];

const refusal = async (answer: Response, { masterKey }: Settings): Promise<HTTPException> => {
  const text = await answer.text().catch(() => "");
  const row = FAILURES.find(({ when }) => when(answer.status, text));
  if (row) return new HTTPException(row.as, { message: row.sentence });
  // The page leaves out the parameter that these words name, and asks again.
  const detail = detailOf(masterKey ? text.replaceAll(masterKey, "…") : text);
  const message = detail || "The Game Master's service did not accept the request.";
  return new HTTPException(400, { message });
};

const detailOf = (text: string): string => {
  try {
    const { error, message } = JSON.parse(text) ?? {};
    const detail = typeof error === "string" ? error : (error?.message ?? message);
    return typeof detail === "string" ? detail.slice(0, 300) : "";
  } catch {
    return "";
  }
};

export const gameMasterRoutes: Routes = (app, { settings, database, tokens, limits }) => {
  /** Learned from the service's first refusal, so that later requests are not sent twice. */
  let knownName = "max_tokens";

  const send = (fields: Fields, limitName: string, signal: AbortSignal) => {
    const { max_tokens: most, ...rest } = fields;
    const body = { model: settings.masterModel, stream: true, ...rest, [limitName]: most };
    return fetch(`${settings.masterUrl}/chat/completions`, {
      method: "POST",
      headers: {
        "Content-Type": "application/json",
        // A packed stream would hold words back until a block is full.
        "Accept-Encoding": "identity",
        ...(settings.masterKey && { Authorization: `Bearer ${settings.masterKey}` }),
      },
      body: JSON.stringify(body),
      signal,
    });
  };

  const ask = async (fields: Fields, signal: AbortSignal): Promise<Response> => {
    const sentName = knownName;
    const answer = await send(fields, sentName, signal);
    if (answer.status !== 400 || sentName !== "max_tokens") return answer;
    if (!/max_completion_tokens/.test(await answer.clone().text())) return answer;
    knownName = "max_completion_tokens";
    return send(fields, knownName, signal);
  };

  app.get("/api/gm/v1/models", (request) => {
    tokens.need(request);
    // The page asks for its Game Master by this name; which model answers is the server's affair.
    const data = hasMaster(settings) ? [{ id: "talewright", object: "model" }] : [];
    return request.json({ object: "list", data });
  });

  app.post("/api/gm/v1/chat/completions", async (request) => {
    const account = tokens.need(request);
    if (!hasMaster(settings)) throw new HTTPException(501, { message: UNSET });
    const fields = await readFields(request, MOST);
    const most = settings.masterDaily || Number.POSITIVE_INFINITY;
    const giveBack = limits.take(`answers ${account.id}`, most, DAY);
    if (!giveBack) throw new HTTPException(429, { message: DAILY });
    const { outgoing } = request.env;
    const gone = new AbortController();
    outgoing.once("close", () => gone.abort());
    const passed = Object.fromEntries(PASSED.map((name) => [name, fields[name]]));
    let answer: Response;
    try {
      answer = await ask(passed, gone.signal);
    } catch (error) {
      if (gone.signal.aborted) return RESPONSE_ALREADY_SENT;
      giveBack();
      const { code } = ((error as Error).cause ?? {}) as NodeJS.ErrnoException;
      console.error(`The Game Master's service cannot be reached (${code ?? "no reason given"}).`);
      throw new HTTPException(502, { message: UNAVAILABLE });
    }
    const type = answer.headers.get("Content-Type") ?? "text/event-stream";
    // A login page or a proxy's notice is no answer, whatever its status says.
    if (!answer.ok || !answer.body || type.startsWith("text/html")) {
      giveBack();
      console.error(`The Game Master's service answered ${answer.status}.`);
      throw await refusal(answer, settings);
    }
    outgoing.writeHead(200, { "Content-Type": type, "X-Accel-Buffering": "no" });
    outgoing.flushHeaders();
    // When the service breaks off, this closes the player's line too: a whole end would make half
    // an answer look finished.
    const { through, used } = usageOf();
    await pipeline(Readable.fromWeb(answer.body as never), through, outgoing).catch(() => {});
    countAnswer(database, settings, account.id, used());
    return RESPONSE_ALREADY_SENT;
  });
};
