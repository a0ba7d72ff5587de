// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { html, plain } from "../../basics/markup";
import { shelf, starterEntry } from "../../campaign/library/library";
import { prefs } from "../../campaign/saves/preferences";
import { draw } from "../../kit/draw";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import ".";
import { panel } from "./panel";

const FIRST = "https://first.example";
const NOW = new Date("2026-11-04T12:00:00");
/**
 * Takes seconds, but gives a time in milliseconds, as `lastSync` holds it.
 */
const ago = (seconds: number) => NOW.getTime() - seconds * 1000;

/** Every request, and the token it carried. */
let sent: string[];

beforeEach(() => {
  sent = [];
  // One answer serves all requests: the token and user let `signIn` succeed without a network, and
  // the recorded line shows which address was given which token.
  vi.stubGlobal("fetch", async (address: string, { headers }: RequestInit = {}) => {
    sent.push(`${address} ${new Headers(headers).get("Authorization") ?? ""}`.trim());
    return Response.json({ token: "secret", user: { username: "Mira" } });
  });
  prefs.set({ cloudServer: FIRST });
});

// `cloud` and `TW` are shared by the tests in this file, so the account and the replaced sync
// functions have to go, or the next test would start signed in or with a stub. Emptying the body
// also removes old notices, which `notices` would find.
afterEach(async () => {
  await cloud.signOut();
  delete TW.cloud?.sync;
  delete TW.cloud?.whenSynced;
  document.body.replaceChildren();
});

const words = () => plain(panel()).replace(/\s+/g, " ");
const press = (action: string) =>
  document.querySelector<HTMLElement>(`[data-cloud="${action}"]`)!.click();
const notices = () => [...document.querySelectorAll(".toast")].map((one) => one.textContent);

// The rows sit on the edges of the wording: 59 seconds is still "just now", 60 is "1 min ago", and
// 90,000 seconds, or 25 hours, is told as a date. A `lastSync` of 0 means never.
test.each([
  ["off", 0, "Signed in · last synced not yet"],
  ["syncing", ago(59), "Syncing… · last synced just now"],
  ["synced", ago(60), "Synced · last synced 1 min ago"],
  ["offline", ago(7200), "sync when you're back online · last synced 2 h ago"],
  [
    "error",
    ago(90_000),
    `Sync problem · last synced ${new Date(ago(90_000)).toLocaleDateString()} Full.`,
  ],
] as const)("a signed-in player reads how the sync stands: %s", async (status, lastSync, told) => {
  vi.setSystemTime(NOW);
  await cloud.signIn("Mira", "lantern light");
  TW.cloud!.sync = async () => {};
  // Set after signing in, so that nothing the sign-in does to the status can replace the row's
  // values.
  Object.assign(cloud, { status, lastSync, error: "Full." });
  expect(words()).toContain(told);
  vi.useRealTimers();
});

test("without a server there is nothing to sign in to, and a place to name one", async () => {
  prefs.set({ cloudServer: "" });
  expect(panel().text).not.toContain('data-cloud="signin"');
  expect(panel().text).toContain('data-cloud="server"');
  // With an empty server address the gate isn't needed, so it resolves without opening its window.
  await expect(TW.cloud!.gate!()).resolves.toBe("in");
});

test.each([
  ["ftp://other.example", FIRST, true, "A server address starts with https://"],
  ["https://", FIRST, true, "A server address starts with https://"],
  [` ${FIRST}// `, FIRST, true, "Server address saved"],
  [" HTTPS://other.example/ ", "HTTPS://other.example", false, "Server address saved"],
  ["", "", false, "Using the built-in server"],
])("the server address %j", async (typed, kept, staysIn, notice) => {
  await cloud.signIn("Mira", "lantern light");
  draw(document.body, panel());
  document.querySelector("input")!.value = typed;
  press("server");
  expect(prefs.get().cloudServer).toBe(kept);
  expect(cloud.signedIn()).toBe(staysIn);
  expect(notices()).toContain(notice);
  // Sends one more request after the change, so that a token carried over to the new server would
  // show up in `sent`.
  await cloud.health();
  // What the first server gave goes to no other.
  expect(sent.filter((request) => /secret/.test(request) && !request.startsWith(FIRST))).toEqual(
    [],
  );
});

test.each([
  ["synced", "Signed in. Your account has no campaigns yet — let's make one."],
  ["offline", "Signed in. Your campaigns will arrive once the server can be reached."],
] as const)(
  "who signed in from the wizard with nothing to play comes back to it: %s",
  async (status, notice) => {
    const wizard = vi.fn();
    Object.assign(TW, { campaigns: { wizard } });
    // Only a placeholder as the active campaign leads back to the wizard.
    Object.assign(shelf, { library: { active: "first", campaigns: [starterEntry("first")] } });
    TW.cloud!.sync = async () => {};
    // The status is set at the moment the sync is awaited, because the code under test reads it
    // right afterwards.
    TW.cloud!.whenSynced = async () => void Object.assign(cloud, { status });
    draw(
      document.body,
      html`<p data-wizard-signin><button data-cloud="signin">Sign in</button></p>`,
    );
    press("signin");
    document.querySelector<HTMLElement>(".actions .primary")!.click();
    // The wizard opens on a timer after the dialog has closed, so the test has to wait for it.
    await vi.waitFor(() => expect(wizard).toHaveBeenCalledTimes(1));
    expect(notices()).toContain(notice);
  },
);
