/*
 * Takes sign-in, chat and token renewal through a local server that plays both the sign-in service
 * and the API. The server notes each request in `asked` and answers from the queue that a test put
 * into `answers`, or else from `usual`. `browse` plays the player's browser and follows the
 * redirect back to the callback listener. This state is shared by the tests, and `beforeEach`
 * clears the notes and queues and starts a new server.
 */
import { generateKeyPairSync, sign } from "node:crypto";
import { once } from "node:events";
import { readFileSync, writeFileSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test } from "vitest";
import type { Cipher } from "../safety/secrets";
import { testFolder } from "../testing";
import { createChatGpt } from ".";
import { accountFile } from "./accounts";
import { alternate } from "./chat";
import { mainProcessMasters } from "./masters";

const ALL = "openid chatgpt.tokens.use.direct";
/**
 * Made once for all tests. The private half signs the identity tokens and the public half is
 * served as the key list, so signatures are really verified.
 */
const { privateKey, publicKey } = generateKeyPairSync("rsa", { modulusLength: 2048 });
const home = testFolder();

/** The sign-in service and the API in one: what they are asked, and what they answer instead. */
const asked: { path: string; form: URLSearchParams; text: string; token?: string | undefined }[] =
  [];
/**
 * Each entry serves one request to its path, so two refusals need two entries.
 */
const answers = new Map<string, { status?: number; body: unknown }[]>();
/**
 * `browse` fills in the nonce, and an empty `iss` stands for the address of the running server.
 */
const identity = { sub: "mira", aud: "own-client", nonce: "", iss: "" };
/**
 * Goes out as `expires_in`. `beforeEach` doesn't reset it, so a test that changes it has to put it
 * back.
 */
const tokens = { seconds: 3600 };
let server: Server;
let issuer = "";

const base64 = (value: object): string => Buffer.from(JSON.stringify(value)).toString("base64url");

/**
 * Header and claims are encoded and joined by a dot, and the signature covers exactly that text.
 * `kid` has to match the entry in the key list. `exp` is in seconds, one minute ahead.
 */
function identityToken(): string {
  const claims = { ...identity, iss: identity.iss || issuer, email: "mira@example.org" };
  const exp = Date.now() / 1000 + 60;
  const told = `${base64({ alg: "RS256", kid: "k1" })}.${base64({ ...claims, exp })}`;
  return `${told}.${sign("RSA-SHA256", Buffer.from(told), privateKey).toString("base64url")}`;
}

/**
 * Functions, because the answers depend on the issuer, the identity and the count of requests at
 * that moment. A request is noted before it is answered, so the third one, if it asks for tokens,
 * gets `access 3` and `refresh 3`.
 */
const usual: Record<string, () => unknown> = {
  "/.well-known/jwks.json": () => ({
    keys: [{ kid: "k1", ...publicKey.export({ format: "jwk" }) }],
  }),
  "/api/accounts/oauth/token": () => ({
    access_token: `access ${asked.length}`,
    refresh_token: `refresh ${asked.length}`,
    id_token: identityToken(),
    expires_in: tokens.seconds,
    scope: ALL,
  }),
  "/api/accounts/oauth/revoke": () => ({}),
  "/v1/models": () => ({ models: [{ slug: "big" }, { id: "old", visibility: "hide" }] }),
};

beforeEach(async () => {
  asked.length = 0;
  answers.clear();
  Object.assign(identity, { sub: "mira", aud: "own-client", iss: "" });
  server = createServer(async (request, response) => {
    let text = "";
    for await (const part of request) text += part;
    const { url: path = "", headers } = request;
    asked.push({ path, text, form: new URLSearchParams(text), token: headers.authorization });
    // A path that is in neither table gets an empty answer with status 200.
    const { status = 200, body } = answers.get(path)?.shift() ?? { body: usual[path]?.() };
    response.writeHead(status).end(typeof body === "string" ? body : JSON.stringify(body));
  });
  // Port 0 lets the system choose, so the issuer's address is known only after the server listens.
  server.listen(0, "127.0.0.1");
  await once(server, "listening");
  issuer = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterEach(() => {
  // Connections that `fetch` keeps open for reuse would otherwise delay the close.
  server.closeAllConnections();
  server.close();
});

/**
 * Reversing twice gives back the text, which is all that a round trip needs. `reverse` works in
 * place, so `decrypt` copies the bytes first and leaves its input alone.
 */
const cipher: Cipher = {
  isAvailable: () => true,
  encrypt: (text) => Buffer.from(text).reverse(),
  decrypt: (bytes) => Buffer.from(bytes).reverse().toString(),
};

/** The player's browser: it comes back with these words, or with those the test gives. */
const browse =
  (words: Record<string, string> = {}) =>
  async (address: string): Promise<string> => {
    const sent = new URL(address).searchParams;
    // Has to be set before the redirect is followed, since the identity token signed afterwards
    // must carry the nonce of this very sign-in.
    identity.nonce = sent.get("nonce")!;
    // The test's words come last and so replace the usual ones: `{ state: "forged" }` changes the
    // state and leaves the code and client id as they are.
    const back = { code: "c", state: sent.get("state")!, client_id: "own-client", ...words };
    return (await fetch(`${sent.get("redirect_uri")}?${new URLSearchParams(back)}`)).text();
  };

/**
 * Each call makes a new service with the same file name in the test folder; the default browser
 * comes back at once with a good answer.
 */
const begin = (open: (address: string) => unknown = browse(), given = cipher) =>
  createChatGpt({
    service: { issuer, api: `${issuer}/v1`, firstClient: "new_client" },
    file: accountFile(join(home.path, "chatgpt.json"), given),
    open,
    comeBack() {},
  });

test("a sign-in is kept encrypted, and the next one goes on from it", async () => {
  const opened: URLSearchParams[] = [];
  const chatgpt = begin((address) => {
    opened.push(new URL(address).searchParams);
    return browse()(address);
  });
  const status = { signedIn: true, email: "mira@example.org", planUsage: true };
  expect(await chatgpt.signIn()).toMatchObject({ ...status, models: ["big"] });
  // Neither the name in the email nor a token may be readable in the file.
  expect(readFileSync(join(home.path, "chatgpt.json"), "utf8")).not.toMatch(/mira|access/);
  expect(await chatgpt.signOut()).toMatchObject({ signedIn: false, revoked: true });
  // The last request of the sign-out carries the refresh token.
  expect(asked.at(-1)?.form.get("token")).toMatch(/^refresh/);
  await chatgpt.signIn();
  // The first sign-in uses the general client id and has no account to hint at. The second uses
  // the id that came back with the first, and the email that was kept through the sign-out.
  const told = opened.map((sent) => [sent.get("client_id"), sent.get("login_hint")]);
  expect(told).toEqual([
    ["new_client", null],
    ["own-client", "mira@example.org"],
  ]);
  // The email stays the same and only `sub` changes, so this shows that accounts are told apart by
  // `sub`. The earlier sign-in survives the refusal.
  identity.sub = "odo";
  await expect(chatgpt.signIn()).rejects.toThrow("That is a different ChatGPT account");
  expect(chatgpt.status().signedIn).toBe(true);
});

test.each<[string, Record<string, string>, Partial<typeof identity>, string]>([
  ["another state", { state: "forged" }, {}, "Sign-in answer did not match"],
  ["a no", { error: "access_denied" }, {}, "You chose not to connect your ChatGPT plan."],
  ["no code", { code: "" }, {}, "ChatGPT sign-in failed: no code returned"],
  ["no registration", { client_id: "" }, {}, "ChatGPT registration did not complete"],
  ["a token for somebody else", {}, { aud: "other" }, "Could not verify the ChatGPT sign-in."],
  ["a token of another service", {}, { iss: "http://x" }, "Could not verify the ChatGPT sign-in."],
])("a sign-in with %s keeps nothing", async (_case, words, claims, why) => {
  // The changed claims are signed with the right key, so the signature holds and the claim alone
  // makes the sign-in fail.
  Object.assign(identity, claims);
  const chatgpt = begin(browse(words));
  await expect(chatgpt.signIn()).rejects.toThrow(why);
  expect(chatgpt.status()).toMatchObject({ signedIn: false, known: "" });
});

test("a sign-in that waits ends with a cancel, with the next one, and where nothing is encrypted", async () => {
  // This browser never comes back, so the sign-in stays open until something else ends it.
  const chatgpt = begin(() => {});
  // Both expectations are attached before anything is awaited, so each rejection already has a
  // handler when it comes. Starting the second sign-in is what ends the first.
  const first = expect(chatgpt.signIn()).rejects.toThrow("Sign-in restarted.");
  const second = expect(chatgpt.signIn()).rejects.toThrow("Sign-in cancelled.");
  await first;
  chatgpt.cancel();
  await second;
  const open = begin(browse(), { ...cipher, isAvailable: () => false });
  await expect(open.signIn()).rejects.toThrow("Windows could not encrypt the sign-in");
  expect(open.welcomed()).toBe(false);
});

/**
 * Writes server-sent events: one `data:` line each, closed by an empty line, with CRLF line ends.
 */
const events = (...all: object[]): string =>
  all.map((event) => `data: ${JSON.stringify(event)}\r\n\r\n`).join("");
const delta = { type: "response.output_text.delta", delta: "The gate opens." };
const usage = { input_tokens: 7, output_tokens: 3 };
const ask = {
  system: "You are the Game Master.",
  messages: [{ role: "user" as const, content: "I knock." }],
  maxTokens: 100,
};

test("a reply comes in pieces, with one new token for all who need it", async () => {
  const chatgpt = begin();
  // With so short a life, the token from the sign-in has to be renewed before the chats below. The
  // longer time is put back afterwards, so that the renewed token lasts for both.
  tokens.seconds = 60;
  await chatgpt.signIn();
  tokens.seconds = 3600;
  const done = { body: events(delta, { type: "response.completed", response: { usage } }) };
  answers.set("/v1/responses", [done, done]);
  // Forgets the requests of the sign-in, so its own token request isn't counted below.
  asked.length = 0;
  const pieces: string[] = [];
  const { signal } = new AbortController();
  const chat = () => chatgpt.chat("big", ask, (text) => pieces.push(text), signal);
  // Both chats start before either has a token, which is the case where two renewals could happen.
  const replies = await Promise.all([chat(), chat()]);
  expect(replies).toEqual(Array(2).fill({ text: delta.delta, usage: { in: 7, out: 3 } }));
  expect(pieces).toEqual([delta.delta, delta.delta]);
  const renewed = asked.filter(({ path }) => path.endsWith("/token"));
  // A single entry for two chats means that they shared one renewal.
  expect(renewed.map(({ form }) => form.get("grant_type"))).toEqual(["refresh_token"]);
});

// The empty body has no closing event and no text. The failure on the way comes after a piece of
// text, which doesn't save the reply. `oops` is no JSON, so there is no message to quote and the
// general words are used.
test.each<[string, { status?: number; body: unknown }, string | RegExp]>([
  ["an end without a word", { body: "" }, "The ChatGPT reply was cut off — try again."],
  [
    "a failure on the way",
    { body: events(delta, { type: "response.failed", response: { error: { message: "tired" } } }) },
    "ChatGPT stopped: tired",
  ],
  ["an unknown model", { status: 404, body: {} }, /doesn't offer the model "big"/],
  [
    "a spent plan",
    { status: 429, body: { error: { code: "subscription_sharing_usage_limit_exceeded" } } },
    /You've hit your ChatGPT plan's usage limit/,
  ],
  ["anything else", { status: 500, body: "oops" }, "ChatGPT said 500: request failed"],
])("%s is told in words", async (_case, answer, why) => {
  const chatgpt = begin();
  await chatgpt.signIn();
  answers.set("/v1/responses", [answer]);
  const chat = chatgpt.chat("big", ask, () => {}, new AbortController().signal);
  await expect(chat).rejects.toThrow(why);
});

test("a refresh that is refused for good signs out; any other failure doesn't", async () => {
  const chatgpt = begin();
  await chatgpt.signIn();
  const path = "/api/accounts/oauth/token";
  const expired = { status: 400, body: { error: "invalid_grant" } };
  // A 401 without a code blames the token, so each chat asks for a renewal. The first renewal
  // meets the 503, which may pass, and the second meets `invalid_grant`, which is final.
  answers.set("/v1/responses", Array(2).fill({ status: 401, body: {} }));
  answers.set(path, [{ status: 503, body: "" }, expired]);
  const chat = () => chatgpt.chat("big", ask, () => {}, new AbortController().signal);
  await expect(chat()).rejects.toThrow("Could not renew the ChatGPT sign-in (503)");
  expect(chatgpt.status().signedIn).toBe(true);
  await expect(chat()).rejects.toThrow("Your ChatGPT sign-in expired");
  // The account is still known by its email after the tokens are refused, so the player can be
  // asked to sign in again.
  expect(chatgpt.status()).toMatchObject({ signedIn: false, known: "mira@example.org" });
});

test("turns alternate, the player's first", () => {
  const say = (role: "user" | "assistant", content: string) => ({ role, content });
  // The blank reply disappears, the opening line goes before "A", and "b" and " c " are trimmed
  // and joined into one turn.
  const given = [
    say("assistant", "A"),
    say("assistant", " "),
    say("user", "b"),
    say("user", " c "),
  ];
  expect(alternate(given)).toEqual([
    say("user", "(The story so far continues.)"),
    say("assistant", "A"),
    say("user", "b\n\nc"),
  ]);
});

test("a damaged file is an empty one, and a service that needs a key isn't asked without", async () => {
  // The envelope is valid JSON, so the damage shows only when its content is opened.
  writeFileSync(join(home.path, "chatgpt.json"), '{"enc":true,"v":"AAAA"}');
  const chatgpt = begin();
  expect(chatgpt.status().signedIn).toBe(false);
  const providers = { own: { name: "Own", kind: "openai", needsKey: true } };
  const masters = mainProcessMasters({ keyOf: () => "", chatgpt, tell() {}, providers });
  const chat = (provider: string) => masters.chat("1", { cfg: { provider, model: "m" }, req: ask });
  await expect(chat("own")).rejects.toThrow("No API key saved for Own.");
  // Plain objects inherit a `constructor`, so a lookup that didn't ask for the table's own names
  // would find something here.
  await expect(chat("constructor")).rejects.toThrow("Unknown AI service");
});

test("a service's key leaves for the service's own address alone", async () => {
  const keys: unknown[] = [];
  // Plays an AI service and notes the authorization header of each request, or `undefined` where
  // there is none.
  const stranger = createServer((request, response) => {
    keys.push(request.headers.authorization);
    response.end('{"data":[]}');
  });
  await new Promise<void>((resolve) => stranger.listen(0, "127.0.0.1", resolve));
  const base = `http://127.0.0.1:${(stranger.address() as AddressInfo).port}`;
  const providers = { own: { name: "Own", kind: "openai", base } };
  const masters = mainProcessMasters({
    keyOf: () => "secret",
    chatgpt: begin(),
    tell() {},
    providers,
  });
  await masters.models({ provider: "own", model: "m", baseUrl: base });
  // The host and port are the same and only the path differs, yet the key must stay behind: the
  // whole base address has to match.
  await masters.models({ provider: "own", model: "m", baseUrl: `${base}/elsewhere` });
  stranger.close();
  expect(keys).toEqual(["Bearer secret", undefined]);
});
