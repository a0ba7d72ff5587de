/*
 * Keeps each account's campaigns as numbered revisions and serves the list, the newest copy,
 * uploads and deletion. `campaigns` has one row per campaign with its current revision and a
 * deleted mark; `revisions` holds the packed texts. An upload names the revision it started from,
 * and `keep` stores it only while that is still the current one, so two devices cannot silently
 * overwrite each other.
 */
import { HTTPException } from "hono/http-exception";
import { isJsonRecord } from "../json-record";
import { answerStory, readStory } from "../requests";
import type { Routes } from "../services";

/**
 * In milliseconds, like `Date.now()`, so `saved` divided by it gives a day number; days change at
 * midnight UTC.
 */
const DAY = 24 * 60 * 60 * 1000;
/** Earlier copies that stay beside the current one: the newest few, and the last of each day. */
const NEWEST = 3;
const DAYS = 7;

export const campaignRoutes: Routes = (app, { database, tokens }) => {
  /** Keeps a new revision when `base` is the current one; undefined when it is not. */
  const keep = (account: string, uid: string, base: number, packed: Buffer) =>
    database.together(() => {
      const known = database.row<{ rev: number; deleted: number }>(
        "SELECT rev, deleted FROM campaigns WHERE account = ? AND uid = ?",
        account,
        uid,
      );
      // A campaign that is new or deleted counts as revision 0. With revision 4 current, only base
      // 4 passes; base 3 is refused.
      if (base !== (known && !known.deleted ? known.rev : 0)) return undefined;
      // The number counts on even after a deletion: a campaign deleted at 4 comes back as 5, so no
      // number is used twice. It is at least 1, which lets the caller take a falsy result for a
      // refusal.
      const rev = (known?.rev ?? 0) + 1;
      const now = Date.now();
      database.run(
        `INSERT INTO campaigns (account, uid, rev, saved) VALUES (?, ?, ?, ?)
         ON CONFLICT DO UPDATE SET rev = excluded.rev, saved = excluded.saved, deleted = 0`,
        account,
        uid,
        rev,
        now,
      );
      database.run(
        "INSERT INTO revisions (account, uid, rev, saved, packed) VALUES (?, ?, ?, ?, ?)",
        account,
        uid,
        rev,
        now,
        packed,
      );
      // After revision 10 is stored, only those below 7 can go, so 7, 8 and 9 stay beside it. Of
      // the older ones, the last of each day stays, for the newest seven days that have a save.
      // Days without one do not count, and today takes one of the seven.
      database.run(
        `DELETE FROM revisions WHERE account = ?1 AND uid = ?2 AND rev < ?3 AND rev NOT IN (
           SELECT max(rev) FROM revisions WHERE account = ?1 AND uid = ?2
           GROUP BY CAST(saved / ?4 AS INTEGER) ORDER BY max(rev) DESC LIMIT ?5)`,
        account,
        uid,
        rev - NEWEST,
        DAY,
        DAYS,
      );
      return rev;
    });

  app.get("/api/campaigns", (request) => {
    const account = tokens.need(request);
    const found = database.rows<{ uid: string; rev: number }>(
      `SELECT uid, rev FROM campaigns WHERE account = ? AND deleted = 0
       ORDER BY saved DESC, rowid DESC`,
      account.id,
    );
    return request.json({ campaigns: found.map(({ uid, rev }) => ({ id: uid, rev })) });
  });

  app.get("/api/campaigns/:uid", (request) => {
    const account = tokens.need(request);
    const found = database.row<{ packed: Buffer }>(
      "SELECT packed FROM revisions WHERE account = ? AND uid = ? ORDER BY rev DESC LIMIT 1",
      account.id,
      request.req.param("uid"),
    );
    // Deleting removes the revisions, so a deleted campaign ends here too, without a look at its
    // mark.
    if (!found) {
      throw new HTTPException(404, { message: "That campaign is not in your account." });
    }
    return answerStory(request, found.packed, "application/json");
  });

  app.put("/api/campaigns/:uid", async (request) => {
    tokens.need(request);
    // Takes 7 with or without quotes. Fifteen digits still fit a number exactly. A first upload
    // sends 0, which passes the check below because it is still text there.
    const base = /^"?(\d{1,15})"?$/.exec(request.req.header("If-Match") ?? "")?.[1];
    if (!base) {
      const message = "The upload does not say which revision it is based on.";
      throw new HTTPException(400, { message });
    }
    // A broken client's upload must not take the place of a good save.
    const packed = await readStory(request, isJsonRecord);
    // Once more: the account may have gone during a long upload.
    const account = tokens.need(request);
    const rev = keep(account.id, request.req.param("uid"), Number(base), packed);
    if (!rev) {
      const message = "This campaign was changed on another device. It syncs again in a moment.";
      throw new HTTPException(409, { message });
    }
    return request.json({ rev });
  });

  app.delete("/api/campaigns/:uid", (request) => {
    const account = tokens.need(request);
    const uid = request.req.param("uid");
    database.together(() => {
      // The campaign's row stays, only marked, because `keep` counts on from its revision. An
      // unknown uid matches no rows and gets the same empty answer.
      for (const change of [
        "UPDATE campaigns SET deleted = 1 WHERE account = ? AND uid = ?",
        "DELETE FROM revisions WHERE account = ? AND uid = ?",
        "DELETE FROM chapters WHERE account = ? AND uid = ?",
      ]) {
        database.run(change, account.id, uid);
      }
    });
    return request.json({});
  });
};
