// `npm run dev`: the page with its changes shown at once, beside the game's server.
import { spawn } from "node:child_process";
import { build, install, requireNode } from "./steps.mjs";

requireNode();
install();
build();

const { createServer } = await import("vite");
const port = process.env.PORT ?? "8787";
const target = `http://127.0.0.1:${port}`;
const server = spawn(process.execPath, ["dist/server/main.js"], {
  stdio: "inherit",
  env: { ...process.env, PORT: port },
});
server.on("exit", (code) => process.exit(code ?? 0));

const page = await createServer({ server: { proxy: { "/api": { target, ws: true } } } });
await page.listen();
page.printUrls();
