// `npm run studio`: starts the game as `npm start` does, and draws the pictures first that the
// character studio lacks.
import { availableParallelism } from "node:os";
import { giveUp, install, requireNode, run } from "./steps.mjs";

requireNode();
install();

// Node counts out its threads before a program's first line, so drawing is a program of its own.
const env = { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) };
if (!run(process.execPath, ["scripts/draw.mjs"], { env })) {
  giveUp("The studio's pictures could not be drawn.");
}

await import("./start.mjs");
const { address } = await import("../dist/server/main.js");
console.log(`The character studio: ${address}studio.html`);
