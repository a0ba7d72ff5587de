/*
 * Tests how a request is sent, adapted when a service refuses part of it, and read back from the
 * stream. Each test gets a fresh fake server: it queues replies or names a refused parameter,
 * calls the connector, then looks at the requests that arrived. Where an exact response or another
 * host is needed, the test hands in its own send function instead, and nothing reaches the fake
 * server.
 */
import { beforeEach, expect, onTestFinished, test } from "vitest";
import { type FakeReply, startFakeChat } from "../../../tests/fake-chat";
import type { ChatRequest } from "./chat";
import { chat, listModels } from "./connector";
import type { Configuration } from "./providers";

let service: Awaited<ReturnType<typeof startFakeChat>>;
let master: Configuration;

beforeEach(async () => {
  service = await startFakeChat();
  onTestFinished(service.close);
  // The slashes at the end must be stripped before a path is added, or the paths expected below
  // would not match.
  const baseUrl = `${service.url}/api/gm/v1//`;
  master = { provider: "tolve", model: "talewright", baseUrl, key: "the-token" };
});

/**
 * A temperature of 0 is a real setting and has to be sent; only null and undefined leave it out.
 */
const request: ChatRequest = {
  system: "You are the Game Master.",
  messages: [{ role: "user", content: "I open the door." }],
  maxTokens: 900,
  temperature: 0,
};

test("the question goes out as it is, the answer comes in piece by piece", async () => {
  // In UTF-8 the ö takes two bytes and 竜 three, so a character cut between two chunks must still
  // come out whole.
  const pieces = ["The dör ", "opens: 竜."];
  service.next({ pieces, split: true, usage: { prompt_tokens: 12, completion_tokens: 5 } });
  const heard: string[] = [];
  const result = await chat(master, request, (piece) => heard.push(piece));
  expect(result).toEqual({ text: "The dör opens: 竜.", usage: { in: 12, out: 5 } });
  expect(heard).toEqual(pieces);

  const [sent] = service.requests;
  expect(sent?.path).toBe("/api/gm/v1/chat/completions");
  expect(sent?.headers.authorization).toBe("Bearer the-token");
  expect(sent?.body).toEqual({
    model: "talewright",
    stream: true,
    messages: [
      { role: "system", content: "You are the Game Master." },
      { role: "user", content: "I open the door." },
    ],
    max_tokens: 900,
    temperature: 0,
  });

  await chat({ ...master, key: "" }, { ...request, temperature: null });
  expect(service.requests[1]?.headers).not.toHaveProperty("authorization");
  expect(service.requests[1]?.body).not.toHaveProperty("temperature");
});

test("an answer without an end is read no further than any story goes", async () => {
  // Each piece has 11 × 5000 = 55,000 characters. Three make 165,000, and the fourth is cut to its
  // first 35,000, which fills the limit of 200,000.
  service.next({ pieces: Array(9).fill("On and on. ".repeat(5000)), end: "silence" });
  const { text } = await chat(master, request);
  expect(text).toHaveLength(200_000);
  // The server would stay silent with the connection open, so only leaving the read loop can close
  // it. The server notices a little later, hence the poll.
  await expect.poll(() => service.open).toBe(0);
});

test("a parameter that the service refuses is left out, and only that one", async () => {
  service.refused = "temperature";
  await expect(chat(master, request)).resolves.toMatchObject({ text: "The lantern flickers." });
  expect(service.requests.map(({ body }) => "temperature" in body)).toEqual([true, false]);

  // Nothing in the list of droppable parameters fits this one, so the failure is thrown after a
  // single request: two from before and this one make three.
  service.refused = "messages";
  await expect(chat(master, request)).rejects.toMatchObject({ status: 400 });
  expect(service.requests).toHaveLength(3);
});

test("a service that wants the speakers to take turns gets the same words so", async () => {
  service.next({ status: 400, error: "Conversation roles must alternate user/assistant/…" });
  const say = (role: "user" | "assistant", content: string) => ({ role, content });
  const messages = [
    say("assistant", "Rain."),
    say("user", "[ROLL RESULTS] 12"),
    say("user", "On."),
  ];
  await chat(master, { ...request, messages });
  // The story may not open with the assistant, so a user line is put before it, and the two user
  // messages in a row become one with a blank line between.
  expect(service.requests[1]?.body.messages).toEqual([
    { role: "system", content: request.system },
    say("user", expect.stringContaining("[CONTINUE]")),
    say("assistant", "Rain."),
    say("user", "[ROLL RESULTS] 12\n\nOn."),
  ]);
  // These messages take turns already, so there is nothing to change and the failure is thrown. A
  // second try would have succeeded, since only one refusal is queued.
  service.next({ status: 400, error: "Roles must alternate." });
  await expect(chat(master, request)).rejects.toMatchObject({ status: 400 });
});

test("a model that reads less gets the newest of the story, and never less than one move", async () => {
  const tooLong = { status: 400, error: "The request exceeds the available context size." };
  const messages = ["1", "2", "3", "4", "5"].map((content) => ({ role: "user" as const, content }));
  // The system message is not counted: it survives every cut.
  const sent = () => service.requests.map(({ body }) => (body.messages as unknown[]).length - 1);
  service.next(tooLong);
  service.next(tooLong);
  await chat(master, { ...request, messages });
  // Each refusal drops the older half, rounded up: of 5 messages 3 go, of the remaining 2 one
  // goes.
  expect(sent()).toEqual([5, 2, 1]);
  expect(service.requests.at(-1)?.body.messages).toEqual([
    { role: "system", content: request.system },
    messages.at(-1),
  ]);
  // Half of one message, rounded up, is that message. Nothing would be left to send, so the player
  // gets advice instead of the service's words.
  service.next(tooLong);
  await expect(chat(master, request)).rejects.toThrow("raise its context window");
});

test("the newer host gets the newer parameters, and the older ones when it refuses them", async () => {
  const bodies: Record<string, unknown>[] = [];
  const send: typeof fetch = async (_address, options) => {
    bodies.push(JSON.parse(String(options?.body)));
    // The first body is refused for its limit, the second for its usage option; the third finds no
    // entry here and is answered.
    const refused = ["max_completion_tokens", "include_usage"][bodies.length - 1];
    if (refused) return Response.json({ error: `Unknown: ${refused}` }, { status: 400 });
    return new Response('data: {"choices":[{"delta":{"content":"Yes."}}]}\n');
  };
  const newer = { ...master, baseUrl: "https://api.openai.com/v1" };
  await expect(chat(newer, request, undefined, undefined, send)).resolves.toBeTruthy();
  // Each retry starts from the body just refused, so the changes add up. The limit keeps its value
  // of 900 under the older name, while the usage option goes altogether.
  expect(bodies.map(({ model, stream, messages, ...rest }) => rest)).toEqual([
    { max_completion_tokens: 900, stream_options: { include_usage: true }, temperature: 0 },
    { max_tokens: 900, stream_options: { include_usage: true }, temperature: 0 },
    { max_tokens: 900, temperature: 0 },
  ]);
});

test.each<[FakeReply, string]>([
  [{ status: 401, error: "No." }, "Please sign in again (Settings → Account)."],
  [{ status: 429, error: "Today's limit reached." }, "Today's limit reached."],
  [{ status: 502 }, "The Lanternfall Game Master answered 502. Try again in a moment."],
])("a failure is a sentence for the player: %o", async (reply, message) => {
  service.next(reply);
  // The 502 comes without words of its own, and its detail is then an empty text.
  const { status, error = "" } = reply;
  await expect(chat(master, request)).rejects.toMatchObject({ message, status, detail: error });
});

test.each([
  [403, "Forbidden", " — check the API key in Settings."],
  [400, "Bad api_key", " — check the API key in Settings."],
  [404, "Unknown model", " — check the model name in Settings."],
  [429, "Slow down", " — rate limit or out of credit; wait a minute or check your account."],
  [500, "Oh dear", ""],
])("another service's %i is told with a hint", async (status, error, hint) => {
  service.next({ status, error });
  const message = `Lanternfall Game Master said ${status}: ${error}${hint}`;
  // Without the path of the game's own service in the address, the message names the status, the
  // service's words and a hint.
  await expect(chat({ ...master, baseUrl: service.url }, request)).rejects.toThrow(message);
});

test("an answer that breaks off, names an error or holds no words is never a reply", async () => {
  const heard: string[] = [];
  service.next({ pieces: ["The door "], end: "cut" });
  await expect(chat(master, request, (piece) => heard.push(piece))).rejects.toThrow();
  // Pieces are handed on before the end is known, so a listener may have heard words of an answer
  // that then fails.
  expect(heard).toEqual(["The door "]);

  const answering = (text: string) =>
    chat(master, request, undefined, undefined, async () => new Response(text));
  // A web page sent with status 200 passes as a success, but holds no events and so no words.
  await expect(answering("<h1>Welcome to the Golden Hotel</h1>\n")).rejects.toThrow("Try again");
  await expect(
    answering('data: {"choices":[{"delta":{"content":"The"}}]}\ndata: {"error":"Overloaded"}\n'),
  ).rejects.toThrow("Overloaded");
});

test("a stop ends the request in the middle of the answer, at the service too", async () => {
  service.next({ pieces: ["The door "], end: "silence" });
  const stop = new AbortController();
  // Stopping from within the listener makes sure that the answer has begun, and the silence after
  // it that only the stop can end it.
  const answer = chat(master, request, () => stop.abort(), stop.signal);
  await expect(answer).rejects.toMatchObject({ name: "AbortError" });
  await expect.poll(() => service.open).toBe(0);
});

test("the service's models come sorted", async () => {
  await expect(listModels(master)).resolves.toEqual(["lantern-1", "lantern-2"]);
});
