import { gunzipSync } from "node:zlib";
import { beforeEach, expect, test, vi } from "vitest";
import { testServer } from "../../server/testing";

const ACCOUNT_KEY = "talewright.account.v1";
let kept: Map<string, string>;

const remembered = () => JSON.parse(kept.get(ACCOUNT_KEY) ?? "{}");

beforeEach(() => {
  kept = new Map();
  // Has to come before the stubs below, since it would take them away again; it clears what the
  // last test put in place.
  vi.unstubAllGlobals();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => void kept.set(key, text),
  });
  vi.stubGlobal("navigator", { userAgent: "A phone with Android" });
  // No dialog is ever found, so a change of the account's details is free to redraw the page.
  vi.stubGlobal("document", { querySelector: () => null });
});

/** The account as a page has it that was just loaded from this address. */
async function pageAt(address: string) {
  // Without this the imports below would return the modules already loaded, and with them the
  // session of the page before.
  vi.resetModules();
  const { protocol, origin } = new URL(address);
  vi.stubGlobal("location", { protocol, origin });
  const { cloud } = await import("./cloud");
  const { TW } = await import("../tw");
  await cloud.probe();
  return { cloud, TW };
}

/** Answers in the place of a server that is well. */
function answering(answer: (path: string) => Response | Promise<Response>) {
  const requests = vi.fn(async (address: unknown, _options?: RequestInit) => {
    const { pathname } = new URL(String(address));
    // The health check is answered here for every test, because pageAt probes for the server
    // before a test can do anything. A test's own answer may therefore be a failure and the page
    // still has its server.
    return pathname === "/api/health" ? Response.json({ ok: true }) : answer(pathname);
  });
  vi.stubGlobal("fetch", requests);
  return requests;
}

const SITE = "https://lantern.example/play/";
const mira = { id: "1", username: "Mira" };
const welcome = () => Response.json({ token: "t", user: mira });

test("a player signs up, comes back signed in, and leaves", async () => {
  const { url } = await testServer();
  const first = (await pageAt(url)).cloud;
  expect(first).toMatchObject({ user: null, status: "off" });
  expect([first.server(), first.hasMaster()]).toEqual([url, false]);
  await first.signUp("mira@example.org", "lantern light", "Mira");
  expect(first.signedIn()).toBe(true);

  // The same address and the same `kept`, but new modules: the sign-in can only come from what the
  // first page stored.
  const { cloud, TW } = await pageAt(url);
  TW.render = vi.fn();
  expect([cloud.signedIn(), cloud.username(), cloud.status]).toEqual([true, "Mira", "off"]);
  await expect(cloud.setUsername("Mirabel")).resolves.toMatchObject({ username: "Mirabel" });
  expect(remembered().user.username).toBe("Mirabel");
  expect(TW.render).toHaveBeenCalledTimes(1);
  // The server describes the same user that is already held, so fetchUser finds no news and the
  // count of redraws stays at one.
  await cloud.refreshMe();
  expect(TW.render).toHaveBeenCalledTimes(1);
  // The refusal throws before changePassword reaches its sign-out, so a mistyped old password
  // leaves the player signed in. The successful change below does sign out.
  await expect(cloud.changePassword("wrong", "candle light")).rejects.toThrow(/password/);
  expect(cloud.signedIn()).toBe(true);
  await cloud.changePassword("lantern light", "candle light");
  expect([cloud.signedIn(), cloud.authToken(), remembered().token]).toEqual([false, "", ""]);

  await expect(cloud.signIn("Mirabel", "lantern light")).rejects.toThrow(/do not match/);
  await cloud.signIn("Mirabel", "candle light");
  await cloud.signOut();
  expect(remembered()).toEqual({ user: null, token: "" });
  await cloud.signIn("mira@example.org", "candle light");
  await cloud.deleteAccount("candle light");
  await expect(cloud.signIn("Mirabel", "candle light")).rejects.toThrow(/do not match/);
});

test("a sign-in that isn't to be remembered ends with the page", async () => {
  answering(welcome);
  const { cloud } = await pageAt(SITE);
  await cloud.signIn("Mira", "lantern light", false);
  expect(cloud.signedIn()).toBe(true);
  // The session lives in the page's memory alone; the stored account stays empty, and so the next
  // page starts signed out.
  expect(remembered()).toEqual({ user: null, token: "" });
  expect((await pageAt(SITE)).cloud.signedIn()).toBe(false);
});

test("a tab follows a sign-in in another tab, unless it has one of its own", async () => {
  // Gathers the listeners that the page adds while it loads, so that the test can tell them of a
  // change made by another tab.
  const tabs: ((event: { key: string }) => void)[] = [];
  vi.stubGlobal("addEventListener", (_name: string, listener: (typeof tabs)[0]) => {
    tabs.push(listener);
  });
  answering(welcome);
  const { cloud } = await pageAt(SITE);
  const otherTab = (username: string) => {
    kept.set(ACCOUNT_KEY, JSON.stringify({ user: { username }, token: "theirs" }));
    for (const tell of tabs) tell({ key: ACCOUNT_KEY });
  };
  otherTab("Bran");
  expect([cloud.username(), cloud.authToken()]).toEqual(["Bran", "theirs"]);
  // With `keep` false this sign-in belongs to the tab alone, so the next change in the shared
  // storage no longer replaces it.
  await cloud.signIn("Mira", "lantern light", false);
  otherTab("Bran");
  expect([cloud.username(), cloud.authToken()]).toEqual(["Mira", "t"]);
});

test("where the browser keeps nothing, the sign-in lasts for the page", async () => {
  vi.stubGlobal("localStorage", undefined);
  answering(welcome);
  const { cloud } = await pageAt(SITE);
  await cloud.signIn("Mira", "lantern light");
  expect(cloud.signedIn()).toBe(true);
  answering(() => Response.json({}));
  await cloud.signOut();
  expect(cloud.authToken()).toBe("");
});

test("the desktop keeps the token in its own store, or signs nobody in", async () => {
  let secret = "";
  const cloudToken = {
    get: () => secret,
    set: vi.fn((token: string) => {
      secret = token;
      return true;
    }),
  };
  vi.stubGlobal("twNative", { cloudToken });
  const requests = answering(welcome);
  const { cloud } = await pageAt(SITE);
  // For one call the store reports failure and keeps nothing. The sign-in must then fail as a
  // whole, without leaving a user behind.
  cloudToken.set.mockReturnValueOnce(false);
  await expect(cloud.signIn("Mira", "lantern light")).rejects.toThrow(/Windows could not protect/);
  expect([cloud.signedIn(), cloud.user]).toEqual([false, null]);
  await cloud.signIn("Mira", "lantern light");
  // The token is in the desktop's store and has no field at all in localStorage, where it would be
  // undefined even when signed out.
  expect([cloud.signedIn(), secret, remembered().token]).toEqual([true, "t", undefined]);
  expect(requests.mock.lastCall?.[1]?.body).toContain('"device":"Windows PC"');
});

test("only a refusal of the token still held signs the player out", async () => {
  // Holds the resolver of the latest request that hangs, so the test decides when its refusal
  // arrives. Sign-ins are answered at once and leave it alone.
  let refuse = (_answer: Response): void => {};
  answering((path) => {
    if (path === "/api/login") return Response.json({ token: "new", user: mira });
    return new Promise<Response>((resolve) => {
      refuse = resolve;
    });
  });
  kept.set(ACCOUNT_KEY, JSON.stringify({ user: mira, token: "old" }));
  const { cloud } = await pageAt(SITE);
  const changes = vi.fn();
  cloud.onChange(changes);
  const no = () => Response.json({ error: "That sign-in has ended." }, { status: 401 });

  // This request leaves with the token "old" and hangs while the sign-in below replaces it with
  // "new". Its 401 then concerns a token no longer held, so the one change counted is the sign-in.
  // The expectation is attached now and awaited later, so that the rejection finds a handler.
  const late = expect(cloud.call("GET", "/api/friends")).rejects.toThrow("That sign-in has ended.");
  await cloud.signIn("Mira", "lantern light");
  refuse(no());
  await late;
  expect([cloud.signedIn(), cloud.authToken()]).toEqual([true, "new"]);
  expect(changes).toHaveBeenCalledTimes(1);

  // Sent with "new", the token still held, so the same 401 ends the session and brings the second
  // change.
  const current = expect(cloud.call("GET", "/api/friends")).rejects.toMatchObject({ status: 401 });
  refuse(no());
  await current;
  expect([cloud.signedIn(), cloud.user, cloud.authToken()]).toEqual([false, null, ""]);
  expect(changes).toHaveBeenCalledTimes(2);
});

const unreachable = () => Promise.reject(new TypeError("fetch failed"));
const hotel = () => new Response("<h1>Welcome</h1>", { headers: { "Content-Type": "text/html" } });

// The last column is `offline`, which tells that the same request may succeed later. The login
// page counts as offline although it answers 200, for the game's server was never reached. A 502
// has a status, so it does not, and as its body is no JSON, the sentence is made from the number.
test.each([
  ["no connection", unreachable, /^Can't reach the Lanternfall server/, true],
  ["a hotel's login page", hotel, /did not come from the Lanternfall server/, true],
  ["an answer without a token", () => Response.json({ user: mira }), /did not come from/, false],
  ["a failure in words", () => Response.json({ error: "No." }, { status: 403 }), /^No\.$/, false],
  [
    "a failure without words",
    () => new Response("<p>", { status: 502 }),
    /^The server answered 502\.$/,
    false,
  ],
])(
  "%s is a failure for the player to read, and signs nobody in",
  async (_name, answer, words, offline) => {
    answering(answer);
    const { cloud } = await pageAt(SITE);
    const failure = { message: expect.stringMatching(words), offline };
    await expect(cloud.signIn("Mira", "lantern light")).rejects.toMatchObject(failure);
    // Not even an empty account is written when a sign-in fails.
    expect([cloud.signedIn(), kept.size]).toEqual([false, 0]);
  },
);

test("a line that died without a word is given up, so that the next request gets through", async () => {
  answering(welcome);
  const { cloud } = await pageAt(SITE);
  // This fetch settles only when its signal aborts, like a connection that went dead.
  vi.stubGlobal("fetch", (_address: string, { signal }: RequestInit) => {
    return new Promise((_, reject) => {
      signal?.addEventListener("abort", () => reject(signal.reason));
    });
  });
  // The argument is evaluated before the replacement is set, so it is a real signal of 20 ms; api
  // then gets it in place of its five minutes.
  vi.spyOn(AbortSignal, "timeout").mockReturnValueOnce(AbortSignal.timeout(20));
  await expect(cloud.call("GET", "/api/campaigns")).rejects.toMatchObject({ offline: true });
});

test("the server is the one the player named, or the one that serves the page", async () => {
  const requests = answering(welcome);
  const { cloud, TW } = await pageAt("file:///app/index.html");
  expect(requests).not.toHaveBeenCalled();
  expect([cloud.server(), await cloud.health()]).toEqual(["", null]);
  await expect(cloud.call("GET", "/api/me")).rejects.toThrow("No server address yet.");

  cloud.start();
  // Spaces around the address and slashes at its end are dropped. What remains of " // " below is
  // nothing, which means no server.
  TW.prefs?.set({ cloudServer: " https://other.example// " });
  expect(cloud.server()).toBe("https://other.example");
  expect(requests).toHaveBeenCalledTimes(1);
  TW.prefs?.set({ cloudServer: " // " });
  expect(cloud.server()).toBe("");

  // Only the origin counts: the path /play/ of the page is not part of the server's address.
  expect((await pageAt(SITE)).cloud.server()).toBe("https://lantern.example");
});

test("a page opened without a connection finds its server when it is back", async () => {
  vi.stubGlobal("fetch", vi.fn().mockRejectedValue(new TypeError("Failed to fetch")));
  const listeners = new Map<string, () => void>();
  vi.stubGlobal("addEventListener", (event: string, listener: () => void) => {
    listeners.set(event, listener);
  });
  // The probe fails while this page loads, so it has no server until the "online" listener, added
  // by start, is called.
  const { cloud } = await pageAt(SITE);
  cloud.start();
  expect(cloud.server()).toBe("");
  answering(welcome);
  listeners.get("online")!();
  // The listener returns before the new probe has its answer, hence the wait.
  await vi.waitFor(() => expect(cloud.server()).toBe("https://lantern.example"));
});

test("a room is entered under the account's token, and only by a signed-in player", async () => {
  answering(welcome);
  expect((await pageAt(SITE)).cloud.roomUrl("abc")).toBe("");
  kept.set(ACCOUNT_KEY, JSON.stringify({ user: { name: "Mira" }, token: "a+b" }));
  const { cloud } = await pageAt(SITE);
  expect(cloud.username()).toBe("Mira");
  // https becomes wss, and the plus is escaped because a query would read it as a space. The
  // stored user has no username, so the name serves.
  expect(cloud.roomUrl("abc")).toBe("wss://lantern.example/room/abc?token=a%2Bb");
});

test("a test report travels packed, without a token when signed out", async () => {
  const requests = answering(() => Response.json({}));
  const { cloud } = await pageAt(SITE);
  // The first argument wins over the `text` among the details. The packed bytes go out as they
  // are, so the headers have to name both JSON and gzip.
  await cloud.sendReport("It broke.", { kind: "bug", text: "other" });
  const { headers, body } = requests.mock.lastCall?.[1] ?? {};
  expect(headers).toEqual({ "Content-Type": "application/json", "Content-Encoding": "gzip" });
  expect(JSON.parse(gunzipSync(body as ArrayBuffer).toString())).toEqual({
    kind: "bug",
    text: "It broke.",
    version: expect.stringMatching(/^Alpha [\d.]+ · [\d.]+$/),
  });
});
