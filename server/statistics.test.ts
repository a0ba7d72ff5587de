/*
 * Plays a small day on a test server and checks the sums that an owner is shown afterwards:
 * answers and their cost, play time, saves, reports and the list of players. One player deletes
 * the account before the sums are read, which shows what outlasts it. The second test reads the
 * price setting alone, without a server.
 */
import { expect, onTestFinished, test } from "vitest";
import { startFakeChat } from "../tests/fake-chat";
import { readSettings } from "./settings";
import { testServer } from "./testing";

const PATH = "/api/gm/v1/chat/completions";

test("owners see who plays and what the Game Master costs, and nobody else does", async () => {
  const chat = await startFakeChat();
  onTestFinished(chat.close);
  const { player, call } = await testServer({
    masterUrl: chat.url,
    masterModel: "lantern-1",
    masterPrice: [0.5, 1.5],
    owners: ["oda@example.org"],
  });
  const oda = await player("Oda");
  const mira = await player("Mira");
  const gone = await player("Tom");
  // One answer costs 1 × 0.5 + 2 × 1.5 = 3.5 dollars, so the three below come to 10.5.
  const usage = { prompt_tokens: 1_000_000, completion_tokens: 2_000_000 };
  const messages = [{ role: "user", content: "I look around." }];
  for (const one of [mira, mira, gone]) {
    // A story that talks of tokens isn't billed for them.
    chat.next({ pieces: ['He says "prompt_tokens": 99 and "completion_tokens": 99.'], usage });
    expect((await one.call("POST", PATH, { messages })).status).toBe(200);
  }
  const story = JSON.stringify({ story: "x".repeat(9) });
  await mira.call("PUT", "/api/campaigns/C-1", story, { "If-Match": "0" });
  await mira.call("POST", "/api/heartbeat", { said: 3, guest: true });
  await call("POST", "/api/reports", { summary: "A wheel squeaks", kind: "bug", importance: 2 });
  // Tom's answer moves to the nameless account when his row goes: replies stay 3 and the cost
  // 10.5, while only Mira counts as a player.
  await gone.call("DELETE", "/api/me", { password: "lantern light" });

  expect((await mira.call("GET", "/api/creator/stats")).status).toBe(403);
  const { json } = await oda.call("GET", "/api/creator/stats");
  expect(json).toMatchObject({
    players: { total: 2, playingNow: 2, activeToday: 2, newToday: 2 },
    gm: {
      today: { replies: 3, cost: 10.5, players: 1 },
      all: { replies: 3, cost: 10.5 },
      models: [{ model: "lantern-1", replies: 3 }],
    },
    playTime: { today: { m: 1, players: 1 }, all: { m: 1 } },
    top: [{ username: "Mira", replies: 2, minutes: 1, said: 3 }],
    devices: [{ device: "Test", n: 2 }],
    saves: { campaigns: 1, players: 1 },
    reports: { unread: 1, total: 1, latest: [{ summary: "A wheel squeaks", unread: true }] },
    roster: [
      { username: "Mira", campaigns: 1, badge: "", devices: ["Test"], guestMinutes: 1 },
      { username: "Oda", replies: 0, badge: "creator" },
    ],
  });
  // Fourteen counts with the newest last; Tom's signup went with his account, so 2 remain.
  expect((json.signups as { n: number }[]).map(({ n }) => n)).toEqual([...Array(13).fill(0), 2]);
});

test("the Game Master's price is read as two figures, or the start is refused", () => {
  expect(readSettings({ GM_PRICE: "0.5 / 1.5" }).masterPrice).toEqual([0.5, 1.5]);
  // A price that cannot be read throws; only an unset or blank one falls back to zero.
  expect(() => readSettings({ GM_PRICE: "cheap" })).toThrow(/^GM_PRICE must be two prices/);
});
