/*
 * Puts a fake chat service behind the test server and checks what passes through in both
 * directions. `table` starts both and signs a player in; a test then tells the fake with
 * `chat.next` how to reply, asks through the server, and looks at the answer or at what the fake
 * received. A reply set this way has to be set before the question it is meant for.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { type FakeReply, startFakeChat } from "../tests/fake-chat";
import type { Settings } from "./settings";
import { testServer } from "./testing";

const PATH = "/api/gm/v1/chat/completions";
/**
 * The `extra` field is there to show that messages go on whole, even with parts the server does
 * not know.
 */
const messages = [
  { role: "system", content: "You are the Game Master." },
  { role: "user", content: "I open the door.", extra: [1] },
];
const question = { model: "talewright", stream: true, messages, max_tokens: 900, temperature: 0 };

async function table(changes: Partial<Settings> = {}) {
  const chat = await startFakeChat();
  onTestFinished(chat.close);
  const settings = { masterUrl: chat.url, masterKey: "secret-key", masterModel: "lantern-1" };
  const server = await testServer({ ...settings, ...changes });
  const { call, token } = await server.player("Mira");
  // Uses `fetch` directly, because these tests need the open stream and a way to abort it, while
  // `call` hands back the finished text.
  const ask = (signal?: AbortSignal) =>
    fetch(server.url + PATH, {
      method: "POST",
      headers: { Authorization: `Bearer ${token}` },
      body: JSON.stringify(question),
      signal: signal ?? null,
    });
  return { chat, server, call, ask };
}

test("without settings the server says which are missing, and only players may ask", async () => {
  const { call, player } = await testServer();
  expect((await call("GET", "/api/health")).json).toEqual({ ok: true, gm: false });
  expect((await call("POST", PATH, question)).status).toBe(401);
  const answer = await (await player("Mira")).call("POST", PATH, question);
  expect(answer.status).toBe(501);
  expect(answer.json.error).toMatch(/GM_URL, GM_KEY and GM_MODEL/);
});

test("the question goes on under the server's key and model, its messages unchanged", async () => {
  const { chat, server, call } = await table();
  expect((await server.call("GET", "/api/health")).json).toEqual({ ok: true, gm: true });
  const answer = await call("POST", PATH, { ...question, tools: ["costly"] });
  expect(answer.text).toContain('"The lantern "');
  expect(answer.text).toMatch(/\[DONE\]\s*$/);
  const [{ headers, body }] = chat.requests as [(typeof chat.requests)[0]];
  expect(headers.authorization).toBe("Bearer secret-key");
  // The model is swapped for the server's own and `tools` is dropped, so a player cannot add
  // costly options. The page goes on seeing only the name "talewright", as the list of models
  // below shows.
  expect(body).toEqual({ ...question, model: "lantern-1" });
  expect((await call("GET", "/api/gm/v1/models")).json.data).toMatchObject([{ id: "talewright" }]);
});

test("a piece arrives while the service is still writing, and a player who leaves ends it", async () => {
  const { chat, ask } = await table();
  chat.next({ pieces: ["é"], split: true, end: "silence" });
  const leave = new AbortController();
  // The decoder keeps the first byte of a character until the rest arrives, so an "é" cut between
  // two chunks still comes out whole.
  const reader = (await ask(leave.signal)).body!.pipeThrough(new TextDecoderStream()).getReader();
  let text = "";
  // A blank line ends an event of the stream. The service stays silent after this piece, so a
  // server that waited for the whole answer would leave this loop hanging.
  while (!text.includes("\n\n")) text += (await reader.read()).value;
  expect(text).toContain('"content":"é"');
  expect(chat.open).toBe(1);
  leave.abort();
  // The abort travels through two connections, so the closing is waited for and not expected at
  // once.
  await vi.waitFor(() => expect(chat.open).toBe(0));
});

test("when the service breaks off, so does the answer", async () => {
  const { chat, ask } = await table();
  // Once before any piece and once after the first. The status 200 is already sent by then, so
  // only a broken body can tell the page that the story is incomplete.
  for (const pieces of [[], ["The door "]]) {
    chat.next({ pieces, end: "cut" });
    const answer = await ask();
    expect(answer.status).toBe(200);
    await expect(answer.text()).rejects.toThrow();
  }
});

test("the service's failures reach the page in words that steer its next try", async () => {
  const { chat, call } = await table();
  const again = /busy|temporarily unavailable/;
  // Matches only a message with none of these words, for failures that another try would not mend.
  const never = /^(?!.*(busy|unavailable|temporarily|network|timeout))/;
  // The two kinds of 429 differ only in their words: "Slow down" invites another try, a used-up
  // quota does not. A 200 without an answer counts as a failure, and the key is cut out of any
  // message that is passed on.
  const cases: [FakeReply, number, RegExp][] = [
    [{ status: 502 }, 502, again],
    [{ status: 500, error: "secret-key" }, 502, again],
    [{ status: 429, error: "Slow down" }, 429, again],
    [{ status: 200 }, 502, again],
    [{ status: 429, error: "You exceeded your current quota" }, 429, /^Limit reached/],
    [{ status: 401, error: "Bad key secret-key" }, 502, never],
    [{ status: 403 }, 502, never],
    [{ status: 404 }, 502, never],
    [{ status: 400, error: "Bad temperature for secret-key" }, 400, /^Bad temperature for …$/],
  ];
  for (const [reply, status, words] of cases) {
    chat.next(reply);
    const answer = await call("POST", PATH, question);
    expect([answer.status, answer.json.error]).toEqual([status, expect.stringMatching(words)]);
    expect(answer.text).not.toContain("secret-key");
  }
  // With the service gone, the connection itself fails, and that too must read as passing trouble.
  await chat.close();
  expect((await call("POST", PATH, question)).json.error).toMatch(again);
});

test("a service that wants the limit under its newer name gets it, from then on at once", async () => {
  const { chat, call } = await table();
  chat.refused = "max_tokens";
  // The first two ask at once: both have to learn it.
  const first = [call("POST", PATH, question), call("POST", PATH, question)];
  expect((await Promise.all(first)).map(({ status }) => status)).toEqual([200, 200]);
  expect((await call("POST", PATH, question)).status).toBe(200);
  // Two questions refused, the same two sent again with the new name, and the third right at the
  // first try: 2 + 2 + 1.
  expect(chat.requests).toHaveLength(5);
  expect(chat.requests.at(-1)?.body).toMatchObject({ max_completion_tokens: 900 });
});

test("a daily limit holds for each account, and only answers count", async () => {
  const { chat, server, call } = await table({ masterDaily: 1 });
  // The failed question must not use up the day's single try: the second one still succeeds and
  // only the third is refused. Tomas then has a try of his own.
  chat.next({ status: 502 });
  expect((await call("POST", PATH, question)).status).toBe(502);
  expect((await call("POST", PATH, question)).status).toBe(200);
  expect((await call("POST", PATH, question)).json.error).toMatch(/^Today's limit reached/);
  const { call: asTomas } = await server.player("Tomas");
  expect((await asTomas("POST", PATH, question)).status).toBe(200);
});
