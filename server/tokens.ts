import { createHash, randomBytes } from "node:crypto";
import { HTTPException } from "hono/http-exception";
import type { Account } from "./accounts";
import type { Database } from "./database";
import type { Request } from "./requests";

const DAY = 24 * 60 * 60 * 1000;
/** A device that stays away this long signs in again. */
const UNUSED = 365 * DAY;

export const hashToken = (token: string): string =>
  createHash("sha256").update(token).digest("base64url");

/** The hash of the token in a request's "Authorization" header. */
const sentWith = (request: Request): string =>
  hashToken(/^Bearer +(\S+)$/i.exec(request.req.header("Authorization") ?? "")?.[1] ?? "");

/** The sign-ins of all devices. Only a token's hash is kept: the file gives nobody a way in. */
export class Tokens {
  readonly #database: Database;
  /** Told when sign-ins have ended, for those who hold a connection open on one. */
  ended: () => void = () => {};

  constructor(database: Database) {
    this.#database = database;
  }

  issue(account: string, device: string): string {
    const token = randomBytes(32).toString("base64url");
    this.#database.run("DELETE FROM tokens WHERE used < ?", Date.now() - UNUSED);
    this.#database.run(
      "INSERT INTO tokens (hash, account, device, used) VALUES (?, ?, ?, ?)",
      hashToken(token),
      account,
      device.slice(0, 40),
      Date.now(),
    );
    return token;
  }

  holder(hash: string): Account | undefined {
    const now = Date.now();
    const found = this.#database.row<Account & { used: number }>(
      `SELECT accounts.id, email, username, password, used
       FROM tokens JOIN accounts ON accounts.id = tokens.account WHERE hash = ? AND used >= ?`,
      hash,
      now - UNUSED,
    );
    // Once a day is enough: a write for each request would cost more than the request.
    if (found && found.used < now - DAY) {
      this.#database.run("UPDATE tokens SET used = ? WHERE hash = ?", now, hash);
    }
    return found;
  }

  /** The account that asks, or the one answer that signs a player out. */
  need(request: Request): Account {
    const account = this.holder(sentWith(request));
    if (!account) throw new HTTPException(401, { message: "Please sign in again." });
    return account;
  }

  end(request: Request): void {
    this.#database.run("DELETE FROM tokens WHERE hash = ?", sentWith(request));
    this.ended();
  }

  endAll(account: string): void {
    this.#database.run("DELETE FROM tokens WHERE account = ?", account);
    this.ended();
  }
}
