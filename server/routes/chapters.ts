/*
 * Keeps packed chapters under account, campaign and name, and hands them back as plain text. A
 * chapter is written once: a PUT inserts only where the place is still empty, then reads the row
 * back and compares the bytes. Sending the same chapter again therefore succeeds, while different
 * bytes get a 409 and leave the kept ones as they were.
 */
import { HTTPException } from "hono/http-exception";
import { answerStory, readStory } from "../requests";
import type { Routes } from "../services";

const PATH = "/api/campaigns/:uid/chapters/:name";

export const chapterRoutes: Routes = (app, { database, tokens }) => {
  app.get(PATH, (request) => {
    const account = tokens.need(request);
    const found = database.row<{ packed: Buffer }>(
      "SELECT packed FROM chapters WHERE account = ? AND uid = ? AND name = ?",
      account.id,
      request.req.param("uid"),
      request.req.param("name"),
    );
    if (!found) {
      throw new HTTPException(404, { message: "That chapter is not in your account yet." });
    }
    return answerStory(request, found.packed, "text/plain; charset=utf-8");
  });

  app.put(PATH, async (request) => {
    // Asked once before the body is read and again after that wait, so the row is written for the
    // account that the token stands for at that later moment.
    tokens.need(request);
    const packed = await readStory(request);
    const account = tokens.need(request);
    const place = [account.id, request.req.param("uid"), request.req.param("name")] as const;
    const insert =
      "INSERT INTO chapters (account, uid, name, packed) VALUES (?, ?, ?, ?) ON CONFLICT DO NOTHING";
    database.run(insert, ...place, packed);
    const kept = database.row<{ packed: Buffer }>(
      "SELECT packed FROM chapters WHERE account = ? AND uid = ? AND name = ?",
      ...place,
    );
    // Some save lists it: another device's chapter must not take its place.
    if (!kept || !packed.equals(kept.packed)) {
      throw new HTTPException(409, { message: "There is another chapter under that name." });
    }
    return request.json({});
  });
};
