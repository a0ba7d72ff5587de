/*
 * Stores reports under the sender's account, or under null for somebody signed out. The limit is
 * applied by account, or else by address, before the body of up to 4 MiB is read.
 */
import { addressOf, readFields, textOf } from "../requests";
import type { Routes } from "../services";

const MOST = 4 * 1024 * 1024;

export const reportRoutes: Routes = (app, { settings, database, tokens, limits }) => {
  app.post("/api/reports", async (request) => {
    // Players who are signed out report too.
    const account = request.req.header("Authorization") ? tokens.need(request) : undefined;
    const address = addressOf(request, settings);
    limits.must("report", account?.id ?? address, address);
    const fields = await readFields(request, MOST);
    // Only whole numbers from 1 to 5 are kept: "3" is stored as 3, while 2.5, 9 or a missing value
    // become null.
    const importance = Number(fields.importance);
    database.run(
      `INSERT INTO reports (account, at, kind, importance, summary, name, version, text)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
      account?.id ?? null,
      Date.now(),
      textOf(fields, "kind", 40),
      Number.isInteger(importance) && importance >= 1 && importance <= 5 ? importance : null,
      textOf(fields, "summary", 500),
      textOf(fields, "name", 100),
      textOf(fields, "version", 200),
      textOf(fields, "text"),
    );
    return request.json({});
  });
};
