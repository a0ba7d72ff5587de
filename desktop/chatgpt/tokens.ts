/*
 * Hands out an access token for the active account, renewing it shortly before it runs out, and
 * signs that account out. The account file holds the state and is loaded anew after each network
 * call, because it may have changed during the wait. `renewing` is the one thing kept in memory:
 * the renewal under way, which callers share.
 */
import type { SignInStatus } from "../../page/campaign/neighbours/desktop/records";
import { type AccountFile, activeOf, statusOf, tokensIn } from "./accounts";
import { type Answer, answerOf, form, type Service, textIn } from "./service";

/**
 * A token with 150 seconds left is still handed out; one with 90 is renewed first.
 */
const SOON_MS = 120_000;
/** Nothing but a new sign-in helps after one of these. */
const OVER =
  /invalid_grant|invalid_refresh_token|token_expired|refresh_token_(?:expired|invalidated|reused)/;

/**
 * `error` may be a plain string or an object with a `code`. Both are joined into one text, so that
 * `OVER` finds "token_expired" in either form.
 */
function toldIn(answer: Answer): string {
  const { error } = answer;
  const code = typeof error === "object" && error !== null ? textIn(error as Answer, "code") : "";
  return [textIn(answer, "error"), textIn(answer, "error_description"), code].join(" ");
}

/** Keeps the access token of the account in use fresh. */
export function chatgptTokens({ issuer, api }: Service, file: AccountFile) {
  let renewing: Promise<string> | undefined;

  async function renew(clientId: string, refreshToken: string): Promise<string> {
    const fields = {
      grant_type: "refresh_token",
      client_id: clientId,
      refresh_token: refreshToken,
      resource: api,
    };
    const response = await fetch(`${issuer}/api/accounts/oauth/token`, form(fields));
    const answer = await answerOf(response);
    // Anew: another account may have signed in meanwhile.
    const all = file.load();
    const account = all.accounts.get(clientId);
    if (!response.ok) {
      // Just a final refusal removes the tokens. After another failure, such as a server error,
      // they stay and a later call can try again.
      if (account && OVER.test(toldIn(answer))) {
        delete account.access_token;
        delete account.refresh_token;
        file.save(all);
        throw new Error(
          "Your ChatGPT sign-in expired. Click Continue with ChatGPT to connect again.",
        );
      }
      const why = textIn(answer, "error") || response.status;
      throw new Error(
        `Could not renew the ChatGPT sign-in (${why}). Check your internet connection.`,
      );
    }
    // The account is found by client id, not by being active, so new tokens can't land in an
    // account chosen meanwhile.
    if (account) {
      Object.assign(account, tokensIn(answer));
      file.save(all);
    }
    return textIn(answer, "access_token");
  }

  return {
    /** Everybody who needs a new one waits for the same: a refresh token is good for one use. */
    async access(isForced = false): Promise<string> {
      const account = activeOf(file.load());
      if (!account?.refresh_token) {
        throw new Error(
          "Sign in with ChatGPT first: Settings → AI Game Master → Continue with ChatGPT.",
        );
      }
      const { access_token, expires_at, client_id, refresh_token } = account;
      if (!isForced && access_token && expires_at - Date.now() > SOON_MS) return access_token;
      // Cleared after failure as well as success; otherwise one failed renewal would be handed to
      // all later callers.
      renewing ??= renew(client_id, refresh_token).finally(() => {
        renewing = undefined;
      });
      return renewing;
    },

    async signOut(): Promise<SignInStatus> {
      const account = activeOf(file.load());
      if (!account) return statusOf(file.load());
      const { refresh_token: token, client_id } = account;
      const fields = { token: token ?? "", token_type_hint: "refresh_token", client_id };
      // False without a token or when the request fails. The tokens are removed from the file
      // either way, and the account's other fields stay.
      const revoked =
        !!token &&
        (await fetch(`${issuer}/api/accounts/oauth/revoke`, form(fields)).then(
          ({ ok }) => ok,
          () => false,
        ));
      const all = file.load();
      const kept = all.accounts.get(client_id);
      delete kept?.access_token;
      delete kept?.refresh_token;
      file.save(all);
      return { ...statusOf(all), revoked };
    },
  };
}

export type Tokens = ReturnType<typeof chatgptTokens>;
