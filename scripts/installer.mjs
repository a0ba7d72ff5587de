// `npm run installer`: makes an installer of the desktop program for this kind of computer, in
// `dist/installer`. What follows `--` is handed on: `npm run installer -- --linux dir`.
import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { buildDesktop, DESKTOP } from "./desktop-steps.mjs";
import { models } from "./models.mjs";
import { giveUp, install, ROOT, requireNode, run } from "./steps.mjs";

requireNode();
install();
install(DESKTOP);
await buildDesktop();

const packageOf = (folder) => JSON.parse(readFileSync(join(folder, "package.json"), "utf8"));
const { build } = packageOf(DESKTOP);
const server = process.env.VITE_GAME_SERVER?.replace(/\/+$/, "");
/** What would only take room, or worse: without a server to ask, each check for updates fails. */
const unused = [
  ...(server ? [] : ["electron-updater"]),
  ...(models().speech ? [] : ["@huggingface", "kokoro-js", "onnxruntime-node"]),
];
const settings = {
  ...build,
  extraMetadata: { version: packageOf(ROOT).version },
  publish: server ? { provider: "generic", url: `${server}/updates` } : null,
  files: [...build.files, ...unused.map((name) => `!node_modules/${name}`)],
};
const file = join(ROOT, "dist", "installer.json");
writeFileSync(file, JSON.stringify(settings));

const builder = join(DESKTOP, "node_modules", "electron-builder", "cli.js");
const given = ["--config", file, "--publish", "never", ...process.argv.slice(2)];
if (!run(process.execPath, [builder, ...given], { cwd: DESKTOP })) {
  giveUp("The installer could not be made.");
}
if (!server) console.log("It can't update itself: VITE_GAME_SERVER names no server to ask.");
