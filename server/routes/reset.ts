/*
 * Replaces a forgotten password by means of a six-digit code sent by letter. The first route
 * stores a hash of the code with its end time and answers alike whether or not the account exists.
 * The second spends the code, stores the new password, ends the account's tokens and issues a
 * fresh one.
 */
import { createHash, randomInt, timingSafeEqual } from "node:crypto";
import { setImmediate } from "node:timers/promises";
import { HTTPException } from "hono/http-exception";
import { cleanEmail, findAccount, mustFit, userRecord } from "../accounts";
import { sendLetter } from "../outbox";
import { hashPassword } from "../passwords";
import { addressOf, readFields, textOf } from "../requests";
import type { Routes } from "../services";

const MINUTES = 30;
const TRIES = 5;

/**
 * With the account's id in the hash, the same code gives a different hash for each account.
 */
const hashCode = (account: string, code: string) =>
  createHash("sha256").update(`${account} ${code}`).digest("hex");

export const resetRoutes: Routes = (app, services) => {
  const { settings, database, tokens, limits, later } = services;

  const sendCode = async (email: string) => {
    const account = findAccount(database, email);
    if (!account) return;
    // The number runs from 0 to 999999, and padding keeps its leading zeros: 482 becomes 000482.
    const code = String(randomInt(1_000_000)).padStart(6, "0");
    // The insert does not name `tries`, so a replaced row starts again from that column's default.
    database.run(
      "INSERT OR REPLACE INTO reset_codes (account, hash, until) VALUES (?, ?, ?)",
      account.id,
      hashCode(account.id, code),
      Date.now() + MINUTES * 60_000,
    );
    await sendLetter(settings, {
      to: account.email,
      subject: "Your Lanternfall code",
      text: [
        `Your code is ${code}. It works for ${MINUTES} minutes.`,
        "If you did not ask for it, do nothing: your password stays as it is.",
      ].join("\n"),
    });
  };

  /** True once for the right code; each call costs one of its tries. */
  const spendCode = (account: string, code: string): boolean => {
    // Checks and counts in one statement, before the code is compared, so a wrong code costs a try
    // as well. Counting from 0, five calls get through; the sixth changes no row and fails even
    // with the right code.
    const tried = database.run(
      "UPDATE reset_codes SET tries = tries + 1 WHERE account = ? AND tries < ? AND until > ?",
      account,
      TRIES,
      Date.now(),
    );
    if (!tried) return false;
    const sql = "SELECT hash FROM reset_codes WHERE account = ?";
    const wanted = database.row<{ hash: string }>(sql, account)?.hash ?? "";
    // `timingSafeEqual` throws on unequal lengths; two SHA-256 digests in hex both have 64
    // characters.
    if (!timingSafeEqual(Buffer.from(wanted), Buffer.from(hashCode(account, code)))) return false;
    database.run("DELETE FROM reset_codes WHERE account = ?", account);
    return true;
  };

  app.post("/api/forgot", async (request) => {
    const email = mustFit("email", cleanEmail(textOf(await readFields(request), "email")));
    limits.must("forgot", email, addressOf(request, settings));
    later(async () => {
      // The answer leaves first, so that its time does not tell whether the account exists.
      await setImmediate();
      await sendCode(email);
    });
    return request.json({});
  });

  app.post("/api/reset", async (request) => {
    const fields = await readFields(request);
    const email = cleanEmail(textOf(fields, "email", 300));
    const typed = mustFit("password", textOf(fields, "password"));
    limits.must("reset", email, addressOf(request, settings));
    // The slow hashing comes before the code is spent. From here on nothing waits, so no other
    // request gets between spending the code and storing the password.
    const password = await hashPassword(typed);
    const account = findAccount(database, email);
    const code = textOf(fields, "code").replace(/\s/g, "");
    if (!account || !spendCode(account.id, code)) {
      const message = "That code is not right, or its time is over. Ask for a new one.";
      throw new HTTPException(400, { message });
    }
    database.run("UPDATE accounts SET password = ? WHERE id = ?", password, account.id);
    // Must come before `issue`, or the new token would end with the old ones.
    tokens.endAll(account.id);
    const token = tokens.issue(account.id, textOf(fields, "device"));
    return request.json({ token, user: userRecord(account, settings) });
  });
};
