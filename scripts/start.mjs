// `npm start`: installs and builds what is missing, starts the game's server, and opens the
// page in the browser.
import { spawn } from "node:child_process";
import { build, install, requireNode } from "./steps.mjs";

requireNode();
install();
build();

const server = spawn(process.execPath, ["dist/server/main.js"], {
  stdio: ["inherit", "pipe", "inherit"],
});

function openBrowser(address) {
  const [command, args] = {
    darwin: ["open", [address]],
    win32: ["cmd", ["/c", "start", "", address]],
  }[process.platform] ?? ["xdg-open", [address]];
  // Without a browser to open, the printed address is enough.
  spawn(command, args, { stdio: "ignore", detached: true })
    .on("error", () => {})
    .unref();
}

let opened = Boolean(process.env.CI || process.env.NO_OPEN);
server.stdout.on("data", (text) => {
  process.stdout.write(text);
  const address = /^https?:\/\/\S+$/m.exec(String(text))?.[0];
  if (address && !opened) {
    opened = true;
    openBrowser(address);
  }
});

// The server finishes its answers and closes its database before it ends.
for (const signal of ["SIGINT", "SIGTERM"]) process.on(signal, () => server.kill(signal));
server.on("exit", (code) => process.exit(code ?? 0));
