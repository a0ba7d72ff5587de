/*
 * Keeps friendships, invites to tables and the time each account was last seen. A friendship is
 * one row with an asker and an asked side; `accepted` turns it from a request into a friendship.
 * `peopleOf` reads the rows from both sides, and listing, adding and inviting decide from its
 * result. The list request also notes presence, from which `online` is worked out for others.
 * Adding and inviting draw on one hourly allowance.
 */
import { HTTPException } from "hono/http-exception";
import { type Account, findAccount, userRecord } from "../accounts";
import { type Fields, readFields, textOf } from "../requests";
import type { Routes } from "../services";

const MINUTE = 60_000;
/** A page that is open asks every 45 seconds. */
const ONLINE = 2 * MINUTE;
/** An invite is for this evening. */
const INVITED = 3 * 60 * MINUTE;
const MOST_FRIENDS = 300;
/** Requests and invites that one account may send in an hour. */
const MOST_SENT = 60;
/**
 * Two groups of five, from capital letters and the digits 2 to 9; a code with 0, 1 or a small
 * letter does not match.
 */
const CODE = /^TOLVE-[A-Z2-9]{5}-[A-Z2-9]{5}$/;

/**
 * `seen` is null for an account without a presence row. `asked` is 1 when the account being looked
 * from sent the request, and 0 when the other side did.
 */
type Person = Account & { seen: number | null; asked: number; accepted: number };

const refuse = (status: 400 | 403 | 404 | 429, message: string): HTTPException =>
  new HTTPException(status, { message });

/** Who knows whom, who would like to, and who is invited to which table. */
export const friendRoutes: Routes = (app, { settings, database, tokens, limits }) => {
  // The rows from `peopleOf` carry email and password as well; just these three fields go into an
  // answer.
  const shown = (person: Account) => {
    const { id, name, badge } = userRecord(person, settings);
    return { id, name, badge };
  };
  /** Everybody the account is tied to; `asked` tells who sent the request. */
  const peopleOf = (account: string): Person[] =>
    database.rows<Person>(
      `SELECT accounts.id, email, username, password, seen, accepted, asker = ?1 AS asked
       FROM friendships
       JOIN accounts ON accounts.id = CASE asker WHEN ?1 THEN asked ELSE asker END
       LEFT JOIN presence ON presence.account = accounts.id
       WHERE asker = ?1 OR asked = ?1 ORDER BY username COLLATE NOCASE`,
      account,
    );
  // Requests and invites count under the same key, so 40 requests leave 20 invites within the
  // hour.
  const mustBeFew = (account: string): void => {
    if (!limits.take(`friends ${account}`, MOST_SENT, 60)) {
      throw refuse(429, "That was a lot at once. Wait an hour, then try again.");
    }
  };
  // Writes only when the stored time is more than 30 seconds old: a question after 45 seconds
  // moves it on, one from a second page 10 seconds later does not.
  const noteSeen = (account: string): void => {
    const now = Date.now();
    // Every other question would write as well.
    database.run(
      `INSERT INTO presence (account, seen) VALUES (?1, ?2)
       ON CONFLICT (account) DO UPDATE SET seen = ?2 WHERE seen < ?2 - ?3`,
      account,
      now,
      MINUTE / 2,
    );
  };

  app.get("/api/friends", (request) => {
    const { id } = tokens.need(request);
    noteSeen(id);
    const now = Date.now();
    const people = peopleOf(id);
    const isFriend = ({ accepted }: Person): boolean => accepted === 1;
    const waiting = people.filter((person) => !isFriend(person));
    const invites = database.rows<{ inviter: string; code: string; campaign: string; at: number }>(
      "SELECT inviter, code, campaign, at FROM invites WHERE invited = ? AND at > ? ORDER BY at",
      id,
      now - INVITED,
    );
    // A friend seen 100 seconds ago is online, one seen 130 seconds ago is not; without a presence
    // row the time counts as 0, which is offline.
    return request.json({
      friends: people
        .filter(isFriend)
        .map((person) => ({ ...shown(person), online: (person.seen ?? 0) > now - ONLINE })),
      incoming: waiting.filter(({ asked }) => !asked).map(shown),
      outgoing: waiting.filter(({ asked }) => asked).map(shown),
      // Who is no friend any more invites nobody.
      invites: invites.flatMap(({ inviter, ...invite }) => {
        const from = people.find((person) => person.id === inviter && isFriend(person));
        return from ? [{ from: inviter, name: from.username, ...invite }] : [];
      }),
    });
  });

  app.post("/api/friends", async (request) => {
    const me = tokens.need(request);
    const username = textOf(await readFields(request), "username", 60)
      .trim()
      .replace(/^@/, "");
    // Counted before the name is looked up, so a misspelled name uses up the allowance too.
    mustBeFew(me.id);
    // An address would tell whether it has an account.
    const other = username.includes("@") ? undefined : findAccount(database, username);
    if (!other) throw refuse(404, `Nobody here is called “${username}”. Check the spelling.`);
    if (other.id === me.id) throw refuse(400, "That’s your own username.");
    const known = peopleOf(me.id);
    const before = known.find(({ id }) => id === other.id);
    // When the other side has already asked, adding them accepts that request instead of crossing
    // it with a second one. For people who are friends already the answer is the same. One's own
    // request that still waits goes on to the insert below.
    if (before && (before.accepted || !before.asked)) {
      accept(me.id, other.id);
      return request.json({ status: "friends" });
    }
    // Waiting requests count here too, in both directions, not just accepted friends.
    if (known.length >= MOST_FRIENDS) throw refuse(400, "Your list of friends is full.");
    database.run(
      "INSERT OR IGNORE INTO friendships (asker, asked, at) VALUES (?, ?, ?)",
      me.id,
      other.id,
      Date.now(),
    );
    return request.json({ status: "sent" });
  });

  // Matches only a request that `asker` sent to `me`, so nobody can accept their own. The result
  // is 0 when there is no such row, which the accept route turns into a 404.
  const accept = (me: string, asker: string): number =>
    database.run("UPDATE friendships SET accepted = 1 WHERE asker = ? AND asked = ?", asker, me);

  const idIn = (fields: Fields, name = "id"): string => textOf(fields, name, 100);

  app.post("/api/friends/accept", async (request) => {
    const { id } = tokens.need(request);
    if (!accept(id, idIn(await readFields(request)))) {
      throw refuse(404, "That request was taken back.");
    }
    return request.json({});
  });

  app.post("/api/friends/remove", async (request) => {
    const { id } = tokens.need(request);
    const other = idIn(await readFields(request));
    // Either side may do this, whatever the state of the row: it declines a request, takes one
    // back or ends a friendship. Where no row matches, the answer is the same.
    database.run(
      "DELETE FROM friendships WHERE (asker = ?1 AND asked = ?2) OR (asker = ?2 AND asked = ?1)",
      id,
      other,
    );
    return request.json({});
  });

  app.post("/api/invites", async (request) => {
    const { id } = tokens.need(request);
    const fields = await readFields(request);
    const to = idIn(fields, "to");
    const code = textOf(fields, "code");
    if (!CODE.test(code)) throw refuse(400, "That is no table’s code.");
    const isFriend = peopleOf(id).some((person) => person.id === to && person.accepted);
    if (!isFriend) throw refuse(403, "You can only invite your friends.");
    // Comes after the checks of code and friendship, so an invite refused there costs nothing of
    // the allowance.
    mustBeFew(id);
    const now = Date.now();
    // Clears expired invites of all accounts; the list request merely skips them.
    database.run("DELETE FROM invites WHERE at < ?", now - INVITED);
    database.run(
      `INSERT OR REPLACE INTO invites (inviter, invited, code, campaign, at)
       VALUES (?, ?, ?, ?, ?)`,
      id,
      to,
      code,
      textOf(fields, "campaign", 80),
      now,
    );
    return request.json({});
  });
};
