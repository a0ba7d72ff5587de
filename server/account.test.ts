/*
 * Follows accounts through the server's HTTP interface: sign-up, login, renaming, password change,
 * deletion, and the limits on tries. Tests start servers of their own with `testServer`, so spent
 * tries and taken names don't leak from one into another. `player` gives a signed-up player whose
 * `call` acts with that player's token, while the server's plain `call` acts without one. `caller`
 * binds any other token, which is how a second device is played.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { caller, testServer } from "./testing";

/**
 * Must be the password that `player` signs up with, since the tests log in to those accounts with
 * it.
 */
const PASSWORD = "lantern light";

test("an account from sign-up to its end", async () => {
  const { url, call, player } = await testServer({ owners: ["mira@example.org"] });
  const { id, call: asMira } = await player("Mira");
  // The badge is "creator" because this server's `owners` holds Mira's address; for others
  // `userRecord` leaves it empty.
  const user = { id, username: "Mira", name: "Mira", email: "mira@example.org", badge: "creator" };
  expect((await asMira("GET", "/api/me")).json).toEqual({ user });

  for (const email of ["mira", " Mira@Example.org "]) {
    const again = await call("POST", "/api/login", { email, password: PASSWORD });
    expect(again.json).toMatchObject({ user });
  }

  const renamed = await asMira("POST", "/api/username", { username: "mira_2" });
  expect(renamed.json).toEqual({ user: { ...user, username: "mira_2", name: "mira_2" } });

  const { json } = await call("POST", "/api/login", { email: "mira_2", password: PASSWORD });
  // This login made a second token. Logging out with it must end that session alone: the phone
  // gets 401, Mira's first token still 200.
  const asPhone = caller(url, String(json.token));
  expect((await asPhone("POST", "/api/logout")).status).toBe(200);
  expect((await asPhone("GET", "/api/me")).status).toBe(401);
  expect((await asMira("GET", "/api/me")).status).toBe(200);

  const change = { oldPassword: PASSWORD, newPassword: "a darker night" };
  // Two devices at once: the first to change it signs the other out.
  const changes = [1, 2].map(() => asMira("POST", "/api/password", change));
  // Either request may win, so the statuses are sorted before they are compared.
  expect((await Promise.all(changes)).map(({ status }) => status).sort()).toEqual([200, 401]);
  // `asMira` still sends the token from before the change, which no longer counts even for the
  // request that won.
  expect((await asMira("GET", "/api/me")).status).toBe(401);

  const login = { email: "mira_2", password: change.newPassword };
  const asNew = caller(url, String((await call("POST", "/api/login", login)).json.token));
  // Gives the account a campaign, so that the deletion below is tried on one that owns something.
  await asNew("PUT", "/api/campaigns/C-1", "{}", { "If-Match": "0" });
  // A wrong password is answered with 403 and leaves the session alone; the next call deletes with
  // the same token.
  expect((await asNew("DELETE", "/api/me", { password: PASSWORD })).status).toBe(403);
  expect((await asNew("DELETE", "/api/me", { password: change.newPassword })).status).toBe(200);
  expect((await asNew("GET", "/api/me")).status).toBe(401);
  expect((await call("POST", "/api/login", login)).status).toBe(403);
});

test("what cannot be an account is refused with a sentence", async () => {
  const { call, player } = await testServer();
  const { call: asMira } = await player("Mira");
  const good = { username: "Tomas", email: "tomas@example.org", password: PASSWORD };
  // Path, body, status and sentence. Sign-up cases built from `good` spoil one field only, so the
  // sentence shows which rule refused it: "To" has 2 letters where 3 are needed, and "MIRA" is
  // taken although the player wrote "Mira".
  const cases: [string, object | string, number, RegExp][] = [
    ["/api/signup", { ...good, username: "To" }, 400, /3 to 20/],
    ["/api/signup", { ...good, username: "to@mas" }, 400, /3 to 20/],
    ["/api/signup", { ...good, username: ["Tomas"] }, 400, /3 to 20/],
    ["/api/signup", { ...good, username: "MIRA" }, 409, /taken/],
    ["/api/signup", { ...good, email: "tomas" }, 400, /email/],
    ["/api/signup", { ...good, email: "a@b.org,c@d.org" }, 400, /email/],
    ["/api/signup", { ...good, email: "a@b.org\nBcc: c@d.org" }, 400, /email/],
    ["/api/signup", { ...good, email: "MIRA@example.org" }, 409, /already has an account/],
    ["/api/signup", { ...good, password: "short" }, 400, /8 or more/],
    ["/api/signup", "not JSON", 400, /could not read/],
    ["/api/signup", "x".repeat(100_000), 413, /too large/],
    // One answer for both: it must not tell which accounts exist.
    ["/api/login", { email: "mira", password: "wrong word" }, 403, /do not match/],
    ["/api/login", { email: "nobody", password: "wrong word" }, 403, /do not match/],
  ];
  for (const [path, fields, status, sentence] of cases) {
    const answer = await call("POST", path, fields);
    expect([answer.status, answer.json.error]).toEqual([status, expect.stringMatching(sentence)]);
  }
  // A wrong current password must not sign the player out.
  const change = { oldPassword: "wrong word", newPassword: "a darker night" };
  expect((await asMira("POST", "/api/password", change)).status).toBe(403);
  expect((await asMira("GET", "/api/me")).status).toBe(200);
});

test("guessing a password ends after ten tries, for that account alone", async () => {
  const { call, player } = await testServer();
  await player("Mira");
  await player("Tomas");
  const guess = (email: string, password: string) =>
    call("POST", "/api/login", { email, password });
  // Odd tries name the username and even ones the email, five each, so ten are reached only if
  // both count for one account. They go out together, so the count must also hold for requests
  // that overlap.
  const tries = Array.from({ length: 10 }, (_, n) =>
    guess(n % 2 ? "mira" : "mira@example.org", "x"),
  );
  expect((await Promise.all(tries)).map(({ status }) => status)).toEqual(Array(10).fill(403));
  // Even the right password is refused once the tries are spent.
  expect((await guess("mira", PASSWORD)).status).toBe(429);
  // Tomas asks from the same machine, so the limit can't hang on the address.
  expect((await guess("tomas", PASSWORD)).status).toBe(200);
});

test("an address runs out of tries, and only a trusted proxy says whose it is", async () => {
  const report = (from: string) =>
    ["POST", "/api/reports", { text: "x" }, { "X-Forwarded-For": from }] as const;
  const behind = await testServer({ behindProxy: true });
  const exposed = await testServer();
  for (const { call } of [behind, exposed]) {
    // Spends all 30 tries of one address. Behind the proxy the last entry of the header counts,
    // here 2001:db8:1:2::7; the first is whatever the sender claimed.
    for (let count = 0; count < 30; count++) await call(...report("9.9.9.9, 2001:db8:1:2::7"));
  }
  // The same home, another device; then another home; then the same home claiming to be another.
  expect((await behind.call(...report("2001:db8:1:2:3::8"))).status).toBe(429);
  // A home is the first four groups of the address: 2001:db8:1:2 is spent, 2001:db8:1:3 is not.
  expect((await behind.call(...report("2001:db8:1:3::7"))).status).toBe(200);
  // Without a proxy the header is ignored, so a new claimed address doesn't bring new tries.
  expect((await exposed.call(...report("8.8.8.8"))).status).toBe(429);
});

test("neither passwords nor tokens stand in the data folder", async () => {
  const { dataFolder, player } = await testServer();
  const { token } = await player("Mira");
  // Fresh rows may still stand in the write-ahead log, so both files are read. As latin1 each byte
  // becomes one character, and plain text stays findable among binary data.
  const kept = ["", "-wal"].map((end) =>
    readFileSync(join(dataFolder, `lanternfall.db${end}`), "latin1"),
  );
  // Shows that the search finds what is there; without it, the two checks below would also pass on
  // files that hold no account.
  expect(kept.join("")).toContain("mira@example.org");
  expect(kept.join("")).not.toContain(PASSWORD);
  expect(kept.join("")).not.toContain(token);
});
