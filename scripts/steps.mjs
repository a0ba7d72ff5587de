// The steps that starting, testing and measuring share. Plain Node, no libraries: these
// run before anything is installed.
import { spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { delimiter, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { brotliCompressSync } from "node:zlib";
import { models } from "./models.mjs";

export const ROOT = resolve(fileURLToPath(new URL("..", import.meta.url)));
process.chdir(ROOT);

/** Ends with one clear sentence in place of a stack. */
export function giveUp(sentence) {
  console.error(sentence);
  process.exit(1);
}

/** Runs a command to its end; false when it failed. */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { stdio: "inherit", ...options });
  return !error && status === 0;
}

const npm = (args, cwd) => run("npm", args, { cwd, shell: process.platform === "win32" });

/** A program of the project's own, from `node_modules`. */
export const tool = (name) =>
  join(ROOT, "node_modules", ".bin", process.platform === "win32" ? `${name}.cmd` : name);

export const runTool = (name, args, options = {}) =>
  run(tool(name), args, { shell: process.platform === "win32", ...options });

export function requireNode() {
  const { node } = process.versions;
  const [major, minor] = node.split(".").map(Number);
  // The build tools leave out 21 and the first releases of 22.
  if (major > 22 || minor >= { 20: 19, 22: 12 }[major]) return;
  giveUp(`Lanternfall needs Node 20.19, or 22.12 and newer; this is ${node}.`);
}

/** Installs what the folder's lock file names, when it isn't there as the lock file has it. */
export function install(folder = ROOT) {
  const installed = join(folder, "node_modules", ".package-lock.json");
  const lock = join(folder, "package-lock.json");
  const current = existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs;
  if (current) return;
  console.log("Installing what the project needs …");
  // The build needs the development tools, also where NODE_ENV says "production".
  // What packs the desktop program warns of older versions of Node, with which it works.
  const quiet = ["--no-fund", "--no-audit", "--loglevel=error"];
  if (!npm(["ci", "--include=dev", ...quiet], folder)) {
    giveUp("The project's libraries could not be installed.");
  }
}

const VOICES = ["answering", "hearing", "models", "speech", "vite.config"].map(
  (name) => `voices/${name}.ts`,
);
const SOURCES = [
  ...["page", "server", "package-lock.json", "vite.config.ts", "vite.server.config.ts"],
  ...["voices/package-lock.json", ...VOICES],
];
const BUILT = join("dist", ".built");

function fingerprint() {
  const hash = createHash("sha256");
  const add = (path) => {
    if (statSync(path).isDirectory()) {
      for (const name of readdirSync(path).sort()) add(join(path, name));
    } else {
      hash.update(path).update(readFileSync(path));
    }
  };
  for (const path of SOURCES) add(path);
  // Settings of the build stand in the built page.
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith("VITE_"));
  hash.update(JSON.stringify(settings.sort()));
  hash.update(JSON.stringify(models()));
  return hash.digest("hex");
}

/**
 * Scripts and styles also lie packed beside themselves, a sixth smaller than what the server can
 * pack while a player waits.
 */
function pack(folder) {
  for (const name of readdirSync(folder).filter((name) => /\.(js|css)$/.test(name))) {
    const file = join(folder, name);
    writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file)));
  }
}

/**
 * What runs the models in the browser. Its libraries are as large as all others together: only who
 * has models needs them.
 */
export function buildVoices() {
  install(join(ROOT, "voices"));
  return runTool("vite", ["build", "--config", "voices/vite.config.ts", "--logLevel", "error"]);
}

/** Builds page and server, when their sources have changed since the last time. */
export function build() {
  const now = fingerprint();
  if (existsSync(BUILT) && readFileSync(BUILT, "utf8") === now) return;
  console.log("Building …");
  // A build that breaks off must not pass for the last good one when the sources go back to it.
  try {
    rmSync(BUILT, { force: true });
  } catch ({ message }) {
    giveUp(`The project could not be built: ${message}.`);
  }
  const quiet = ["--logLevel", "warn"];
  const built =
    runTool("vite", ["build", ...quiet]) &&
    runTool("vite", ["build", "--config", "vite.server.config.ts", ...quiet]) &&
    (!Object.values(models()).includes(true) || buildVoices());
  if (!built) giveUp("The project could not be built.");
  pack(join("dist", "page", "assets"));
  writeFileSync(BUILT, now);
}

const BROWSERS = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? "").split(delimiter);
  return BROWSERS.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
}

/** The browser that the page is tested in; Debian's own is installed where that is possible. */
export function requireBrowser() {
  const found = findBrowser();
  if (found) return found;
  const canInstall = process.getuid?.() === 0 && existsSync("/usr/bin/apt-get");
  if (canInstall) {
    console.log("Installing the browser for the tests …");
    const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
    run("apt-get", ["update", "-q"], { env, stdio: "ignore" });
    const packages = ["chromium", "fonts-liberation"];
    run("apt-get", ["install", "-y", "-q", "--no-install-recommends", ...packages], {
      env,
      stdio: "ignore",
    });
  }
  return (
    findBrowser() ??
    giveUp("The browser tests need Chromium: install it, or name its program in CHROMIUM.")
  );
}
