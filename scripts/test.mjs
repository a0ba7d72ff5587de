// `npm test`: everything that must hold before a change lands. `npm run check` leaves out
// the build and the browser.
import { buildDesktop, DESKTOP } from "./desktop-steps.mjs";
import { install, requireBrowser, requireNode, run, runTool } from "./steps.mjs";

const quick = process.argv.includes("--quick");

requireNode();
install();
install(DESKTOP);

/**
 * Gives back a function, so `tsc` starts when the loop reaches the step and not while the table is
 * built.
 */
const typesOf = (project) => () => runTool("tsc", ["-p", project]);
const steps = {
  "format and lint": () => runTool("biome", ["ci", "--error-on-warnings", "."]),
  "types of the page": typesOf("tsconfig.json"),
  "types without a page": typesOf("tsconfig.rules.json"),
  "types of the server": typesOf("tsconfig.server.json"),
  "types of the desktop": typesOf("desktop/tsconfig.json"),
  floors: () => run(process.execPath, ["scripts/floors.mjs"]),
  "unit tests": () => runTool("vitest", ["run"]),
};
if (!quick) {
  // Added last, so it runs after the quick steps. The browser is sought before the build: without
  // one, the run ends before that long work.
  steps["browser tests"] = async () => {
    const env = { ...process.env, CHROMIUM: requireBrowser() };
    await buildDesktop();
    return runTool("playwright", ["test"], { env });
  };
}

// Steps run in the order they were added. The first one that yields false ends the run with code
// 1, and later ones never start.
for (const [name, step] of Object.entries(steps)) {
  const begun = performance.now();
  console.log(`\n— ${name}`);
  if (!(await step())) {
    console.error(`\nFailed: ${name}.`);
    process.exit(1);
  }
  console.log(`  ${((performance.now() - begun) / 1000).toFixed(1)} s`);
}
console.log("\nAll of it holds.");
