// `npm start`: installs and builds what is missing, starts the game's server, and opens the
// page in the browser.
import { spawn } from "node:child_process";
import { build, install, requireNode } from "./steps.mjs";

requireNode();
install();
build();

// In this process: Ctrl+C reaches every process of a terminal by itself, and a server that is
// handed the same signal once more ends in the middle of its answers.
const { address } = await import("../dist/server/main.js");

if (!process.env.CI && !process.env.NO_OPEN) {
  const [command, args] = {
    darwin: ["open", [address]],
    win32: ["cmd", ["/c", "start", "", address]],
  }[process.platform] ?? ["xdg-open", [address]];
  // Without a browser to open, the printed address is enough.
  spawn(command, args, { stdio: "ignore", detached: true })
    .on("error", () => {})
    .unref();
}
