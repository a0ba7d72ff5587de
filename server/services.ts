import type { HttpBindings } from "@hono/node-server";
import type { Hono } from "hono";
import type { Database } from "./database";
import type { Limits } from "./limits";
import type { Settings } from "./settings";
import type { Tokens } from "./tokens";

/** What every route may use. */
export interface Services {
  settings: Settings;
  database: Database;
  tokens: Tokens;
  limits: Limits;
  /** Work that the answer does not wait for; the server does before it closes. */
  later: (work: () => Promise<void>) => void;
}

/** A subject's routes: one file in `routes/`, one line in `app.ts`. */
export type Routes = (app: Hono<{ Bindings: HttpBindings }>, services: Services) => void;
