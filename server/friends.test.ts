/*
 * Plays out friendships, invites and playtime between accounts on a test server, mostly through
 * its HTTP answers. Requests, invites and friendships build on each other, so the calls within a
 * test must keep their order. Where no answer shows the result, the test opens the data folder's
 * database itself.
 */
import { expect, test } from "vitest";
import { Database } from "./database";
import { caller, testServer } from "./testing";

const CODE = "TOLVE-ABCDE-FGHJK";

test("two players become friends, invite each other and part", async () => {
  const { player } = await testServer();
  const mira = await player("Mira");
  const tomas = await player("Tomas");
  const list = async ({ call }: typeof mira) => (await call("GET", "/api/friends")).json;

  // Only friends may invite, and these two are still strangers.
  expect((await mira.call("POST", "/api/invites", { to: tomas.id, code: CODE })).status).toBe(403);
  // The spaces, the @ and the small letters must not matter: the name still finds Tomas.
  const asked = await mira.call("POST", "/api/friends", { username: " @tomas " });
  expect(asked.json).toEqual({ status: "sent" });
  // Twice is once.
  await mira.call("POST", "/api/friends", { username: "Tomas" });
  expect(await list(mira)).toMatchObject({ friends: [], outgoing: [{ name: "Tomas" }] });
  expect(await list(tomas)).toMatchObject({ friends: [], incoming: [{ id: mira.id }] });
  // Nobody becomes a friend by accepting their own request.
  expect((await mira.call("POST", "/api/friends/accept", { id: tomas.id })).status).toBe(404);

  // Asking someone whose own request is waiting counts as accepting it, so both become friends at
  // once and no request is left over.
  const back = await tomas.call("POST", "/api/friends", { username: "mira" });
  expect(back.json).toEqual({ status: "friends" });
  expect(await list(mira)).toEqual({
    friends: [{ id: tomas.id, name: "Tomas", badge: "", online: true }],
    incoming: [],
    outgoing: [],
    invites: [],
  });

  await mira.call("POST", "/api/invites", { to: tomas.id, code: CODE, campaign: "Quest" });
  await mira.call("POST", "/api/invites", { to: tomas.id, code: CODE, campaign: "Quest two" });
  // A second invite from the same friend replaces the first, so only "Quest two" is listed.
  expect((await list(tomas)).invites).toEqual([
    { from: mira.id, name: "Mira", code: CODE, campaign: "Quest two", at: expect.any(Number) },
  ]);
  // Tomas ends it alone, and Mira's open invite has to go with the friendship.
  await tomas.call("POST", "/api/friends/remove", { id: mira.id });
  expect(await list(tomas)).toEqual({ friends: [], incoming: [], outgoing: [], invites: [] });
});

test.each([
  ["nobody", { username: "Nobody" }, 404],
  ["an address, which would tell who has an account", { username: "mira@example.org" }, 404],
  ["oneself", { username: "MIRA" }, 400],
])("%s can't be asked", async (_, fields, status) => {
  const { player } = await testServer();
  const mira = await player("Mira");
  const { json, ...answer } = await mira.call("POST", "/api/friends", fields);
  expect(answer.status).toBe(status);
  // The page can show the error as it is, so it has to be a sentence with its full stop.
  expect(json.error).toMatch(/\.$/);
});

test("a minute counts once, whatever the devices; messages always count", async () => {
  const { player, call, dataFolder } = await testServer();
  const mira = await player("Mira");
  expect((await call("POST", "/api/heartbeat", { said: 1 })).status).toBe(401);
  await mira.call("POST", "/api/heartbeat", { said: 3, guest: true });
  await mira.call("POST", "/api/heartbeat", { said: 2, guest: true });
  await mira.call("POST", "/api/heartbeat", { said: "many" });
  const database = new Database(dataFolder);
  const rows = database.rows("SELECT minutes, visiting, said FROM playtime");
  database.close();
  // The three calls add up to one row: one minute, spent as a guest, and 3 + 2 messages. "many" is
  // no number and adds nothing.
  expect(rows).toEqual([{ minutes: 1, visiting: 1, said: 5 }]);
});

test("two servers of one data folder serve the same players", async () => {
  const one = await testServer();
  const two = await testServer({ dataFolder: one.dataFolder });
  const mira = await one.player("Mira");
  const tomas = await two.player("Tomas");
  // Each token is used at the server that did not issue it, and each account is looked up where it
  // was not made. This works only if accounts, sessions and requests are read from the shared
  // folder and not from one server's memory.
  await caller(two.url, mira.token)("POST", "/api/friends", { username: "Tomas" });
  const { json } = await caller(one.url, tomas.token)("GET", "/api/friends");
  expect(json.incoming).toMatchObject([{ id: mira.id, name: "Mira" }]);
});
