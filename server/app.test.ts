/*
 * Checks what the server does around the game itself: which files it hands out and how they may be
 * cached, what the desktop page may ask, how reports are taken in, and what reaches the log. Tests
 * write their files into temporary folders, start a server on them and judge its answers. Two
 * tests also open the server's data folder through a second `Database`, one to read what was kept
 * and one to break it.
 */
import { once } from "node:events";
import { mkdirSync, writeFileSync } from "node:fs";
import { get } from "node:http";
import { join } from "node:path";
import { brotliCompressSync, gzipSync } from "node:zlib";
import { expect, test } from "vitest";
import { Database } from "./database";
import { temporaryFolder, testServer } from "./testing";

// The page's folder lies inside the temporary one, so `secret.txt` is a real file one step above
// it: a path that climbs out would find something. `drawings` also lies beside the page, yet is
// served under `/art/appearance/`.
test("it serves the page's folder and nothing beside it", async () => {
  const folder = temporaryFolder();
  const pageFolder = join(folder, "page");
  mkdirSync(join(pageFolder, "assets"), { recursive: true });
  mkdirSync(join(pageFolder, "art"));
  mkdirSync(join(folder, "drawings"));
  const files = {
    "page/index.html": "<h1>Lanternfall</h1>",
    "page/assets/main-a1b2.js": "run()",
    "page/art/inn.jpg": "picture",
    "drawings/robe-a1b2.webp": "drawing",
    "drawings/tables.js": "cuts()",
    "secret.txt": "secret",
  };
  for (const [name, text] of Object.entries(files)) writeFileSync(join(folder, name), text);
  const { url } = await testServer({ pageFolder });
  // Path, status, content type, cache rule and range. Names with a hash in them may be kept for
  // good, the picture without one for a day (86400 seconds), while `index.html` and `tables.js`
  // must be asked for anew. A case without a cache rule expects no such header. The last range
  // begins at byte 900 of a file of 7 bytes, hence 416.
  const cases: [string, number, RegExp, RegExp?, string?][] = [
    ["/", 200, /text\/html/, /^no-cache$/],
    ["/index.html?a=1", 200, /text\/html/, /^no-cache$/],
    ["/assets/main-a1b2.js", 200, /javascript/, /immutable/],
    ["/art/inn.jpg", 200, /image\/jpeg/, /max-age=86400$/],
    ["/art/appearance/robe-a1b2.webp", 200, /image\/webp/, /immutable/],
    ["/art/appearance/tables.js", 200, /javascript/, /^no-cache$/],
    ["/art/appearance/gone-a1b2.webp", 404, /json/],
    ["/art/appearance/..%2fsecret.txt", 404, /json/],
    ["/assets/gone.js", 404, /json/],
    ["/../secret.txt", 404, /json/],
    ["/..%2fsecret.txt", 404, /json/],
    ["/art/..%5c..%5c..%5csecret.txt", 404, /json/],
    ["/art/inn.jpg", 416, /json/, undefined, "bytes=900-"],
  ];
  for (const [path, status, type, cache, Range = ""] of cases) {
    // A plain request: `fetch` would tidy the path before it leaves.
    const [answer] = await once(get(url, { path, headers: { Range } }), "response");
    // The body isn't needed, but left unread it would hold on to the connection.
    answer.resume();
    // The path stands on both sides so that a failure names its case.
    expect([path, answer.statusCode]).toEqual([path, status]);
    expect(answer.headers["content-type"]).toMatch(type);
    expect(answer.headers["cache-control"] ?? "").toMatch(cache ?? /^$/);
    expect(answer.headers["x-content-type-options"]).toBe("nosniff");
  }
});

test("it hands out the desktop program's new versions, and nothing else of its data", async () => {
  const { url, dataFolder } = await testServer();
  // The `updates` folder must exist by now: the server's start makes it, not this test.
  writeFileSync(join(dataFolder, "updates", "latest.yml"), "version: 3.0.0");
  const statusOf = async (path: string): Promise<number> => {
    const [answer] = await once(get(url, { path }), "response");
    answer.resume();
    return answer.statusCode;
  };
  const paths = [
    "/updates/latest.yml",
    "/updates/",
    "/updates/../outbox.txt",
    "/updates/..%2foutbox.txt",
  ];
  // Written before the requests leave, so a 404 means that the file was refused, not that it was
  // absent.
  writeFileSync(join(dataFolder, "outbox.txt"), "a reset code");
  expect(await Promise.all(paths.map(statusOf))).toEqual([200, 404, 404, 404]);
});

test("a file that lies packed beside itself goes out as it is", async () => {
  const pageFolder = temporaryFolder();
  const script = "run();".repeat(500);
  writeFileSync(join(pageFolder, "main.js"), script);
  // Only a brotli copy lies there. For "gzip" the server has to pack the script itself.
  writeFileSync(join(pageFolder, "main.js.br"), brotliCompressSync(script));
  const { url } = await testServer({ pageFolder });
  for (const encoding of ["br", "gzip"]) {
    const answer = await fetch(`${url}/main.js`, { headers: { "Accept-Encoding": encoding } });
    expect(answer.headers.get("Content-Encoding")).toBe(encoding);
    // `fetch` unpacks by the header's word, so equal text also proves that header and body agree.
    expect(await answer.text()).toBe(script);
  }
});

test("the desktop page, whose origin is null, may ask everything and read failures", async () => {
  const { url, call } = await testServer();
  const headers = {
    Origin: "null",
    "Access-Control-Request-Method": "PUT",
    "Access-Control-Request-Headers": "authorization,content-encoding,if-match",
  };
  // A browser sends this question without the account's token, so it must be answered before any
  // check of who asks.
  const preflight = await fetch(`${url}/api/campaigns/C-1`, { method: "OPTIONS", headers });
  expect(preflight.status).toBe(204);
  expect(preflight.headers.get("Access-Control-Allow-Methods")).toBe("GET, POST, PUT, DELETE");
  const allowed = preflight.headers.get("Access-Control-Allow-Headers");
  expect(allowed).toBe("Authorization, Content-Type, Content-Encoding, If-Match");
  const refused = await call("GET", "/api/campaigns", undefined, { Origin: "null" });
  expect(refused.status).toBe(401);
  // Without this header on the 401 as well, the browser would hide the status from the page.
  expect(refused.headers.get("Access-Control-Allow-Origin")).toBe("*");
});

test("a report arrives with or without an account; a bad field costs only itself", async () => {
  const { call, player, dataFolder } = await testServer();
  // Two fields have the wrong type. The text "3" is kept as the number 3, the number 7 as an empty
  // name, and the rest of the report stays whole.
  const report = { kind: "Bug", importance: "3", summary: "Dice", name: 7, text: "My story" };
  const mira = await player("Mira");
  // The first call has no token and the second has Mira's, which gives the accounts `null` and her
  // id in the rows below.
  for (const send of [call, mira.call]) {
    const packed = gzipSync(JSON.stringify(report));
    const answer = await send("POST", "/api/reports", packed, { "Content-Encoding": "gzip" });
    expect(answer.status).toBe(200);
  }
  const bad = { Authorization: "Bearer old" };
  // An outdated token is refused; the report isn't quietly taken as one without an account.
  expect((await call("POST", "/api/reports", report, bad)).status).toBe(401);
  // Read as values, a few packed bytes would hold up everybody's play.
  const crowded = `{"text":"Endless","list":[${"[],".repeat(1_000_000)}[]]}`;
  // Unpacked it is about 3 MB, a million empty lists of 3 characters each.
  expect((await call("POST", "/api/reports", crowded)).status).toBe(413);
  const kept = new Database(dataFolder);
  const sql = "SELECT account, kind, importance, summary, name, text FROM reports ORDER BY id";
  const row = { kind: "Bug", importance: 3, summary: "Dice", name: "", text: "My story" };
  const rows = [null, mira.id].map((account) => expect.objectContaining({ account, ...row }));
  // Exactly two rows: the refused reports left nothing behind.
  expect(kept.rows(sql)).toEqual(rows);
  kept.close();
});

test("a fault of the server's own is logged without what the player sent", async () => {
  const { url, call, player, dataFolder, log } = await testServer();
  const mira = await player("Mira");
  const other = new Database(dataFolder);
  // Takes the tables away under the running server, so that saving a report and saving a campaign
  // each fail inside it.
  for (const table of ["reports", "revisions"]) other.run(`DROP TABLE ${table}`);
  other.close();
  const answers = [
    await mira.call("POST", "/api/reports", { text: "my secret story" }),
    await mira.call("PUT", "/api/campaigns/C-1", '{"a":"my secret story"}', { "If-Match": "0" }),
  ];
  for (const { status, json } of answers) {
    expect([status, json.error]).toEqual([500, expect.stringMatching(/temporarily unavailable/)]);
  }
  // The closing brace is missing. A JSON parser's error may quote the text it failed on, which
  // here holds a password.
  await call("POST", "/api/login", '{"password":"lantern light"');
  // This token travels in the address, so logging a whole address would give it away.
  await fetch(`${url}/room/a1?token=${mira.token}`);
  const text = log.join("\n");
  // Proves that the log was caught at all; the checks after it would pass on an empty one.
  expect(text).toContain("POST /api/reports failed");
  expect(text).not.toMatch(/secret story|lantern light/);
  expect(text).not.toContain(mira.token);
});
