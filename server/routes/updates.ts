import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { serveStatic } from "@hono/node-server/serve-static";
import type { Routes } from "../services";

/** New versions of the desktop program: the files of its installer, as they were put here. */
export const updateRoutes: Routes = (app, { settings: { dataFolder } }) => {
  const root = join(dataFolder, "updates");
  mkdirSync(root, { recursive: true });
  app.get(
    "/updates/*",
    serveStatic({ root, rewriteRequestPath: (path) => path.slice("/updates".length) }),
  );
};
