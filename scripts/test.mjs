// `npm test`: everything that must hold before a change lands. `npm run check` leaves out
// the build and the browser.
import { build, install, requireBrowser, requireNode, run, runTool } from "./steps.mjs";

const quick = process.argv.includes("--quick");

requireNode();
install();

const typesOf = (project) => () => runTool("tsc", ["-p", project]);
const steps = {
  "format and lint": () => runTool("biome", ["ci", "--error-on-warnings", "."]),
  "types of the page": typesOf("tsconfig.json"),
  "types without a page": typesOf("tsconfig.rules.json"),
  "types of the server": typesOf("tsconfig.server.json"),
  floors: () => run(process.execPath, ["scripts/floors.mjs"]),
  "unit tests": () => runTool("vitest", ["run"]),
};
if (!quick) {
  steps["browser tests"] = () => {
    const env = { ...process.env, CHROMIUM: requireBrowser() };
    build();
    return runTool("playwright", ["test"], { env });
  };
}

for (const [name, step] of Object.entries(steps)) {
  const begun = performance.now();
  console.log(`\n— ${name}`);
  if (!step()) {
    console.error(`\nFailed: ${name}.`);
    process.exit(1);
  }
  console.log(`  ${((performance.now() - begun) / 1000).toFixed(1)} s`);
}
console.log("\nAll of it holds.");
