import { changeEvent } from "../basics/change-event";
import { isRecord, type Loose } from "../basics/data";
import { accountRecord, authToken, holdToken, onOtherTab, remember } from "./keeping";

/** The account as the server describes it, kept whole. */
export interface AccountUser extends Loose {
  id?: string;
  username?: string;
  name?: string;
  email?: string;
  badge?: string;
}

export const isUser = (value: unknown): value is AccountUser => isRecord(value);

const rememberedUser = (): AccountUser | null => {
  const { user } = accountRecord();
  return isUser(user) ? user : null;
};

export const session = {
  user: rememberedUser(),
  /** How the campaigns stand with the account. */
  status: "off" as "off" | "syncing" | "synced" | "offline" | "error",
  /** End of the last good sync in milliseconds; 0 before any. */
  lastSync: 0,
  /** What the sync has to tell, the newest first. */
  notes: [] as string[],
  /** Why the last sync failed. */
  error: "",
};

export const { onChange, changed } = changeEvent();

/** What the sync told one player is nothing to the next one. */
function enter(user: AccountUser | null): void {
  if (user?.id !== session.user?.id) {
    Object.assign(session, { status: "off", lastSync: 0, notes: [], error: "" });
  }
  session.user = user;
}

// The token is the other tab's by now: with the old user, it would mix two accounts.
onOtherTab(() => {
  enter(rememberedUser());
  changed();
});

export const signedIn = (): boolean => session.user !== null && authToken() !== "";

export function signInHere(user: AccountUser, token: string, keep: boolean): void {
  holdToken(token, keep);
  enter(user);
  remember({ user: keep ? user : null });
  changed();
}

export function signOutHere(): void {
  try {
    holdToken("", true);
  } catch {
    // The store refused: without a user the token it still holds signs nobody in.
  }
  enter(null);
  session.status = "off";
  remember({ user: null });
  changed();
}

/** A late refusal of an old token says nothing about a sign-in that came after it. */
export function refused(token: string): void {
  if (token && token === authToken()) signOutHere();
}

/** The account as it is now; a sign-in that isn't remembered stays so. */
export function updateUser(user: AccountUser): void {
  session.user = user;
  if (rememberedUser()) remember({ user });
  changed();
}
