const SCHEME = /\bbearer\s+[\w.~+/-]+=*/gi;
const JSON_WEB_TOKEN = /\beyJ[\w-]{9,}\.[\w-]{12,}\.[\w-]{12,}(?![\w-])/g;
const SERVICE_KEY = /\b(?:sk-|gsk_|xai-|AIza)[\w-]{16,}(?![\w-])/g;
/**
 * Its name, in quotes or not, and then the value. The value of "authorization" may be two words,
 * and the second one is the secret.
 */
const NAMED =
  /((?:(?:access|refresh|id)[_-]?token|(?:x-)?api[_-]?key|authorization|[?&]token)\\?["']?\s*[:=]\s*)(?:"[^"\r\n]*"|'[^'\r\n]*'|((?:bearer|basic|digest|token)\s+)?[^\s,;&]+)/gi;
const EMAIL = /(?<![\w.+-])[\w.+-]{1,64}@[\w-]{1,63}(?:\.[\w-]{1,63})+/g;
/** A name may hold blanks as long as the path goes on after it. */
const HOME_FOLDER =
  /((?:(?<!\\)\\+|\/)(?:users|home)(?:\\+|\/))(?:[^\\/\r\n"'<>|:*?]{1,64}(?=[\\/])|[^\s\\/"']+)/gi;

/** Takes out what would let a reader in or say who the player is. */
export function redactReport(text: string): string {
  return text
    .replace(SCHEME, "Bearer [REDACTED]")
    .replace(JSON_WEB_TOKEN, "[REDACTED TOKEN]")
    .replace(SERVICE_KEY, "[REDACTED API KEY]")
    .replace(NAMED, (_, name: string, scheme = "") => `${name}${scheme}[REDACTED]`)
    .replace(EMAIL, "[REDACTED EMAIL]")
    .replace(HOME_FOLDER, "$1[USER]");
}
