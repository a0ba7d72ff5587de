/*
 * Tests password recovery from the outside: ask for a code, read it from the letter, spend it at
 * /api/reset. Letters land in outbox.txt in the server's data folder unless a mail command takes
 * them. `codeIn` waits for the file, so no test relies on the letter being written before the
 * request is answered.
 */
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { temporaryFolder, testServer } from "./testing";

const email = "mira@example.org";
const password = "a darker night";

/** The newest code in a file of letters, once it holds `count` of them. */
const codeIn = (path: string, count = 1) =>
  vi.waitFor(() => {
    // A letter is expected to hold one six-digit number, so the matches count the letters; the
    // year and the time in its date are too short to match. A missing file gives null, which fails
    // the length check and makes `waitFor` try again.
    const codes = existsSync(path) ? readFileSync(path, "utf8").match(/\b\d{6}\b/g) : null;
    expect(codes).toHaveLength(count);
    return codes?.at(-1) ?? "";
  });

test("a code from the outbox sets a new password once and ends the old sign-ins", async () => {
  const { call, player, dataFolder } = await testServer();
  const { call: asMira } = await player("Mira");
  const asked = await call("POST", "/api/forgot", { email });
  const unknown = await call("POST", "/api/forgot", { email: "nobody@example.org" });
  // Both answers must be alike, or the form would tell who has an account.
  expect([asked.status, asked.text]).toEqual([unknown.status, unknown.text]);

  const code = await codeIn(join(dataFolder, "outbox.txt"));
  // The code is typed with blanks, "123456" as "123 456 ", and must still be accepted.
  const reset = { email, password, code: `${code.slice(0, 3)} ${code.slice(3)} ` };
  const answer = await call("POST", "/api/reset", reset);
  expect(answer.json).toMatchObject({ token: expect.any(String), user: { username: "Mira" } });
  // `asMira` still uses the token from before the reset.
  expect((await asMira("GET", "/api/me")).status).toBe(401);
  expect((await call("POST", "/api/login", { email, password })).status).toBe(200);
  expect((await call("POST", "/api/reset", reset)).status).toBe(400);
});

test("a code ends after five wrong tries and after half an hour", async () => {
  const { call, player, dataFolder } = await testServer();
  await player("Mira");
  await call("POST", "/api/forgot", { email });
  const path = join(dataFolder, "outbox.txt");
  const first = await codeIn(path);
  // Picked so that the wrong code can never be the real one by chance.
  const wrong = first === "000000" ? "111111" : "000000";
  const attempt = (code: string) => call("POST", "/api/reset", { email, password, code });
  // Sent at once, so tries that overlap have to be counted too. After these five even the right
  // code is refused.
  await Promise.all(Array.from({ length: 5 }, () => attempt(wrong)));
  expect((await attempt(first)).status).toBe(400);

  await call("POST", "/api/forgot", { email });
  const second = await codeIn(path, 2);
  const now = Date.now();
  // Only `Date.now` is replaced; timers run on as usual. At 31 minutes the code is too old, at 29
  // it works again, so a late try must not use it up.
  const clock = vi.spyOn(Date, "now").mockReturnValue(now + 31 * 60_000);
  expect((await attempt(second)).status).toBe(400);
  clock.mockReturnValue(now + 29 * 60_000);
  expect((await attempt(second)).status).toBe(200);
  clock.mockRestore();
});

test("the mail command gets the letter on its input; when it fails, the outbox does", async () => {
  const folder = temporaryFolder();
  const script = join(folder, "send mail.mjs");
  // If a shell read the command, the blank in the script's name would split it and "; echo" would
  // start a second command. Both must arrive as plain file names.
  const letters = join(folder, "letters; echo");
  writeFileSync(
    script,
    `import { appendFileSync, readFileSync } from "node:fs";
     if (process.env.GM_KEY) throw new Error("told too much");
     appendFileSync(process.argv[2], readFileSync(0));`,
  );
  // The script throws when it sees this variable, so a letter that arrives proves it was held
  // back.
  vi.stubEnv("GM_KEY", "secret");
  const working = await testServer({ mailCommand: [process.execPath, script, letters] });
  // No such program exists, so starting it fails and the letter must go to the outbox.
  const broken = await testServer({ mailCommand: [join(folder, "missing")] });
  for (const { call, player } of [working, broken]) {
    await player("Mira");
    await call("POST", "/api/forgot", { email });
  }
  await codeIn(letters);
  expect(readFileSync(letters, "utf8")).toMatch(/^To: mira@example.org\nSubject: /);
  await codeIn(join(broken.dataFolder, "outbox.txt"));
  expect(existsSync(join(working.dataFolder, "outbox.txt"))).toBe(false);
  vi.unstubAllEnvs();
});
