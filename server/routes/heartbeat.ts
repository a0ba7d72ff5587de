import { readFields } from "../requests";
import type { Routes } from "../services";

const DAY = 24 * 60 * 60_000;
/** A page checks in once a minute; a second device in the same minute adds no time. */
const A_MINUTE = 45_000;
const MOST_SAID = 1000;

/** How long and how much is played, a row for each account and day. Nothing of a story is sent. */
export const heartbeatRoutes: Routes = (app, { database, tokens }) => {
  app.post("/api/heartbeat", async (request) => {
    const { id } = tokens.need(request);
    const { said, guest } = await readFields(request);
    const messages = Math.min(MOST_SAID, Math.max(0, Math.trunc(Number(said)) || 0));
    const now = Date.now();
    const day = Math.floor(now / DAY);
    const last = database.row<{ last: number }>(
      "SELECT MAX(last) AS last FROM playtime WHERE account = ? AND day >= ?",
      id,
      day - 1,
    );
    const minutes = now - (last?.last ?? 0) < A_MINUTE ? 0 : 1;
    database.run(
      `INSERT INTO playtime (account, day, minutes, visiting, said, last)
       VALUES (?1, ?2, ?3, ?4, ?5, ?6)
       ON CONFLICT (account, day) DO UPDATE SET minutes = minutes + ?3,
         visiting = visiting + ?4, said = said + ?5, last = CASE ?3 WHEN 0 THEN last ELSE ?6 END`,
      id,
      day,
      minutes,
      guest === true ? minutes : 0,
      messages,
      now,
    );
    return request.json({});
  });
};
