import { isRecord, type Loose } from "../basics/data";
import { Refusal } from "../basics/refusal";
import { native } from "../campaign/saves/native";

const ACCOUNT_KEY = "talewright.account.v1";

/** What this device remembers of the account: `user`, and in a browser `token`. */
export function accountRecord(): Loose {
  try {
    const record: unknown = JSON.parse(localStorage.getItem(ACCOUNT_KEY) ?? "{}");
    return isRecord(record) ? record : {};
  } catch {
    return {};
  }
}

/** False where the browser keeps nothing, as in a private window. */
export function remember(changes: { user?: Loose | null; token?: string }): boolean {
  try {
    localStorage.setItem(ACCOUNT_KEY, JSON.stringify({ ...accountRecord(), ...changes }));
    return true;
  } catch {
    return false;
  }
}

interface TokenStore {
  get(): string;
  /** True when the token was kept; an empty one removes it. */
  set(token: string): boolean;
}

const pageTokens: TokenStore = {
  get: () => String(accountRecord().token ?? ""),
  set: (token) => remember({ token }),
};

/** Every drawing asks whether the player is signed in, and the desktop's answer holds the page up. */
let known: string | undefined;

/** The desktop keeps the token encrypted, never beside the page's own data. */
function desktopTokens(): TokenStore | undefined {
  const tokens = native()?.cloudToken;
  return (
    tokens && {
      get() {
        known ??= tokens.get();
        return known;
      },
      set(token) {
        known = undefined;
        return tokens.set(token);
      },
    }
  );
}

/** The token of a sign-in that ends when the page closes. */
let passing = "";

/** The account's bearer token; empty when none is held. */
export function authToken(): string {
  return passing || (desktopTokens() ?? pageTokens).get();
}

/** Calls when another tab of this browser signed in or out, unless this one has its own sign-in. */
export function onOtherTab(listener: () => void): void {
  globalThis.addEventListener?.("storage", ({ key }) => {
    if (key === ACCOUNT_KEY && !passing) listener();
  });
}

/** Keeps a new token on this device, or only until the page closes. An empty one clears it. */
export function holdToken(token: string, keep: boolean): void {
  const desktop = desktopTokens();
  const kept = (desktop ?? pageTokens).set(keep ? token : "");
  passing = keep && kept ? "" : token;
  if (desktop && !kept) {
    passing = "";
    throw new Refusal(
      "Windows could not protect the sign-in on this computer, so it was not saved.",
    );
  }
}
