/*
 * Registers the account endpoints: sign-up, sign-in, own record, new username or password,
 * sign-out and deletion. Handlers check the typed fields and the limits before the slow password
 * hashing. Other requests can run during each `await`, so what was known before the hashing is
 * looked up again before anything is written or a token is issued. `confirm` guards the two
 * changes that need the password again, and both end the account's sign-ins.
 */
import { randomUUID } from "node:crypto";
import { HTTPException } from "hono/http-exception";
import { cleanEmail, findAccount, mustBeFree, mustFit, userRecord } from "../accounts";
import { hashPassword, passwordMatches } from "../passwords";
import { addressOf, type Request, readFields, textOf } from "../requests";
import type { Routes } from "../services";

export const accountRoutes: Routes = (app, { settings, database, tokens, limits }) => {
  /** The signed-in account has to show its password once more. */
  const confirm = async (request: Request, password: string): Promise<void> => {
    const account = tokens.need(request);
    // The limit comes before the slow hash, so a refused try costs no hashing. `forgive` is
    // reached only after a right password, since a wrong one throws first.
    const forgive = limits.must("password", account.id, addressOf(request, settings));
    if (!(await passwordMatches(password, account.password))) {
      throw new HTTPException(403, { message: "That is not your current password." });
    }
    forgive();
  };

  app.post("/api/signup", async (request) => {
    const fields = await readFields(request);
    const username = mustFit("username", textOf(fields, "username").trim());
    const email = mustFit("email", cleanEmail(textOf(fields, "email")));
    // Unlike the username, the password is not trimmed: blanks at its ends belong to it.
    const typed = mustFit("password", textOf(fields, "password"));
    limits.must("signup", email, addressOf(request, settings));
    const account = { id: randomUUID(), email, username, password: await hashPassword(typed) };
    // These checks come after the hashing because the name or email may be taken while it runs.
    // From here to the insert nothing is awaited, so no other request of this process can slip in
    // between.
    mustBeFree(database, username);
    if (findAccount(database, email)) {
      const message = "That email already has an account. Sign in, or reset your password.";
      throw new HTTPException(409, { message });
    }
    database.run(
      "INSERT INTO accounts (id, email, username, password, created) VALUES (?, ?, ?, ?, ?)",
      account.id,
      email,
      username,
      account.password,
      Date.now(),
    );
    const token = tokens.issue(account.id, textOf(fields, "device"));
    return request.json({ token, user: userRecord(account, settings) });
  });

  app.post("/api/login", async (request) => {
    const fields = await readFields(request);
    const login = textOf(fields, "email", 300);
    const account = findAccount(database, login);
    // A known account is limited by its id, so tries by email and tries by username count
    // together. For an unknown one the typed text has to do.
    const meant = account?.id ?? cleanEmail(login);
    const forgive = limits.must("login", meant, addressOf(request, settings));
    const right = await passwordMatches(textOf(fields, "password"), account?.password);
    // The password may have changed while this one was being tested.
    const still = findAccount(database, login)?.password === account?.password;
    // One answer for all three cases, so that it does not tell whether the account exists.
    if (!account || !right || !still) {
      const message = "That email or username and password do not match.";
      throw new HTTPException(403, { message });
    }
    forgive();
    const token = tokens.issue(account.id, textOf(fields, "device"));
    return request.json({ token, user: userRecord(account, settings) });
  });

  app.get("/api/me", (request) => {
    const account = tokens.need(request);
    return request.json({ user: userRecord(account, settings) });
  });

  app.post("/api/username", async (request) => {
    const account = tokens.need(request);
    const typed = textOf(await readFields(request), "username").trim();
    const username = mustFit("username", typed);
    mustBeFree(database, username, account.id);
    database.run("UPDATE accounts SET username = ? WHERE id = ?", username, account.id);
    // `account` was read before the update, so the new name is laid over it for the answer.
    return request.json({ user: userRecord({ ...account, username }, settings) });
  });

  app.post("/api/logout", (request) => {
    tokens.need(request);
    tokens.end(request);
    return request.json({});
  });

  app.post("/api/password", async (request) => {
    tokens.need(request);
    const fields = await readFields(request);
    // The new password is checked first: one that does not fit is refused before the old one is
    // tested, and uses up no try.
    const wanted = mustFit("password", textOf(fields, "newPassword"));
    await confirm(request, textOf(fields, "oldPassword"));
    const password = await hashPassword(wanted);
    // Once more: a new password from another device meanwhile has ended this sign-in.
    const { id } = tokens.need(request);
    database.run("UPDATE accounts SET password = ? WHERE id = ?", password, id);
    // This includes the sign-in that made the request, so the device has to sign in again with the
    // new password.
    tokens.endAll(id);
    return request.json({});
  });

  app.delete("/api/me", async (request) => {
    tokens.need(request);
    await confirm(request, textOf(await readFields(request), "password"));
    // The password check took time, so the sign-in must still hold before anything is deleted.
    const { id } = tokens.need(request);
    database.run("DELETE FROM accounts WHERE id = ?", id);
    tokens.endAll(id);
    return request.json({});
  });
};
