/*
 * Builds the server's Hono app: each group in `ROUTES` registers its handlers on the same app and
 * gets the same services. A request goes to the handlers that match it, and what they throw ends
 * in the error handler, which answers with JSON holding an `error` sentence.
 */
import type { HttpBindings } from "@hono/node-server";
import { Hono } from "hono";
import { HTTPException } from "hono/http-exception";
import { accountRoutes } from "./routes/account";
import { campaignRoutes } from "./routes/campaigns";
import { chapterRoutes } from "./routes/chapters";
import { friendRoutes } from "./routes/friends";
import { gameMasterRoutes } from "./routes/game-master";
import { healthRoutes } from "./routes/health";
import { heartbeatRoutes } from "./routes/heartbeat";
import { pageRoutes } from "./routes/page";
import { pollRoutes } from "./routes/polls";
import { reportRoutes } from "./routes/reports";
import { resetRoutes } from "./routes/reset";
import { statisticsRoutes } from "./routes/statistics";
import { updateRoutes } from "./routes/updates";
import type { Routes, Services } from "./services";

/**
 * Hono tries matching handlers in the order they were registered, so a group's place here decides
 * who answers when two of them match an address.
 */
const ROUTES: Routes[] = [
  healthRoutes,
  accountRoutes,
  resetRoutes,
  campaignRoutes,
  chapterRoutes,
  reportRoutes,
  gameMasterRoutes,
  updateRoutes,
  friendRoutes,
  heartbeatRoutes,
  pollRoutes,
  statisticsRoutes,
  // Last: it answers every address that is still free.
  pageRoutes,
];

export function makeApp(services: Services) {
  const app = new Hono<{ Bindings: HttpBindings }>();
  for (const routes of ROUTES) routes(app, services);
  app.notFound((request) => request.json({ error: "There is nothing at this address." }, 404));
  app.onError((error, request) => {
    // A refusal thrown on purpose, such as the 429 from `Limits.must`, keeps its status, and its
    // message reaches the player word for word.
    if (error instanceof HTTPException) return request.json({ error: error.message }, error.status);
    // The path alone: a query or a body may hold a token, a password or a story.
    console.error(`${request.req.method} ${request.req.path} failed:`, error);
    const message = "The server is temporarily unavailable. Try again in a moment.";
    return request.json({ error: message }, 500);
  });
  return app;
}
