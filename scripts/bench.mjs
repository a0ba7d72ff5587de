// `npm run bench [word]`: runs the measurements of `tests/bench/` (those whose name holds the
// word) and prints their figures.
import { readdirSync } from "node:fs";
import { build, install, requireBrowser, requireNode } from "./steps.mjs";

requireNode();
install();
process.env.CHROMIUM = requireBrowser();
build();

const { runnerImport } = await import("vite");
const wanted = process.argv[2] ?? "";
const files = readdirSync("tests/bench").filter(
  (name) => name.endsWith(".ts") && name.includes(wanted),
);
for (const file of files.sort()) {
  const { module } = await runnerImport(`./tests/bench/${file}`);
  if (!module.default) continue;
  console.log(`\n${file.replace(".ts", "")}`);
  for (const { name, value, unit, goal } of await module.default()) {
    const figure = `${value.toFixed(2)} ${unit}`.padStart(16);
    console.log(`${figure}  ${name}${goal ? `  (goal ${goal})` : ""}`);
  }
}
process.exit(0);
