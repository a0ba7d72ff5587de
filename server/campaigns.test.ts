/*
 * Drives the campaign and chapter addresses of a running test server as its players would, then
 * checks the answers, the memory used and the stored revisions. An upload names in `If-Match` the
 * revision it builds on, with 0 for a new campaign, so the order of the saves in a test decides
 * which of them succeed.
 */
import { gzipSync } from "node:zlib";
import { expect, test, vi } from "vitest";
import { Database } from "./database";
import { testServer } from "./testing";

const PATH = "/api/campaigns/C-1";
const GZIP = { "Content-Encoding": "gzip" };

test("revisions rise, a stale base is refused, and a deleted campaign never counts back", async () => {
  const { player } = await testServer();
  const { call } = await player("Mira");
  const save = (base: number, text = "{}") => call("PUT", PATH, text, { "If-Match": String(base) });
  // Base sent, status, and part of the answer. The rows depend on each other: 3 is refused while
  // nothing is stored, 0 makes revision 1 and is then stale itself, and 1 makes revision 2.
  const steps: [number, number, object][] = [
    [3, 409, { error: expect.stringMatching(/another device/) }],
    [0, 200, { rev: 1 }],
    [0, 409, {}],
    [1, 200, { rev: 2 }],
    [1, 409, {}],
  ];
  for (const [base, status, json] of steps) {
    const answer = await save(base);
    expect(answer.status).toBe(status);
    expect(answer.json).toMatchObject(json);
  }
  await call("PUT", "/api/campaigns/C-2", "{}", { "If-Match": "0" });
  const list = [
    { id: "C-2", rev: 1 },
    { id: "C-1", rev: 2 },
  ];
  expect((await call("GET", "/api/campaigns")).json).toEqual({ campaigns: list });

  expect((await call("DELETE", PATH)).status).toBe(200);
  expect((await call("GET", "/api/campaigns")).json).toEqual({ campaigns: [list[0]] });
  expect((await call("GET", PATH)).status).toBe(404);
  // The deleted campaign's last base is refused, and only 0 starts it again. The count still goes
  // on from 2 to 3: if it began at 1 again, a device holding the old revision 1 or 2 could pass
  // for up to date and overwrite the new story.
  expect((await save(2)).status).toBe(409);
  expect((await save(0, '{"back":1}')).json).toEqual({ rev: 3 });
  expect((await call("GET", PATH)).text).toBe('{"back":1}');
});

test("a download is the text last uploaded, packed or not, for its own account alone", async () => {
  const { player } = await testServer();
  const mira = await player("Mira");
  const tomas = await player("Tomas");
  const text = `{ "story" : "“Wer da?” 🏮 \\u2014", "day": 1.0 }\n`;
  await mira.call("PUT", PATH, gzipSync(text), { "If-Match": "0", ...GZIP });
  // Both accounts use the same campaign id, so a lookup by id alone would mix them up.
  await tomas.call("PUT", PATH, "{}", { "If-Match": "0" });
  for (const encoding of ["gzip", "identity"]) {
    const answer = await mira.call("GET", PATH, undefined, { "Accept-Encoding": encoding });
    expect(answer.text).toBe(text);
  }
  expect((await tomas.call("GET", PATH)).text).toBe("{}");

  // Chapters come before their campaign's first upload, under names the page made up.
  const chapter = `${PATH}-new/chapters/${encodeURIComponent("old 1/2 é")}`;
  // The encoded slash keeps the name a single part of the path. Sending the same text twice
  // succeeds, so a retry does no harm; another text under that name is refused and the first one
  // stays.
  expect((await mira.call("PUT", chapter, "plain “text”")).status).toBe(200);
  expect((await mira.call("PUT", chapter, "plain “text”")).status).toBe(200);
  expect((await mira.call("PUT", chapter, "another story")).status).toBe(409);
  expect((await mira.call("GET", chapter)).text).toBe("plain “text”");
  expect((await tomas.call("GET", chapter)).status).toBe(404);
});

test("a damaged or endless upload never takes the place of a good save", async () => {
  const { player } = await testServer();
  const { call } = await player("Mira");
  await call("PUT", PATH, '{"good":1}', { "If-Match": "0" });
  // The spaces pack into a tiny body, so the 413 has to come from the unpacked size.
  const bomb = gzipSync(Buffer.alloc(65 * 1024 * 1024, " "));
  // The first body lacks gzip's eight closing bytes and one byte of its data. The one with `\0`
  // would look like a whole record to the database, which stops reading at the zero, and the raw
  // bytes hold 0xff, which UTF-8 never contains.
  const cases: [string | Uint8Array, Record<string, string>, number][] = [
    [gzipSync('{"a":1}').subarray(0, -9), GZIP, 400],
    ["{}", GZIP, 400],
    ['{"cut":', {}, 400],
    ["{ nonsense }", {}, 400],
    ["[{}]", {}, 400],
    ["<html></html>", {}, 400],
    ["", {}, 400],
    ['{"a":1,}', {}, 400],
    ['{"a":1}\0{', {}, 400],
    ['{"a":"\n"}', {}, 400],
    [Buffer.from([0x7b, 0x22, 0xff, 0x22, 0x3a, 0x31, 0x7d]), {}, 400],
    [bomb, GZIP, 413],
    ["{}", { "Content-Encoding": "br" }, 415],
    ["{}", { "If-Match": "*" }, 400],
  ];
  for (const [body, headers, status] of cases) {
    // Base 1 is the right one, so a refusal can only come from the case itself. The case's headers
    // are spread last so that `*` can replace it.
    const answer = await call("PUT", PATH, body, { "If-Match": "1", ...headers });
    expect([answer.status, answer.json.error]).toEqual([status, expect.any(String)]);
  }
  expect((await call("GET", PATH)).text).toBe('{"good":1}');
});

test("a small upload of millions of empty lists costs the server little", async () => {
  const { player } = await testServer();
  const { call } = await player("Mira");
  // This figure covers the whole process, worker threads included; the JSON is checked in one of
  // those.
  const before = process.memoryUsage.rss();
  const most = 30 * 1024 * 1024;
  // 30 million brackets deep is beyond the nesting SQLite's JSON reader accepts, hence the 400.
  // The flat text below holds over 15 million lists at a depth it takes.
  const nested = gzipSync(`{"a":${"[".repeat(most)}${"]".repeat(most)}}`);
  const flat = gzipSync(`{"a":[${"[],".repeat(most / 2)}[]]}`);
  expect((await call("PUT", PATH, nested, { "If-Match": "0", ...GZIP })).status).toBe(400);
  expect((await call("PUT", PATH, flat, { "If-Match": "0", ...GZIP })).status).toBe(200);
  // As values they would take more than a gigabyte.
  expect(process.memoryUsage.rss() - before).toBeLessThan(800 * 1024 * 1024);
});

test("beside the current copy stay the newest three and the last of each of seven days", async () => {
  const { player, dataFolder } = await testServer();
  const { call } = await player("Mira");
  const begun = Date.parse("2026-01-01T12:00:00Z");
  const clock = vi.spyOn(Date, "now");
  for (let rev = 0; rev < 30; rev++) {
    // Three saves a day, for ten days.
    clock.mockReturnValue(begun + Math.floor(rev / 3) * 24 * 60 * 60 * 1000 + (rev % 3) * 60_000);
    await call("PUT", PATH, "{}", { "If-Match": String(rev) });
  }
  clock.mockRestore();
  const kept = new Database(dataFolder);
  const revisions = kept.rows<{ rev: number }>("SELECT rev FROM revisions ORDER BY rev");
  // Day by day the revisions are 1 to 3, 4 to 6 and so on up to 30, the current one. The last of
  // each of the newest seven days are 12, 15, 18, 21, 24, 27 and 30; the newest three beside the
  // current add 28 and 29, as 27 is already there.
  expect(revisions.map(({ rev }) => rev)).toEqual([12, 15, 18, 21, 24, 27, 28, 29, 30]);
  kept.close();
});
