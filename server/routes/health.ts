/*
 * Answers without a token, and tells whether a Game Master is set up.
 */
import type { Routes } from "../services";
import { hasMaster } from "../settings";

export const healthRoutes: Routes = (app, { settings }) => {
  app.get("/api/health", (request) => request.json({ ok: true, gm: hasMaster(settings) }));
};
