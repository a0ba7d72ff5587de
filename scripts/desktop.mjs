// `npm run desktop`: builds the desktop program and opens it. `NO_OPEN=1` only builds it.
import { join } from "node:path";
import { buildDesktop, DESKTOP } from "./desktop-steps.mjs";
import { giveUp, install, requireNode, run } from "./steps.mjs";

requireNode();
install();
await buildDesktop();

if (!process.env.CI && !process.env.NO_OPEN) {
  install(DESKTOP);
  // The first time it fetches the program that draws the window.
  const electron = join(DESKTOP, "node_modules", "electron", "cli.js");
  if (!run(process.execPath, [electron, DESKTOP])) {
    giveUp("The desktop program ended with a failure, or its window could not be had.");
  }
}
