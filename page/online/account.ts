import { TW } from "../tw";
import { type Answer, api, needed } from "./api";
import { deviceName } from "./device-name";
import { authToken } from "./keeping";
import { server } from "./server";
import {
  type AccountUser,
  isUser,
  session,
  signedIn,
  signInHere,
  signOutHere,
  updateUser,
} from "./session";
import { forgetAccount } from "./sync/records-here";

const isToken = (value: unknown): value is string => typeof value === "string" && value !== "";

/** The one way in: whoever gets a token from the server is signed in here. */
async function enter(
  path: string,
  fields: Record<string, string>,
  keep: boolean,
): Promise<AccountUser> {
  const body = { device: deviceName(), ...fields };
  const { json } = await api("POST", path, { token: false, body });
  const user = needed(json, "user", isUser);
  signInHere(user, needed(json, "token", isToken), keep);
  return user;
}

export function signUp(
  email: string,
  password: string,
  username: string,
  keep = true,
): Promise<AccountUser> {
  return enter("/api/signup", { email, password, username, name: username }, keep);
}

/** `login` is the e-mail address or the username, whichever the player typed. */
export function signIn(login: string, password: string, keep = true): Promise<AccountUser> {
  return enter("/api/login", { email: login, password }, keep);
}

/** Has a reset code sent to the address, if it has an account. */
export async function forgot(email: string): Promise<unknown> {
  return (await api("POST", "/api/forgot", { token: false, body: { email } })).json;
}

export function resetWithCode(
  email: string,
  code: string,
  password: string,
  keep = true,
): Promise<AccountUser> {
  return enter("/api/reset", { email, code, password }, keep);
}

/** The header shows the username; a redraw under a dialog would take its place away. */
function redraw(): void {
  if (!document.querySelector('[aria-modal="true"]')) TW.render?.();
}

/** The account as the server describes it now; an answer from before another sign-in is dropped. */
async function fetchUser(request: () => Promise<Answer>): Promise<AccountUser> {
  const token = authToken();
  const user = needed((await request()).json, "user", isUser);
  const news = JSON.stringify(user) !== JSON.stringify(session.user);
  if (news && signedIn() && token === authToken()) {
    updateUser(user);
    redraw();
  }
  return user;
}

export function setUsername(username: string): Promise<AccountUser> {
  return fetchUser(() => api("POST", "/api/username", { body: { username } }));
}

/** Never rejects: the details held are good enough until the next start. */
export async function refreshMe(): Promise<void> {
  if (!signedIn() || !server()) return;
  await fetchUser(() => api("GET", "/api/me")).catch(() => {});
}

export async function signOut(): Promise<void> {
  const told = api("POST", "/api/logout").catch(() => {});
  // Without waiting: a server that doesn't answer must not keep the player signed in.
  signOutHere();
  await told;
}

export async function changePassword(oldPassword: string, newPassword: string): Promise<void> {
  await api("POST", "/api/password", { body: { oldPassword, newPassword } });
  signOutHere();
}

/** Removes the account from the server; the campaigns on this device stay. */
export async function deleteAccount(password: string): Promise<void> {
  const { user } = session;
  await api("DELETE", "/api/me", { body: { password } });
  signOutHere();
  forgetAccount(user?.id);
}
