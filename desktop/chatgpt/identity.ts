/*
 * Checks a signed ID token against the keys its issuer publishes and gives back the claims. Header
 * and claims are decoded before anything is proved, so they leave here only once signature,
 * issuer, audience, expiry and nonce have all held; otherwise it throws.
 */
import { createPublicKey, type JsonWebKey, verify } from "node:crypto";
import { type Answer, answerOf, rowsIn, type Service, textIn } from "./service";

/**
 * With an `exp` of 1000 seconds, the token passes until the clock reaches 1,060,000 ms.
 */
const LEEWAY_MS = 60_000;

const decoded = (part: string): Answer => JSON.parse(Buffer.from(part, "base64url").toString());

/** What a token says of who signed in, once the sign-in service's signature has proved it. */
export async function verifyIdToken(
  { issuer }: Service,
  token: string,
  clientId: string,
  nonce: string,
): Promise<Answer> {
  const [head = "", body = "", signature] = token.split(".");
  if (!signature) throw new Error("Sign-in returned no valid ID token.");
  const header = decoded(head);
  const claims = decoded(body);
  const keys = rowsIn(await answerOf(await fetch(`${issuer}/.well-known/jwks.json`)), "keys");
  const key = keys.find(({ kid }) => kid === header.kid) ?? keys[0];
  if (!key || header.alg !== "RS256") {
    throw new Error("Could not verify the ChatGPT sign-in (unknown signing key).");
  }
  const isSigned = verify(
    "RSA-SHA256",
    Buffer.from(`${head}.${body}`),
    createPublicKey({ key: key as JsonWebKey, format: "jwk" }),
    Buffer.from(signature, "base64url"),
  );
  // `aud` may be one string or a list, which `flat` evens out; a missing `exp` becomes NaN and
  // fails.
  const holds =
    isSigned &&
    textIn(claims, "iss") === issuer &&
    [claims.aud].flat().includes(clientId) &&
    Number(claims.exp) * 1000 > Date.now() - LEEWAY_MS &&
    claims.nonce === nonce;
  if (!holds) throw new Error("Could not verify the ChatGPT sign-in.");
  return claims;
}
