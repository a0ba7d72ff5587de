/*
 * Tests the rooms over real WebSocket connections. `sit` connects one player and records what
 * arrives; a test then waits for a number of frames with `until`, or for the closing code with
 * `closed`. The first test covers what is passed on and to whom, the second who gets in and what
 * ends a connection.
 */
import { expect, onTestFinished, test } from "vitest";
import { WebSocket } from "ws";
import { Database } from "./database";
import { testServer } from "./testing";

/** A member of a room, with all it has heard. */
async function sit(url: string, room: string, token: string) {
  const socket = new WebSocket(`${url.replace("http", "ws")}/room/${room}?token=${token}`);
  onTestFinished(() => socket.terminate());
  const heard: Record<string, unknown>[] = [];
  const listeners = new Set<() => void>();
  socket.on("message", (data) => {
    heard.push(JSON.parse(data.toString()));
    for (const listener of listeners) listener();
  });
  const closed = new Promise<number>((resolve) => socket.on("close", resolve));
  // A refused upgrade reaches the client as an "error" whose message holds the HTTP status, which
  // is what the tests for 401, 404 and 503 look for.
  await new Promise((resolve, reject) => socket.on("open", resolve).on("error", reject));
  return {
    socket,
    heard,
    closed,
    send: (frame: unknown) => socket.send(JSON.stringify(frame)),
    until: (count: number) =>
      new Promise<void>((resolve) => {
        // The check stays registered after it has succeeded, which is harmless: resolving a
        // settled promise again does nothing.
        const check = () => heard.length >= count && resolve();
        listeners.add(check);
        // The frames may have arrived before anyone waited for them.
        check();
      }),
  };
}

test("frames reach the room's other members in order, stamped with who sent them", async () => {
  const { url, player } = await testServer();
  const mira = await player("Mira");
  const tomas = await player("Tomas");
  const host = await sit(url, "a1", mira.token);
  const guest = await sit(url, "a1", tomas.token);
  const stranger = await sit(url, "b2", tomas.token);

  // A large frame first: the small ones behind it must not overtake it.
  const large = { from: "m", ct: "x".repeat(4 * 1024 * 1024) };
  // Mira sends this under Tomas's id; it must arrive under her own.
  host.send({ ...large, uid: tomas.id });
  // Written by hand, because an object passed through `send` could not carry `uid` twice.
  host.socket.send('{"uid":"a","from":"m","n":1,"uid":"b","__proto__":{"uid":"c"}}');
  // About 50,000 lists stay under the limit of 100,000 parts in `isCrowded`, so this one gets as
  // far as the parser. The 200,000 in `crowded` do not.
  const deep = `{"a":${"[".repeat(50_000)}${"]".repeat(50_000)}}`;
  // Reading it would hold up every other room.
  const crowded = `{"a":[${"[],".repeat(200_000)}[]]}`;
  for (const odd of ["no JSON", "[1]", "null", '"text"', '{"cut":', deep, crowded]) {
    host.socket.send(odd);
  }
  host.socket.send(Buffer.from("{}"), { binary: true });
  host.send({ from: "m", n: 2 });
  // The odd messages went out before `n: 2`, so any that was passed on would take its place as the
  // third frame.
  await guest.until(3);
  expect(guest.heard.map(({ ct, n }) => (ct ? "large" : n))).toEqual(["large", 1, 2]);
  expect(guest.heard.every(({ uid }) => uid === mira.id)).toBe(true);
  expect(guest.heard[0]).toEqual({ ...large, uid: mira.id });

  guest.send({ from: "t" });
  await host.until(1);
  expect(host.heard).toEqual([{ from: "t", uid: tomas.id }]);
  // The stranger is signed in as Tomas too, but sits in another room.
  expect(stranger.heard).toEqual([]);
});

test("only a valid sign-in gets in, and its end closes the line", async () => {
  const { url, player, dataFolder } = await testServer();
  const mira = await player("Mira");
  const tomas = await player("Tomas");
  await expect(sit(url, "a1", "made-up")).rejects.toThrow("401");
  await expect(sit(url, "a1/b", mira.token)).rejects.toThrow("404");
  const host = await sit(url, "a1", mira.token);
  const guest = await sit(url, "a1", tomas.token);
  await tomas.call("POST", "/api/logout");
  expect(await guest.closed).toBe(1008);
  // One MB over the largest frame; `ws` closes such a connection with 1009.
  host.socket.send("x".repeat(17 * 1024 * 1024));
  expect(await host.closed).toBe(1009);
  const database = new Database(dataFolder);
  // Without its table the token lookup throws, and that has to end in a 503 while the server runs
  // on.
  database.run("DROP TABLE tokens");
  database.close();
  await expect(sit(url, "a1", mira.token)).rejects.toThrow("503");
});
