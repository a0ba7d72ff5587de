/*
 * Keeps the ChatGPT accounts in one encrypted file and answers questions about them. `load` and
 * `save` convert between the stored record and the `Map` used in memory, and the other functions
 * work on that loaded state. Changes to it, including the id that `hostOf` may add, last only once
 * `save` is called.
 */
import { randomUUID } from "node:crypto";
import { readFileSync } from "node:fs";
import type { SignInStatus } from "../../page/campaign/neighbours/desktop/records";
import { type Cipher, sealed, unsealed, writeRecord } from "../safety/secrets";
import { type Answer, textIn } from "./service";

/** A ChatGPT account of this computer, under the client id that was registered for it. */
export interface Account {
  email: string;
  issuer: string;
  /** Which account it is. */
  subject: string;
  client_id: string;
  id_token: string;
  access_token?: string;
  /**
   * Its presence is what counts as signed in; an account without it is still known by its email.
   */
  refresh_token?: string;
  token_type: string;
  /**
   * In milliseconds since 1970, unlike the service's `expires_in`, which counts seconds from now.
   */
  expires_at: number;
  scopes: string[];
  saved_at: string;
  model?: string;
}

export interface Accounts {
  /** Made once for this installation. */
  hostId: string;
  accounts: Map<string, Account>;
  /** The client id of the account in use. */
  active: string;
  welcomed: boolean;
}

const NOT_ENCRYPTED =
  "Windows could not encrypt the sign-in on this computer, so it was not saved. Try again after restarting, or use an API key in Settings.";
const USES_PLAN = "chatgpt.tokens.use.direct";
const HOUR_S = 3600;

export function accountFile(file: string, cipher: Cipher) {
  // A missing file, broken JSON and a failed decryption all read as an empty store, so `load`
  // falls back to its defaults.
  function stored(): Partial<Omit<Accounts, "accounts">> & { accounts?: Record<string, Account> } {
    try {
      const envelope = JSON.parse(readFileSync(file, "utf8"));
      const text =
        envelope.enc === true
          ? unsealed(cipher, envelope)
          : Buffer.from(envelope.v, "base64").toString();
      // Stored text of `null` parses without an error, but could not be destructured in `load`.
      return JSON.parse(text) ?? {};
    } catch {
      return {};
    }
  }
  return {
    load(): Accounts {
      const { hostId = "", accounts = {}, active = "", welcomed = false } = stored();
      return { hostId, accounts: new Map(Object.entries(accounts)), active, welcomed };
    },
    /** Throws where nothing can be encrypted: the tokens never lie there in the clear. */
    save(all: Accounts): void {
      // Checked before the write, so a refused save leaves the earlier file as it was.
      if (!cipher.isAvailable()) throw new Error(NOT_ENCRYPTED);
      // JSON would turn a `Map` into `{}` and lose the accounts.
      const text = JSON.stringify({ ...all, accounts: Object.fromEntries(all.accounts) });
      writeRecord(file, sealed(cipher, text));
    },
  };
}

export type AccountFile = ReturnType<typeof accountFile>;

export const activeOf = ({ accounts, active }: Accounts): Account | undefined =>
  accounts.get(active);

/**
 * Changes the given state on first use; afterwards the same id is returned.
 */
export function hostOf(all: Accounts): string {
  all.hostId ||= `urn:uuid:${randomUUID()}`;
  return all.hostId;
}

export const mayUsePlan = ({ scopes }: Account): boolean => scopes.includes(USES_PLAN);

export function statusOf(all: Accounts): SignInStatus {
  const account = activeOf(all);
  return {
    signedIn: !!account?.refresh_token,
    known: account ? account.email || "your ChatGPT account" : "",
    email: account?.email ?? "",
    planUsage: !!account && mayUsePlan(account),
    welcomed: all.welcomed,
    model: account?.model ?? "",
  };
}

/** The tokens of an answer, as an account keeps them; what didn't come stays as it was. */
export function tokensIn(answer: Answer): Partial<Account> {
  // Spreading an empty string adds no key, so merging the result over an account keeps its old
  // refresh token, identity token and scopes.
  const scope = textIn(answer, "scope");
  const refresh = textIn(answer, "refresh_token");
  const identity = textIn(answer, "id_token");
  // An answer without a lifetime counts as one hour; 60 seconds would give now plus 60,000 ms.
  const seconds = Number(answer.expires_in ?? HOUR_S);
  return {
    access_token: textIn(answer, "access_token"),
    expires_at: Date.now() + seconds * 1000,
    saved_at: new Date().toISOString(),
    ...(refresh && { refresh_token: refresh }),
    ...(identity && { id_token: identity }),
    ...(scope && { scopes: scope.split(/\s+/).filter(Boolean) }),
  };
}
