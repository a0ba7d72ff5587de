import { existsSync } from "node:fs";
import { join } from "node:path";
import { serveStatic } from "@hono/node-server/serve-static";
import { compress } from "hono/compress";
import { HTTPException } from "hono/http-exception";
import type { Routes } from "../services";

const YEAR = "public, max-age=31536000, immutable";
const DAY = "public, max-age=86400";

/** Their names carry a hash of their content. */
const UNCHANGING = /^\/assets\/|^\/art\/appearance\/.+\.webp$/;

/** The built page, and the studio's drawings beside it. */
export const pageRoutes: Routes = (app, { settings: { pageFolder, modelFolder } }) => {
  if (!existsSync(pageFolder)) return;
  // The models of voices and ears lie outside the build.
  if (existsSync(modelFolder)) {
    const rewriteRequestPath = (path: string): string => path.replace(/^\/models/, "");
    app.get("/models/*", serveStatic({ root: modelFolder, rewriteRequestPath }));
  }
  app.get("*", compress(), async (request, next) => {
    await next();
    // A missing file must not be remembered as missing.
    if (!request.res.ok) return;
    const type = request.res.headers.get("Content-Type") ?? "";
    const lasting = /^(image|audio|video|font)\/|wasm$/.test(type) ? DAY : "no-cache";
    request.header("Cache-Control", UNCHANGING.test(request.req.path) ? YEAR : lasting);
  });
  const drawings = join(pageFolder, "..", "drawings");
  if (existsSync(drawings)) {
    const rewriteRequestPath = (path: string) => path.replace("/art/appearance/", "/");
    app.get("/art/appearance/*", serveStatic({ root: drawings, rewriteRequestPath }));
  }
  const serve = serveStatic({ root: pageFolder, precompressed: true });
  app.get("*", (request, next) =>
    // It fails only when asked for a part that lies beyond the file's end.
    serve(request, next).catch(() => {
      throw new HTTPException(416, { message: "That file has no such part." });
    }),
  );
};
