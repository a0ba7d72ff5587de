/*
 * Moves a faked clock to check that looking up a token renews it, and that it ends after a year
 * without a look-up.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Database } from "./database";
import { temporaryFolder } from "./testing";
import { hashToken, Tokens } from "./tokens";

const DAY = 24 * 60 * 60 * 1000;

afterEach(() => {
  vi.useRealTimers();
});

test("a sign-in lasts as long as it is used once a year", () => {
  vi.useFakeTimers({ toFake: ["Date"], now: 0 });
  const database = new Database(temporaryFolder());
  database.run(
    "INSERT INTO accounts (id, email, username, password, created) VALUES ('1', 'm@x.org', 'Mira', 'x', 0)",
  );
  const tokens = new Tokens(database);
  const hash = hashToken(tokens.issue("1", "A phone"));
  // Each gap is 300 days, under the 365 allowed; day 600 passes only because the look-up on day
  // 300 was written back.
  for (const day of [300, 600, 900]) {
    vi.setSystemTime(day * DAY);
    expect(tokens.holder(hash)?.username).toBe("Mira");
  }
  vi.setSystemTime((900 + 366) * DAY);
  expect(tokens.holder(hash)).toBeUndefined();
  database.close();
});
