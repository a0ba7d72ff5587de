import { HTTPException } from "hono/http-exception";
import type { Database } from "./database";
import type { Settings } from "./settings";

export interface Account {
  id: string;
  email: string;
  username: string;
  /** The kept hash. */
  password: string;
}

export const isOwner = (email: string, { owners }: Settings): boolean => owners.includes(email);

/** Refuses everybody else, with 403: a 401 would sign them out. */
export function mustOwn({ email }: Account, settings: Settings): void {
  if (isOwner(email, settings)) return;
  throw new HTTPException(403, { message: "Only the game's owners can do that." });
}

/** What the player's own devices are told of an account. */
export const userRecord = ({ id, email, username }: Account, settings: Settings) => ({
  id,
  username,
  name: username,
  email,
  badge: isOwner(email, settings) ? "creator" : "",
});

/** One sentence for each thing a player types, and what makes it good. */
const RULES = {
  username: [/^\w{3,20}$/, "A username has 3 to 20 letters, numbers or underscores."],
  // A blank, comma or bracket would bring a second address into the head of a letter.
  email: [
    /^(?=.{3,254}$)[\w.!#$%&'*+/=?^`{|}~-]+@[\p{L}\p{N}.-]+$/u,
    "That does not look like an email address.",
  ],
  password: [/^.{8,1000}$/su, "A password needs 8 or more characters."],
} as const;

export function mustFit(rule: keyof typeof RULES, text: string): string {
  const [pattern, sentence] = RULES[rule];
  if (!pattern.test(text)) throw new HTTPException(400, { message: sentence });
  return text;
}

export const cleanEmail = (typed: string): string => typed.trim().toLowerCase();

/** No username holds an "@", so one question finds either. */
export const findAccount = (database: Database, login: string): Account | undefined =>
  database.row<Account>(
    "SELECT id, email, username, password FROM accounts WHERE email = ? OR username = ?",
    cleanEmail(login),
    login.trim(),
  );

export function mustBeFree(database: Database, username: string, account = ""): void {
  const taken = database.row(
    "SELECT id FROM accounts WHERE username = ? AND id <> ?",
    username,
    account,
  );
  if (taken) throw new HTTPException(409, { message: "That username is taken. Pick another one." });
}
