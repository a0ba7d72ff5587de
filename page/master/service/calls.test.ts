/*
 * Tests who answers a call, judged by the player's account and preferences, and what happens over
 * several tries. The fake cloud reads one shared account object whenever it is asked, so a test
 * changes the player's situation by setting fields, even between two tries of one request. Where a
 * service has to answer, the account gets the address of a fake chat server.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { startFakeChat } from "../../../tests/fake-chat";
import { setState } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { call, test as greet, models } from "./calls";
import type { ChatRequest } from "./chat";
import { ready } from "./chosen";
import type { Clock } from "./clock";

const toast = vi.fn();
const account = { address: "https://lantern.example", token: "first", hasMaster: true };

beforeEach(() => {
  Object.assign(account, { address: "https://lantern.example", token: "first", hasMaster: true });
  TW.ui = { toast } as never;
  TW.cloud = {
    server: () => account.address,
    signedIn: () => account.token !== "",
    authToken: () => account.token,
    hasMaster: () => account.hasMaster,
  } as never;
  setState({ meta: {}, journal: [] } as unknown as CampaignState);
});
afterEach(() => {
  delete TW.ui;
  delete TW.cloud;
  // The preferences outlive a test: with demo left in them, later calls would get practice
  // replies.
  prefs.set({ ai: { provider: "tolve" } });
  toast.mockClear();
});

/** Pauses are over at once; only the watch for silence never ends. */
const clock: Clock = {
  now: () => 0,
  wait: (milliseconds) => (milliseconds > 10_000 ? new Promise(() => {}) : Promise.resolve()),
};
const request: ChatRequest = { system: "", messages: [], maxTokens: 900 };

test("what a player needs before the Game Master answers", () => {
  expect(ready()).toMatchObject({ ok: true, why: "", cfg: { provider: "tolve" } });
  account.token = "";
  expect(ready()).toMatchObject({ ok: false, why: expect.stringMatching(/^Sign in to your/) });
  // The token is still empty too, but a missing server is told first: being signed out counts only
  // where a server is known.
  account.address = "";
  expect(ready()).toMatchObject({ ok: false, why: expect.stringContaining("the internet") });
  prefs.set({ ai: { provider: "demo" } });
  expect(ready()).toMatchObject({ ok: true, cfg: { provider: "demo" } });
});

test("each try goes to the account's server under the token held by then", async () => {
  const service = await startFakeChat();
  onTestFinished(service.close);
  account.address = service.url;
  service.next({ status: 502 }, { pieces: ["Again."] });
  // The notice comes between the two tries, so its mock is the moment to change the token: "first"
  // meets the 502, "second" gets the answer.
  toast.mockImplementationOnce(() => {
    account.token = "second";
  });
  const { text } = await call(request, new AbortController().signal, undefined, clock);
  expect(text).toBe("Again.");
  expect(service.requests.map(({ path, headers }) => [path, headers.authorization])).toEqual([
    ["/api/gm/v1/chat/completions", "Bearer first"],
    ["/api/gm/v1/chat/completions", "Bearer second"],
  ]);
});

test("a server without a Game Master leaves the practice one, and the player is told once", async () => {
  account.hasMaster = false;
  account.token = "";
  expect(ready().ok).toBe(true);
  // The notice is remembered as long as the module lives, so an earlier test that caused it would
  // leave no toast to count here.
  for (const _ of [1, 2]) {
    const { text } = await call(request, new AbortController().signal, undefined, clock);
    expect(text).toContain("practice Game Master");
  }
  expect(toast).toHaveBeenCalledTimes(1);
});

test("the service can be tried and asked for its models", async () => {
  const service = await startFakeChat();
  onTestFinished(service.close);
  account.address = service.url;
  expect([await greet(), await models()]).toEqual([
    "The lantern flickers.",
    ["lantern-1", "lantern-2"],
  ]);
  // The greeting checks the sign-in before anything is sent, so the fake service hears nothing of
  // this one.
  account.token = "";
  await expect(greet()).rejects.toThrow("Sign in");
});
