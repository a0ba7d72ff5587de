/*
 * Carries out an OAuth sign-in with a code and PKCE. `askBrowser` sends the player to the sign-in
 * page and waits for the callback; `signIn` then trades the code for tokens, has the ID token
 * verified, and stores the account under its client id as the active one. The nonce and verifier
 * made for the browser step are needed again in the exchange, so they travel back with the code.
 * `pending` is the link between attempts: a new one or `cancel` aborts the wait through it.
 */
import { createHash, randomBytes } from "node:crypto";
import type { SignInStatus } from "../../page/campaign/neighbours/desktop/records";
import {
  type Account,
  type AccountFile,
  activeOf,
  hostOf,
  mayUsePlan,
  statusOf,
  tokensIn,
} from "./accounts";
import { awaitCallback } from "./callback";
import { verifyIdToken } from "./identity";
import { answerOf, form, type Service, textIn } from "./service";

const SCOPES = "openid profile email offline_access resource.invoke chatgpt.tokens.use.direct";
const PATIENCE_MS = 10 * 60_000;

export interface Surroundings {
  service: Service;
  file: AccountFile;
  /** Opens an address in the player's browser. */
  open(address: string): unknown;
  /** Brings the program's window back. */
  comeBack(): void;
}

/**
 * Base64url makes four characters of three bytes: 24 bytes give 32 characters, and 48 give 64,
 * within the 43 to 128 that PKCE allows a verifier.
 */
const random = (bytes: number): string => randomBytes(bytes).toString("base64url");

/** Signs in with ChatGPT in the player's browser, one sign-in at a time. */
export function signingIn({ service, file, open, comeBack }: Surroundings) {
  const { issuer, api, firstClient } = service;
  let pending: AbortController | undefined;

  const stop = (why: string): void => pending?.abort(new Error(why));

  /** The browser's way there and back; gives what the tokens are asked for with. */
  async function askBrowser(previous: Account | undefined, hostId: string) {
    const own = new AbortController();
    pending = own;
    const patience = setTimeout(
      () => own.abort(new Error("Sign-in timed out. Try Continue with ChatGPT again.")),
      PATIENCE_MS,
    );
    const [state, nonce, verifier] = [random(24), random(24), random(48)];
    try {
      // The callback comes first because the authorize address must already name the `redirect` it
      // is reached at.
      const { redirect, answer } = await awaitCallback(state, own.signal);
      const fields = {
        response_type: "code",
        client_id: previous?.client_id ?? firstClient,
        ext_agent_host_id: hostId,
        redirect_uri: redirect,
        scope: SCOPES,
        resource: api,
        state,
        nonce,
        code_challenge_method: "S256",
        code_challenge: createHash("sha256").update(verifier).digest("base64url"),
        ...(previous?.id_token && { id_token_hint: previous.id_token }),
        ...(previous?.email && { login_hint: previous.email }),
        ...(!previous && { agent_name_hint: "Lanternfall" }),
      };
      // The sign-in may have been cancelled while the callback was being set up; the browser then
      // stays closed.
      if (!own.signal.aborted) {
        open(`${issuer}/api/accounts/authorize?${new URLSearchParams(fields)}`);
      }
      return { ...(await answer), redirect, nonce, verifier };
    } finally {
      clearTimeout(patience);
      // A restarted sign-in has put its own controller here by now. Clearing that one would leave
      // the newer attempt beyond the reach of `cancel`.
      if (pending === own) pending = undefined;
    }
  }

  // A known account keeps its client id, and a new one takes the id the callback tells. With "a"
  // saved, an empty `told` gives "a" and "b" throws; with nothing saved, "b" is taken.
  function clientOf(previous: Account | undefined, told: string): string {
    if (previous && told && told !== previous.client_id) {
      throw new Error("ChatGPT returned a different app registration — please try again.");
    }
    const clientId = previous?.client_id ?? told;
    if (!clientId) throw new Error("ChatGPT registration did not complete — please try again.");
    return clientId;
  }

  return {
    /** `fresh` adds another ChatGPT account. */
    async signIn({ fresh = false } = {}): Promise<SignInStatus> {
      if (!issuer) throw new Error("This release of Lanternfall can't connect to ChatGPT.");
      // Has to come before `askBrowser`, which replaces `pending`; afterwards the older attempt
      // could no longer be aborted.
      stop("Sign-in restarted.");
      const before = file.load();
      const hostId = hostOf(before);
      file.save(before);
      const previous = fresh ? undefined : activeOf(before);
      const {
        code,
        clientId: told,
        redirect,
        nonce,
        verifier,
      } = await askBrowser(previous, hostId);
      const clientId = clientOf(previous, told);

      const fields = {
        grant_type: "authorization_code",
        client_id: clientId,
        code,
        code_verifier: verifier,
        redirect_uri: redirect,
        resource: api,
      };
      const response = await fetch(`${issuer}/api/accounts/oauth/token`, form(fields));
      const answer = await answerOf(response);
      if (!response.ok) {
        const why = textIn(answer, "error") || response.status;
        throw new Error(`ChatGPT sign-in failed (${why}). Please try again.`);
      }
      const claims = await verifyIdToken(service, textIn(answer, "id_token"), clientId, nonce);
      const subject = textIn(claims, "sub");
      // Checked before anything is stored, so a different account can't overwrite the saved one.
      if (previous?.subject && previous.subject !== subject) {
        throw new Error("That is a different ChatGPT account than the one saved here.");
      }

      // Loaded again, since the browser may have taken minutes: saving `before` would undo what
      // was written to the file meanwhile.
      const all = file.load();
      // Later fields win: the old record is the ground, its scopes are emptied, and what the new
      // answer brings goes on top.
      const account = {
        ...all.accounts.get(clientId),
        scopes: [],
        ...tokensIn(answer),
        email: textIn(claims, "email"),
        issuer: textIn(claims, "iss"),
        subject,
        client_id: clientId,
        token_type: textIn(answer, "token_type") || "Bearer",
      } as Account;
      all.hostId = hostId;
      all.accounts.set(clientId, account);
      all.active = clientId;
      file.save(all);
      comeBack();
      // The account is already saved at this point, so the sign-in remains even when this throws.
      if (!mayUsePlan(account)) {
        throw new Error(
          "Signed in, but permission to use your ChatGPT plan was not granted. Click Continue with ChatGPT again and allow plan use.",
        );
      }
      return statusOf(all);
    },
    cancel: () => stop("Sign-in cancelled."),
  };
}
