// `npm run dev`: the page with its changes shown at once, beside the game's server.
import { build, install, requireNode } from "./steps.mjs";

requireNode();
install();
build();

const { createServer } = await import("vite");
const { address: target } = await import("../dist/server/main.js");
const page = await createServer({
  server: {
    proxy: { "/api": target, "/models": target, "/voices": target, "/room": { target, ws: true } },
  },
});
await page.listen();
page.printUrls();
