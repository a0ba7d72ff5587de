// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { webStore } from "../../campaign/saves/browser-store";
import { prefs } from "../../campaign/saves/preferences";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { cloud } from "../cloud";
import ".";
import { askGone, sync, whenSynced } from "./sync";

/** What the page asked the server for, in order. */
let asked: string[];

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime("2026-11-04T12:00:00Z");
  asked = [];
  const revs = new Map<string, number>();
  // One answer serves the list and the uploads alike. An upload raises its campaign's revision by
  // one, so the first makes it 1, and the list then has it.
  vi.stubGlobal("fetch", async (address: string, { method = "GET", body }: RequestInit = {}) => {
    const { pathname } = new URL(address);
    asked.push(`${method} ${pathname}`);
    if (pathname === "/api/login") {
      const { email } = JSON.parse(String(body));
      return Response.json({ token: email, user: { id: email, username: email } });
    }
    // `/api/campaigns/x` splits into an empty part, `api`, `campaigns` and `x`, so the id is at 3;
    // the list's own address has none.
    const id = pathname.split("/")[3] ?? "";
    if (method === "PUT") revs.set(id, (revs.get(id) ?? 0) + 1);
    const campaigns = [...revs].map(([one, rev]) => ({ id: one, rev }));
    return Response.json({ campaigns, rev: revs.get(id) });
  });
  insertDisk();
  core.load();
  core.addCampaign(core.blankState({ name: "Iron Road", preset: "standard" }));
  prefs.set({ cloudServer: "https://lantern.example" });
});

afterEach(async () => {
  await cloud.signOut();
  document.body.replaceChildren();
  vi.useRealTimers();
});

/**
 * Signs in and lets the sync that follows run out, so that a test counts only the requests it
 * causes itself.
 */
async function enter(name: string): Promise<void> {
  await cloud.signIn(name, "lantern light");
  await pass(30_000);
  await pass(30_000);
  asked = [];
}

/** Packing takes its own time, whatever the clock says. */
async function pass(milliseconds: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(milliseconds);
  await whenSynced();
}

const uploads = (): number => asked.filter((request) => request.startsWith("PUT")).length;

test("a small change waits for others; a new level goes out at once", async () => {
  await enter("Mira");
  // A note leaves the weight as it was, so the wait is 20 s: nothing after 5 s, one upload by 25
  // s. The level is part of the weight and cuts the wait to 1 s.
  core.commit("Note", ({ meta }) => Object.assign(meta, { situation: "Rain." }));
  await pass(5000);
  expect(uploads()).toBe(0);
  await pass(20_000);
  expect(uploads()).toBe(1);
  core.commit("Level", ({ character }) => Object.assign(character, { level: 2 }));
  await pass(2000);
  expect(uploads()).toBe(2);
});

test("a move asks for the newest after a while, and never twice for a server that fails", async () => {
  await enter("Mira");
  await sync();
  expect(TW.cloud!.newest?.()).toBeUndefined();
  // Only the clock jumps here, no timer fires: 120 s is past the 60 s after which a move asks
  // first.
  vi.setSystemTime(Date.now() + 120_000);
  vi.stubGlobal("fetch", async () => new Response("", { status: 500 }));
  const newest = TW.cloud!.newest!();
  // The wait ends after 4 s at the latest, whether or not the sync got anywhere. It sets
  // `lastWait`, so the next move isn't held up although no sync succeeded.
  await vi.advanceTimersByTimeAsync(4000);
  await newest;
  expect(TW.cloud!.newest?.()).toBeUndefined();
});

test("signed out, a sync ends at once, and the next one runs", async () => {
  await sync();
  await whenSynced();
  await enter("Mira");
  await sync();
  expect(asked).toContain("GET /api/campaigns");
});

test("a question for one player is never put to the next on the same device", async () => {
  await enter("Mira");
  askGone("iron-road");
  await pass(1500);
  const question = () => document.querySelector("dialog")?.textContent ?? "";
  expect(question()).toContain("Iron Road");
  await cloud.signOut();
  expect(question()).toBe("");

  // Nor when it still waited for its moment.
  await enter("Mira");
  askGone(core.addCampaign(core.blankState({ name: "Ashfall", preset: "standard" })));
  await cloud.signOut();
  // Signing in passes a minute, more than enough for a question that was left waiting to appear.
  await enter("Bran");
  expect(question()).toBe("");
});

test("another window's sync waits until the disk has what this one brought", async () => {
  const told: string[] = [];
  // Stands for the browser's lock: `free` is noted once the callback has ended, so `on disk`
  // before it shows that the flush was awaited inside the lock.
  const request = async (_name: string, _options: object, run: () => Promise<void>) => {
    await run();
    told.push("free");
  };
  vi.stubGlobal("navigator", { ...navigator, locks: { request } });
  webStore.flush = async () => void told.push("on disk");
  onTestFinished(() => {
    delete webStore.flush;
  });
  await enter("Mira");
  expect(told.slice(0, 2)).toEqual(["on disk", "free"]);
});
